using Vorna.Engine;

namespace Vorna;

/// <summary>Copies files that come with the client to where it keeps its own, for those who open them by their path. A few at a time.</summary>
public sealed class FileCopy2Persistent : Singleton<FileCopy2Persistent>
{
    const int RequestTrack = 3;

    readonly Queue<(string File, Action<byte[]>? Success)> requests = new();
    int requesting;

    /// <summary>The file keeps its path below the folder. Of one that cannot be copied nobody hears.</summary>
    public void CopyFile(string? url, Action<byte[]>? success = null)
    {
        if (!string.IsNullOrEmpty(url))
            requests.Enqueue((url, success));
    }

    protected override void OnUpdate()
    {
        while (requesting < RequestTrack && requests.TryDequeue(out var request))
            Copy(request.File, request.Success);
    }

    async void Copy(string file, Action<byte[]>? success)
    {
        requesting++;
        try
        {
            success?.Invoke(await Workers.Run(() => Copy(file)));
        }
        catch (Exception x)
        {
            Log.Exception(x, $"copying {file}");
        }
        finally
        {
            requesting--;
        }
    }

    static byte[] Copy(string file)
    {
        if (SafeFile.Inside(Utils.StreamingAssetsPath, file) is not { } from || SafeFile.Inside(Utils.persistentDataPath, file) is not { } to)
            throw new UnauthorizedAccessException("the path leads out of its folder");
        var bytes = File.ReadAllBytes(from);
        SafeFile.WriteAllBytes(to, bytes);
        return bytes;
    }
}
