using System.Globalization;
using ChatRoom;
using Common;
using Gateway;
using MiniBetGame;
using Net.Message;
using Net.Message.Handle;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Plays the card party with the server: it sends what the player does, keeps the table up to date, and tells the windows.</summary>
public sealed partial class GamblingLogic : SingletonTemplate<GamblingLogic>, IBaseHandler
{
    const int Patience = 60, MostFailures = 2;
    const float HeartPause = 3;
    const long TheTable = 1;

    readonly GatewayOwner line;

    /// <summary>Beats also while the dealer reads another page.</summary>
    ScheduledCall? heart;

    /// <summary>Until the line has stood once, its attempts cover the screen.</summary>
    bool isEntering;

    /// <summary>The table is open, perhaps behind another page.</summary>
    bool isAtTable;

    /// <summary>On the way to the table.</summary>
    int failures;

    /// <summary>The press with which he has set out for it.</summary>
    long cause;

    public GamblingLogic()
    {
        line = new()
        {
            StartConnect = StartConnect,
            Connected = OnConnected,
            ConnectError = _ => OnConnectError(),
        };
        EventManager.Inst.OnSwitchAccount += () => RankListModel = null;
    }

    public MiniBetGameRoomData? RoomData { get; private set; }

    public GameConfig? GameConfig { get; private set; }

    public PlayerInfo? PlayerInfo { get; private set; }

    public FreeMoney? FreeBet { get; private set; }

    public BankUpInfo BankUpInfo { get; } = new();

    public GamblingOnlineList OnlineList { get; } = new();

    public GameHallV2.MiniBetGameHistroyResponse? GameHistory { get; private set; }

    public MiniBetGameShowRankListModel? RankListModel { get; private set; }

    public GamblingPackPopDailyCache GamblingPackPopDailyCache { get; } = new();

    /// <summary>What the server calls the hands, in all languages.</summary>
    public Dictionary<PokerStyle, List<MultiLanguageConfig>> PokerLanguages { get; } = [];

    static int OwnId => PlayerData.Inst.id;

    // The way in and out

    public void StartGame()
    {
        (isEntering, isAtTable, failures, cause) = (true, false, 0, Surprise.Cause);
        GatewayNet.Inst.StartConnect(line);
        RoomBreak.Inst.Follow();
    }

    public void DisConnect()
    {
        heart?.Cancel();
        GatewayNet.Inst.Disconnet(line);
    }

    void StartConnect()
    {
        if (isEntering)
            UIManager.Inst.ShowBigLoading(Patience, true, "ids_toast_loading", static () => UIManager.Inst.ToastByID("ids_toast_noNetError"));
    }

    void OnConnected()
    {
        if (isEntering)
        {
            UIManager.Inst.HideBigLoading();
            UIManager.Inst.ShowBigLoading(Patience);
        }
        isEntering = false;
        RequestLogin();
    }

    /// <summary>A gateway that fails gives way to the next. When that one fails too, whoever isn't at the table yet waits no longer.</summary>
    void OnConnectError()
    {
        UIManager.Inst.HideBigLoading();
        if (isAtTable)
            return;
        if (++failures < MostFailures)
        {
            StartConnect();
            return;
        }
        DisConnect();
        UIManager.Inst.ToastByID("ids_toast_noNetError");
    }

    public void RequestLogin() => SendMsg(MessageTypeV2.MinibetLoginGame, new LoginRequest
    {
        Idx = OwnId,
        Roomid = TheTable,
        clientVersion = GameConfigs.InsideVersion,
    });

    public static void SendMsg(MessageTypeV2 command, object message) => GatewayNet.Inst.SendMsg(command, message, ServerTypeEnum.ServerTypeMiniBet, 0);

    /// <summary>Forgets what was said and thrown.</summary>
    public void ResetData()
    {
        dictReceiveGift.Clear();
        unheard.Clear();
        (msgCount, MsgCountOff, mutedUntil) = (0, false, 0);
        GameData.Inst.m_chatDataMgr.Release();
        GameData.Inst.m_teamDataMgr.Release();
    }

    [GatewayMessageBody(MessageTypeV2.MinibetLoginGame, "card party login")]
    void OnLogin(LoginResponse reply)
    {
        if (reply.Result != OperateResult.Success)
        {
            DisConnect();
            UIManager.Inst.HideBigLoading();
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo
            {
                MsgBoxType = MsgBoxType.OK,
                MsgValueFrom = MsgValueFrom.SocketError,
                TextValue = Write((int)reply.Code),
                FuncOK = static () => UIManager.Inst.CloseAlsoCovered(UIDataMgr.UIGambling),
            });
            return;
        }
        HallNet.Inst.SendTimeSync();
        (FreeBet, PlayerInfo) = (reply.freeMoney, reply.playerInfo);
        BankUpInfo.Clear();
        if (reply.playerInfo is { } own)
            PlayerData.Inst.SetMoney(own.Money, own.Gold);
    }

    [GatewayMessageBody(MessageTypeV2.MinibetGameNeedLogin, "card party wants another login")]
    void OnNeedLogin(MiniBetGameNeedLoginResponse call)
    {
        if (call.Result == OperateResult.Success)
            RequestLogin();
    }

    [GatewayMessageBody(MessageTypeV2.MinibetQuickEnter, "the card table")]
    void OnQuickEnter(QuickEnterRoomResponse room)
    {
        (RoomData, GameConfig) = (room.Data, room.Config);
        if (room.Result == OperateResult.Success)
        {
            GameConfig?.betConfigs.Sort(static (one, other) => one.minBet.CompareTo(other.minBet));
            BankUpInfo.BankUpStatus = IsDealer ? BankUpStatus.BankUping : BankUpStatus.None;
            KeepDealing();
            foreach (var hand in GameConfig?.Translates ?? [])
                PokerLanguages[hand.pokerStyle] = hand.Languages;
            if (isAtTable)
                SayAgain();
            else
                Surprise.Follow(cause, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGambling));
            isAtTable = true;
        }
        UIManager.Inst.HideBigLoading();
    }

    // The table

    SeatPlayer? DealerSeat => RoomData?.seatPlayers.Find(static seat => seat.Seat == SeatEnum.DealerSeat);

    bool IsDealer => DealerSeat?.playerInfo?.Idx == OwnId;

    [GatewayMessageBody(MessageTypeV2.MinibetGameStatus, "a round goes on")]
    void OnStatus(GameChaneStatusResponse status)
    {
        RoomData = status.Data;
        BankUpInfo.queueNum = Array.IndexOf(RoomData?.dealerQueues ?? [], OwnId) + 1;
        BankUpInfo.BankUpStatus = IsDealer ? BankUpInfo.BankUpStatus == BankUpStatus.WattingToBankDown ? BankUpStatus.WattingToBankDown : BankUpStatus.BankUping
            : BankUpInfo.queueNum > 0 ? BankUpStatus.WattingToBankUp : BankUpStatus.None;
        KeepDealing();
    }

    /// <summary>While a round runs, the seats stay as they are.</summary>
    [GatewayMessageBody(MessageTypeV2.MinibetPlayerChange, "people come and go at the card table")]
    void OnPlayerChange(PlayerChangeResponse change)
    {
        OnlineList.ClearTimePick();
        if (RoomData is not { } room)
            return;
        room.onlineNum = change.onlineNum;
        if (room.gameStatus?.Status != GameStatus.GameCountDown)
            return;
        room.seatPlayers = [.. change.seatPlayers];
    }

    /// <summary>The name of a hand; its own name where the server has told none.</summary>
    public string GetPokerText(PokerStyle? style = null) =>
        PokerLanguages.GetValueOrDefault(style ?? PokerStyle.PokerStyleNone).GetLang() is { Length: > 0 } text ? text : style?.ToString() ?? "";

    // Money

    [GatewayMessageBody(MessageTypeV2.MinibetPlayerMoneyUpdate, "coins of the card party")]
    void OnMoney(PlayerMoneyUpdate update) => PlayerData.Inst.SetGold(update.Money);

    /// <summary>The table shows it when the chips have landed.</summary>
    [GatewayMessageBody(MessageTypeV2.MinibetPlayerMoneyUpdateResult, "coins after a round")]
    void OnResultMoney(PlayerMoneyUpdateResult update) => PlayerData.Inst.SetGoldWithoutNotify(update.Money);

    [GatewayMessageBody(MessageTypeV2.MinibetPlayerDiamondUpdate, "diamonds of the card party")]
    void OnDiamonds(PlayerDiamondUpdate update) => PlayerData.Inst.SetDiamond(update.Diamond);

    // Chips

    bool IsFree(long chip) => FreeBet is { Count: > 0 } free && free.Money == chip;

    public void RequestBet(AreaFlagEnum area, long betNum)
    {
        if (PlayerData.Inst.CostMoney(MoneyType.GOLD, betNum))
            SendMsg(MessageTypeV2.MinibetPlayerPersonBet, new PlaceBetRequest { Area = area, Money = betNum, isFreeMoney = IsFree(betNum) });
    }

    public void RequestBatchBet(List<BatchBetInfo>? bets)
    {
        if (bets is not { Count: > 0 })
            return;
        SendMsg(MessageTypeV2.MinibetPlayerPersonBetAuto, new BatchPlaceBetRequest { isFreeMoney = FreeBet is { Count: > 0 }, batchBetInfoes = [.. bets] });
    }

    [GatewayMessageBody(MessageTypeV2.MinibetPlayerPersonBet, "answer to a chip")]
    void OnBet(PlaceBetResponse reply)
    {
        if (reply is { Result: OperateResult.Success, isFirstBet: true })
            AnalyticsUtils.SendEvent("gg_bairen_first_completed");
        TakeBet(reply.Result, reply.Code, reply.cucrrentMoney, reply.freeMoney);
    }

    [GatewayMessageBody(MessageTypeV2.MinibetPlayerPersonBetAuto, "answer to repeated chips")]
    void OnBatchBet(BatchPlaceBetResponse reply) => TakeBet(reply.Result, reply.Code, reply.cucrrentMoney, reply.freeMoney);

    void TakeBet(OperateResult result, ErrorCode code, long money, FreeMoney? free)
    {
        if (result == OperateResult.Success)
            PlayerData.Inst.SetGold(money);
        else if (code != ErrorCode.NoneErroe)
            UIManager.Inst.ToastSocketError(code, ToastDelayType.MiddleDelay, code == ErrorCode.MinibetPlaceBetMax ? WriteCoins(GameConfig?.personMaxMoney ?? 0) : "");
        if (free is not { Money: >= 1 })
            return;
        FreeBet = free;
        EventManager.Invoke(EventEnum.GamblingUpdateFreeBet, free);
    }

    [GatewayMessageBody(MessageTypeV2.MinibetPlayerAllBet, "chips of the others")]
    static void OnAllBets(PlaceAllBetResponse news)
    {
        // The table shows them.
    }

    [GatewayMessageBody(MessageTypeV2.MinibetAutoLastBet, "the player's own chips of a round")]
    static void OnLastBets(MiniBetAutoLastBetResponse news)
    {
        // The table keeps them.
    }

    // Dealers

    void KeepDealing()
    {
        heart?.Cancel();
        heart = IsDealer ? MonoContext.Inst.Every(0, HeartPause, BeatAsDealer) : null;
    }

    void BeatAsDealer()
    {
        if (GatewayNet.Inst.IsOf(line))
            RequestBankingHeart();
        else
            heart?.Cancel();
    }

    public static void RequestBankingHeart() => SendMsg(MessageTypeV2.MinibetGameDealerHeart, new MiniBetDealerHeartRequest { Idx = OwnId });

    public static void RequestBankUp(long gold) => SendMsg(MessageTypeV2.MinibetBankUp, new BankUpRequest { Money = gold });

    public static void RequestBankDown() => SendMsg(MessageTypeV2.MinibetBankDown, new BankDownRequest());

    [GatewayMessageBody(MessageTypeV2.MinibetBankUp, "answer to who wants to be the dealer")]
    void OnBankUp(BankUpResponse reply)
    {
        if (reply.Result == OperateResult.Success)
            (BankUpInfo.BankUpStatus, BankUpInfo.queueNum) = (BankUpStatus.WattingToBankUp, reply.queueNum);
        else if (reply.Code == ErrorCode.MinibetNotEnoughMoney)
            TellLeast();
        else
            UIManager.Inst.ToastSocketError(reply.Code);
    }

    [GatewayMessageBody(MessageTypeV2.MinibetDealerChange, "place among those who want to be the dealer")]
    void OnDealerChange(DealerChangeResponse change)
    {
        (BankUpInfo.BankUpStatus, BankUpInfo.queueNum) = (change.Code == ErrorCode.NoneErroe ? BankUpStatus.WattingToBankUp : BankUpStatus.None, change.queueNum);
        if (change.Code == ErrorCode.MinibetNotEnoughMoney)
            TellLeast();
        else if (change.Code != ErrorCode.NoneErroe)
            UIManager.Inst.ShowMsgBox(new MsgBoxInfo { MsgBoxType = MsgBoxType.OK, MsgValueFrom = MsgValueFrom.SocketError, TextValue = Write((int)change.Code) });
    }

    /// <summary>What a dealer has to bring.</summary>
    void TellLeast() => UIManager.Inst.ShowMsgBox(new MsgBoxInfo
    {
        MsgBoxType = MsgBoxType.OK,
        TextValue = "gambling_bankdown_withoutgold",
        Params = [WriteCoins(GameConfig?.dealerMinMoney ?? 0)],
    });

    [GatewayMessageBody(MessageTypeV2.MinibetDealerLeftCount, "how long the player stays the dealer")]
    void OnDealerRounds(DealerLeftCountResponse left) => (BankUpInfo.BankUpStatus, BankUpInfo.leftBankupNum) = (BankUpStatus.BankUping, left.contiCount);

    [GatewayMessageBody(MessageTypeV2.MinibetBankDown, "answer to a dealer who steps down")]
    void OnBankDown(BankDownResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            UIManager.Inst.ToastSocketError(reply.Code);
        else if (reply.isDealer)
            (BankUpInfo.BankUpStatus, BankUpInfo.leftBankupNum) = (BankUpStatus.WattingToBankDown, reply.contiCount);
        else
            BankUpInfo.BankUpStatus = BankUpStatus.None;
    }

    static string Write(long number) => number.ToString(CultureInfo.InvariantCulture);

    static string WriteCoins(long coins) => coins.ToString("N0", CultureInfo.InvariantCulture);

    // Lists

    public void RequestOnlinePlayers()
    {
        if (OnlineList.NeedUpdate)
            SendMsg(MessageTypeV2.MinibetOnlinePlayers, new OnlinePlayersRequest());
    }

    [GatewayMessageBody(MessageTypeV2.MinibetOnlinePlayers, "who is at the card table")]
    void OnOnlinePlayers(OnlinePlayersResponse reply)
    {
        OnlineList.Value = reply;
        RoomData?.onlineNum = reply.playerCount;
    }

    public static void RequestTrendChart() => HallNet.Inst.AskV2(MessageTypeV2.MinibetWinHistory, new GameHallV2.MiniBetGameHistoryRequest());

    /// <summary>The dealer stands first, then the suits in their order.</summary>
    [HallMessageBody(MessageTypeV2.MinibetWinHistory, "the last rounds of the card party")]
    void OnTrendChart(GameHallV2.MiniBetGameHistroyResponse reply)
    {
        foreach (var round in reply.historyGameMsgs)
            round.seatMsgs.Sort(static (one, other) => PlaceOf(one.suitType).CompareTo(PlaceOf(other.suitType)));
        GameHistory = reply;

        static int PlaceOf(GameHallV2.PokerSuitType column) => column == GameHallV2.PokerSuitType.PokerDealer ? 0 : (int)column;
    }

    public void RequestGamblingRank() => VornaSwaggerApi.GetMiniBetGameShowRankList().Then(reply => RankListModel = reply);

    // Packs of coins open by a tap

    public bool CheckIsPackDailyOpened() => TimeHelper.IsToday(GamblingPackPopDailyCache.Value);

    public void RecordPackDailyOpen() => GamblingPackPopDailyCache.Value = TimeHelper.ServerSeconds;
}
