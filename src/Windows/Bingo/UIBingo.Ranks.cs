using System.Globalization;
using Vorna.Engine;
using PlayerInfo = BingoGame.PlayerInfo;

namespace Vorna;

// Who has a bingo already, and who plays.
public sealed partial class UIBingo
{
    const int TopPlaces = 3;

    /// <param name="Rank">From 1 on; -1 for whoever has no bingo yet.</param>
    public sealed record RankInfo(int Rank, PlayerInfo PlayerInfo);

    [Bind("Top/node_top3")] readonly Button top3 = null!;
    [Bind("Top/node_top3/list")] readonly Node top3List = null!;
    [Bind] readonly Button node_rank = null!;
    [Bind("node_rank/btn_rank_close")] readonly Button btnRankClose = null!;
    [Bind("node_rank/ScrollView/rows")] readonly Node rankRows = null!;

    static int[] Winners => Room?.Winers ?? [];

    void InitRanks()
    {
        Bind(top3, OnClickTop3);
        Bind(node_rank, () => WindowMotion.Show(node_rank.Node, false, node_rank.Node[0]));
        Bind(btnRankClose, () => WindowMotion.Show(node_rank.Node, false, node_rank.Node[0]));
    }

    void RegisterRanks()
    {
        Hear(EventManager.Inst.LikeInfoListUpdate, _ => UpdateLikes());
        Hear(EventManager.Inst.LikeOtherUpdate, like => UpdateLikes(like.likedAccountId));
    }

    void OnClickTop3()
    {
        WindowMotion.Show(node_rank.Node, true, node_rank.Node[0]);
        UpdateRank();
    }

    static PlayerInfo? FindPlayer(int id) => Room?.Players.Find(player => player.Idx == id);

    void UpdateRank()
    {
        UpdateTop3();
        if (!node_rank.Node.ActiveSelf)
            return;
        var won = Winners.Index().Select(static winner => FindPlayer(winner.Item) is { } player ? new RankInfo(winner.Index + 1, player) : null).OfType<RankInfo>().ToList();
        var others = (Room?.Players ?? []).Where(static player => !Winners.Contains(player.Idx)).Select(static player => new RankInfo(-1, player));
        rankRows.ShowRows([.. won, .. others], static (row, rank) => row.GetComponent<BingoRankItemWidget>()!.Init(rank));
    }

    /// <summary>The last three who have called bingo; before there are so many, empty places wait for them.</summary>
    void UpdateTop3()
    {
        var first = Math.Max(0, Winners.Length - TopPlaces);
        top3List.ShowRows([.. Enumerable.Range(first, TopPlaces)], static (slot, place) =>
        {
            var player = place < Winners.Length ? FindPlayer(Winners[place]) : null;
            slot.GetComponentInChildren<HeadInfo>()!.Show(player?.Idx ?? 0, player?.faceUrl, player?.faceId ?? 0, player?.GifAtlasInfo);
            var medal = slot.Find<Image>("medal")!;
            medal.Node.SetActive(player != null && place < TopPlaces);
            if (medal.Node.ActiveSelf)
                medal.Sprite = Pictures.Load($"Textures/Emoji/medal{place + 1}");
            var text = slot.Find<Text>("place")!;
            text.Node.SetActive(player != null && place >= TopPlaces);
            text.Content = (place + 1).ToString(CultureInfo.InvariantCulture);
        });
    }

    /// <param name="liked">Whose heart beats.</param>
    void UpdateLikes(int liked = 0)
    {
        foreach (var row in rankRows.Children.Where(static row => row.ActiveSelf))
            row.GetComponent<BingoRankItemWidget>()!.UpdateLike(liked);
    }
}
