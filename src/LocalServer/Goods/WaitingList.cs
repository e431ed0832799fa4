using System.Text.Json;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>
/// What a full disk keeps out of the database, also for the next start. The file has its size from the beginning and is written in place:
/// that needs no room. What goes beyond it waits in memory only.
/// </summary>
public abstract class WaitingList<T>
{
    const int Size = 64 * 1024;

    readonly string file;
    readonly ILogger log;
    readonly List<T> all = [];

    protected WaitingList(ServerOptions options, string name, ILogger log)
    {
        this.log = log;
        file = Path.Combine(options.DataFolder, name);
        try
        {
            if (File.Exists(file))
                all = JsonSerializer.Deserialize<List<T>>(FinishedFile.Read(file, File.ReadAllBytes)) ?? [];
            else
                Write();
        }
        catch (Exception exception) when (exception is IOException or JsonException && !FinishedFile.IsHeld(exception))
        {
            log.LogError(exception, "{File} cannot be used", file);
        }
    }

    public IReadOnlyList<T> All => all;

    public void Add(T one)
    {
        all.Add(one);
        Keep();
    }

    public void Remove(Predicate<T> isDone)
    {
        if (all.RemoveAll(isDone) > 0)
            Keep();
    }

    void Keep()
    {
        try
        {
            Write();
        }
        catch (IOException exception)
        {
            log.LogError(exception, "{Count} wait in memory only, not in {File}", all.Count, file);
        }
    }

    void Write()
    {
        var text = JsonSerializer.SerializeToUtf8Bytes(all);
        if (text.Length > Size)
            throw new IOException($"{text.Length} bytes are more than {Size}");
        var padded = new byte[Size];
        padded.AsSpan().Fill((byte)' ');
        text.CopyTo(padded, 0);
        using var stream = new FileStream(file, FileMode.OpenOrCreate, FileAccess.Write);
        stream.Write(padded);
        stream.Flush(flushToDisk: true);
    }
}
