using System.Numerics;
using SkiaSharp;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

static class Commands
{
    public static int Server(Arguments arguments) =>
        ServerHost.RunAsync(arguments.ServerOptions).GetAwaiter().GetResult();

    public static int Gallery(Arguments arguments)
    {
        App.Restart();
        using var window = arguments.OpenWindow();
        FirstScene.Build();
        LocalizationManager.Language = LocalizationManager.Language;
        Templates.ReadsChanges = true;
        AddManagers();
        BelowWindows("Gallery").AddComponent<Gallery>().Open(arguments.Next());
        window.Run();
        return 0;
    }

    /// <summary>Where windows find the managers that they ask for.</summary>
    static void AddManagers() => _ = new Node("GameMain", Scene.Current.Root);

    /// <summary>A place as large as the screen, beneath the windows and toasts that a page opens.</summary>
    static Node BelowWindows(string name)
    {
        var place = new Node(name, Scene.Current.Root) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        place.SetAsFirstSibling();
        return place;
    }

    /// <summary>Lets the game run for a moment, so that pictures are loaded and entrances are over.</summary>
    public static int Picture(Arguments arguments)
    {
        if (arguments.Next() is not { } name || arguments.Next() is not { } file)
        {
            Console.Error.WriteLine("picture needs a name and a file");
            return 2;
        }

        App.Restart();
        Clock.MoveByHand();
        FirstScene.Build();
        LocalizationManager.Language = LocalizationManager.Language;
        var size = arguments.Size ?? new GameWindow.Size(1080, 1920);
        var scale = size.Width / GameWindow.CanvasWidth;
        AddManagers();
        var root = Scene.Current.Root;
        root.SizeDelta = new Vector2(GameWindow.CanvasWidth, size.Height / scale);
        var page = BelowWindows("page");
        page.AddComponent<Image>().Fill = "sky-room";
        if (Vorna.Gallery.Show(name, page) == null)
        {
            Console.Error.WriteLine($"There is no template and no page \"{name}\".");
            return 1;
        }
        // A page can open windows; they lie over it.
        Scene.Find("UICanvas")?.SetAsLastSibling();
        for (var frame = 0; frame < 90; frame++)
            Scene.Current.Step();

        using var picture = Painter.Picture(root, scale);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(file);
        data.SaveTo(stream);
        return 0;
    }
}
