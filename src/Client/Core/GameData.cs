namespace Vorna;

/// <summary>What the client knows of this installation and this run, and that is not the player's own.</summary>
public sealed class GameData : Singleton<GameData>
{
    public static BuildConfig BuildConfig { get; set; } = new();

    public string m_deviceId = "";
}
