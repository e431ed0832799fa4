using SkiaSharp;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>The whole way of a newcomer in a real window, with a picture of each screen. It fails when he misses one of them.</summary>
static class Walk
{
    const float Speed = 8, MostSeconds = 1800;

    public static int Run(Arguments arguments)
    {
        if (arguments.Next() is not { } folder)
        {
            Console.Error.WriteLine("walk needs a folder for its pictures");
            return 2;
        }
        Directory.CreateDirectory(folder);
        var files = Directory.CreateTempSubdirectory("vorna-walk-").FullName;
        var options = new ServerOptions { DataFolder = Path.Combine(files, "server"), Speed = Speed, Ports = ServerPorts.Any };
        var server = Task.Run(() => ServerHost.StartAsync(options)).GetAwaiter().GetResult();
        App.Restart();
        DeploymentSettings.Current = server.Settings;
        Device.PersistentDataPath = Path.Combine(files, "player");

        Newcomer newcomer;
        using (var window = arguments.OpenWindow())
        {
            FirstScene.Open();
            newcomer = new Node("Newcomer", Scene.Current.Root).AddComponent<Newcomer>();
            newcomer.onSeen.Add(screen =>
            {
                Save(Path.Combine(folder, $"{newcomer.Seen.Count}-{screen}.png"));
                // The table is as fast as its server; everything else is looked at in its own time.
                Clock.Scale = screen == "table" ? Speed : 1;
                if (newcomer.IsHomeAgain)
                    window.Close();
            });
            newcomer.After(MostSeconds, () =>
            {
                Save(Path.Combine(folder, "stuck.png"));
                window.Close();
            });
            window.Run();
        }
        Task.Run(async () => await server.DisposeAsync()).Wait();
        Directory.Delete(files, true);
        Console.WriteLine($"the newcomer saw: {string.Join(", ", newcomer.Seen)}");
        var missed = Newcomer.Way.Except(newcomer.Seen).ToList();
        if (missed.Count > 0)
            Console.Error.WriteLine($"never seen: {string.Join(", ", missed)}");
        return missed.Count == 0 ? 0 : 1;
    }

    static void Save(string file)
    {
        using var picture = Painter.Picture(Scene.Current.Root, 1);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        data.SaveTo(stream);
    }
}
