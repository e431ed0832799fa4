using System.Numerics;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What a player does with a window: he waits until he sees a thing, and taps it. With VORNA_PICTURES set to a folder, he draws what he saw.</summary>
public static class Hand
{
    static int count;

    /// <summary>Pictures are written beside the test. The last ones would be cut off with the process.</summary>
    static Hand() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Workers.Await(TimeSpan.FromSeconds(10));

    /// <summary>The folder for pictures, if any are wanted.</summary>
    public static string? Pictures { get; set; } = Environment.GetEnvironmentVariable("VORNA_PICTURES") is { Length: > 0 } folder ? folder : null;

    /// <summary>What was looked for last in an open window, and isn't there: whoever waits for it in vain is told.</summary>
    public static string Missing { get; private set; } = "";

    /// <summary>A node of a window by its path, written like that of a marked field: nodes that it doesn't name don't matter. One that has just this path goes first.</summary>
    public static Node? Part(UIData window, string path)
    {
        if (!UIManager.Inst.ExistUI(window))
            return null;
        var names = path.Split('/');
        Node[] fitting = [.. UIManager.Inst.GetUI(window)!.Node.All().Where(node => node.Fits(names) && node.ActiveInHierarchy)];
        var part = fitting.FirstOrDefault(node => ("/" + node.Path).EndsWith("/" + path, StringComparison.Ordinal)) ?? fitting.FirstOrDefault();
        Missing = part == null ? $"{window} shows no {path}: " : "";
        return part;
    }

    public static bool Shows(UIData window, string path) => Part(window, path) != null;

    public static string Text(UIData window, string path) => Part(window, path)?.GetComponent<Text>()?.Content ?? "";

    /// <summary>Waits for the thing, for the window to have come in, and until nothing lies over it any more.</summary>
    public static void Tap(UIData window, string path)
    {
        See(window, path);
        try
        {
            TestApp.Until(() => Part(window, path) is { } node && CanTap(node));
        }
        catch (TimeoutException fault)
        {
            Draw($"covered-{window.name}-{path.Replace('/', '-')}");
            var over = Part(window, path) is { } node ? Over(node)?.Path ?? "nothing, and it takes no taps" : "nothing: it has gone";
            throw new TimeoutException($"{path} can't be tapped, over it lies {over}; {fault.Message}", fault);
        }
        Pointer.Tap(Part(window, path)!);
        TestApp.Run(0.1);
    }

    /// <summary>For what a list brings, in a place that nobody knows before: it has to stand there, and nothing over it.</summary>
    public static void Tap(Func<Node?> find)
    {
        TestApp.Until(() => find() is { ActiveInHierarchy: true } node && CanTap(node));
        Pointer.Tap(find()!);
    }

    /// <summary>Where a point of something is once that stands still. What others push on, as they do the lines of a room, takes no press just then.</summary>
    public static Vector2 Still(Func<Vector2> find)
    {
        TestApp.Until(() => !Surprise.IsAt(Pointer.Under(find()).FirstOrDefault()));
        return find();
    }

    static Node? Over(Node node) => Pointer.Under(node.LocalToWorld(node.Rect.Centre)).FirstOrDefault();

    /// <summary>A label lies over its button, and what is tapped there is the button.</summary>
    static bool CanTap(Node node) => Pointer.Reaches(node) || Pointer.HandlerOf<IPointerClick>(node) is { } handler && handler == Pointer.HandlerOf<IPointerClick>(Over(node));

    /// <param name="way">+1 for the next page.</param>
    public static void Swipe(UIData window, string path, int way)
    {
        See(window, path);
        var thing = Part(window, path)!;
        var from = thing.LocalToWorld(thing.Rect.Centre);
        var to = from + new Vector2(Direction.RightToLeft ? 200 : -200, 0) * way;
        Pointer.Down(from);
        Pointer.Move(to);
        Pointer.Up(to);
        TestApp.Run(0.1);
    }

    /// <summary>The finger takes some frames for its way.</summary>
    public static void Drag(Vector2 from, Vector2 way)
    {
        Pointer.Down(from);
        for (var step = 1; step <= 8; step++)
        {
            Pointer.Move(from + way * step / 8);
            TestApp.Run(1 / 60.0);
        }
        Pointer.Up(from + way);
    }

    public static void Type(UIData window, string path, string text)
    {
        Tap(window, path);
        Keys.Type(text);
        TestApp.Run(0.1);
    }

    public static void See(UIData window, string path)
    {
        try
        {
            TestApp.Until(() => Shows(window, path));
        }
        catch (TimeoutException)
        {
            Draw($"missing-{window.name}-{path.Replace('/', '-')}");
            throw;
        }
        TestApp.Run(0.8);
        Draw($"{window.name}-{path.Replace('/', '-')}");
    }

    /// <summary>Keeps a picture of this moment, if any are wanted.</summary>
    public static void Draw(string name)
    {
        if (Pictures == null)
            return;
        Directory.CreateDirectory(Pictures);
        Painter.Save(Scene.Current.Root, Path.Combine(Pictures, $"{++count:00}-{name}.png"));
    }
}
