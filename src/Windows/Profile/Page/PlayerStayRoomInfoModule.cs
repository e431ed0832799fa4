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
            RoomApi.GetPrivate(new ReqGetPrivate { UserId = playerId }).Then(answer =>
            {
                if (_playerId == playerId && answer is { Private: UserRoomPrivate.On })
                    RoomApi.UserCurrentRoom(new ReqUserCurrentRoom { UserId = playerId }).Then(room => Show(playerId, room));
            });
    }

    void Show(int playerId, RespUserCurrentRoom? room)
    {
        if (IsDestroyed || _playerId != playerId || room is not { RoomName.Length: > 0 })
            return;
        _roomId = room.RoomId;
        txtRoomName.Content = room.RoomName;
        onFound.Invoke();
    }

    /// <summary>He may have moved on meanwhile.</summary>
    public void OnClickFollowRoom()
    {
        var (player, shown) = (_playerId, _roomId);
        RoomApi.UserCurrentRoom(new ReqUserCurrentRoom { UserId = player }).Then(room =>
        {
            if (IsDestroyed || room == null)
                return;
            if (room.RoomId == shown)
                PlayerRoomInfoModule.Enter(shown);
            else
                UIHelper.ShowUINormalSelect(room.RoomId != 0 ? "follow_new_room" : "follow_old_room", () => PlayerRoomInfoModule.Enter(room.RoomId != 0 ? room.RoomId : shown), null,
                    MsgValueFrom.Normal, "go", "not_now");
        });
    }
}
