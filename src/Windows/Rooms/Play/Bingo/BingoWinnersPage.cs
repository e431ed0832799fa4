using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Who has won, with which place.</summary>
public sealed class BingoWinnersPage : BaseBehaviour
{
    public sealed record Winner(int Place, long Player, string? Name, string? Face, int Frame);

    /// <summary>Whoever doesn't touch the result of a game has seen enough of it.</summary>
    const float TimeToLook = 30;

    /// <summary>What lies below the list: a button, the time that is left, or only the edge.</summary>
    const float ButtonRoom = 250, TimeRoom = 130, Edge = 80;

    [Bind] readonly List view = null!;
    [Bind] readonly Text winnersTitle = null!;
    [Bind] readonly Button leaveWinners = null!;
    [Bind] readonly Button btn_next = null!;
    [Bind] readonly CountDownTimer timeToLook = null!;

    List<Winner> winners = [];

    /// <summary>Runs when the player has seen enough, and tells whether he wants the next game.</summary>
    public Action<bool>? OnLeave { get; set; }

    /// <summary>Asks for more of them, when there are.</summary>
    public Action<Action<int>>? More { get; set; }

    protected override void OnCreated()
    {
        timeToLook.OnTimerOverEvent = Close;
        Bind(leaveWinners, Close);
        Bind(btn_next, () => Leave(goesOn: true));
        view.Rows(() => winners, static winner => winner, static (ListItem row, Winner winner) =>
        {
            row.GetComponentInChildren<RankMark>()!.Show(winner.Place);
            row.GetComponentInChildren<HeadInfo>()!.Show((int)winner.Player, winner.Face, winner.Frame);
            row.Node.Find("name")!.GetComponent<EmojiText.EmojiText>()!.OptimizeName(winner.Name ?? "", 20, maxWidth: 640);
        });
        view.OnPull(null, done =>
        {
            if (More is { } ask)
                ask(done);
            else
                done(0);
        });
        view.LoadTip.GoesOnAt = () => More;
    }

    public void Close() => Leave(goesOn: false);

    void Leave(bool goesOn)
    {
        if (!WindowMotion.IsShown(Node))
            return;
        WindowMotion.Lower(Node);
        OnLeave?.Invoke(goesOn);
    }

    /// <param name="offersNext">The player can open the next game.</param>
    public void Show(string title, IReadOnlyList<Winner> people, bool offersNext)
    {
        WindowMotion.Raise(Node);
        (winners, winnersTitle.Content, More) = ([.. people], title, null);
        timeToLook.Node.SetActive(false);
        btn_next.Node.SetActive(offersNext);
        LeaveBelow(offersNext ? ButtonRoom : Edge);
        view.Refresh(fromTop: true);
    }

    public void Add(IReadOnlyList<Winner> more)
    {
        winners.AddRange(more);
        view.Refresh();
    }

    void LeaveBelow(float room) => view.Node.OffsetMin = view.Node.OffsetMin with { Y = room };

    public void CloseLater()
    {
        if (!btn_next.Node.ActiveSelf)
            LeaveBelow(TimeRoom);
        timeToLook.Node.SetActive(true);
        timeToLook.Play(TimeToLook);
    }
}
