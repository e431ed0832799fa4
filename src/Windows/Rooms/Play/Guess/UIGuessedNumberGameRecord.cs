using System.Globalization;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>The rounds in which the player had a chip on the table, and what came of it.</summary>
public sealed class UIGuessedNumberGameRecord : MovePopup
{
    const float HeadHeight = 126, LineHeight = 78, Below = 10;

    [Bind] readonly List view = null!;

    static GuessedNumberData Data => GuessedNumberLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        view.Rows(static () => Data.GameUserHistoryPageData.list, static round => round.bureauNo, static (ListItem row, GuessGameHistoryDivision round) => Fill(row, round));
        view.OnPull(static done => GuessedNumberLogic.Inst.RequestGameHistory(true, done), static done => GuessedNumberLogic.Inst.RequestGameHistory(false, done));
    }

    protected override void UpdateInfo()
    {
        Data.GameUserHistoryPageData.Clear();
        view.Begin();
    }

    static void Fill(ListItem row, GuessGameHistoryDivision round)
    {
        row.Node.FindBelow("number")!.GetComponent<Image>()!.Style = UIGuessedNumber.StyleOf(round.Result.Color);
        row.Node.FindBelow("text_result")!.GetComponent<Text>()!.Content = round.Result.Number.ToString(CultureInfo.InvariantCulture);
        row.Node.FindBelow("text_round")!.GetComponent<Text>()!.Content = Say("gn_round", round.bureauNo);
        row.Node.FindBelow("text_time")!.GetComponent<Text>()!.Content = TimeHelper.OwnDateTime(round.bureauAt, "dd/MM HH:mm");
        row.Node.FindBelow("Content2")!.ShowRows(round.Details, static (line, bet) =>
        {
            line.Find("text_betArea")!.GetComponent<Text>()!.Content = GuessedNumberData.Bet(bet.areaId);
            line.FindBelow("text_count")!.GetComponent<Text>()!.Content = KestroHelper.ShortSum(bet.betDiamond);
            line.Find("yes")!.SetActive(bet.winDiamond > 0);
            line.Find("no")!.SetActive(bet.winDiamond == 0);
            line.FindBelow("text_win")!.GetComponent<Text>()!.Content = KestroHelper.ShortSum(bet.winDiamond);
        });
        row.Length = HeadHeight + LineHeight * round.Details.Count + Below;
    }
}
