using Vorna;
using Vorna.Engine;
using Web;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Who has done most for the club of the room this week.</summary>
public sealed class UIMemberTeamRank : MovePopup
{
    /// <summary>Room for the player's own line.</summary>
    const float OwnLine = 200;

    [Bind] readonly Text text_lastUpdateTime = null!;
    [Bind] readonly Node own = null!;
    [Bind("own/MyRank")] readonly MemberTeamRankItem MyRank = null!;
    [Bind] readonly List view = null!;

    List<MGMemberRankingItem>? m_Rankings;
    Action<int>? waiting;

    static MemberTeamLogic Logic => MemberTeamLogic.Inst;

    protected override void InitComponent()
    {
        Bind(m_panel.FindBelow("btn_help")!.GetComponent<Button>(), static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeamRankRule));
        view.Rows(() => m_Rankings, static place => place.Member.UserId, static (MemberTeamRankItem row, MGMemberRankingItem place) => row.Refresh(place));
        view.OnPull(done =>
        {
            waiting = done;
            Logic.RequestMemberRanking();
        }, null);
    }

    protected override void RegisterEvents() => Hear(Logic.LogicData.memberRanking, Refresh);

    protected override void Ask() => Logic.RequestMemberRanking();

    protected override void UpdateInfo()
    {
        own.SetActive(false);
        text_lastUpdateTime.Content = "";
        m_Rankings = null;
        view.ShowLoading();
    }

    void Refresh(RespMGMemberRanking? ranking)
    {
        if (ranking == null)
            return;
        text_lastUpdateTime.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("club_seen_at"), TimeHelper.OwnDateTime(ranking.lastUpdate, "HH:mm"));
        m_Rankings = ranking.Rankings;
        var hasLine = ranking.myRanking != null && RoomLogic.Inst.LogicData.userModel.Value?.GetUserRole() != UserRoleEnum.Owner;
        own.SetActive(hasLine);
        view.Node.OffsetMin = view.Node.OffsetMin with { Y = hasLine ? OwnLine : 0 };
        if (hasLine)
            MyRank.Refresh(ranking.myRanking!, isOwn: true);
        waiting?.Invoke(0);
        waiting = null;
        view.RefreshTip.State = TipState.None;
        view.Refresh();
    }

    /// <summary>He came from the club, and goes back there.</summary>
    protected override void OnCloseBtnDown()
    {
        DestroyUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, null);
    }
}

/// <summary>A member in the ranking of his club.</summary>
public sealed class MemberTeamRankItem : Component
{
    [Bind] readonly RankMark mark = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Text text_level = null!;
    [Bind] readonly Text text_score = null!;

    public void Refresh(MGMemberRankingItem data, bool isOwn = false)
    {
        mark.Show(data.Ranking, isOwn && data.Score == 0 ? "–" : null);
        head.Show(data.Member);
        who.Show(data.Member);
        text_level.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_level"), data.Member.Level);
        text_score.Content = data.Score < 100_000 ? RoomIntegrateLogic.Plain(data.Score) : Util.ToKMString(data.Score);
    }
}

/// <summary>Who stands where in the club of a room, and why.</summary>
public sealed class UIMemberTeamRankRule : RulePage;

/// <summary>
/// The great moments of a club: how it stood among all clubs, week by week, and the great gifts. Opened with 1 it shows the gifts, with 2 the weeks, and
/// else what there is.
/// </summary>
public sealed class UIMemberTeamImportantEvents : MovePopup, IOpensWith<int?>
{
    public const int Gifts = 1, Weeks = 2;

    [Bind] readonly Text Title = null!;
    [Bind] readonly TabGroup tabGroup = null!;
    [Bind] readonly List view = null!;
    [Bind] readonly Node empty = null!;
    [Bind] readonly List detailView = null!;
    [Bind] readonly List gift_detailView = null!;
    [Bind] readonly Node gift_empty = null!;

    /// <summary>The week whose ranking is wanted, and its dates; 0 while the weeks are shown.</summary>
    int requestID;

    /// <summary>The week whose ranking is in view.</summary>
    int shownID;

    string dates = "";

    /// <summary>It is known which tab to show.</summary>
    bool isSetDefaultIndex;

    static MemberTeamData Data => MemberTeamLogic.Inst.LogicData;

    /// <summary>The weeks stay until that ranking is known.</summary>
    bool IsDetail => requestID != 0 && Data.roomMGEventDetail.Value?.Id == requestID;

    protected override void InitComponent()
    {
        Bind(m_panel.FindBelow("btn_helper")!.GetComponent<Button>(), () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMemberTeamImportantRule, tabGroup.index == Gifts ? 0 : 1));
        // Whoever turns to another page waits for no ranking any more.
        tabGroup.OnValueChanged.Add(_ =>
        {
            requestID = 0;
            Show();
        });
        view.Rows(static () => Data.roomMGEvents.Value, static week => week.Id, (ListItem row, RoomMGEvent week) =>
        {
            var time = TimeHelper.Range(TimeHelper.GetWestFiveDate(week.BeginAt), TimeHelper.GetWestFiveDate(week.EndAt));
            row.Node.FindBelow("box")!.GetComponent<Image>()!.Fill = week.Rank <= 3 ? "quality-4" : "quality-2";
            row.GetComponentInChildren<RankMark>(withInactive: true)!.Show(week.Rank);
            row.Node.FindBelow("Text")!.GetComponent<Text>()!.Content = Say("dsj_ranking_content", week.Rank);
            row.Node.FindBelow("text_time")!.GetComponent<Text>()!.Content = time;
            row.Node.FindBelow("btn_detail")!.GetComponent<Button>().AddClick(() =>
            {
                (requestID, dates, isSetDefaultIndex) = (week.Id, time, true);
                Show();
                RoomLogic.Inst.RequestRoomMGEventDetail(week.Id);
            }, true);
        });
        detailView.Rows(static () => Data.roomMGEventDetail.Value?.Rankings, static place => place.Member.UserId, static (MemberTeamRankItem row, MGMemberRankingItem place) => row.Refresh(place));
        gift_detailView.Rows(static () => Data.bigGiftsEvents.Value, static gift => (gift.SendUserInfo?.UserId, gift.SendTime, gift.GiftInfo?.Id), static (BigGiftRecordItem row, RoomEventBigGift gift, int place) => row.Refresh(gift, place));
    }

    protected override void RegisterEvents()
    {
        Hear(Data.roomMGEvents, _ => ChooseTab());
        Hear(Data.bigGiftsEvents, _ => ChooseTab());
        Hear(Data.roomMGEventDetail, detail =>
        {
            if (detail?.Id == requestID)
                Show();
        });
        Hear(EventManager.Inst.DateChanged, gift_detailView.Refresh);
    }

    public void Display(int? tab)
    {
        requestID = 0;
        isSetDefaultIndex = tab is Gifts or Weeks;
        tabGroup.index = tab == Gifts ? Gifts : 0;
        foreach (var part in (Node[])[tabGroup.Node, detailView.Node, view.Node, gift_detailView.Node, empty, gift_empty])
            part.SetActive(false);
        Show();
    }

    protected override void Ask()
    {
        RoomLogic.Inst.RequestRoomMGEvents();
        RoomLogic.Inst.RoomEventsBigGift();
    }

    /// <summary>Great gifts go before places, once both are known.</summary>
    void ChooseTab()
    {
        if (!isSetDefaultIndex && Data is { roomMGEvents.Value: { } weeks, bigGiftsEvents.Value: { } gifts })
        {
            isSetDefaultIndex = true;
            tabGroup.index = gifts.Count > 0 || weeks.Count == 0 ? Gifts : 0;
        }
        Show();
    }

    void Show()
    {
        var (isDetail, isGifts) = (IsDetail, tabGroup.index == Gifts);
        var (weeks, gifts) = (Data.roomMGEvents.Value?.Count ?? 0, Data.bigGiftsEvents.Value?.Count ?? 0);
        Title.Content = isDetail ? dates : Say("dsj_history");
        WindowMotion.Show(tabGroup.Node, !isDetail && isSetDefaultIndex);
        WindowMotion.Show(detailView.Node, isDetail);
        WindowMotion.Show(view.Node, isSetDefaultIndex && !isDetail && !isGifts);
        WindowMotion.Show(gift_detailView.Node, !isDetail && isGifts);
        WindowMotion.Show(empty, isSetDefaultIndex && !isDetail && !isGifts && weeks == 0 && Data.roomMGEvents.Value != null);
        WindowMotion.Show(gift_empty, !isDetail && isGifts && gifts == 0 && Data.bigGiftsEvents.Value != null);
        if (isDetail)
            detailView.Refresh(fromTop: shownID != requestID);
        shownID = isDetail ? requestID : 0;
        view.Refresh();
        gift_detailView.Refresh();
    }

    /// <summary>From the ranking of a week it is one step back to the weeks.</summary>
    protected override void OnCloseBtnDown()
    {
        if (!IsDetail)
        {
            base.OnCloseBtnDown();
            return;
        }
        requestID = 0;
        Show();
    }
}

/// <summary>A great gift: who gave it to whom.</summary>
public sealed class BigGiftRecordItem : Component
{
    const int Most = 999;

    static readonly string[] colors = ["plum", "sky", "rose", "lagoon"];

    [Bind("sender/head")] readonly HeadInfo sender = null!;
    [Bind("sender/name")] readonly EmojiText.EmojiText senderName = null!;
    [Bind("receiver/head")] readonly HeadInfo receiver = null!;
    [Bind("receiver/name")] readonly EmojiText.EmojiText receiverName = null!;
    [Bind] readonly Image gift_icon = null!;
    [Bind] readonly Text text_num = null!;
    [Bind] readonly Text text_time = null!;

    public void Refresh(RoomEventBigGift gift, int index)
    {
        GetComponent<Image>()!.Fill = colors[index % colors.Length];
        sender.Show(gift.SendUserInfo);
        senderName.OptimizeName(gift.SendUserInfo.Name ?? "", 10, maxWidth: 190);
        receiver.Show(gift.GetUserInfo);
        receiverName.OptimizeName(ClientUserTinyModel.SideName(gift.GetUserInfo.UserId) ?? gift.GetUserInfo.Name ?? "", 10, maxWidth: 190);
        gift_icon.LoadUrl(gift.GiftInfo.Icon);
        text_num.Content = gift.SendNum > Most ? $"{Most}+" : $"×{gift.SendNum}";
        text_time.Content = TimeHelper.IsOwnToday(gift.SendTime) ? TimeHelper.DayWithTime(gift.SendTime * 1000) : TimeHelper.OwnDateTime(gift.SendTime, "dd/MM");
    }
}
