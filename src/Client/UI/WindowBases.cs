using Vorna.Engine;

namespace Vorna;

/// <summary>A box over the page.</summary>
public abstract class PopupUIBase : BaseUI
{
    protected Button? m_close;
    protected AlphaGroup m_canvas = null!;

    /// <summary>Light and darkness behind the box. They are too large to grow with it.</summary>
    AlphaGroup? behind;

    Action? hidden;
    bool leaving;

    protected override void OnAwake()
    {
        base.OnAwake();
        m_close = Node.Find("Panel/Close")?.GetComponent<Button>();
        m_canvas = m_panel.GetOrAddComponent<AlphaGroup>();
        behind = Node.Find("Behind")?.GetOrAddComponent<AlphaGroup>();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Bind(m_close, OnCloseBtnDown);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        UnBind(m_close, OnCloseBtnDown);
    }

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    /// <summary>The box grows and appears.</summary>
    protected override void DisPlayTween()
    {
        m_canvas.Alpha = 1;
        m_canvas.Interactable = true;
        WindowMotion.Enter(m_panel, OnDisPlayFinish);
        if (behind != null)
            WindowMotion.Fade(behind, 0, 1, WindowMotion.EnterTime);
    }

    /// <summary>The box fades away. It can't be pressed meanwhile.</summary>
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
        WindowMotion.Leave(m_panel, m_canvas, FinishHiding);
        if (behind != null)
            WindowMotion.Fade(behind, behind.Alpha, 0, WindowMotion.LeaveTime);
    }

    public override void FinishHiding()
    {
        if (!leaving)
            return;
        leaving = false;
        var call = hidden;
        hidden = null;
        m_panel.KillTweens();
        Disactive(call);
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
