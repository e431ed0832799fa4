using System.Numerics;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

// The chips from which the player picks, those that he and the others lay, and those that are laid once more.
public sealed partial class UIGambling
{
    const float BetChosenSize = 1, BetNormalSize = 0.765f, ChipWidth = 196, BetChosenY = 45, Edge = 24;

    /// <summary>Of one seat, or of all who have none, so many chips are shown on their way at once.</summary>
    const int LimitOnceBettingTimes = 10, LimitOfOthers = 30;

    const string Separator = "_";

    readonly Dictionary<long, GamblingBettingWidget> betDegrees = [];
    readonly List<BatchBetInfo> LastBetInfos = [];

    BetConfig? betConfig;
    FreeMoney? freeBet;
    long currentBetNumber;

    /// <summary>The chips of this round were laid once more, and so there will be some for the next.</summary>
    bool isRepeating;

    void InitBets() => Bind(auto, OnAuto);

    void RegisterBets()
    {
        Hear<PlaceBetResponse>(MessageTypeV2.MinibetPlayerPersonBet, OnOwnBet);
        Hear<BatchPlaceBetResponse>(MessageTypeV2.MinibetPlayerPersonBetAuto, OnOwnBets);
        Hear<PlaceAllBetResponse>(MessageTypeV2.MinibetPlayerAllBet, OnAllBets);
        Hear<MiniBetAutoLastBetResponse>(MessageTypeV2.MinibetAutoLastBet, OnLastBets);
        Hear<FreeMoney>(EventEnum.GamblingUpdateFreeBet, OnFreeChips);
    }

    void ResetBets()
    {
        LastBetInfos.Clear();
        isRepeating = false;
        auto.SetWithoutEvent(false);
    }

    // The row of chips

    void OnFreeChips(FreeMoney free) => ShowDegrees(ConfigNow(), free.Count == 0);

    /// <summary>The highest set that his coins reach.</summary>
    static BetConfig? ConfigNow() => Logic.GameConfig?.betConfigs.FindLast(static set => set.minBet <= PlayerData.Inst.gold);

    void RefreshBetting(MiniBetGameRoomData data, bool forced)
    {
        if (!forced && data.gameStatus.Status != GameStatus.GameCountDown)
            return;
        var config = ConfigNow() ?? Logic.GameConfig?.betConfigs.FirstOrDefault();
        if (forced || isBankingChange || config?.minBet != betConfig?.minBet || Logic.FreeBet?.Money != freeBet?.Money)
            ShowDegrees(config, resetSelection: true);
    }

    void ShowDegrees(BetConfig? config, bool resetSelection)
    {
        if (config == null)
            return;
        var lieThere = betDegrees.Count > 0;
        // Where a chip of 10,000 lay can be one of 200,000 now.
        if (lieThere && config != betConfig)
            Surprise.Note(degree);
        (betConfig, freeBet) = (config, Logic.FreeBet);
        betDegrees.Clear();
        var values = config.betMoneys.OrderDescending().ToList();
        if (freeBet is { Money: > 0, Count: > 0 } free)
            values[^1] = free.Money;
        degree.ShowRows(values, (node, value) =>
        {
            var chip = betDegrees[value] = node.GetComponent<GamblingBettingWidget>()!;
            chip.UpdateInfo(value, !isBanking, freeBet);
            chip.btn.onClick.Clear();
            chip.btn.onClick.Add(() => Choose(value));
        });
        Choose(isBanking ? 0 : resetSelection || !betDegrees.ContainsKey(currentBetNumber) ? values[^1] : currentBetNumber, moves: lieThere);
    }

    void Choose(long value) => Choose(value, moves: true);

    /// <summary>The chosen chip is larger, and the others make room for it.</summary>
    void Choose(long value, bool moves)
    {
        currentBetNumber = value;
        // After the last chip of the house his own are laid.
        foreach (var place in places.Values)
            place.GetComponent<Button>()!.About = (value, freeBet is { Count: > 0 } free && free.Money == value);
        var widths = betDegrees.Keys.Select(chip => ChipWidth * (chip == value ? BetChosenSize : BetNormalSize)).ToArray();
        var gap = (degree.Size.X - 2 * Edge - widths.Sum()) / Math.Max(1, widths.Length - 1);
        var left = Edge;
        foreach (var ((chip, widget), width) in betDegrees.Zip(widths))
        {
            widget.ShowChosen(chip == value);
            widget.Node.KillTweens();
            var (size, place) = (width / ChipWidth, new Vector2(left + width / 2, chip == value ? BetChosenY : 0));
            if (moves)
            {
                widget.Node.ScaleTo(size, 0.15f);
                widget.Node.MoveTo(place, 0.15f);
            }
            else
            {
                (widget.Node.Scale, widget.Node.AnchoredPosition) = (new Vector2(size), place);
            }
            left += width + gap;
        }
    }

    void OnClickArea(AreaFlagEnum area)
    {
        if (GameData?.gameStatus?.Status == GameStatus.GameStart && currentBetNumber > 0)
            Logic.RequestBet(area, currentBetNumber);
    }

    // Chips on their way

    int LuckyId => playerInfos.GetValueOrDefault(0)?.playerInfo?.Idx ?? 0;

    PlayerBettingInfoNew On(Vector2 from, DetailBetMoney chip) => new(from, luckySeat.GetHeadPos, chip, LuckyId != 0 && chip.Idx == LuckyId);

    void OnOwnBet(PlaceBetResponse reply)
    {
        if (reply is { Result: Common.OperateResult.Success, detailBetMoney: { } chip })
            ShowOwn([chip], reply.areaMoneys);
    }

    void OnOwnBets(BatchPlaceBetResponse reply)
    {
        if (reply.Result == Common.OperateResult.Success)
            ShowOwn(reply.detailBetMoneys, reply.areaMoneys);
        else if (isRepeating)
            StopRepeating();
    }

    void ShowOwn(List<DetailBetMoney> chips, List<AreaMoney> totals)
    {
        myselfSeat.Throw();
        Lay(chips.Select(chip => On(myselfSeat.GetHeadPos, chip)), totals, isOwn: true);
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.GamblingBet);
    }

    void Lay(IEnumerable<PlayerBettingInfoNew> chips, List<AreaMoney> totals, bool isOwn)
    {
        var byArea = chips.ToLookup(static chip => chip.Detail.Area);
        foreach (var total in totals)
            places.GetValueOrDefault(total.Area)?.OnPlaceBettingRes([.. byArea[total.Area]], total, isOwn);
    }

    void OnAllBets(PlaceAllBetResponse news)
    {
        var shown = new List<PlayerBettingInfoNew>();
        foreach (var group in news.detailBetMoneys.Where(static chip => chip.Idx != PlayerData.Inst.id).GroupBy(chip => SeatOf(chip.Idx)))
        {
            var (from, limit) = group.Key is { } seat ? (seat.GetHeadPos, LimitOnceBettingTimes) : (btn_players.Node.Position, LimitOfOthers);
            var chips = group.ToArray();
            group.Key?.Throw();
            for (var place = 0; place < Math.Min(limit, chips.Length); place++)
                shown.Add(On(from, chips[place * Math.Max(limit, chips.Length) / limit]));
        }
        Lay(shown, news.areaMoneys, isOwn: false);
    }

    GamblingSeatWidget? SeatOf(int player) =>
        player == PlayerData.Inst.id ? myselfSeat
        : player == LuckyId ? luckySeat
        : playerInfos.GetValueOrDefault(player) is { } seat ? seatWidgets.GetValueOrDefault(seat.Seat) : null;

    // The same chips once more

    void OnLastBets(MiniBetAutoLastBetResponse last)
    {
        LastBetInfos.Clear();
        LastBetInfos.AddRange(last.Infos);
    }

    void OnAuto(bool isOn)
    {
        isRepeating = false;
        if (!isOn || PlayerPrefsUtil.GetBoolWithID(PPDefine.GAMBLING_AUTO_BET_NOT_ASK, false, Separator))
            return;
        auto.SetWithoutEvent(false);
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo
        {
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = "ids_toast_gambling_auto_bet_tip",
            DontAskValue = "gambling_auto_bet_not_ask",
            FuncOK = () => auto.Alive()?.SetWithoutEvent(true),
            FunckNotPromp = static never => PlayerPrefsUtil.SetBoolWithID(PPDefine.GAMBLING_AUTO_BET_NOT_ASK, never, Separator),
        });
    }

    void CheckAutoBet(MiniBetGameRoomData data)
    {
        if (data.gameStatus.Status != GameStatus.GameStart)
            return;
        if (auto.IsOn && !isBanking)
        {
            // They are gone when the line was broken at the end of the round, or when he was the dealer since.
            var areLost = isRepeating && LastBetInfos.Count == 0;
            if (areLost || !PlayerData.Inst.CostMoney(MoneyType.GOLD, LastBetInfos.Sum(static field => field.Moneys?.Sum() ?? 0), LackCurrencyTip.Toast))
            {
                StopRepeating();
                return;
            }
            isRepeating = LastBetInfos.Count > 0;
            Logic.RequestBatchBet([.. LastBetInfos]);
        }
        LastBetInfos.Clear();
    }

    void StopRepeating()
    {
        isRepeating = false;
        UIManager.Inst.ToastWithReason("ids_toast_gambling_auto_bet_cancel");
        auto.SetWithoutEvent(false);
    }
}
