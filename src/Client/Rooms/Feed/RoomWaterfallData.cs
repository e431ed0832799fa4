using Web;

namespace ChatRoom;

/// <summary>The rooms through which the player swipes, as far as they are known. The place of a room is the number of its page.</summary>
public sealed class RoomWaterfallData
{
    readonly HashSet<long> kicks = [];
    readonly List<WaterfallCell> rooms = [];
    int webPage;

    public IReadOnlyList<WaterfallCell> Rooms => rooms;

    /// <summary>The request for more rooms that is on its way.</summary>
    public object? Loading { get; set; }

    /// <summary>The page on which the player is.</summary>
    public int CurrentPageIdx { get; set; }

    public int NextWebPage => webPage;

    public WaterfallCell? GetData(int pageIdx) => rooms.ElementAtOrDefault(pageIdx);

    public WaterfallCell? GetCurrentData() => GetData(CurrentPageIdx);

    public WaterfallCell? GetNextPreviewData() => GetData(CurrentPageIdx + 1);

    public bool HasInKick(long roomId) => kicks.Contains(roomId);

    public void LoadData(RespWaterfallList data)
    {
        webPage = data.Page;
        rooms.AddRange(data.RoomLists.Where(cell => !HasInKick(cell.RoomId)));
    }

    /// <summary>A room that doesn't let the player in is not offered again, until he leaves the feed. The next one takes its page.</summary>
    public void AddKickRoom(long roomId)
    {
        kicks.Add(roomId);
        var before = rooms.Take(CurrentPageIdx).Count(cell => cell.RoomId == roomId);
        rooms.RemoveAll(cell => cell.RoomId == roomId);
        CurrentPageIdx -= before;
    }

    public void Clear()
    {
        rooms.Clear();
        kicks.Clear();
        (Loading, CurrentPageIdx, webPage) = (null, 0, 0);
    }
}
