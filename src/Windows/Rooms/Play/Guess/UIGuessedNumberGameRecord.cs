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

    Action<int>? callback;

    /// <summary>What he waits for: with the line the question gets lost too.</summary>
    Action? question;

    static GuessedNumberData Data => GuessedNumberLogic.Inst.LogicData;

    bool isKnown;

    static List<GuessGameHistoryDivision> Rounds => Data.GameUserHistoryPageData.list;

    protected override void InitComponent()
    {
        view.Rows(() => isKnown ? Rounds : null, static round => round.bureauNo, static (ListItem row, GuessGameHistoryDivision round) => Fill(row, round));
        view.OnPull(done => Ask(done, true), done =>
        {
            if (Data.GameUserHistory.Value is { More: true })
                Ask(done, false);
            else
                done(0);
        });
    }

    void Ask(Action<int>? done, bool first)
    {
        callback = done;
        question = () => GuessedNumberLogic.Inst.RequestGameHistory(first);
        question();
    }

    protected override void RegisterEvents()
    {
        Hear(Data.GameUserHistory, Show);
        Hear(EventManager.Inst.OnRoomLoginSuccess, _ => question?.Invoke());
    }

    protected override void UpdateInfo()
    {
        Data.GameUserHistoryPageData.Clear();
        isKnown = false;
        view.ShowLoading();
        Ask(null, true);
    }

    void Show(GuessGameUserHistoryRes? reply)
    {
        // The end of the list may still be seen then, and asks for the next page at once.
        var done = callback;
        (callback, question) = (null, null);
        isKnown = true;
        view.LoadTip.LoadsWhenSeen = reply is { More: true };
        done?.Invoke(0);
        view.RefreshTip.State = TipState.None;
        view.Refresh();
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
            line.FindBelow("text_count")!.GetComponent<Text>()!.Content = Util.ToKMString(bet.betDiamond);
            line.Find("yes")!.SetActive(bet.winDiamond > 0);
            line.Find("no")!.SetActive(bet.winDiamond == 0);
            line.FindBelow("text_win")!.GetComponent<Text>()!.Content = Util.ToKMString(bet.winDiamond);
        });
        row.Length = HeadHeight + LineHeight * round.Details.Count + Below;
    }
}
