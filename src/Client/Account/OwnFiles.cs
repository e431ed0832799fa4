using Vorna.Engine;

namespace Vorna;

/// <summary>By these files a device knows who plays on it. Nobody else can say who a guest was.</summary>
public static class OwnFiles
{
    /// <summary>Each waits for half a second or more.</summary>
    const int Tries = 20;

    /// <summary>
    /// Null when they are there, else the text that says why not: another program keeps one of them to itself, or they can't be written. Whoever began without them
    /// would begin as somebody new, now or the next time.
    /// </summary>
    public static string? Await(int tries = Tries)
    {
        for (; tries > 0; tries--)
            if (PlayerPrefs.TryRead() && CanBeRead(StoredLogin.KeyFile) && CanBeRead(Utils.CombineCachePath(PersistPathFile.DeviceId)))
                return AreWritten() ? null : "own_files_unwritten_text";
        return "own_files_held_text";
    }

    static bool AreWritten()
    {
        try
        {
            StoredLogin.LoadKey();
            // One that could not be written is another one the next time.
            return GameData.ReadDeviceId() == GameData.ReadDeviceId();
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            Log.Exception(x, "who plays here can't be written down");
            return false;
        }
    }

    static bool CanBeRead(string file)
    {
        try
        {
            Utils.ReadBytes(file);
            return true;
        }
        catch (Exception x)
        {
            return !FinishedFile.IsHeld(x);
        }
    }
}
