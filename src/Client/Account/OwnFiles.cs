namespace Vorna;

/// <summary>By these files a device knows who plays on it. Nobody else can say who a guest was.</summary>
public static class OwnFiles
{
    /// <summary>Each waits for half a second or more.</summary>
    const int Tries = 20;

    /// <summary>False when another program still keeps one of them to itself. Whoever began without it would begin as somebody new.</summary>
    public static bool Await(int tries = Tries)
    {
        for (; tries > 0; tries--)
            if (PlayerPrefs.TryRead() && CanBeRead(StoredLogin.KeyFile) && CanBeRead(Utils.CombineCachePath(PersistPathFile.DeviceId)))
                return true;
        return false;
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
