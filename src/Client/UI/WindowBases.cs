using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>What grows when it comes, and fades away.</summary>
public abstract class BoxUIBase : BaseUI
{
    protected AlphaGroup m_canvas = null!;

    /// <summary>Light and darkness behind the box. They are too large to grow with it.</summary>
    AlphaGroup? behind;

    Action? hidden;
    bool leaving;
    long hiddenIn = -1;

    public override bool IsPage => HasGround(Node) || IsPanelPage;

    /// <summary>On a page that stands behind its panel, the panel comes like a box.</summary>
    bool IsPanelPage => Node.Find("Panel") is not { } panel ? HasGround(Node) : Fills(panel) && HasGround(panel);

    static bool HasGround(Node page) => page.Children.FirstOrDefault() is { } ground && Fills(ground) && ground.GetComponent<Image>() is { IsOpaque: true };

    static bool Fills(Node part) => (part.AnchorMin, part.AnchorMax, part.SizeDelta) == (Vector2.Zero, Vector2.One, Vector2.Zero);

    protected override void OnAwake()
    {
        base.OnAwake();
        m_canvas = m_panel.GetOrAddComponent<AlphaGroup>();
        behind = Node.Find("Behind")?.GetOrAddComponent<AlphaGroup>();
    }

    protected override void DisPlayTween()
    {
        m_canvas.Interactable = true;
        Enter();
        // What lies behind two boxes stays when one follows the other at once.
        if (behind != null)
            WindowMotion.Fade(behind, hiddenIn == Clock.Frame ? behind.Alpha : 0, 1, WindowMotion.EnterTime);
    }

    protected virtual void Enter()
    {
        m_canvas.Alpha = 1;
        if (IsPanelPage)
            OnDisPlayFinish();
        else
            WindowMotion.Enter(m_panel, OnDisPlayFinish);
    }

    /// <summary>A box grows a little smaller meanwhile, a whole page doesn't.</summary>
    protected virtual void Leave(Action then)
    {
        if (m_panel == Node)
            WindowMotion.Fade(m_canvas, m_canvas.Alpha, 0, WindowMotion.LeaveTime).Then(then);
        else
            WindowMotion.Leave(m_panel, m_canvas, then);
    }

    /// <summary>It can't be pressed meanwhile.</summary>
    protected override void HideTween(Action? func)
    {
        if (IsDestroyed || !Node.ActiveInHierarchy)
        {
            Disactive(func);
            return;
        }
        leaving = true;
        hidden = func;
        m_canvas.Interactable = false;
        Leave(FinishHiding);
        if (behind != null)
            WindowMotion.Fade(behind, behind.Alpha, 0, WindowMotion.LeaveTime);
    }

    public override void FinishHiding()
    {
        if (!leaving)
            return;
        leaving = false;
        hiddenIn = Clock.Frame;
        var call = hidden;
        hidden = null;
        m_panel.KillTweens();
        Disactive(call);
    }
}

/// <summary>A box over the page.</summary>
public abstract class PopupUIBase : BoxUIBase
{
    /// <summary>Some want an answer, and have none.</summary>
    protected Button? m_close;

    protected override void OnAwake()
    {
        base.OnAwake();
        m_close = Node.Find("Panel/Close")?.GetComponent<Button>();
    }

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);
}

/// <summary>A box beside a game that goes on. While it leaves, taps reach what lies behind it.</summary>
public abstract class PanelUIBase : BoxUIBase
{
    AlphaGroup whole = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        whole = Node.GetOrAddComponent<AlphaGroup>();
    }

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void DisPlayTween()
    {
        whole.BlocksTouches = true;
        base.DisPlayTween();
    }

    /// <summary>Its button can open it again at once.</summary>
    protected override void HideBeforeTween() => RemoveEvents();

    protected override void HideTween(Action? func)
    {
        whole.BlocksTouches = false;
        base.HideTween(func);
    }
}

/// <summary>A sheet over the whole screen, which shows something there: it grows dark and light slowly. Taps go through it as soon as it leaves.</summary>
public abstract class SheetUIBase : BoxUIBase
{
    protected override void OnAwake()
    {
        base.OnAwake();
        m_canvas.Alpha = 0;
    }

    protected override void Enter()
    {
        m_canvas.BlocksTouches = true;
        // The next one can come while the last one still leaves.
        WindowMotion.Fade(m_canvas, m_canvas.Alpha, 1, WindowMotion.DimTime).Then(OnDisPlayFinish);
    }

    protected override void Leave(Action then)
    {
        m_canvas.BlocksTouches = false;
        WindowMotion.Fade(m_canvas, m_canvas.Alpha, 0, WindowMotion.DimTime).Then(then);
    }
}

/// <summary>A page that stands over the main one and hides the others.</summary>
public abstract class FixedUIBase : BaseUI
{
    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.HideOther, UIFormLucenyType.ImPenetrable);
}

/// <summary>The main screen of a game or a part of the app.</summary>
public abstract class MainUIBase : BaseUI
{
    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Normal, UIFormShowMode.HideOther, UIFormLucenyType.ImPenetrable);
}

/// <summary>A box over everything else.</summary>
public abstract class TopUIBase : PopupUIBase
{
    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.TopPopUp, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);
}

/// <summary>A pop-up that opens by itself.</summary>
public abstract class AutoPopUIBase : PopupUIBase;

/// <summary>Marks a window that closes by itself after a while.</summary>
public interface IAutoClosePopup;
