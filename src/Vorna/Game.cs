using System.Numerics;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>The game in its window, with the server of this machine.</summary>
static class Game
{
    static string PlayerFolder => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Vorna",
        Launch.Profile.Length > 0 ? $"player-{Path.GetFileName(Launch.Profile)}" : "player");

    public static int Play(Arguments arguments)
    {
        // The server starts beside the window.
        var server = Task.Run(() => ServerLink.OpenAsync(new ServerOptions()));
        App.Restart();
        Device.PersistentDataPath = PlayerFolder;
        using (var window = arguments.OpenWindow())
        {
            Start(server, ShowLogo());
            window.Run();
        }
        PlayerPrefs.Save();
        Close(server);
        return 0;
    }

    /// <summary>What is to be seen until the client has started.</summary>
    static Node ShowLogo()
    {
        var screen = new Node("Logo", Scene.Current.Root) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        screen.AddComponent<Image>().Fill = "sky-room";
        var picture = new Node("Picture", screen) { SizeDelta = new Vector2(760, 460) }.AddComponent<Image>();
        picture.Sprite = Pictures.Load("Textures/Look/logo");
        picture.KeepAspect = true;
        return screen;
    }

    static async void Start(Task<ServerLink> server, Node logo)
    {
        try
        {
            DeploymentSettings.Current = (await server).Settings;
        }
        catch (Exception x)
        {
            // Without its server the client starts too, and says itself that it reaches nobody.
            Log.Exception(x, "local server");
        }
        FirstScene.Open();
        RoutineManager.WaitForUntil(static () => UIManager.Inst.CurrentUI != null, logo.Destroy);
    }

    static void Close(Task<ServerLink> server) => Task.Run(async () =>
    {
        if (await Task.WhenAny(server, Task.Delay(TimeSpan.FromSeconds(5))) == server && server.IsCompletedSuccessfully)
            await server.Result.DisposeAsync();
    }).Wait();
}
