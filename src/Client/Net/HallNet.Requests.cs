using GameHall;

namespace Vorna;

// What the hall is asked and told for no feature alone. Each feature has its requests beside it; the handlers of the hall take the answers.
public sealed partial class HallNet
{
    readonly FlushCurrencyRequest flushRequest = new();

    static int OwnId => PlayerData.Inst.id;

    // His account and his money

    public void SendFlushCurrency() => SendMsg(Command.FlushCurrency, flushRequest);

    public void SendPlayerDebtStatus() => SendMsg(Command.AccountStatus, new AccountStatusRequest());

    public void SendPlayerAccountRefundNum(Action<AccountRefundResponse?> success) => SendMsg(Command.AccountRefundNum, new AccountRefundRequest(), success);

    public void RequestFreeGold(int opera) => SendMsg(Command.ReceiveFree, new ReceiveFreeRequest { Opera = opera });

    public void SendStopAccountInfoRequest() => Ask(Command.StopAccountTipInfo, new StopAccountInfoRequest { Idx = OwnId });

    public void SendChatRoomAuth() => SendMsg(Command.ChatRoomAuthDecode, new ChatRoomAuthDecodeRequest
    {
        authDecodeParam = new AuthDecodeParam
        {
            Uid = OwnId,
            Version = ChatRoom.RoomDefine.SocketVersion,
            expiredAt = TimeHelper.ServerSeconds + 86_400,
        },
    });

    // Tasks, skins and gifts to throw

    public void AskForDailyTasks() => Ask(Command.DailyTask, new DailyTaskRequest { Idx = OwnId, Op = 1 });

    public void SendDailyTaskRequest(int op, int taskId) => SendMsg(Command.DailyTask, new DailyTaskRequest { Idx = OwnId, Op = op, taskId = taskId });

    public void GetRedDotData(int op, GameHall.RedDotType type) => SendMsg(Command.RedDot, new RedDotRequest { Idx = OwnId, Op = op, redDot = type });

    public void SendSubscribeSkinRequest() => Ask(Command.SubscribeSkin, new SubscribeSkinRequest { Idx = OwnId });

    public void SendUpdateSubscribeSkinRequest() => SendMsg(Command.UpdateSubscribeSkin, new UpdateSubscribeSkinRequest { Idx = OwnId });

    public void SendCrossDayRequest() => SendMsg(Command.CrossDay, new CrossDayRequest { Idx = OwnId });

    public void RequestLdGiftConfig() => Ask(Command.PropCost, new PropRequest { clientVersion = GameConfigs.InsideVersion });

    /// <summary>He has thrown something: an answer that is on its way still counts it.</summary>
    public void AskForGiftsAgain()
    {
        if (IsAsked((int)Command.PropCost))
            RequestLdGiftConfig();
    }

    public void RequestShareFB() => SendShareRequest();

    public void SendShareRequest() => SendMsg(Command.Share, new ShareRequest { Idx = OwnId });

    // Games, the clock and the device

    /// <summary>Asks for the game in which the player still sits.</summary>
    public void GameRoomDataRequest(Action<RoomDataResponse?> success) => SendMsgV2(MessageTypeV2.RoomData, new RoomDataRequest { Idx = OwnId }, success);

    public void SendGankGameConfigRequest() => AskV2(MessageTypeV2.GankGameConfigCmd, new GameHallV2.GankGameConfigRequest());

    public void SendGetVipRoomCouponInfo() => AskV2(MessageTypeV2.ViproomExperienceCoupon, new VipRoomExperienceCouponRequest { Idx = OwnId });

    /// <param name="then">Called when the clock goes right.</param>
    public void SendTimeSync(Action? then = null) => SendMsgV2<SyncTimeRequest, SyncTimeResponse>(MessageTypeV2.SyncTime, new(), _ => then?.Invoke());

    public void SendIsBlackDevice() => SendMsgV2(MessageTypeV2.IsDeviceInBlackList, new IsDeviceInBlackListRequest { Device = GameData.Inst.m_deviceId });

    /// <summary>Counts the version of this client once for each account and login. It goes to the statistics, not to the hall.</summary>
    public void SendReportClientVersionRequest()
    {
        const string key = "ReportClientVersionRequest";
        if (PlayerData.Inst.m_playershowInfo != null && PlayerPrefsUtil.HasKeyWithID(key, ""))
            return;
        TrackEventManager.PostEventImmediately(3, "3000005", "app_expo",
            ["page_name", "app_tracking_point", "version", GameData.Inst.Version, "code", GameDefine.buildVersion]);
        PlayerPrefsUtil.SetIntWithID(key, 1, "");
    }
}
