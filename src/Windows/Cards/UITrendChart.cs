using System.Globalization;
using GameHallV2;
using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>Who won the last rounds of the card party: the dealer, and the four suits.</summary>
public sealed class UITrendChart : PopupUIBase
{
    const int Rows = 20;

    [Bind] readonly Node goEmpty = null!;
    [Bind("rows")] readonly List loopView = null!;

    static List<HistoryGameMsg> Rounds => GamblingLogic.Inst.GameHistory?.historyGameMsgs ?? [];

    protected override void InitComponent() => loopView.Rows(static () => Enumerable.Range(0, Rows).ToArray(), static place => Rounds.ElementAtOrDefault(place),
        static (TrendChartItem row, int place) => row.Load(place, Rounds.ElementAtOrDefault(place)?.seatMsgs));

    protected override void RegisterEvents() => Hear<MiniBetGameHistroyResponse>(MessageTypeV2.MinibetWinHistory, reply =>
    {
        if (reply.Result == Common.OperateResult.Success)
            Refresh();
    });

    protected override void UpdateInfo()
    {
        Refresh();
        loopView.MoveTo(0);
    }

    protected override void Ask() => GamblingLogic.RequestTrendChart();

    void Refresh()
    {
        goEmpty.SetActive(GamblingLogic.Inst.GameHistory != null && Rounds.Count == 0);
        loopView.Node.SetActive(Rounds.Count > 0);
        loopView.Refresh();
    }
}

/// <summary>One of the last rounds.</summary>
public sealed class TrendChartItem : Component
{
    [Bind] readonly Text txtNum = null!;
    [Bind] readonly Node cells = null!;
    [Bind] readonly Node shade = null!;

    public void Load(int index, List<SeatMsg>? round)
    {
        txtNum.Content = (index + 1).ToString(CultureInfo.InvariantCulture);
        shade.SetActive(index % 2 == 1);
        foreach (var (place, cell) in cells.Children.Index())
            cell.GetComponent<TrendChartWinItem>()!.Load(round?.ElementAtOrDefault(place));
    }
}

/// <summary>Whether somebody has won a round.</summary>
public sealed class TrendChartWinItem : Component
{
    [Bind] readonly Node goWin = null!;
    [Bind] readonly Node goFail = null!;
    [Bind] readonly Node goPool = null!;

    public void Load(SeatMsg? seat)
    {
        goWin.SetActive(seat is { isWin: true, isStar: false });
        goFail.SetActive(seat is { isWin: false, isStar: false });
        goPool.SetActive(seat?.isStar == true);
    }
}
