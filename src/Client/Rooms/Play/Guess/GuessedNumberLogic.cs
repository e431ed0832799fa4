using Enums;
using Vorna;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>The wheel of numbers, on which people bet in all rooms. Its phases follow from <see cref="GuessWheel"/> and the clock; the server says what lies on the fields and what came.</summary>
public sealed class GuessedNumberLogic : SingletonLogic<GuessedNumberLogic, GuessedNumberData>
{
    static void Send<T>(Pck command, T request) where T : class => RoomNet.Inst.SendMsg(command, request);

    public static void RequestGame() => Send(Pck.RecreationGuessView, new GuessGameViewReq());

    /// <summary>Whoever can't pay is shown the way to the store.</summary>
    public void RequestBet(int areaId, int diamond)
    {
        var own = GameVoucherManager.Inst;
        var vouchers = GameVoucherManager.Pays(diamond, own.IsGuessNumberOn) ? diamond : 0;
        if (LogicData.GameMode.Value is not { } game || vouchers == 0 && !PlayerData.Inst.CostMoney(MoneyType.DIAMOND, diamond))
            return;
        own.Laid += vouchers;
        RoomNet.Inst.SendMsg<GuessGameBetReq, GuessGameBetRes>(Pck.RecreationGuessBet,
            new GuessGameBetReq { bureauId = game.bureauId, areaId = areaId, Diamond = diamond, useGameTicket = own.IsGuessNumberOn }, null, ended: () => own.Laid -= vouchers);
    }

    public static void RequestLotteryResult(long round) => Send(Pck.RecreationGuessLotteryResult, new GuessGameLotteryResultReq { bureauId = round });

    public static void RequestLotteryHistory() => Send(Pck.RecreationGuessLotteryHistory, new GuessGameLotteryHistoryReq());

    public void RequestGameHistory(bool firstPage, Action<int> done) => RoomNet.Inst.AskForList(Pck.RecreationGuessUserHistory,
        new GuessGameUserHistoryReq { userId = PlayerData.Inst.id, Page = firstPage ? 1 : LogicData.GameUserHistoryPageData.currentPage + 1 }, done);

    public static void RequestUserRank() => Send(Pck.RecreationGuessUserRank, new GuessGameUserRankReq());

    public static void RequestRoomRank() => Send(Pck.RecreationGuessRoomRank, new GuessGameRoomRankReq());

    /// <summary>He looks at something else, and need not hear of every bet.</summary>
    public static void LookAway() => Send(Pck.RecreationGuessActive, new GuessGameActiveReq());
}

public sealed class GuessedNumberData
{
    /// <summary>The round as it was when the player asked; bets are added as they come.</summary>
    public readonly BindProperty<GuessGameModel> GameMode = new();

    public readonly BindProperty<GuessGameLotteryResultRes> LotteryResult = new();
    public readonly BindProperty<List<GameDivision>> Histories = new();
    public readonly BindProperty<GuessGameUserHistoryRes> GameUserHistory = new();
    public readonly PageData<GuessGameHistoryDivision> GameUserHistoryPageData = new(static round => round.bureauAt);
    public readonly BindProperty<GuessGameUserRankRes> UserRank = new();
    public readonly BindProperty<GuessGameRoomRankRes> RoomRank = new();

    /// <summary>Whether there is such a game here.</summary>
    public readonly BindProperty<RespRoomGuessGameConfig> config = new();

    /// <summary>What stands on a field.</summary>
    public static string Bet(int areaId) => areaId switch
    {
        1 => "0",
        2 => "1–12",
        3 => "13–24",
        4 => "25–36",
        5 => LocalizationManager.GetLocalizationData("gn_odd"),
        6 => LocalizationManager.GetLocalizationData("gn_even"),
        7 => LocalizationManager.GetLocalizationData("gn_red"),
        8 => LocalizationManager.GetLocalizationData("gn_black"),
        _ => "",
    };
}
