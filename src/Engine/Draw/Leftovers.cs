using System.Collections;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>What screens leave in memory that nobody shows any more. It is put away when a screen has come to rest, in slices that no frame feels.</summary>
public static class Leftovers
{
    /// <summary>A collection puts free memory aside, and only the next ones give it back to the system.</summary>
    const int Collections = 3;

    static readonly TimeSpan Apart = TimeSpan.FromSeconds(0.5);

    /// <summary>Seconds without a new picture after which nothing moves on the screen.</summary>
    const double Stillness = 0.3;

    /// <summary>So often is looked for a good moment: for a minute.</summary>
    const int Looks = 120;

    static readonly AppStatic<double> lastDrawing = new(static () => 0);
    static readonly AppStatic<Painter?> window = new(static () => null);
    static readonly AppStatic<List<Action>> caches = new(static () => []);

    /// <summary>Each lets go what was not shown for longest; a screen at rest needs far less than one that moves.</summary>
    internal static List<Action> Caches => caches.Value;

    /// <summary>Nobody sees it when the next frame comes late.</summary>
    public static bool IsUnseen => GameWindow.IsHidden || Clock.RealTime - lastDrawing.Value > Stillness;

    internal static void NoteDrawing(Painter painter) => (lastDrawing.Value, window.Value) = (Clock.RealTime, painter);

    /// <summary>A routine that lets decoded pictures go.</summary>
    /// <param name="covered">They are seen again when something closes, and keep their small pictures: the first frame of the way back would have to draw them all.</param>
    public static IEnumerator PutAway(IReadOnlyList<Node> covered)
    {
        while (Pictures.ForgetSome())
            yield return null;
        foreach (var shrink in Caches.ToArray())
        {
            window.Value?.KeepSeen();
            foreach (var node in covered.Where(static node => !node.IsDestroyed))
                KeepSmall(node);
            shrink();
            yield return null;
        }
    }

    static void KeepSmall(Node node)
    {
        for (var i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is Graphic { Enabled: true } graphic)
                graphic.Keep(new SKSize(node.Rect.Width, node.Rect.Height), alsoLarge: false);
        }
        for (var i = 0; i < node.Children.Count; i++)
        {
            if (node.Children[i].ActiveSelf)
                KeepSmall(node.Children[i]);
        }
    }

    /// <summary>Looks for free memory beside the frames, and keeps it. While something moves, the next frames take it again, and new memory would keep them waiting.</summary>
    public static void FindFree() => Task.Run(static () => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false, compacting: false));

    /// <summary>Gives free memory back to the system, which is looked for beside the frames.</summary>
    public static void GiveBack() => Task.Run(static async () =>
    {
        for (var round = 0; round < Collections; round++)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false, compacting: false);
            await Task.Delay(Apart);
        }
        Release();
        if (await MoveTogether())
            Release();
    });

    static void Release()
    {
        GC.WaitForPendingFinalizers();
        SKGraphics.PurgeResourceCache();
        NativeMemory.GiveBack();
    }

    /// <summary>Frees a third of the heap, but everything waits for two frames or three. That is for a moment in which nothing moves and nobody speaks.</summary>
    static async Task<bool> MoveTogether()
    {
        for (var look = 0; look < Looks; look++, await Task.Delay(Apart))
        {
            if (!IsUnseen || LiveSound.IsHeard)
                continue;
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
            return true;
        }
        return false;
    }
}
