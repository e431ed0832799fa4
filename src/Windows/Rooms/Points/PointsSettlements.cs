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

    /// <summary>The key of what is said meanwhile.</summary>
    string counted = "";
    int secondsLeft;
    bool isCounting;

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
            CloseAfter("member_non_receive_count");
        }
        else
        {
            text_own.Content = Say(arg.MemberRank != 0 ? "your_contribute" : "owner_contribute", RoomIntegrateLogic.Plain(arg.Score));
            text_tip.Content = Say("member_receive_tip");
        }
    }

    void CloseAfter(string words)
    {
        (isCounting, counted) = (true, words);
        CountDown(Seconds, ShowTime);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (isCounting)
            CountDown(secondsLeft, ShowTime);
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
                CloseAfter("member_receive_count");
            else
                CloseUIForm();
        }), btn_collect.AwaitAnswer());
    }

    void ShowTime(int left)
    {
        secondsLeft = left;
        text_tip.Content = Say(counted, left);
        if (left == 0)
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
