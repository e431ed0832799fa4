using System.Numerics;
using ChessGame;
using GameHall;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

// What the game brought besides the prize. A part that the server says nothing of is not there, and the panel closes up.
public sealed partial class UIDominoEndWin
{
    const float TaskGap = 60;
    const float WaysGap = 158;
    const float LeastWaysGap = 36;
    const float RowTime = 0.3f;

    /// <summary>From this part of its size a row grows: smaller, it would be a dash.</summary>
    const float RowSize = 0.7f;

    [Bind] readonly Node content = null!;
    [Bind] readonly Node sheet = null!;
    [Bind] readonly Node rows = null!;
    [Bind] readonly ResultProgress experience = null!;
    [Bind] readonly ResultSavings savings = null!;
    [Bind] readonly Node tooShort = null!;
    [Bind] readonly Node found = null!;
    [Bind] readonly Node props = null!;
    [Bind] readonly Node ways = null!;
    [Bind] readonly Node node_task = null!;

    [Bind] readonly Node vip_again = null!;

    /// <summary>The players who are shown, in the order of their places.</summary>
    readonly List<EndHead> heads = [];

    /// <summary>How high the window was then.</summary>
    float arrangedFor;

    void ShowRows(GameResults result)
    {
        foreach (var old in rows.Children.ToArray())
            old.DestroyNow();
        heads.Clear();
        var y = 0f;
        if (result.type == MatchType.TEAM || result.vipType == VIPMatchType.VIPTEAM)
        {
            foreach (var (place, team) in result.infos.Chunk(2).Where(static team => team.Length == 2).Index())
            {
                var item = AddRow<EndTeamItem>("Blueprints/UI/Game/Ludo/ResultTeam", 227, 15, ref y);
                item.SetTeamItem(team[0], team[1], place + 1, false);
                Show(item.Heads, team);
            }
        }
        else
        {
            var (height, gap) = result.infos.Count > 2 ? (106, 15) : (118, 20);
            foreach (var info in result.infos)
            {
                var row = AddRow<UIGameEndPlayerInfo>("Blueprints/UI/Game/Ludo/ResultRow", height, gap, ref y);
                row.SetInfo(info, false);
                Show([row.Line], [info]);
            }
        }
        rows.SizeDelta = rows.SizeDelta with { Y = y };
        HallNet.Inst.RequestTodayLikesCount(heads.Select(head => head.PlayerId));
    }

    /// <summary>One below the other, and one after the other.</summary>
    T AddRow<T>(string template, float height, float gap, ref float y) where T : Component
    {
        var node = Templates.Create(template, rows)!;
        if (y > 0)
            y += gap;
        (node.AnchorMin, node.AnchorMax) = (new Vector2(0.5f, 1), new Vector2(0.5f, 1));
        node.SizeDelta = node.SizeDelta with { Y = height };
        node.AnchoredPosition = new Vector2(0, -y - height / 2);
        y += height;
        node.Scale = Vector2.Zero;
        Tweens.Delay(DelayOf(heads.Count), () =>
        {
            node.Scale = new Vector2(RowSize);
            node.ScaleTo(1, RowTime).With(Eases.OutCubic);
        }).On(node);
        return node.GetComponent<T>()!;
    }

    void Show(IEnumerable<EndHead> shown, IEnumerable<GameResultInfo> infos)
    {
        foreach (var (head, info) in shown.Zip(infos))
        {
            head.CountMoney(info.money, DelayOf(heads.Count));
            heads.Add(head);
        }
    }

    static float DelayOf(int place) => 0.25f + place * 0.07f;

    /// <summary>The window can be pulled lower or higher while he reads.</summary>
    protected override void OnUpdate()
    {
        if (arrangedFor > 0 && arrangedFor != Node.Size.Y)
            Arrange();
    }

    /// <summary>One part below the other. What is free above the buttons moves everything down by half of it; what doesn't fit above them is drawn smaller.</summary>
    void Arrange()
    {
        var isFull = heads.Count > 2;
        var y = isFull ? 44f : 50;
        if (bingo.Node.ActiveSelf)
            LayoutRebuilder.Now(bingo.Node);
        Place(bingo.Node.ActiveSelf ? bingo.Node : rows, ref y, isFull ? 34 : 48);
        var below = 14f;
        if (savings.Node.ActiveSelf)
        {
            Place(savings.Node, ref y, 32);
            below = 50;
        }
        if (tooShort.ActiveSelf)
            Place(tooShort, ref y, 32);
        if (found.ActiveSelf)
        {
            Place(found, ref y, 32);
            below = 25;
        }
        sheet.SizeDelta = new Vector2(sheet.SizeDelta.X, y + below);

        var end = -sheet.AnchoredPosition.Y + sheet.SizeDelta.Y;
        node_task.AnchoredPosition = new Vector2(0, -end - TaskGap);
        if (node_task.ActiveSelf)
            end += TaskGap + node_task.SizeDelta.Y;
        arrangedFor = Node.Size.Y;
        var room = arrangedFor - ways.AnchoredPosition.Y - ways.SizeDelta.Y;
        m_panel.AnchoredPosition = new Vector2(0, -Math.Max(0, room - end - WaysGap) / 2);
        content.Scale = new Vector2(Math.Min(1, (room - LeastWaysGap) / end));
    }

    static void Place(Node part, ref float y, float gap)
    {
        part.AnchoredPosition = new Vector2(0, -y);
        y += part.SizeDelta.Y + gap;
    }

    // Again at a VIP table

    /// <summary>With whom the next game would be.</summary>
    void DisplayPlayAgainTip(GameResults result)
    {
        vip_again.SetActive(!isWatching && result.gameID == GameID.LUDO && result.vipType != VIPMatchType.NONE);
        if (vip_again.ActiveSelf)
            vip_again.AddChildsMtp(vip_again[0], [.. result.infos.Where(static info => info.info != null && !EndHead.IsShown(info))], static (head, info, _) => head.GetComponent<HeadInfo>()!.Show(info.info));
    }

    // Likes

    void UpdateLikeInfoList(TodayLikesCountResponse reply)
    {
        foreach (var item in reply.todayLikesCountItemLists)
            HeadOf(item.todayLikesIdx)?.SetLikes(item.todayLikesCount);
    }

    void UpdateLikeOther(LikesUpdateResponse reply) => HeadOf(reply.likedAccountId)?.AddLike();

    EndHead? HeadOf(int id) => id == PlayerData.Inst.id ? null : heads.Find(head => head.PlayerId == id);

    // Daily tasks

    void OnDailyTaskResponse(DailyTaskResponse reply)
    {
        var wasThere = node_task.ActiveSelf;
        CheckIsShowDailyTaksBtn(reply.Tasks);
        Arrange();
        // All that stands above it has moved.
        if (!wasThere && node_task.ActiveSelf)
            Surprise.Note(m_panel);
    }

    void CheckIsShowDailyTaksBtn(List<DailyTask> tasks)
    {
        const int Done = 1;
        if (isWatching || node_task.ActiveSelf || Game.RoomInfo.gameMode == LDRoomInfo.PrivateMode || !tasks.Exists(static task => task.State == Done))
            return;
        node_task.SetActive(true);
        TrackEventManager.TagExpo("3000028", "daily_task_bubbles_expo", "daily_task_bubbles");
    }

    // The chest

    void UpdateChest(SkinBox? box)
    {
        const int NoFreePlace = 100002;
        btn_chest.Node.SetActive(box != null);
        chest.SetActive(box != null);
        prize.SetActive(box == null);
        if (box == null)
            return;
        var isLost = box.Index == NoFreePlace;
        chestImage.Sprite = Pictures.Load(new VornaSwagger.SkinChestModel { type = box.Id }.Picture);
        chestImage.Color = isLost ? SKColors.Gray : SKColors.White;
        chestText.Key = isLost ? "ids_ui_42" : "ids_ui_result_chest";
    }

    // What was found

    void DisplayChatRoomProp(List<ChatRoomProp>? list)
    {
        found.SetActive(list is { Count: > 0 });
        props.ShowRows(list ?? [], static (item, prop) =>
        {
            item.FindBelow("Icon")!.GetComponent<RawImage>()!.LoadUrl(prop.propPicUrl);
            item.FindBelow("Text")!.GetComponent<Text>()!.Content = prop.Num.ToString();
        });
    }
}
