using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

// What stands in the list.
public abstract partial class UIChatTabBase
{
    const int CardsInLine = 2, MostRecommended = 6;
    const float BlockHeight = 640;

    /// <param name="Subject">The rooms that stand there, where others can come before them.</param>
    sealed record Row(string Template, Action<ListItem>? Fill = null, string? Subject = null);

    /// <summary>There is something to scroll through.</summary>
    protected bool ShowsRooms => errorCode == ErrorCode.None && Data.GetRoomCount(currentTab) > 0;

    protected virtual bool HasBanner => false;

    /// <summary>From above: room for the header, the rooms, what is said under them or in their place, and what the player could follow.</summary>
    List<Row> Arrange()
    {
        List<Row> rows = [];
        if (header != null)
            rows.Add(new("placeholder"));
        rows.AddRange(Rooms());
        rows.Add(new("error", ShowBlock));
        if (recommendedList.Count > 0)
        {
            rows.AddRange(recommendedList.Chunk(CardsInLine).Select(rooms => LineOf(rooms)));
            rows.Add(new("btn_follow_all", all => SetClick(all.Node.FindBelow("btn"), () => Follow([.. recommendedList.Select(static room => room.RoomId)]))));
        }
        return rows;
    }

    /// <summary>A banner stands among them, or under the last ones.</summary>
    List<Row> Rooms()
    {
        if (!ShowsRooms)
            return [];
        var lines = new List<Row>();
        while (Data.GetRooms(currentTab, lines.Count) is { } rooms)
            lines.Add(LineOf(rooms) with { Subject = string.Join(' ', rooms.Select(static room => room.RoomId)) });
        if (HasBanner && Data.BannerLists.Value is { Count: > 0 })
            lines.Insert(Math.Min(currentTab == RoomTab.Popular ? 2 : 3, lines.Count), new("banner"));
        return lines;
    }

    // Rooms

    Row LineOf(IReadOnlyList<RoomView> rooms) => new("chat_room_line", line =>
    {
        foreach (var (place, card) in line.Node.Children.Index())
        {
            card.SetActive(place < rooms.Count);
            if (place < rooms.Count)
                UpdateChatRoom(card, rooms[place]);
        }
    });

    void UpdateChatRoom(Node card, RoomView room)
    {
        var widget = card.GetComponent<ChatRoomWidget>()!;
        widget.Show(room, currentTab);
        widget.btnFollow.Node.SetActive(errorCode == ErrorCode.NoFollow);
        SetClick(widget.btnFollow.Node, () => Follow(room.RoomId));
        SetClick(card, () => Enter(room));
    }

    void Enter(RoomView room)
    {
        UIHelper.EnterChatRoom(room.RoomId);
        var place = (Data.GetRooms(currentTab)?.FindIndex(other => other.RoomId == room.RoomId) ?? -1) + 1;
        TrackEventManager.Tag("1000017", "room_list_click", "room", 1, "source_tab", $"{currentTab}", "room_id", $"{room.RoomId}", "room_name", room.Name,
            "room_position", $"{place}", "room_type", $"{room.Type}", "room_label", $"{room.Tag}", "current_page_name", "room");
    }

    // What is said under them, or in their place

    void ShowBlock(ListItem block)
    {
        var (name, action) = errorCode switch
        {
            ErrorCode.NetError => ("net_error", () => RequestRefreshManual(true)),
            ErrorCode.NoRoom => ("no_room", () => Hall.OpenTab(HallRoomTab.MINE, RoomTab.Keep)),
            ErrorCode.NoVisited => ("no_visited", ShowPopular),
            ErrorCode.NoJoined => ("no_joined", ShowPopular),
            ErrorCode.NoFollow => ("no_follow", ShowPopular),
            _ => (HasList ? "" : "loading", (Action?)null),
        };
        foreach (var view in block.Node.Children)
            view.SetActive(view.Name == name);
        if (action != null)
            SetClick(block.Node.Find(name)?.FindBelow("btn"), action);
        block.Length = name switch { "" => 0, "no_follow" => 120, _ => BlockHeight };
    }

    void ShowPopular() => Hall.OpenTab(HallRoomTab.ALL, RoomTab.Popular);

    static void SetClick(Node? button, Action action)
    {
        if (button?.GetComponent<Button>() is not { } found)
            return;
        found.onClick.Clear();
        found.onClick.Add(action);
    }

    // What the player could follow

    void Recommend(List<RoomView> rooms)
    {
        if (IsDestroyed || errorCode != ErrorCode.NoFollow)
            return;
        recommendedList = [.. rooms.Take(MostRecommended)];
        List.Refresh();
    }

    void Follow(params long[] rooms) => CRPlazaLogic.RequestFollow(_ =>
    {
        recommendedList.RemoveAll(room => rooms.Contains(room.RoomId));
        if (IsDestroyed || currentTab != RoomTab.Follow)
            return;
        if (recommendedList.Count == 0)
            RequestRefreshManual(false);
        else
            List.Refresh();
    }, CRPlazaLogic.FollowType.Follow, rooms);
}
