using System.Text.Json;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>
/// Prizes that a full disk keeps out of the database, also for the next start. The file has its size from the beginning and is written in place:
/// that needs no room.
/// </summary>
[Service]
public sealed class WaitingPrizes
{
    const int Size = 64 * 1024;

    readonly string file;
    readonly ILogger log;
    readonly List<WaitingPrize> all = [];

    public WaitingPrizes(ServerOptions options, ILogger<WaitingPrizes> log)
    {
        this.log = log;
        file = Path.Combine(options.DataFolder, "waiting-prizes.json");
        try
        {
            if (File.Exists(file))
                all = JsonSerializer.Deserialize<List<WaitingPrize>>(File.ReadAllBytes(file)) ?? [];
            else
                Write();
        }
        catch (Exception exception) when (exception is IOException or JsonException)
        {
            log.LogError(exception, "{File} cannot be used", file);
        }
    }

    public bool IsEmpty => all.Count == 0;

    public bool Has(long table, int player) => all.Exists(prize => prize.Table == table && prize.Player == player);

    public void Add(WaitingPrize prize)
    {
        all.Add(prize);
        Keep();
    }

    /// <summary>False when some still have to wait.</summary>
    public bool Pay(Predicate<WaitingPrize> pay)
    {
        if (all.RemoveAll(pay) > 0)
            Keep();
        return IsEmpty;
    }

    void Keep()
    {
        try
        {
            Write();
        }
        catch (IOException exception)
        {
            log.LogError(exception, "{Count} prizes wait in memory only", all.Count);
        }
    }

    void Write()
    {
        var text = JsonSerializer.SerializeToUtf8Bytes(all);
        var padded = new byte[Math.Max(Size, text.Length)];
        padded.AsSpan().Fill((byte)' ');
        text.CopyTo(padded, 0);
        using var stream = new FileStream(file, FileMode.OpenOrCreate, FileAccess.Write);
        stream.Write(padded);
        stream.Flush(flushToDisk: true);
    }
}

public sealed record WaitingPrize(long Table, int Player, long Prize, bool HasWon, bool Counts = true, int Told = 0);
