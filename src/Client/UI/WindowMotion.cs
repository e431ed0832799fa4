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

    /// <summary>For sheets that came up from below.</summary>
    public const float SinkTime = 0.2f;

    const float PageTime = 0.2f;

    /// <summary>So long a page is waited for whose large pictures are still being drawn.</summary>
    const double Patience = 3;

    const string LastPage = "LastPage";

    public static void Enter(Node panel, Action then)
    {
        panel.KillTweens();
        Grow(panel).Then(then);
    }

    static Tween Grow(Node panel)
    {
        panel.Scale = new Vector2(0.86f);
        return panel.ScaleTo(1, EnterTime).With(Eases.OutBack);
    }

    /// <summary>It has gone in the end, also when something else shows or hides it on its way, which ends the fade.</summary>
    public static void Leave(Node panel, AlphaGroup group, Action then)
    {
        panel.KillTweens();
        panel.ScaleTo(0.92f, LeaveTime).With(Eases.InQuad);
        group.FadeTo(0, LeaveTime);
        Tweens.Delay(LeaveTime, then);
    }

    /// <summary>
    /// A part of a window comes or goes while the rest stays: a hint, a list, a box of its own. What goes takes no taps, and counts as gone.
    /// It may also be hidden at once, with its node alone.
    /// </summary>
    /// <param name="box">What of it grows as it comes: the part itself, or what lies on its dark ground.</param>
    public static void Show(Node part, bool isThere, Node? box = null)
    {
        if (IsShown(part) == isThere)
            return;
        var group = part.GetOrAddComponent<AlphaGroup>();
        var before = part.ActiveSelf ? group.Alpha : 0;
        group.CancelScheduled(nameof(ShowFor));
        if (isThere)
        {
            group.BlocksTouches = true;
            part.SetActive(true);
            // A tap that is on its way was meant for what lay there. What says what it is about has to be read first.
            Surprise.Note(part, time: part.GetComponentsInChildren<Selectable>().Any(static button => button.About != null) ? Surprise.Noticing : Surprise.Reflex);
            Fade(group, before, 1, DimTime);
            box?.KillTweens();
            if (box != null)
                Grow(box);
        }
        else if (part.ActiveInHierarchy)
        {
            group.BlocksTouches = false;
            part.ComesBack = Reset;
            Fade(group, before, 0, LeaveTime).Then(Hide);
        }
        else
            Hide();

        void Hide()
        {
            part.ComesBack = null;
            part.SetActive(false);
            Reset();
        }

        void Reset() => (group.Alpha, group.BlocksTouches) = (1, true);
    }

    /// <summary>A hint, which goes by itself. Asked for again, it stays as long once more.</summary>
    public static void ShowFor(float seconds, Node part, Node? box = null)
    {
        Show(part, true, box);
        part.GetOrAddComponent<AlphaGroup>().After(seconds, () => Show(part, false), nameof(ShowFor));
    }

    public static bool IsShown(Node part) => part.ActiveSelf && part.GetComponent<AlphaGroup>() is not { BlocksTouches: false };

    /// <summary>A sheet within a window comes up from below, to where its template has it. On its way down it takes no taps either, and counts as gone.</summary>
    public static void Raise(Node sheet)
    {
        if (IsShown(sheet))
            return;
        sheet.KillTweens(complete: true);
        sheet.SetActive(true);
        var place = sheet.AnchoredPosition;
        sheet.AnchoredPosition = Below(sheet);
        sheet.MoveTo(place, EnterTime).With(Eases.OutCubic);
        // One that he hasn't called lies where he was about to tap something else.
        Surprise.Note(sheet);
    }

    public static void Lower(Node sheet)
    {
        if (!IsShown(sheet))
            return;
        sheet.KillTweens(complete: true);
        var place = sheet.AnchoredPosition;
        var group = sheet.GetOrAddComponent<AlphaGroup>();
        group.BlocksTouches = false;
        sheet.ComesBack = () =>
        {
            sheet.KillTweens();
            Reset();
        };
        sheet.MoveTo(Below(sheet), SinkTime).With(Eases.InQuad).Then(() =>
        {
            sheet.ComesBack = null;
            sheet.SetActive(false);
            Reset();
        });

        void Reset() => (sheet.AnchoredPosition, group.BlocksTouches) = (place, true);
    }

    static Vector2 Below(Node sheet) => sheet.AnchoredPosition with { Y = sheet.AnchoredPosition.Y - sheet.Size.Y };

    public static Tween Fade(AlphaGroup group, float from, float to, float time)
    {
        group.Alpha = from;
        return group.FadeTo(to, time);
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
        Tweens.Value(image.Color.Alpha, 0, PageTime, alpha => image.Color = SKColors.White.WithAlpha((byte)alpha)).On(image.Node).Then(image.Node.Destroy);
    }

    static Node? Cover(Node screen)
    {
        if (GameWindow.Snapshot() is not { } picture)
            return null;
        var cover = new Node(LastPage, screen) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Zero };
        var image = cover.AddComponent<RawImage>();
        (image.Texture, image.Touchable) = (picture, false);
        cover.AddComponent<LastLook>();
        return cover;
    }

    /// <summary>Whoever closes the page meanwhile doesn't find it covered when he comes back.</summary>
    sealed class LastLook : Component
    {
        protected override void OnDisabled()
        {
            GetComponent<RawImage>()!.Texture?.Dispose();
            Node.Destroy();
        }
    }
}
