using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the desktop knows of this client's window: whose it is, and whether its player is in the middle of a game.</summary>
public static class OwnWindow
{
    const string Program = "Vorna";

    /// <summary>Seconds until the window hears that it is called.</summary>
    const float CallPause = 0.3f;

    /// <summary>Lies in a player's folder when his window is wanted in front.</summary>
    static string Call(string folder) => Path.Combine(folder, "window");

    /// <summary>Each player has one window on this computer. Null when it is open already; then it comes to the front.</summary>
    public static IDisposable? Take(string folder)
    {
        if (SafeFile.Alone(Call(folder)) is { } place)
            return place;
        Guard.Run("call to the open window", () => File.WriteAllText(Call(folder), ""));
        return null;
    }

    public static void Begin()
    {
        Timer.AddTimer(CallPause, nameof(OwnWindow), loop: true, ignorTimescale: true).OnCompleted(Hear);
        EventManager.AddEvent<LoginResponse>(EventEnum.HallLoginSuccess, typeof(OwnWindow), static _ => Name(PlayerData.Inst.name));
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

    static void Hear()
    {
        var call = Call(Device.PersistentDataPath);
        if (!File.Exists(call))
            return;
        File.Delete(call);
        GameWindow.ComeToFront();
    }
}
