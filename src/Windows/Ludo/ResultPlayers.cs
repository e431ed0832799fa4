using System.Numerics;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Who has played, in the order of the places: a row for each player or team. They can thank each other.</summary>
public sealed class ResultPlayers : Component
{
    const float RowTime = 0.3f;

    /// <summary>From this part of its size a row grows: smaller, it would be a dash.</summary>
    const float RowSize = 0.7f;

    readonly List<EndHead> heads = [];

    /// <summary>Three or four take the room of all else.</summary>
    public bool AreMany => Node.ActiveSelf && heads.Count > 2;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.LikeInfoListUpdate, ShowLikes);
        Hear(EventManager.Inst.LikeOtherUpdate, like => HeadOf(like.likedAccountId)?.AddLike());
    }

    public void Show(GameResults result)
    {
        Node.SetActive(true);
        foreach (var old in Node.Children.ToArray())
            old.DestroyNow();
        heads.Clear();
        var y = 0f;
        if (result.type == MatchType.TEAM || result.vipType == VIPMatchType.VIPTEAM)
        {
            foreach (var (place, team) in result.infos.Chunk(2).Where(static team => team.Length == 2).Index())
            {
                var row = AddRow<EndTeamItem>("Blueprints/UI/Game/Ludo/ResultTeam", 227, 15, ref y);
                row.SetTeamItem(team[0], team[1], place + 1, false);
                Count(row.Heads, team);
            }
        }
        else
        {
            var (height, gap) = result.infos.Count > 2 ? (106, 15) : (118, 20);
            foreach (var player in result.infos)
            {
                var row = AddRow<UIGameEndPlayerInfo>("Blueprints/UI/Game/Ludo/ResultRow", height, gap, ref y);
                row.SetInfo(player, false);
                Count([row.Line], [player]);
            }
        }
        Node.SizeDelta = Node.SizeDelta with { Y = y };
        HallNet.Inst.RequestTodayLikesCount(heads.Select(static head => head.PlayerId));
    }

    /// <summary>One below the other, and one after the other.</summary>
    T AddRow<T>(string template, float height, float gap, ref float y) where T : Component
    {
        var row = Templates.Create(template, Node)!;
        if (y > 0)
            y += gap;
        row.AnchorMin = row.AnchorMax = new Vector2(0.5f, 1);
        row.SizeDelta = row.SizeDelta with { Y = height };
        row.AnchoredPosition = new Vector2(0, -y - height / 2);
        y += height;
        row.Scale = Vector2.Zero;
        Tweens.Delay(Delay, () =>
        {
            row.Scale = new Vector2(RowSize);
            row.ScaleTo(1, RowTime).With(Eases.OutCubic);
        }).On(row);
        return row.GetComponent<T>()!;
    }

    /// <summary>Their prizes roll up, each a little later than the one above.</summary>
    void Count(IEnumerable<EndHead> shown, IEnumerable<GameResultInfo> players)
    {
        foreach (var (head, player) in shown.Zip(players))
        {
            head.CountMoney(player.money, Delay);
            heads.Add(head);
        }
    }

    float Delay => 0.25f + heads.Count * 0.07f;

    void ShowLikes(TodayLikesCountResponse reply)
    {
        foreach (var thanked in reply.todayLikesCountItemLists)
            HeadOf(thanked.todayLikesIdx)?.SetLikes(thanked.todayLikesCount);
    }

    /// <summary>Nobody thanks himself.</summary>
    EndHead? HeadOf(int player) => player == PlayerData.Inst.id ? null : heads.Find(head => head.PlayerId == player);
}
