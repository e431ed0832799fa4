using Web;

namespace ChatRoom;

/// <summary>The rooms of one list, as far as it was read.</summary>
public sealed class TempRoomData
{
    const int FirstPage = 1;

    readonly HashSet<long> roomsHash = [];

    /// <summary>The page to ask for next.</summary>
    public int page { get; private set; } = FirstPage;

    public List<RoomView> rooms { get; } = [];

    public int Count => rooms.Count;

    /// <summary>
    /// The first page begins the list anew, and one that was asked for before is not the next of it. Rooms move while somebody reads on, so a later page can repeat some.
    /// </summary>
    public void UpdateRoomView(List<RoomView> newRooms, int page)
    {
        if (page == FirstPage)
            Clear();
        else if (page != this.page)
            return;
        rooms.AddRange(newRooms.Where(room => roomsHash.Add(room.RoomId)));
        this.page = page + 1;
    }

    public void ClearPage() => page = FirstPage;

    public void Clear()
    {
        ClearPage();
        rooms.Clear();
        roomsHash.Clear();
    }
}
