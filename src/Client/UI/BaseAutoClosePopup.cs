using Vorna.Engine;

namespace Vorna;

/// <summary>A pop-up that counts down and then answers OK by itself.</summary>
public abstract class BaseAutoClosePopup : PopupUIBase, IAutoClosePopup
{
    const float RefreshDuration = 1;

    [Bind] protected Button? btnOk = null;
    [Bind] protected Text txtCountdown = null!;
    float _refreshTime;
    Action? _closeAction;

    public float RemainTime { get; set; }

    protected override void InitComponent()
    {
        base.InitComponent();
        btnOk?.onClick.Add(OnClickOK);
    }

    public void ShowAutoClose(float showTime, Action? callback)
    {
        RemainTime = showTime;
        _closeAction = callback;
        _refreshTime = 0;
        RefreshView();
    }

    void RefreshView()
    {
        if (RemainTime >= 0)
            txtCountdown.Content = GetCountdownText();
    }

    protected virtual string GetCountdownText() =>
        TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_travel_auto_close"), (int)MathF.Round(RemainTime));

    protected override void OnUpdate()
    {
        if (RemainTime <= 0)
            return;
        RemainTime -= Clock.FrameTime;
        _refreshTime += Clock.FrameTime;
        if (_refreshTime >= RefreshDuration)
        {
            _refreshTime = 0;
            RefreshView();
        }
        if (RemainTime <= 0)
            OnClickOK();
    }

    protected virtual void OnClickOK()
    {
        RemainTime = -1;
        // Taken before it runs: it may open this window again.
        var action = _closeAction;
        _closeAction = null;
        CloseUIForm();
        action?.Invoke();
    }

    /// <summary>Where nothing but OK can be said, whoever leaves says it.</summary>
    public override bool GoBack()
    {
        if (!base.GoBack())
            OnClickOK();
        return true;
    }
}
