using ChatRoom;
using Vorna;
using Vorna.Engine;
using Web;

namespace Game.Hall.PlayerInfo;

/// <summary>The chat room in which a friend is now, unless he hides it.</summary>
public sealed class PlayerStayRoomInfoModule : Component
{
    [Bind] readonly EmojiText.EmojiText txtRoomName = null!;

    int _playerId;
    long _roomId;

    public bool IsInRoom => _roomId != 0;

    /// <summary>It is known now where he is.</summary>
    public Listeners onFound { get; } = new();

    public void Load(int playerId)
    {
        (_playerId, _roomId) = (playerId, 0);
        onFound.Invoke();
        if (playerId != PlayerData.Inst.id && GameData.Inst.IsFriend(playerId, false))
            RoomApi.GetPrivate(new ReqGetPrivate { UserId = playerId }).For(this).Then(answer =>
            {
                if (answer.Private == UserRoomPrivate.On)
                    RoomApi.UserCurrentRoom(new ReqUserCurrentRoom { UserId = playerId }).For(this).Then(Show);
            });
    }

    void Show(RespUserCurrentRoom room)
    {
        if (string.IsNullOrEmpty(room.RoomName))
            return;
        _roomId = room.RoomId;
        txtRoomName.Content = room.RoomName;
        onFound.Invoke();
    }

    /// <summary>He may have moved on meanwhile.</summary>
    public void OnClickFollowRoom()
    {
        var shown = _roomId;
        RoomApi.UserCurrentRoom(new ReqUserCurrentRoom { UserId = _playerId }).For(this).Then(room =>
        {
            if (room.RoomId == shown)
                PlayerRoomInfoModule.Enter(shown);
            else
                UIHelper.ShowUINormalSelect(room.RoomId != 0 ? "follow_new_room" : "follow_old_room", () => PlayerRoomInfoModule.Enter(room.RoomId != 0 ? room.RoomId : shown), null,
                    MsgValueFrom.Normal, "go", "not_now");
        });
    }
}
