using Enums;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>Lets the player in, again and again if need be, and waits with him while the line is broken.</summary>
public sealed class SlotMachineLogin : SlotMachinePart
{
    const double MinLoginDuration = 2;
    const int Patience = 30, SecondPatience = 10;

    [Bind("Loading")] readonly AlphaGroup waiting = null!;

    bool _isNeedLogin, isWaiting;

    /// <summary>He was let in on this line, and plays.</summary>
    bool isIn;

    long _lastLoginTime;

    UISlotMachine Window => field ??= GetComponent<UISlotMachine>()!;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.RoomNetStartConnect, LostNet);
        Hear(EventManager.Inst.RoomNetConnected, OnNetConnected);
        Hear<AuthRes?>(Pck.Authentication, OnAuthentication);
        Hear<EnterSlotGameRes?>(Pck.RECREATIONSlotEnter, OnLoginRes);
        Hear(EventEnum.SlotGameEnterMiss, LoginAnew);
    }

    public void Begin()
    {
        _isNeedLogin = false;
        LoginAnew();
        if (!RoomNet.Inst.Authed)
            RoomNet.Inst.StartConnect();
    }

    public void SetLoading(bool isOn)
    {
        isWaiting = isOn;
        waiting.Node.KillTweens();
        (waiting.Alpha, waiting.BlocksTouches) = (1, isOn);
        if (isOn)
            waiting.Node.SetActive(true);
        else
            WindowMotion.Fade(waiting, 1, 0, WindowMotion.DimTime).Then(() => waiting.Node.SetActive(false));
        CancelScheduled(nameof(AskWhetherToWait));
        if (isOn)
            After(SecondPatience, AskWhetherToWait);
        EventManager.Invoke(isOn ? EventEnum.StartLoading : EventEnum.StopLoading, UIFormType.TopPopUp);
    }

    protected override void OnUpdate()
    {
        if (_isNeedLogin && SlotMachineLogic.Inst.IsInSlotMachine && TimeHelper.ServerSeconds - _lastLoginTime > MinLoginDuration)
            Login();
    }

    void LoginAnew()
    {
        isIn = false;
        Login();
    }

    void Login()
    {
        _lastLoginTime = TimeHelper.ServerSeconds;
        if (!Controller.ShowsResult)
            Window.ActiveOpMachineMask(true);
        SlotMachineLogic.Inst.RequestSlotMachineLogin();
    }

    void OnLoginRes(EnterSlotGameRes? reply)
    {
        switch ((Code?)reply?.Code)
        {
            case Code.Succ:
                (_isNeedLogin, _lastLoginTime) = (false, TimeHelper.ServerSeconds);
                UIManager.Inst.CloseUIForms(UIDataMgr.UIReconnectBox);
                UIManager.Inst.DestoryUIForms(UIDataMgr.UIGatewayReconnect);
                Window.Enter(reply!.M, isIn);
                isIn = true;
                break;
            case Code.LoginEntered:
                _isNeedLogin = false;
                break;
            case Code.LoginSignError:
                _isNeedLogin = true;
                break;
        }
    }

    // The line

    void OnNetConnected()
    {
        (_isNeedLogin, _lastLoginTime) = (true, 0);
        Login();
    }

    void OnAuthentication(AuthRes? reply)
    {
        if (reply?.Code == (int)Code.Succ)
            Login();
    }

    void LostNet()
    {
        isIn = false;
        if (!UIManager.Inst.ExistUIs(UIDataMgr.UIGatewayReconnect, UIDataMgr.UIReconnectBox) && !isWaiting)
            ShowReconnect(Patience);
        Controller.WebsocketRequestManager.Clear();
    }

    void ShowReconnect(int seconds) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGatewayReconnect, new ReconnectData(ReconenctMode.ReconnectMode, seconds, "", false, StopReconnect));

    /// <summary>Whoever comes while the line is broken sees nothing but this, and no way back.</summary>
    void AskWhetherToWait()
    {
        if (SlotMachineLogic.Inst.IsInSlotMachine && !RoomNet.Inst.Authed)
            StopReconnect();
    }

    void StopReconnect()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGatewayReconnect);
        UIManager.Inst.ReconnectBox(() =>
        {
            if (RoomNet.Inst is not { IsDispose: false, Authed: false })
                return;
            RoomNet.Inst.StartConnect();
            ShowReconnect(SecondPatience);
        }, Window.LeaveToHall);
    }
}
