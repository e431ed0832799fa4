using Vorna;
using Vorna.Engine;
using Web;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>The player's points in the rooms, what they are good for, and how he gets more. It may be opened from a window that comes back when this one is closed.</summary>
public sealed class UIRoomIntegrate : MovePopup, IOpensWith<UIOpening?>
{
    const int RoomTasks = 2;

    [Bind] readonly Text text_total = null!;
    [Bind] readonly Text text_today = null!;
    [Bind] readonly Text text_active = null!;
    [Bind] readonly Text text_base = null!;
    [Bind] readonly Button btn_auction = null!;
    [Bind] readonly Node activeObject = null!;
    [Bind] readonly Node noActiveObject = null!;

    UIOpening? ui_data;
    bool isKnown;

    static RoomIntegrateData Points => RoomIntegrateLogic.Inst.LogicData;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        Bind(btn_auction, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction));
        Lead("btn_description", static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomIntegrateDescription));
        Lead("btn_record", static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomIntegrateRecord));
        Lead("active1", () => ShowClub(RoomTasks));
        Lead("active2", () => ShowClub(null));
        Lead("active3", static () => ShowRules(H5RuleType.ActiveCardRule, "1"));
        Lead("way2", static () => ShowRules(H5RuleType.CommunityPointsWeeklyResultRule));
        Lead("way3", static () => ShowRules(H5RuleType.IntegrateCardRule, "1"));
        Lead("btn_auctionTip", static () => ShowRules(H5RuleType.CommunityPointsAuctionRule));
    }

    void Lead(string button, Action act) => Bind(m_panel.FindBelow(button)!.GetComponent<Button>(), act);

    static void ShowRules(H5RuleType type, string? mode = null)
    {
        var rules = new H5RuleInfo(type);
        if (mode != null)
            rules.ParamsDict["mode"] = mode;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, rules);
    }

    /// <summary>Tasks are for members; a visitor can become one.</summary>
    void ShowClub(int? tab)
    {
        if (Room.userModel.Value?.GetUserRole() is null or UserRoleEnum.Guest)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRJoinRoom);
            return;
        }
        OnCloseBtnDown();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, tab);
    }

    protected override void RegisterEvents()
    {
        Hear(Points.myTotalIntegrate, _ => UpdateUI());
        Hear(Points.myTodayIntegrate, _ => UpdateUI());
        Hear(Points.myTodayActivePoint, _ => UpdateUI());
        Hear(Room.webRoomInfo, ShowAuction);
    }

    public void Display(UIOpening? back)
    {
        ui_data = back ?? ui_data;
        ShowAuction(Room.webRoomInfo.Value);
        UpdateUI();
    }

    void ShowAuction(ClientWebRoomInfo? room)
    {
        btn_auction.Interactable = room?.AuctionOn == true;
        activeObject.SetActive(room?.AuctionOn == true);
        noActiveObject.SetActive(room?.AuctionOn == false);
    }

    protected override void Ask() => RoomLogic.RequestRoomIntegrate(reply =>
    {
        if (IsDestroyed || !Node.ActiveInHierarchy)
            return;
        isKnown = true;
        UpdateUI();
        Settle(reply);
    });

    void UpdateUI()
    {
        if (!isKnown && Points.myTotalIntegrate.Value == 0)
        {
            text_total.Content = text_today.Content = text_active.Content = text_base.Content = "";
            return;
        }
        text_total.Content = RoomIntegrateLogic.Describe(Points.myTotalIntegrate.Value);
        text_today.Content = $"{LocalizationManager.GetLocalizationData("my_points_collected")} {RoomIntegrateLogic.Plain(Points.myTodayIntegrate.Value)}";
        text_active.Content = RoomIntegrateLogic.Plain(Points.myTodayActivePoint.Value);
        text_base.Content = $"{LocalizationManager.GetLocalizationData("lowest_activation")} {RoomIntegrateLogic.Plain(Points.baseTodayActivePoint.Value)}";
    }

    /// <summary>What yesterday has brought waits to be collected.</summary>
    static void Settle(RespMyCommunity reply)
    {
        if (reply.PointsStats != 0 || reply.ActiveYesterday < 1)
            return;
        if (reply.ActiveYesterday >= reply.ActiveBaseYesterday)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIIntegratePrivateSettlement, reply.PointsToday);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIIntegratePrivateLessSettlement, null);
    }

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        if (ui_data is not { } back)
            return;
        ui_data = null;
        UIManager.Inst.ShowUIForms(back);
    }
}

/// <summary>Is only there while rooms give points.</summary>
public sealed class IntegrateStatusOpen : Component
{
    protected override void OnEnabled() => Node.SetActive(RoomIntegrateLogic.Inst.OpenIntegrateCummunity);
}

/// <summary>The way from the gifts to the player's points.</summary>
public sealed class IntegrateEntance : BaseBehaviour
{
    [Bind] readonly Text text = null!;

    static RoomIntegrateData Points => RoomIntegrateLogic.Inst.LogicData;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(static () =>
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UICRGifts);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomIntegrate, null);
        TrackEventManager.TagClick("gift_shop", "gold_recharge_click", "100576");
    });

    protected override void OnEnabled()
    {
        Node.SetActive(RoomIntegrateLogic.Inst.OpenIntegrateCummunity);
        if (!RoomIntegrateLogic.Inst.OpenIntegrateCummunity)
            return;
        Hear(Points.myTotalIntegrate, RefreshIntegrete);
        if (Points.myTotalIntegrate.Value > 0)
            RefreshIntegrete(Points.myTotalIntegrate.Value);
        else
            text.Content = "";
    }

    /// <summary>Only the answer says that he has none.</summary>
    protected override void Ask()
    {
        if (RoomIntegrateLogic.Inst.OpenIntegrateCummunity)
            RoomLogic.RequestRoomIntegrate(this.WhileOpen<RespMyCommunity>(_ => RefreshIntegrete(Points.myTotalIntegrate.Value)));
    }

    void RefreshIntegrete(long points) => text.Content = RoomIntegrateLogic.Describe(points);
}
