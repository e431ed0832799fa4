using System.Globalization;
using System.Numerics;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>One of the four fields for chips: what lies on it, what of it is the player's own, and whether it has won.</summary>
public sealed class GamblingPlaceWidget : Component
{
    /// <summary>More chips are not laid out at once.</summary>
    const int FirstBettingMax = 200;

    const float Arrives = 0.35f, Leaves = 0.2f, Counts = 0.3f, LongestGap = 0.05f, AllGaps = 0.8f, HalfChip = ChipMoveJobManager.Width / 2;

    [Bind] readonly Node nodeMyBet = null!;
    [Bind("totals/nodeMyBet/text")] readonly Text txtMyselfBet = null!;
    [Bind("totals/all/text")] readonly Text txtTotalBet = null!;
    [Bind] readonly Node startFlag = null!;
    [Bind] readonly Node winFlag = null!;
    [Bind] readonly Node loseFlag = null!;
    [Bind] readonly Node nodeChip = null!;

    Tween? counting;

    public ChipMoveJobManager chipJobSystem { get; set; } = null!;

    public long totalChips { get; private set; }

    public long myselfChips { get; private set; }

    public bool hasLuckyBetting { get; private set; }

    /// <summary>The chips in the order in which they were laid.</summary>
    public List<ChipObject> chipLinkList { get; } = [];

    public int GetChipCount => chipLinkList.Count;

    // What lies here

    public void UpdatePlace(CarTable? table, GameStatus status, bool turnRound)
    {
        counting?.Kill();
        totalChips = table?.Money ?? 0;
        myselfChips = table?.betMoneys.Where(static own => own.Idx == PlayerData.Inst.id).Sum(static own => own.Money) ?? 0;
        hasLuckyBetting = table?.isLuckyBoyBet == true;
        ShowTotals(totalChips, myselfChips);
        startFlag.SetActive(hasLuckyBetting);
        ShowWin(status == GameStatus.GameResult && !turnRound ? table?.Win ?? 0 : 0);
        // The chips stay for the result.
        if (status == GameStatus.GameResult && turnRound)
            return;
        chipLinkList.Clear();
        var laid = table?.detailBetMoneys ?? [];
        for (var place = 0; place < Math.Min(FirstBettingMax, laid.Count); place++)
        {
            var detail = laid[(int)((long)place * Math.Max(FirstBettingMax, laid.Count) / FirstBettingMax)];
            chipLinkList.Add(new ChipObject(detail.Idx, detail.Money, detail.Angle) { position = PlaceOf(detail), isShown = true });
        }
        chipJobSystem.Redraw();
    }

    /// <param name="win">1 has won, 2 has lost, 0 says nothing.</param>
    public void ShowWin(int win)
    {
        WindowMotion.Show(winFlag, win == 1);
        WindowMotion.Show(loseFlag, win == 2);
    }

    void ShowTotals(long all, long own)
    {
        txtTotalBet.Content = Write(all);
        txtMyselfBet.Content = Write(own);
        nodeMyBet.SetActive(own > 0);
    }

    static string Write(long money) => money > 99_999 ? KestroHelper.OptimizeMoney(money, money >= 1_000_000 ? 1 : 0) : money.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Where the server has put a chip; never over the edge.</summary>
    Vector2 PlaceOf(DetailBetMoney detail)
    {
        var area = nodeChip.Rect;
        var inside = area.Size - new Vector2(2 * HalfChip);
        var place = area.Min + new Vector2(HalfChip) + inside * new Vector2(detail.Place?.X ?? 0, detail.Place?.Y ?? 0) / 100;
        return chipJobSystem.Node.WorldToLocal(nodeChip.LocalToWorld(place));
    }

    Vector2 ToLayer(Vector2 world) => chipJobSystem.Node.WorldToLocal(world);

    // Chips on their way

    /// <param name="checkMyself">The chips are the player's own.</param>
    public void OnPlaceBettingRes(IReadOnlyList<UIGambling.PlayerBettingInfoNew> bets, AreaMoney final, bool checkMyself)
    {
        var (shown, shownOwn) = (totalChips, myselfChips);
        totalChips = final.Money;
        if (checkMyself)
            myselfChips = final.persionBetMoney;
        foreach (var bet in bets)
        {
            var chip = new ChipObject(bet.Detail.Idx, bet.Detail.Money, bet.Detail.Angle);
            chipLinkList.Add(chip);
            chipJobSystem.AddJobSystem(chip, ToLayer(bet.Pos), PlaceOf(bet.Detail), Arrives, 0, withSound: false, vanishes: false);
            if (bet.IsLuckyStar && !hasLuckyBetting)
                ShowStar(bet.LuckyPos);
        }
        counting?.Kill();
        counting = Tweens.Value(0, 1, Counts, part => ShowTotals(Between(shown, totalChips, part), Between(shownOwn, myselfChips, part))).After(Arrives).On(Node);

        static long Between(long from, long to, float part) => part >= 1 ? to : from + (long)((to - from) * (double)part);
    }

    /// <summary>The star flies from whoever has been luckiest.</summary>
    void ShowStar(Vector2 from)
    {
        hasLuckyBetting = true;
        var home = startFlag.AnchoredPosition;
        startFlag.SetActive(true);
        startFlag.Position = from;
        startFlag.MoveTo(home, 0.5f);
    }

    static float GapOf(int count) => Math.Min(AllGaps / Math.Max(1, count), LongestGap);

    public void ChipsFly2Host(Vector2 host, bool withSound)
    {
        foreach (var (place, chip) in chipLinkList.Index())
            chipJobSystem.AddJobSystem(chip, chip.position, ToLayer(host), Leaves, place * GapOf(chipLinkList.Count), withSound, vanishes: true);
    }

    /// <summary>The dealer lays beside each chip another one like it.</summary>
    public void ChipsFly2Place(Vector2 host, bool withSound)
    {
        foreach (var (place, chip) in chipLinkList.ToArray().Index())
        {
            var paid = new ChipObject(chip.playerIdx, chip.bet, chip.angle);
            chipJobSystem.AddJobSystem(paid, ToLayer(host), chip.position + new Vector2(5, 7), Leaves, place * GapOf(chipLinkList.Count), withSound, vanishes: false);
            chipLinkList.Add(paid);
        }
    }

    /// <param name="seatOf">Where somebody sits, or where those are who have no seat.</param>
    public void ChipsFly2Players(Func<int, Vector2> seatOf, bool withSound)
    {
        foreach (var group in chipLinkList.GroupBy(chip => seatOf(chip.playerIdx)))
        {
            var (to, gap) = (ToLayer(group.Key), GapOf(group.Count()));
            foreach (var (place, chip) in group.Index())
                chipJobSystem.AddJobSystem(chip, chip.position, to, Leaves, place * gap, withSound, vanishes: true);
        }
    }

    public void Release()
    {
        counting?.Kill();
        chipLinkList.Clear();
        chipJobSystem.Redraw();
    }
}
