using Vorna;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>What else there is in a room: things for the player, and what those who run it need.</summary>
public sealed class UIRoomMiscEntra : MovePopup
{
    const string Page = "roommore";

    /// <summary>The sheet's height for those who have nothing to run.</summary>
    const float OwnThings = 720;

    /// <summary>Only its owner needs two rows for what he can do in his room.</summary>
    const float Row = 194;

    [Bind] readonly Node order = null!;
    [Bind] readonly Button btnBackground = null!;
    [Bind] readonly Button btnUpgrade = null!;
    [Bind] readonly Button btnSetting = null!;
    [Bind] readonly Button btnRoomFrame = null!;
    [Bind] readonly Button btnRoomMode = null!;
    [Bind] readonly Button btnMessageMute = null!;
    [Bind] readonly Button btnKickList = null!;
    [Bind] readonly Button btnGhostDetect = null!;
    [Bind] readonly Button btnRebroadcast = null!;

    float height;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        height = m_panel.SizeDelta.Y;
        Lead("btnSocial", UIDataMgr.UICRMsgBox.With(0), "100051");
        Lead("btnTransportations", UIDataMgr.UICRDecorateCenter.With(0), "100622");
        Lead("btnNameplate", UIDataMgr.UICRDecorateCenter.With(1), "100624");
        Lead("btnMicRipple", UIDataMgr.UICRDecorateCenter.With(2), "100623");
        Bind(m_panel.FindBelow("btnDisplayOptimization")!.GetComponent<Button>(), () =>
        {
            Leave("100626");
            EffectOptions.Show();
        });
        Lead("btnBarrage", UIDataMgr.UIBarrageSetting, "100627");
        Lead("btnIntegrate", UIDataMgr.UIRoomIntegrate.With(null), "100631");
        Lead("btnBackground", UIDataMgr.UIBackgroundList, "100048");
        Lead("btnSetting", UIDataMgr.UIChatRoomInfoSet, "100050");
        Lead("btnRoomFrame", UIDataMgr.UICRRoomDecorateCenter.With(0), "100625");
        Lead("btnRoomMode", UIDataMgr.UICRMode, "100633");
        Lead("btnMessageMute", UIDataMgr.UIRoomMessageSetting);
        Lead("btnKickList", UIDataMgr.UIKickList, "100629");
        Lead("btnGhostDetect", UIDataMgr.UICRGhostDetect, "100630");
        Lead("btnRebroadcast", UIDataMgr.UIRebroadcastManager);
        Bind(btnUpgrade, () => Open(UIRoomMore.Upgrade, "100049"));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.RoomRoleChanged, UpdateInfo);
        Hear(Room.webRoomInfo, _ => UpdateInfo());
    }

    void Lead(string button, UIOpening window, string number = "") => Bind(m_panel.FindBelow(button)!.GetComponent<Button>(), () => Open(window, number));

    void Open(UIOpening window, string number)
    {
        Leave(number);
        UIManager.Inst.ShowUIForms(window);
    }

    void Leave(string number)
    {
        CloseUIForm();
        if (number.Length > 0)
            TrackEventManager.Tag("1000024", "button_click", Page, 1, "btn_id", number, "page_name", Page);
    }

    protected override void UpdateInfo()
    {
        var role = Room.userModel.Value?.GetUserRole();
        var isOwner = role == UserRoleEnum.Owner;
        var runsIt = isOwner || role == UserRoleEnum.Admin;
        foreach (var ofOwner in (Button[])[btnBackground, btnUpgrade, btnSetting, btnRoomFrame, btnRoomMode])
            ofOwner.Node.SetActive(isOwner);
        var findsGhosts = Room.userModel.Value?.HasGhostPriority() == true;
        btnKickList.Node.SetActive(runsIt);
        btnGhostDetect.Node.SetActive(findsGhosts);
        btnMessageMute.Node.SetActive(runsIt && Room.webRoomInfo.Value?.CanEditChatLimit == true);
        btnRebroadcast.Node.SetActive(runsIt && RoomMicLogic.Inst.LogicData.m_roomMicType.Value == RoomMicType.Rebroadcast);
        order.SetActive(runsIt || findsGhosts);
        m_panel.SizeDelta = m_panel.SizeDelta with { Y = !order.ActiveSelf ? OwnThings : isOwner ? height : height - Row };
        if (role != UserRoleEnum.Admin)
            return;
        var room = Room.roomId;
        btnRoomMode.Node.SetActive(Room.roomModeManage.GetValueOrDefault(room));
        RoomLogic.Inst.RequestRoomModeManage(0, 0, reply =>
        {
            Room.roomModeManage[room] = reply.RoomModeManage == 1;
            if (!IsDestroyed)
                btnRoomMode.Node.SetActive(Room.roomModeManage[room]);
        });
    }
}
