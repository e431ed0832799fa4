using Vorna.Engine;

namespace Vorna;

/// <summary>A waiting overlay that can be closed when it takes too long.</summary>
public sealed class UILoadingClose : WaitingUIBase, IOpensWith<UILoadingCloseData>
{
    static readonly string[] descFix = ["", ".", "..", "..."];

    [Bind] readonly Text txtDesc = null!;
    [Bind] readonly Button btnClose = null!;

    string _desc = "";
    int _timeBackward;
    int _total;
    Action? _closeAction;
    float _timer;

    public void Display(UILoadingCloseData data)
    {
        btnClose.Node.SetActive(data.time <= 0);
        Load(data.time, data.des, data.closeAction);
        Cover();
    }

    public void Load(int time, string? des, Action? closeAction)
    {
        _timer = 0;
        _timeBackward = _total = time;
        _closeAction = closeAction;
        ChangeDes(LocalizationManager.GetLocalizationToastData(string.IsNullOrEmpty(des) ? "ids_toast_reConnect" : des));
    }

    public void ChangeDes(string cont)
    {
        _desc = cont;
        UpdateText();
    }

    void UpdateText() => txtDesc.Content = _desc + descFix[Math.Max(0, _total - _timeBackward) % descFix.Length];

    protected override void OnUpdate()
    {
        _timer += Clock.FrameTime;
        if (_timer < 1)
            return;
        _timer = 0;
        _timeBackward--;
        UpdateText();
        if (_timeBackward == 0)
            btnClose.Node.SetActive(true);
    }

    protected override void OnCloseBtnDown()
    {
        var action = _closeAction;
        _closeAction = null;
        DestroyUIForm();
        action?.Invoke();
    }
}
