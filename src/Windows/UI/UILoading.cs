using Vorna.Engine;

namespace Vorna;

/// <summary>Covers the screen while something is awaited, and gives up after a while.</summary>
public class UILoading : WaitingUIBase, IOpensWith<ReconnectData>
{
    const string UsualText = "ids_toast_reConnect";

    /// <summary>Seconds until it says so. Most waiting is over sooner.</summary>
    const float Moment = 0.3f;

    static readonly string[] descFix = ["", ".", ".."];

    [Bind] protected Text txtDesc = null!;
    [Bind] protected Text? txtTime = null;

    string desc = "";
    int timeBackward = 30;
    int timPass;
    Action? m_callBack;
    ReconenctMode loadingMode;

    public override float DarkAfter => Moment;

    public void Display(ReconnectData arg)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIFaq);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIAgreement);
        SetBasicInfos(arg);
        Cover();
        if (loadingMode == ReconenctMode.ReconnectMode)
            return;
        m_canvas.Alpha = 0;
        After(Moment, Appear);
    }

    void Appear()
    {
        ShowUnlessCovered();
        if (m_canvas.Alpha > 0)
            WindowMotion.Fade(m_canvas, 0, 1, WindowMotion.DimTime);
    }

    void SetBasicInfos(ReconnectData data)
    {
        loadingMode = data.mode;
        desc = LocalizationManager.GetLocalizationToastData(string.IsNullOrEmpty(data.des) ? UsualText : data.des);
        timeBackward = data.time;
        timPass = 0;
        UpdateText();
        CancelScheduled();
        Every(1, 1, CountDown);
        m_callBack = data.callback ?? m_callBack;
    }

    void UpdateText()
    {
        // The dots keep their room, so that the words stand still.
        var dots = descFix[timPass % descFix.Length];
        txtDesc.Content = $"{desc}{dots}<color=#FFFFFF00>{descFix[^1][dots.Length..]}</color>";
        txtTime?.Content = $"({timeBackward - 1})";
        txtTime?.Node.SetActive(timeBackward > 0 && loadingMode == ReconenctMode.ReconnectMode);
    }

    void CountDown()
    {
        timeBackward--;
        timPass++;
        UpdateText();
        if (timeBackward < 1)
            Timeout();
    }

    /// <summary>The caller's answer may ask for the next wait in this window, which then stays open.</summary>
    void Timeout()
    {
        CancelScheduled();
        var callback = m_callBack;
        m_callBack = null;
        callback?.Invoke();
        if (!IsScheduled(nameof(CountDown)))
            CloseUIForm();
    }

    void GameResume(int passTime)
    {
        if (!IsScheduled(nameof(CountDown)))
            return;
        timeBackward = Math.Max(0, timeBackward - passTime);
        txtTime?.Content = $"({timeBackward})";
        if (timeBackward == 0)
            Timeout();
    }

    protected override void HideBeforeTween() => Stop();

    void Stop()
    {
        CancelScheduled();
        m_callBack = null;
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear(EventManager.Inst.onApplicationResume, GameResume);
    }

    protected override void RemoveEvents()
    {
        Stop();
        EventManager.Invoke(EventEnum.StopLoading, CurrentUIType.UIForms_Type);
    }
}

/// <summary>The same over everything else, for a connection that is being restored.</summary>
public sealed class UIReconnect : UILoading
{
    public override float DarkAfter => 0;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.TopPopUp, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    protected override void ShowUnlessCovered() => m_canvas.Alpha = 1;
}
