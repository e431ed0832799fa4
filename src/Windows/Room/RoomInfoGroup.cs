using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Picture, name and level of the room. Whoever is new here can follow it, who follows it can become a member, and members see their club.</summary>
public sealed class RoomInfoGroup : Component
{
    [Bind] readonly RawImage cover = null!;
    [Bind] readonly Node mute = null!;
    [Bind] readonly EmojiText.EmojiText roomName = null!;
    [Bind] readonly Text roomLevel = null!;
    [Bind] readonly Text roomId = null!;
    [Bind] readonly Button roomWatchBtn = null!;
    [Bind] readonly Button roomJoinBtn = null!;
    [Bind] readonly Button roomMemberTeam = null!;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static VideoFactoryData Voice => VideoFactory.Inst.LogicData;

    protected override void OnCreated()
    {
        GetComponent<Button>()!.onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo));
        roomWatchBtn.onClick.Add(static () =>
        {
            RoomLogic.Inst.RequestFollow(true);
            Tell("room_follow1_click", "100039");
        });
        roomJoinBtn.onClick.Add(static () =>
        {
            MicOperateHelper.Join();
            Tell("room_join1_click", "100040");
        });
        roomMemberTeam.onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam));
    }

    static void Tell(string button, string id) =>
        TrackEventManager.Tag("1000024", "button_click", "intoroom", 1, "button_name", button, "btn_id", id, "current_page_name", "intoroom");

    protected override void OnEnabled()
    {
        Room.roomModel.OnValueChanged += ShowRoom;
        Room.webRoomInfo.OnValueChanged += ShowRoomInfo;
        Voice.muteAll.OnValueChanged += mute.SetActive;
        ShowRoom(Room.roomModel.Value);
        ShowRoomInfo(Room.webRoomInfo.Value);
        mute.SetActive(Voice.muteAll.Value);
    }

    protected override void OnDisabled()
    {
        Room.roomModel.OnValueChanged -= ShowRoom;
        Room.webRoomInfo.OnValueChanged -= ShowRoomInfo;
        Voice.muteAll.OnValueChanged -= mute.SetActive;
    }

    void ShowRoom(ClientRoomView? room)
    {
        if (room == null)
            return;
        roomName.OptimizeName(room.GetName(), 20, maxWidth: 270);
        roomId.Content = $"ID {room.GetRoomIdx()}";
        ShowLevel(room.GetRoomLevel());
        PictureDownloader.Inst.GetRes(room.GetRoomImage(), ResEnum.RoomPic, cover.Node, picture => cover.Texture = picture.texture);
    }

    void ShowRoomInfo(ClientWebRoomInfo? room)
    {
        var isHost = room?.GetIsHost() == true;
        roomWatchBtn.Node.SetActive(!isHost && room?.IsUnFollow() == true);
        roomJoinBtn.Node.SetActive(!isHost && room?.IsFollowed() == true);
        roomMemberTeam.Node.SetActive(isHost || room?.IsJoined() == true);
        if (room != null)
            ShowLevel(room.GetLevel());
    }

    void ShowLevel(int level) => roomLevel.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_level"), level);
}
