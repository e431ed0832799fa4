using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the desktop knows of this client's window: whose it is, and whether its player is in the middle of a game.</summary>
public static class OwnWindow
{
    const string Program = "Vorna";

    /// <summary>Which client of this profile was opened last.</summary>
    static string Mark => Path.Combine(Device.PersistentDataPath, "window");

    static readonly AppStatic<string> own = new(static () => Guid.NewGuid().ToString("N"));

    /// <summary>The same player was opened once more on this computer, and has taken the place of this window.</summary>
    public static bool WasReplaced => ReadMark() is { } last && last != own.Value;

    public static void Begin()
    {
        Guard.Run("naming the window", static () => SafeFile.WriteAllText(Mark, own.Value));
        EventManager.AddEvent<LoginResponse>(EventEnum.HallLoginSuccess, own, static _ => Name(PlayerData.Inst.name));
        EventManager.Inst.nameChanged += Name;
        SceneLoadManager.sceneLoaded += static scene =>
        {
            GameWindow.KeepsScreenOn = scene == SceneStateType.LUDO;
            if (scene == SceneStateType.LOGIN)
                Name("");
        };
    }

    /// <summary>Two players on one computer know their windows by it.</summary>
    static void Name(string player) => GameWindow.ChangeTitle(player.Length > 0 ? $"{player} · {Program}" : Program);

    static string? ReadMark()
    {
        try
        {
            return File.ReadAllText(Mark);
        }
        catch (IOException)
        {
            return null;
        }
    }
}
