namespace Vorna;

/// <summary>Something that covers the screen while the player waits. One on a higher layer hides this one, which goes on blocking touches.</summary>
public abstract class WaitingUIBase : PopupUIBase
{
    protected WaitingUIBase() => IsStatic = true;

    protected override void RegisterEvents()
    {
        Hear<UIFormType>(EventEnum.StartLoading, OnStartLoading);
        Hear<UIFormType>(EventEnum.StopLoading, OnStopLoading);
    }

    /// <summary>Covers the page, and hides what waits below.</summary>
    protected void Cover()
    {
        EventManager.Invoke(EventEnum.StartLoading, CurrentUIType.UIForms_Type);
        ShowUnlessCovered();
    }

    void OnStartLoading(UIFormType type)
    {
        if (CurrentUIType.UIForms_Type < type)
            m_canvas.Alpha = 0;
    }

    /// <summary>One that is on its way out doesn't come back.</summary>
    void OnStopLoading(UIFormType type)
    {
        if (CurrentUIType.UIForms_Type < type && m_canvas.Interactable && !DestroyFlag)
            After(0, ShowUnlessCovered);
    }

    protected virtual void ShowUnlessCovered() => m_canvas.Alpha = UIManager.Inst.ExistUI(UIDataMgr.UIReconnect) ? 0 : 1;
}
