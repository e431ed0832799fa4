using Vorna.Engine;

namespace Vorna;

/// <summary>Two partners in the result, who share a place.</summary>
public sealed class EndTeamItem : Component
{
    const int Escaped = 1;

    [Bind] readonly Image medal = null!;
    [Bind] readonly Image back = null!;
    [Bind] readonly EndHead[] heads = null!;

    public IReadOnlyList<EndHead> Heads => heads;

    /// <param name="rank">1 for the winners, whose prize is that of the room.</param>
    public void SetTeamItem(GameResultInfo info1, GameResultInfo info2, int rank, bool sensitive)
    {
        back.Style = EndHead.IsShown(info1) || EndHead.IsShown(info2) ? "row self" : "row";
        medal.Sprite = Pictures.Load($"Textures/Emoji/medal{rank}");
        if (rank == 1 && GameData.Inst.m_ranks is [var prize, ..])
            info1.money = info2.money = (int)prize;
        heads[0].SetHead(info1, sensitive, info1.info!.isQuit == Escaped);
        heads[1].SetHead(info2, sensitive, info2.info!.isQuit == Escaped);
    }
}
