using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Yesterday's activity: the points that it has brought, or how much was missing.</summary>
public sealed class UIIntegratePrivateSettlement : PopupUIBase, IOpensWith<long?>
{
    [Bind] readonly Text text_points = null!;
    [Bind] readonly Text text_tip = null!;
    [Bind] readonly Button btn_collect = null!;

    static RoomIntegrateData Points => RoomIntegrateLogic.Inst.LogicData;

    protected override void InitComponent() => Bind(btn_collect, ReceiveReward);

    /// <param name="points">Null when he was not active enough.</param>
    public void Display(long? points)
    {
        text_points.Content = RoomIntegrateLogic.Describe(points ?? 0);
        if (Points.myYesterdayActivePoint.Value < Points.baseYesterdayActivePoint.Value)
            ShowNotEnoughActiveStatus();
        else
            ShowEnoughActiveStatus();
    }

    void ShowNotEnoughActiveStatus() =>
        text_tip.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("privacy_tip"), Points.baseYesterdayActivePoint.Value, Points.myYesterdayActivePoint.Value);

    void ShowEnoughActiveStatus() =>
        text_tip.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("privacy_yesterday_points"), Points.myYesterdayActivePoint.Value);

    /// <summary>Without an answer the window stays, and he can try again. The day counts as seen also when there was nothing to collect.</summary>
    void ReceiveReward() =>
        RoomLogic.Inst.RequestGetRoomIntegrate(CommunityPointsType.PointsActive, this.WhileOpen<RespCommunityPoints>(_ => CloseUIForm()), btn_collect.AwaitAnswer());
}

/// <summary>What the club of the room got for its place among all clubs last week, and the player's part of it.</summary>
public sealed class UIIntegrateTeamSettlement : PopupUIBase, IOpensWith<MGCommunityPoints>
{
    const int TooLittle = 1, Seconds = 5;

    [Bind] readonly Text Title = null!;
    [Bind] readonly Text text_points = null!;
    [Bind] readonly Text text_own = null!;
    [Bind] readonly Text text_tip = null!;
    [Bind] readonly Button btn_collect = null!;

    string countdownFormat = "";
    int countdown = Seconds;
    bool isCounting;

    static string Say(string key, params object[] values) => TextFormat.Fill(LocalizationManager.GetLocalizationData(key), values);

    protected override void InitComponent()
    {
        Bind(btn_collect, ReceiveReward);
        Bind(m_panel.FindBelow("btn_help")!.GetComponent<Button>(), static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.CommunityPointsWeeklyResultRule)));
    }

    public void Display(MGCommunityPoints arg)
    {
        CancelScheduled();
        (isCounting, btn_collect.Interactable) = (false, true);
        Title.Content = Say("club_number", arg.RoomRank);
        text_points.Content = RoomIntegrateLogic.Describe(arg.Points);
        if (arg.PointsStatus == TooLittle)
        {
            text_own.Content = Say("cannot_collect_points");
            CountDown("member_non_receive_count");
        }
        else
        {
            text_own.Content = Say(arg.MemberRank != 0 ? "your_contribute" : "owner_contribute", RoomIntegrateLogic.Plain(arg.Score));
            text_tip.Content = Say("member_receive_tip");
        }
    }

    void CountDown(string format)
    {
        (isCounting, countdownFormat, countdown) = (true, LocalizationManager.GetLocalizationData(format), Seconds);
        text_tip.Content = TextFormat.Fill(countdownFormat, countdown);
        Every(1, 1, UpdateTime);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (isCounting)
            Every(1, 1, UpdateTime);
    }

    void ReceiveReward()
    {
        if (isCounting)
        {
            OnCloseBtnDown();
            return;
        }
        RoomLogic.Inst.RequestGetRoomIntegrate(CommunityPointsType.MgRank, this.WhileOpen<RespCommunityPoints>(reply =>
        {
            btn_collect.Interactable = false;
            if (reply.Points > 0)
                CountDown("member_receive_count");
            else
                CloseUIForm();
        }), btn_collect.AwaitAnswer());
    }

    void UpdateTime()
    {
        countdown--;
        text_tip.Content = TextFormat.Fill(countdownFormat, Math.Max(0, countdown));
        if (countdown > 0)
            return;
        OnCloseBtnDown();
    }

    /// <summary>It goes at once, and the server hears that he has seen it.</summary>
    protected override void OnCloseBtnDown()
    {
        isCounting = false;
        CancelScheduled();
        RoomLogic.Inst.RequestGetRoomIntegrate(CommunityPointsType.MgRank, null);
        base.OnCloseBtnDown();
    }
}
