namespace Vorna;

/// <summary>What lies over a game of the gateway while its line is broken.</summary>
public static class GatewayOverlay
{
    const int Patience = 30, SecondPatience = 10;

    /// <param name="leave">The player has had enough.</param>
    public static void Show(Action leave)
    {
        if (!UIManager.Inst.ExistUIs(UIDataMgr.UIGatewayReconnect, UIDataMgr.UIReconnectBox))
            Show(leave, Patience);
    }

    /// <summary>For a game that comes back from behind another page, where it has heard nothing of its line.</summary>
    /// <returns>Whether the line is broken.</returns>
    public static bool ShowIfBroken(Action leave)
    {
        var isBroken = GatewayNet.Inst is { IsDispose: false, IsConnected: false };
        if (isBroken)
            Show(leave);
        return isBroken;
    }

    static void Show(Action leave, int seconds) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGatewayReconnect, new ReconnectData(ReconenctMode.ReconnectMode, seconds, "", false, () => Ask(leave)));

    static void Ask(Action leave)
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGatewayReconnect);
        UIManager.Inst.ReconnectBox(() =>
        {
            if (GatewayNet.Inst is not { IsDispose: false, IsConnected: false })
                return;
            GatewayNet.Inst.TryNow();
            Show(leave, SecondPatience);
        }, leave);
    }

    public static void Hide()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnectBox);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIGatewayReconnect);
    }
}
