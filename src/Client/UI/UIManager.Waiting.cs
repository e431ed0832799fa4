namespace Vorna;

// What lies over the screen while the player waits, for an answer or for a broken line.
public sealed partial class UIManager
{
    /// <summary>Covers the screen until <see cref="HideBigLoading"/>, or until the time is over.</summary>
    public void ShowBigLoading(int time = 0, bool isMaskOn = true, string des = "ids_toast_loading", Action? timeout = null)
    {
        if (!ExistUI(UIDataMgr.UILoading))
            ShowUIForms(UIDataMgr.UILoading, new ReconnectData(ReconenctMode.LoadingMode, time == 0 ? 60 : time, des, isMaskOn, timeout));
    }

    public void HideBigLoading() => CloseUIForms(UIDataMgr.UILoading);

    public void ShowShopLoading()
    {
        ShowUIForms(UIDataMgr.UIShopLoading);
        EventManager.Inst.ShowShopLoading.Invoke();
    }

    public void HideShopLoading()
    {
        CloseUIForms(UIDataMgr.UIShopLoading);
        EventManager.Inst.HideShopLoading.Invoke();
    }

    /// <summary>The player waits for a line that is broken, or is asked whether he wants to.</summary>
    public bool AwaitsLine => ExistUIs(UIDataMgr.UIReconnect, UIDataMgr.UIReconnectBox);

    /// <summary>Lies over the page for a while. Whoever has waited in vain tries once more, or has had enough.</summary>
    public void AwaitLine(Action leave)
    {
        const int firstTry = 30, secondTry = 10;
        Wait(firstTry);

        void Wait(int seconds) => ShowUIForms(UIDataMgr.UIReconnect, new ReconnectData(ReconenctMode.ReconnectMode, seconds, "", false, () =>
        {
            CloseUIForms(UIDataMgr.UIReconnect);
            ReconnectBox(() => Wait(secondTry), leave);
        }));
    }

    /// <summary>The line is back, or nobody needs it any more.</summary>
    public void EndAwaitingLine()
    {
        CloseUIForms(UIDataMgr.UIReconnect);
        CloseUIForms(UIDataMgr.UIReconnectBox);
    }

    /// <summary>Asks whether to try once more to reach a server. Who closes the question hasn't left: he waits on, and still sees that the line is broken.</summary>
    public void ReconnectBox(Action? ok, Action? cancel, string question = "ids_toast_reconnectServer")
    {
        if (ExistUI(UIDataMgr.UISelect))
            CloseUIForms(UIDataMgr.UISelect);
        ShowUIForms(UIDataMgr.UIReconnectBox, new MsgBoxInfo
        {
            TextValue = question,
            MsgValueFrom = MsgValueFrom.Toast,
            TextOK = "connect",
            TextCancel = "exit",
            FuncOK = ok,
            FuncCancel = cancel,
            FuncClose = ok,
        });
    }
}
