using System.Numerics;
using ChessGame;
using GameHall;
using Vorna.Engine;

namespace Vorna;

// What the game brought besides the prize. A part that the server says nothing of is not there, and the panel closes up.
public partial class UIDominoEndWin
{
    const float CountDelay = 2.4f;
    const float PiggyDelay = 1;
    const float CountSeconds = 1;
    const float TaskGap = 60;
    const float WaysGap = 158;

    [Bind] Node sheet = null!;
    [Bind] Node rows = null!;
    [Bind] Node savings = null!;
    [Bind] Node found = null!;
    [Bind] Node props = null!;
    [Bind] Node ways = null!;
    [Bind] Button btn_piggy = null!;
    [Bind("piggy_progress/bar")] Image piggyBar = null!;
    [Bind("piggy_progress/text")] Text piggyText = null!;
    [Bind] Button btn_travel = null!;
    [Bind("travel_progress/bar")] Image travelBar = null!;
    [Bind("travel_progress/text")] Text travelText = null!;
    [Bind] Button btn_travel_rule = null!;
    [Bind] Node vfx_add = null!;
    [Bind("vfx_add/Text")] Text addText = null!;
    [Bind] Node node_task = null!;

    readonly List<UIGameEndPlayerInfo> players = [];

    void ShowRows(List<GameResultInfo> infos)
    {
        foreach (var old in players)
            old.Node.DestroyNow();
        players.Clear();
        var (height, gap) = infos.Count > 2 ? (106, 15) : (118, 20);
        for (var i = 0; i < infos.Count; i++)
        {
            var node = Templates.Create("Blueprints/UI/Game/Ludo/ResultRow", rows)!;
            (node.AnchorMin, node.AnchorMax) = (new Vector2(0.5f, 1), new Vector2(0.5f, 1));
            node.SizeDelta = new Vector2(node.SizeDelta.X, height);
            node.AnchoredPosition = new Vector2(0, -i * (height + gap) - height / 2f);
            var row = node.GetComponent<UIGameEndPlayerInfo>()!;
            row.SetInfo(infos[i], false);
            players.Add(row);

            var delay = 0.25f + i * 0.07f;
            node.Scale = new Vector2(0.2f);
            node.ScaleTo(1, 0.3f).With(Eases.OutBack).After(delay);
            if (infos[i].money > 0)
                row.CountMoney(infos[i].money, delay + 0.3f);
        }
        rows.SizeDelta = new Vector2(rows.SizeDelta.X, infos.Count * (height + gap) - gap);
        HallNet.Inst.RequestTodayLikesCount(players.Select(player => player.PlayerId));
    }

    /// <summary>One part below the other. What is free above the buttons moves everything down by half of it.</summary>
    void Arrange()
    {
        var isFull = players.Count > 2;
        var y = isFull ? 44f : 50;
        Place(rows, ref y, isFull ? 34 : 48);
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
        var free = Node.Size.Y - ways.AnchoredPosition.Y - ways.SizeDelta.Y - end - WaysGap;
        m_panel.AnchoredPosition = new Vector2(0, -Math.Max(0, free) / 2);
    }

    static void Place(Node part, ref float y, float gap)
    {
        part.AnchoredPosition = new Vector2(0, -y);
        y += part.SizeDelta.Y + gap;
    }

    // Likes

    void UpdateLikeInfoList(TodayLikesCountResponse reply)
    {
        foreach (var item in reply.todayLikesCountItemLists)
            RowOf(item.todayLikesIdx)?.SetLikes(item.todayLikesCount);
    }

    void UpdateLikeOther(LikesUpdateResponse reply) => RowOf(reply.likedAccountId)?.AddLike();

    UIGameEndPlayerInfo? RowOf(int id) => id == PlayerData.Inst.id ? null : players.Find(player => player.PlayerId == id);

    // Daily tasks

    void OnDailyTaskResponse(DailyTaskResponse reply)
    {
        CheckIsShowDailyTaksBtn(reply.Tasks);
        Arrange();
    }

    void CheckIsShowDailyTaksBtn(List<DailyTask> tasks)
    {
        const int Done = 1;
        if (!isWatching && Game.RoomInfo.gameMode != LDRoomInfo.PrivateMode)
            node_task.SetActive(tasks.Exists(task => task.State == Done));
    }

    // The chest

    void UpdateChest(SkinBox? box)
    {
        const int NoFreePlace = 100002;
        btn_chest?.Node.SetActive(box != null);
        chest?.SetActive(box != null);
        prize.SetActive(box == null || chest == null);
        if (box != null && chestText != null)
            chestText.Key = box.Index == NoFreePlace ? "ids_ui_42" : "ids_ui_result_chest";
    }

    // What was found

    void DisplayChatRoomProp(List<ChatRoomProp>? list)
    {
        var template = props.FindBelow("prop")!;
        foreach (var old in props.Children.Where(child => child != template).ToArray())
            old.DestroyNow();
        found.SetActive(list is { Count: > 0 });
        foreach (var prop in list ?? [])
        {
            var item = template.Copy(props);
            item.FindBelow("Icon")!.GetComponent<RawImage>()!.LoadUrl(prop.propPicUrl);
            item.FindBelow("Text")!.GetComponent<Text>()!.Content = prop.Num.ToString();
            item.SetActive(true);
        }
    }

    // Savings and the trip

    void DisplayPiggyBank(CoinBox? box)
    {
        btn_piggy.Node.SetActive(box != null);
        if (box != null)
            Count(btn_piggy.Node, piggyBar, piggyText, box.beforeNum, box.currentNum, box.limitNum, CountDelay + PiggyDelay);
    }

    void DisplayTravelPower(Common.GameTFPower? power)
    {
        btn_travel.Node.SetActive(power != null);
        if (power == null)
            return;
        vfx_add.SetActive(false);
        addText.Content = $"+{power.addPower}";
        Count(btn_travel.Node, travelBar, travelText, power.curPower - power.addPower, power.curPower, power.maxPower, CountDelay + PiggyDelay);
        if (power.addPower != 0)
            Tweens.Delay(CountDelay, () => Appear(vfx_add)).On(btn_travel.Node);
    }

    void OnClickTravelRule()
    {
        if (!UIManager.HasTemplate(UIDataMgr.UIH5RulePopUp))
        {
            UIManager.Inst.NotOpenYet();
            return;
        }
        CancelScheduled(nameof(OnBackBtnDown));
        StopCount();
        txt_count.Node.SetActive(false);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, H5RuleType.TravelEntry);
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
            text.Content = $"{(int)value}/{most}";
        }
    }
}
