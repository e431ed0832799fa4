using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>Whether this player sees flying words, and whether the room has them. It leads to writing some.</summary>
public sealed class UIBarrageSetting : PopupUIBase
{
    const int Writes = 1;

    [Bind] readonly Toggle m_see = null!;
    [Bind] readonly Toggle m_canSend = null!;
    [Bind] readonly Node m_roomCanSendItem = null!;
    [Bind] readonly Button write = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override void InitComponent()
    {
        Bind(m_see, isOn =>
        {
            RoomMessageData.roomSeeBarrage = isOn;
            UIHelper.Toast(isOn ? "room_see_barrage_true" : "room_see_barrage_false");
        });
        Bind(m_canSend, isOn =>
        {
            m_canSend.SetWithoutEvent(!isOn);
            RoomLogic.Inst.RequestBarrageSetting(Writes, isOn);
        });
        Bind(write, () =>
        {
            CloseUIForm();
            UIManager.Inst.ShowUIForms(UIDataMgr.UISendBarrage);
        });
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.CanSendBarrageChanged, ShowRoom);
        Hear(EventManager.Inst.RoomRoleChanged, ShowRole);
    }

    protected override void UpdateInfo()
    {
        m_see.SetWithoutEvent(RoomMessageData.roomSeeBarrage);
        ShowRoom(RoomData.roomCanSendBarrage);
        ShowRole();
    }

    void ShowRoom(bool isOpen) => m_canSend.SetWithoutEvent(isOpen);

    void ShowRole() => m_roomCanSendItem.SetActive(Room.isOwnerOrAdmin);
}
