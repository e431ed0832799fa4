using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The rooms where the player has been, the last one first.</summary>
public sealed class CacheRecently() : CacheWithID<List<RoomView>>(PPDefine.STR_RECENTLY_ROOM, "[]")
{
    /// <param name="cache">Otherwise the room only leaves the list.</param>
    public void UpdateRecentlyRoom(RoomView room, bool cache)
    {
        var rooms = Value ??= [];
        rooms.RemoveAll(known => known.RoomId == room.RoomId);
        if (cache)
            rooms.Insert(0, room);
        Save();
    }

    /// <summary>Those of them where he has been may have another name or picture by now.</summary>
    public void Learn(List<RoomView> news)
    {
        if (Value is not { } rooms || news.FindAll(room => rooms.Exists(known => known.RoomId == room.RoomId)) is not { Count: > 0 } known)
            return;
        foreach (var room in known)
            rooms[rooms.FindIndex(old => old.RoomId == room.RoomId)] = room;
        Save();
    }
}

/// <summary>What the player searched for, the last words first.</summary>
public sealed class CacheSearchHistory() : CacheWithID<List<string>>(PPDefine.STR_ROOM_SEARCH_HISTORY, "[]")
{
    const int Most = 5;

    public void UpdateSearch(string id)
    {
        var words = Value ??= [];
        words.RemoveAll(known => known == id);
        if (words.Count >= Most)
            words.RemoveAt(Most - 1);
        words.Insert(0, id);
        Save();
    }

    public void Clear()
    {
        Value = [];
        Save();
    }
}

/// <summary>The player's own room; missing while he has none.</summary>
public sealed class CacheMyRoom() : CacheWithID<RoomView>(PPDefine.STR_MY_CHAT_ROOM);
