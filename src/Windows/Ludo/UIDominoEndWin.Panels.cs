using System.Globalization;
using System.Numerics;
using ChessGame;
using GameHall;
using Vorna.Engine;

namespace Vorna;

// What the game brought besides the prize. A part that the server says nothing of is not there, and the panel closes up.
public sealed partial class UIDominoEndWin
{
    const float CountDelay = 2.4f;
    const float PiggyDelay = 1;
    const float CountSeconds = 1;
    const float TaskGap = 60;
    const float WaysGap = 158;
    const float LeastWaysGap = 36;
    const float RowTime = 0.3f;

    [Bind] readonly Node content = null!;
    [Bind] readonly Node sheet = null!;
    [Bind] readonly Node rows = null!;
    [Bind] readonly ResultProgress experience = null!;
    [Bind] readonly Node savings = null!;
    [Bind] readonly Node found = null!;
    [Bind] readonly Node props = null!;
    [Bind] readonly Node ways = null!;
    [Bind] readonly Button btn_piggy = null!;
    [Bind("piggy_progress/bar")] readonly Image piggyBar = null!;
    [Bind("piggy_progress/text")] readonly Text piggyText = null!;
    [Bind] readonly Button btn_travel = null!;
    [Bind] readonly Node travel_progress = null!;
    [Bind("travel_progress/bar")] readonly Image travelBar = null!;
    [Bind("travel_progress/text")] readonly Text travelText = null!;
    [Bind("travel_progress/vfx_full")] readonly Node travelFull = null!;

    /// <summary>For whoever has never travelled.</summary>
    [Bind] readonly Node node_go = null!;

    [Bind] readonly Button btn_travel_rule = null!;
    [Bind] readonly Node vfx_add = null!;
    [Bind("vfx_add/Text")] readonly Text addText = null!;
    [Bind] readonly Node node_task = null!;

    [Bind] readonly Node vip_again = null!;

    /// <summary>The players who are shown, in the order of their places.</summary>
    readonly List<EndHead> heads = [];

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
        node.Scale = new Vector2(0.2f);
        node.ScaleTo(1, RowTime).With(Eases.OutBack).After(DelayOf(heads.Count));
        return node.GetComponent<T>()!;
    }

    void Show(IEnumerable<EndHead> shown, IEnumerable<GameResultInfo> infos)
    {
        foreach (var (head, info) in shown.Zip(infos))
        {
            head.CountMoney(info.money, DelayOf(heads.Count) + RowTime);
            heads.Add(head);
        }
    }

    static float DelayOf(int place) => 0.25f + place * 0.07f;

    /// <summary>One part below the other. What is free above the buttons moves everything down by half of it; what doesn't fit above them is drawn smaller.</summary>
    void Arrange()
    {
        var isFull = heads.Count > 2;
        var y = isFull ? 44f : 50;
        if (bingo.ActiveSelf)
            LayoutRebuilder.Now(bingo);
        Place(bingo.ActiveSelf ? bingo : rows, ref y, isFull ? 34 : 48);
        var below = 14f;
        if (savings.ActiveSelf)
        {
            Place(savings, ref y, 32);
            below = 50;
        }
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
        var room = Node.Size.Y - ways.AnchoredPosition.Y - ways.SizeDelta.Y;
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
        CheckIsShowDailyTaksBtn(reply.Tasks);
        Arrange();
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
        chestImage.Sprite = Pictures.Load(new VornaSwagger.SkinChestModel { type = box.Id }.Picture);
        chestText.Key = box.Index == NoFreePlace ? "ids_ui_42" : "ids_ui_result_chest";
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

    // Savings and the trip

    void DisplayPiggyBank(CoinBox? box)
    {
        btn_piggy.Node.SetActive(box != null);
        if (box == null)
            return;
        PiggyBankLogic.Inst.UpdatePiggyBank(box.limitNum, box.currentNum, box.addNum);
        Count(btn_piggy.Node, piggyBar, piggyText, box.beforeNum, box.currentNum, box.limitNum, CountDelay + PiggyDelay);
    }

    void DisplayTravelPower(Common.GameTFPower? power)
    {
        btn_travel.Node.SetActive(power != null);
        if (power == null)
            return;
        vfx_add.SetActive(false);
        travelFull.SetActive(false);
        travel_progress.SetActive(power.maxPower > 0);
        node_go.SetActive(power.maxPower == 0);
        if (power.maxPower == 0)
            return;
        addText.Content = $"+{power.addPower}";
        Count(btn_travel.Node, travelBar, travelText, power.curPower - power.addPower, power.curPower, power.maxPower, CountDelay + PiggyDelay);
        if (power.addPower != 0)
            Tweens.Delay(CountDelay, () => Appear(vfx_add)).On(btn_travel.Node);
        if (power.curPower >= power.maxPower)
            Tweens.Delay(CountDelay + (power.addPower == 0 ? 0 : PiggyDelay + CountSeconds), () => travelFull.SetActive(true)).On(btn_travel.Node);
    }

    static void Appear(Node node)
    {
        node.SetActive(true);
        node.Scale = new Vector2(0.2f);
        node.ScaleTo(1, 0.3f).With(Eases.OutBack);
    }

    static void Count(Node owner, Image bar, Text text, int before, int now, int most, float delay)
    {
        owner.KillTweens();
        Show(before);
        if (now != before)
            Tweens.Value(before, now, CountSeconds, Show).After(delay).On(owner).Then(() => Show(now));

        void Show(float value)
        {
            bar.FillAmount = most > 0 ? Math.Clamp(value / most, 0, 1) : 0;
            text.Content = string.Create(CultureInfo.InvariantCulture, $"{(int)value:N0}/{most:N0}");
        }
    }
}
