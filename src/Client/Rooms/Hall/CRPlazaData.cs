using Vorna;
using Web;

namespace ChatRoom;

/// <summary>What the hall of the rooms has learned, and what it remembers for each player.</summary>
public sealed class CRPlazaData
{
    const int RoomsInLine = 2;
    const int WeekGifts = 1, LuckyGifts = 4;

    bool hasSeenEnterRoomTip;
    readonly Dictionary<RoomTab, TempRoomData> Rooms = [];

    /// <summary>Missing until they have been asked for.</summary>
    public List<Label>? Labels { get; set; }

    public CacheRecently RecentlyRoom { get; } = new();
    public CacheSearchHistory SearchHistory { get; } = new();
    public CacheMyRoom MyRoom { get; } = new();

    /// <summary>Whether the server has told if the player has a room.</summary>
    public bool HaveInitMyRoom { get; set; }

    public BindProperty<List<BannerData>> BannerLists { get; init; } = new();

    /// <summary>The page of the star gifts of the week.</summary>
    public BindProperty<string> weekGiftAdd { get; init; } = new();

    public BindProperty<string> luckyGiftAdd { get; init; } = new();

    public string PopularSessionId { get; set; } = "";

    /// <summary>The own room stands apart, not among those visited.</summary>
    public void UpdateRecentlyRoom(RoomView? room)
    {
        if (room != null)
            RecentlyRoom.UpdateRecentlyRoom(room, MyRoom.Value?.RoomId != room.RoomId);
    }

    public void RefreshWeekGiftAddress()
    {
        foreach (var banner in BannerLists.Value ?? [])
        {
            if (banner.Banner.Type == WeekGifts)
                weekGiftAdd.Value = banner.Banner.Url;
            else if (banner.Banner.Type == LuckyGifts)
                luckyGiftAdd.Value = banner.Banner.Url;
        }
    }

    public void UpdateSearchHistory(string id) => SearchHistory.UpdateSearch(id);

    public void ClearSearchHistory() => SearchHistory.Clear();

    // Lists

    public void UpdateRoom(RoomTab tab, List<RoomView> rooms, int page)
    {
        if (!Rooms.TryGetValue(tab, out var list))
            Rooms[tab] = list = new TempRoomData();
        list.UpdateRoomView(rooms, page);
        RecentlyRoom.Learn(rooms);
    }

    public void ClearPage(RoomTab tab) => Rooms.GetValueOrDefault(tab)?.ClearPage();

    public void ClearRoom(RoomTab tab) => Rooms.GetValueOrDefault(tab)?.Clear();

    /// <summary>Nothing for a list that was never read.</summary>
    public List<RoomView>? GetRooms(RoomTab tab) => tab == RoomTab.Recently ? RecentlyRoom.Value : Rooms.GetValueOrDefault(tab)?.rooms;

    /// <summary>The rooms that stand side by side in a line; nothing after the last.</summary>
    public List<RoomView>? GetRooms(RoomTab tab, int line) =>
        GetRooms(tab)?.Skip(RoomsInLine * line).Take(RoomsInLine).ToList() is { Count: > 0 } rooms ? rooms : null;

    public int GetRoomPage(RoomTab tab) => Rooms.GetValueOrDefault(tab)?.page ?? 1;

    public int GetRoomCount(RoomTab tab) => GetRooms(tab)?.Count ?? 0;

    // Labels

    public Label? GetLabelByID(int id) => Labels?.Find(label => label.Id == id);

    public Label? GetLableByName(string name) => Labels?.Find(label => label.Name == name);

    public List<string> GetLabelStrs() => [.. (Labels ?? []).Select(label => label.Name)];

    // A hint that each player sees once

    public bool HasShowEnterRoomTip() => hasSeenEnterRoomTip;

    public void UpdateEnterRoomTip() => hasSeenEnterRoomTip = true;
}
