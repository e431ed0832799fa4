using System.Collections;
using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>How boxes come and go, how the page behind them becomes dark, and how one page gives way to another.</summary>
public static class WindowMotion
{
    public const float EnterTime = 0.28f;
    public const float LeaveTime = 0.16f;
    public const float DimTime = 0.18f;

    const float PageTime = 0.2f;

    /// <summary>So long a page is waited for whose large pictures are still being drawn.</summary>
    const double Patience = 1;

    const string LastPage = "LastPage";

    public static void Enter(Node panel, Action then)
    {
        panel.KillTweens();
        panel.Scale = new Vector2(0.86f);
        panel.ScaleTo(1, EnterTime).With(Eases.OutBack).Then(then);
    }

    public static void Leave(Node panel, AlphaGroup group, Action then)
    {
        panel.KillTweens();
        panel.ScaleTo(0.92f, LeaveTime).With(Eases.InQuad);
        Tweens.Value(group.Alpha, 0, LeaveTime, alpha => group.Alpha = alpha).On(panel).Then(then);
    }

    public static Tween Fade(AlphaGroup group, float from, float to, float time)
    {
        group.Node.KillTweens();
        group.Alpha = from;
        return Tweens.Value(from, to, time, alpha => group.Alpha = alpha).On(group.Node);
    }

    /// <summary>What is to be seen now fades away over what comes next. It takes no taps.</summary>
    public static void Dissolve(Node screen)
    {
        var image = (screen.Find(LastPage) ?? Cover(screen))?.GetComponent<RawImage>();
        if (image == null)
            return;
        image.Node.SetAsLastSibling();
        image.Node.KillTweens();
        image.StopRoutines();
        image.StartRoutine(Uncover(image));
    }

    /// <summary>It fades once what comes next is whole: without its large picture the hall stood on black for a moment.</summary>
    static IEnumerator Uncover(RawImage image)
    {
        // Nothing is drawn beneath what is solid.
        image.Color = image.Color.WithAlpha(Math.Min(image.Color.Alpha, (byte)254));
        var latest = Clock.RealTime + Patience;
        yield return Wait.Frame;
        yield return Wait.While(() => Painter.LacksPictures && Clock.RealTime < latest);
        Tweens.Value(image.Color.Alpha, 0, PageTime, alpha => image.Color = SKColors.White.WithAlpha((byte)alpha)).On(image.Node).Then(() =>
        {
            image.Texture?.Dispose();
            image.Node.Destroy();
        });
    }

    static Node? Cover(Node screen)
    {
        if (GameWindow.Snapshot() is not { } picture)
            return null;
        var cover = new Node(LastPage, screen) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Zero };
        var image = cover.AddComponent<RawImage>();
        (image.Texture, image.Touchable) = (picture, false);
        return cover;
    }
}
