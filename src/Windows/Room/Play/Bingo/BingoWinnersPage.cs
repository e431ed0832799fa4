using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Who has won, with which place.</summary>
public sealed class BingoWinnersPage : BaseBehaviour
{
    public sealed record Winner(int Place, long Player, string? Name, string? Face, int Frame);

    [Bind] readonly List view = null!;
    [Bind] readonly Text winnersTitle = null!;
    [Bind] readonly Node noWinners = null!;
    [Bind] readonly Button leaveWinners = null!;
    [Bind] readonly Button btn_next = null!;

    IReadOnlyList<Winner> winners = [];

    /// <summary>Runs when the player has seen enough.</summary>
    public Action? OnLeave { get; set; }

    protected override void OnCreated()
    {
        Bind(leaveWinners, Close);
        Bind(btn_next, Close);
        view.Init(0, (list, index) =>
        {
            var (row, winner) = (list.NewItem()!, winners[index]);
            row.GetComponentInChildren<RankMark>()!.Show(winner.Place);
            row.GetComponentInChildren<HeadInfo>()!.Show((int)winner.Player, winner.Face, winner.Frame);
            row.Node.Find("name")!.GetComponent<EmojiText.EmojiText>()!.OptimizeName(winner.Name ?? "", 20, maxWidth: 640);
            row.GetComponent<Image>()!.Style = winner.Player == PlayerData.Inst.id ? "row self" : "row";
            return row;
        });
    }

    public void Close()
    {
        Node.SetActive(false);
        OnLeave?.Invoke();
    }

    /// <param name="offersNext">The player can open the next game.</param>
    public void Show(string title, IReadOnlyList<Winner> people, bool offersNext)
    {
        Node.SetActive(true);
        (winners, winnersTitle.Content) = (people, title);
        noWinners.SetActive(people.Count == 0);
        btn_next.Node.SetActive(offersNext);
        view.SetCount(people.Count);
        view.Refresh();
    }
}
