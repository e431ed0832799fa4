using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>How the seats of the room are arranged. Who may change it is asked once more before it happens.</summary>
public sealed class UICRMode : MovePopup
{
    const int Rest = 48;

    List<LayoutCard> cards = [];

    static RoomData Room => RoomLogic.Inst.LogicData;

    static RoomMicType Current => RoomMicLogic.Inst.LogicData.GetCurRoomMicType();

    protected override void InitComponent()
    {
        cards = [.. Node.GetComponentsInChildren<LayoutCard>(true)];
        foreach (var card in cards)
            Bind(card.GetComponent<Button>(), () => Choose(card));
    }

    protected override void RegisterEvents()
    {
        Hear(RoomMicLogic.Inst.LogicData.m_roomMicType, ShowLayout);
        Hear(Room.webRoomInfo, ShowRoom);
    }

    protected override void Ask() => RoomLogic.Inst.RequestRoomInfo(Room.roomId);

    protected override void UpdateInfo() => ShowRoom(Room.webRoomInfo.Value);

    void ShowLayout(RoomMicType type) => ShowRoom(Room.webRoomInfo.Value);

    void ShowRoom(ClientWebRoomInfo? room)
    {
        if (room != null)
            foreach (var card in cards)
                card.Show(room, Current == card.Type);
    }

    void Choose(LayoutCard card)
    {
        if (Room.webRoomInfo.Value is not { } room || Current == card.Type || !FrameUpdateSet.Set(Node.Name, Rest))
            return;
        if (!card.IsOpen(room))
            UIHelper.Toast("roommode");
        else
            UIHelper.ShowUINormalSelect("roommode_6", () => RoomLogic.RequestChangeRoomMode((RoomModeType)card.Type), null, MsgValueFrom.Normal);
    }
}

/// <summary>One of the arrangements.</summary>
public sealed class LayoutCard : Component
{
    [Bind] readonly int mode;
    [Bind] readonly Image seats = null!;
    [Bind] readonly Node current = null!;
    [Bind] readonly Node locked = null!;
    [Bind] readonly Node text_limited_use = null!;

    public RoomMicType Type => (RoomMicType)mode;

    public bool IsOpen(ClientWebRoomInfo room) => Type switch
    {
        RoomMicType.MicNum8 => room.Audio8On,
        RoomMicType.MainVideo => room.AudioShowOn,
        RoomMicType.Rebroadcast => room.GameLiveOn,
        _ => true,
    };

    public void Show(ClientWebRoomInfo room, bool isCurrent)
    {
        GetComponent<Image>()!.Style = isCurrent ? "row self" : "card";
        current.SetActive(isCurrent);
        locked.SetActive(!IsOpen(room));
        seats.Node.GetOrAddComponent<AlphaGroup>().Alpha = IsOpen(room) ? 1 : 0.4f;
        text_limited_use.SetActive(IsOpen(room) && !room.AvailablesRoomMicType(Type));
    }
}
