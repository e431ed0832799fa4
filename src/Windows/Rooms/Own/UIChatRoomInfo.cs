using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The page of the room in which the player is, and the list of those who belong to it.</summary>
public sealed class UIChatRoomInfo : MovePopup
{
    /// <summary>Pulled down so far, the sheet closes.</summary>
    const float WayToClose = 1000;

    /// <summary>So long it slides in.</summary>
    const float Entrance = 0.3f;

    [Bind] readonly ChatRoomInfoP1 p1 = null!;
    [Bind] readonly ChatRoomInfoP2 p2 = null!;
    [Bind] readonly ScrollPage pages = null!;
    [Bind] readonly TabGroup tabs = null!;
    [Bind("tabClose")] readonly Node m_tabClose = null!;

    int m_curReqMemberId;

    protected override void InitComponent()
    {
        tabs.OnValueChanged.Add(chosen => pages.MoveToPage(chosen.Tab.index));
        pages.OnPageChanged = (_, page) => ShowPage(page);
        var handle = m_tabClose.AddComponent<SheetHandle>();
        (handle.Sheet, handle.WayToClose, handle.Close) = (m_panel, WayToClose, CloseUIForm);
    }

    public override void Display()
    {
        base.Display();
        m_curReqMemberId = 0;
        if (CRPlazaLogic.Inst.LogicData.Labels == null)
            CRPlazaLogic.Inst.RequestLabel();
        RoomLogic.Inst.LogicData.roomMembers.Value = new ClientRoomMembers();
        pages.LocatePage(0);
        tabs.index = 0;
        p1.SetAsMaster(RoomLogic.Inst.LogicData.webRoomInfo.Value);
        RoomLogic.Inst.RequestRoomInfo(RoomLogic.Inst.LogicData.roomId);
        p2.Clear();
        After(Entrance, LeadToPicture);
    }

    /// <summary>Whoever knows that the picture grows is told who left his room instead.</summary>
    static void LeadToPicture()
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UIChatRoomInfo) && !GuideManager.Inst.StartLocalGuide(GuideType.ROOM_TEXTURE_GUIDE, 1))
            RoomLogic.Inst.ClearMemberList(0, null);
    }

    void ShowPage(int page)
    {
        tabs.index = page;
        if (page == (int)ChatRoomInfoType.Member)
            p2.Refresh();
        else
            m_curReqMemberId = 0;
    }

    protected override void RegisterEvents()
    {
        Hear(ChatRoomInfoOp.UpdateTab, page => tabs.index = (int)page);
        Hear(ChatRoomInfoOp.RequestMemeberShowInfo, AskForCard);
        Hear(ChatRoomInfoOp.GetMemeberShowInfo, OnPerson);
        Hear(ChatRoomInfoOp.UpdateP2List, p2.ShowRole);
    }

    void AskForCard(int id)
    {
        if (RoomLogic.Inst.LogicData.GetUserPlayerInfo(id) is { } known)
            OpenCard(known);
        else
            HallNet.Inst.SendPlayerInfoRequest(m_curReqMemberId = id);
    }

    void OnPerson(int id, GameHall.PlayerShowInfo player)
    {
        if (id == m_curReqMemberId)
            OpenCard(player);
    }

    void OpenCard(GameHall.PlayerShowInfo player)
    {
        m_curReqMemberId = 0;
        global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
        {
            PlayerId = player.Idx,
            PlayerInfo = player,
            isShowMute = true,
            isShowPrivate = true,
            PlayerInfoStyle = PlayerInfoStyle.Hall,
        }, false);
    }
}
