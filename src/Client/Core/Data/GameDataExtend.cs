using ChatRoom;
using Vorna.Engine;
using Web;

namespace Vorna;

/// <summary>In which chat rooms the friends are.</summary>
public static class GameDataExtend
{
    sealed class State
    {
        public readonly Dictionary<long, RespUserCurrentRoom> Rooms = [];
        public bool IsAsking;
    }

    static readonly AppStatic<State> state = new(static () => new State());

    /// <summary>By player; one without a name of a room is in none.</summary>
    public static Dictionary<long, RespUserCurrentRoom> dictUserCurrentRoomDatas => state.Value.Rooms;

    public static bool isRequestFriendsRoomState => state.Value.IsAsking;

    /// <summary>Whether it was said in which room he is, or can't be said.</summary>
    public static bool IsKnown(long player) => !state.Value.IsAsking || dictUserCurrentRoomDatas.ContainsKey(player);

    public static void RequestFriendsInRoomState()
    {
        if (state.Value.IsAsking)
            return;
        if (GameData.Inst.friendList.Value is not { Count: > 0 } friends)
        {
            dictUserCurrentRoomDatas.Clear();
            return;
        }
        state.Value.IsAsking = true;
        RoomLogic.RequestMultiUserCurrentRoom([.. friends.Select(static friend => (long)friend.Idx)])
            .Then(Take).Finally(static () =>
            {
                state.Value.IsAsking = false;
                EventManager.Inst.OnGameFriendsInRoomState.Invoke();
            });
    }

    static void Take(RespMultiUserCurrentRoom reply)
    {
        // Until now the last ones stood there, or their names would flicker with each news of a friend.
        dictUserCurrentRoomDatas.Clear();
        foreach (var room in reply.Lists)
            dictUserCurrentRoomDatas[room.UserId] = room;
    }

    /// <summary>Answers at most once whether somebody is in a room that others may know of.</summary>
    public static void TryGetPlayerInRoomState(int userID, Action<bool, RespUserCurrentRoom?> callback, bool checkFriend)
    {
        if (checkFriend && !GameData.Inst.IsFriend(userID, true))
            callback(false, null);
        else if (userID != 0)
            RoomApi.GetPrivate(new ReqGetPrivate { UserId = userID }).Then(privacy =>
            {
                if (privacy.Private == UserRoomPrivate.Off)
                    callback(false, null);
                else
                    RoomApi.UserCurrentRoom(new ReqUserCurrentRoom { UserId = userID }).Then(room => callback(!string.IsNullOrEmpty(room.RoomName), room));
            });
    }
}
