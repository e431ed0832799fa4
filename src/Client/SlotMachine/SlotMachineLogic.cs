using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace SlotMachine;

/// <summary>Plays at the slot machine with the server, over the rooms' line. The server decides every spin.</summary>
public sealed class SlotMachineLogic : SingletonLogic<SlotMachineLogic, SlotMachineData>, IBaseHandler
{
    const int EnterTimeout = 10, SpinTimeout = 20;

    WebsocketRequestManager? requests;

    public bool IsInSlotMachine { get; private set; }

    /// <param name="pending">What the machine's screen waits for.</param>
    public void StartSlotMachine(WebsocketRequestManager pending)
    {
        (IsInSlotMachine, requests) = (true, pending);
        LogicData.ClearSlotPopupCount();
    }

    public void EndSlotMachine()
    {
        LogicData.Clear();
        (IsInSlotMachine, requests) = (false, null);
        RoomNet.Inst.SendMsg(Pck.RECREATIONSlotExit, new ExitSlotGameReq());
        UIManager.Inst.HideTopNotice();
        MusicManager.Inst.CancelMusicFade();
    }

    public void SlotBetChange(bool isAdd) => LogicData.BetChange(isAdd);

    public static void RequestRankInfo() => RoomNet.Inst.SendMsg(Pck.RECREATIONSlotRank, new SlotGameShowRankReq());

    public void RequestSlotMachineLogin()
    {
        if (!RoomNet.Inst.Authed || !IsInSlotMachine || requests?.HasRequest(WebsocketRequestEnum.SlotMachineEnter) != false)
            return;
        RoomNet.Inst.SendMsg(Pck.RECREATIONSlotEnter, new EnterSlotGameReq());
        requests.AddRequest(WebsocketRequestEnum.SlotMachineEnter, OnSlotMachineKickOut, EnterTimeout);
    }

    public void RequestTurnSlot()
    {
        if (!IsInSlotMachine)
            return;
        LogicData.CurrentSlotRes = null;
        var bet = LogicData.CurrentBet;
        LogicData.AddSlotSpineCount();
        if (bet < 1 || requests?.HasRequest(WebsocketRequestEnum.SlotMachineSpin) != false)
            return;
        RoomNet.Inst.SendMsg(Pck.RECREATIONSlotStart, new StartSlotGameReq { Bet = bet, Reserved = LogicData.SlotSpinCount, Reels = [.. LogicData.ConvertToSlotColumns() ?? []] });
        requests.AddRequest(WebsocketRequestEnum.SlotMachineSpin, static () => EventManager.Invoke(EventEnum.SlotGameSpinTimeout), SpinTimeout);
    }

    // What the server tells

    [RoomMessageBody(Pck.RECREATIONSlotEnter)]
    void OnLogin(EnterSlotGameRes? res, int code)
    {
        requests?.ConfirmRequest(WebsocketRequestEnum.SlotMachineEnter);
        if (res == null || code != (int)Code.Succ)
        {
            UIManager.Inst.ToastRoomError(code);
            OnSlotMachineKickOut();
        }
        else if (res.Code == (int)Code.Succ)
        {
            LogicData.SetData(res.M);
            PlayerData.Inst.SetGold(res.Balance);
        }
        else
        {
            UIManager.Inst.ToastRoomError(res.Code);
            ProcessNormalErrorCode(res.Code);
        }
    }

    [RoomMessageBody(Pck.RECREATIONSlotStart)]
    void TurnSlotMachineResponse(StartSlotGameRes? res, int code)
    {
        if (res?.firstBet == true)
            AnalyticsUtils.SendEvent(GGEvents.SLOTMACHINE_FIRST_COMPLETED);
        // On a new line the last answer comes once more. Whoever has it already sees on.
        if (res is { Reserved: > 0 } && (res.Reserved != LogicData.SlotSpinCount || res.Reserved == LogicData.CurrentSlotRes?.Reserved))
            return;
        requests?.ConfirmRequest(WebsocketRequestEnum.SlotMachineSpin);
        var result = res == null || code != (int)Code.Succ ? code : res.Code;
        if (result != (int)Code.Succ)
        {
            UIManager.Inst.ToastRoomError(result);
            LogicData.TempResultBalance = PlayerData.Inst.gold;
            ProcessNormalErrorCode(result);
            return;
        }
        LogicData.SlotMachineLastResult = LogicData.CurrentSlotRes = res;
        PlayerData.Inst.SetGoldWithoutNotify(res!.Balance);
        LogicData.TempResultBalance = res.Balance - (res.Base?.Total ?? 0) - res.poolReward - (res.Scatter?.Total ?? 0) - (res.Scatter2?.Total ?? 0);
    }

    /// <summary>The screen takes the new jackpot from the event.</summary>
    [RoomMessageBody(Pck.RECREATIONSlotNotifyPool)]
    static void SlotMachinePoolResponse(NotifySlotMachinePool notice)
    {
    }

    [RoomMessageBody(Pck.RECREATIONSlotRank)]
    void OnReceiveRankInfo(SlotGameShowRankRes res)
    {
        if (res.Code != (int)Code.Succ)
        {
            ProcessNormalErrorCode(res.Code);
            return;
        }
        LogicData.PoolRank = res;
        LogicData.SyncCurrentRankInfo(res.Board, false);
    }

    [RoomMessageBody(Pck.RECREATIONSlotNotifyRewardMsg)]
    void OnReceiveMessage(NotifySlotGameRewardMessage notice) => LogicData.AddMessage(notice.Message);

    [RoomMessageBody(Pck.RECREATIONSlotExit)]
    static void OnReceiveQuit(ExitSlotGameRes res)
    {
    }

    [RoomMessageBody(Pck.RECREATIONSlotNotifyRank)]
    void OnSlotMachinePoolInfoChange(NotifySlotGameRank notice) => LogicData.SyncCurrentRankInfo(notice, false);

    void ProcessNormalErrorCode(int code)
    {
        switch ((Code)code)
        {
            case Code.RECSlotGameConf or Code.RECSlotGameNotStart or Code.RECSlotGameAlreadyEnd or Code.RECSlotGameEntryLimit:
                OnSlotMachineKickOut();
                break;
            case Code.RECSlotGameEnterMiss when IsInSlotMachine:
                EventManager.Invoke(EventEnum.SlotGameEnterMiss);
                break;
        }
    }

    static void OnSlotMachineKickOut() => EventManager.Invoke(EventEnum.SlotGameKickOut);
}
