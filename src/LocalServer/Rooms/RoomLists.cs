using Web;

namespace Vorna.LocalServer;

/// <summary>What the rooms' web service tells: which rooms there are, and what one of them is like.</summary>
sealed class RoomLists(Rooms rooms)
{
    const int BestScore = 100;

    static readonly string[] labels = ["Chat", "Games", "Music"];

    [RoomApi("/room/labels")]
    public static RespLabelList Labels(int player, ReqLabel request)
    {
        var answer = new RespLabelList();
        answer.LabelLists.AddRange(labels.Select((name, place) => new Label { Id = place + 1, Name = name, Sort = place }));
        return answer;
    }

    [RoomApi("/room/list_popular")]
    [RoomApi("/room/list_new")]
    [RoomApi("/room/list_recommended")]
    public RespRoomList List(int player, ReqRoomList request)
    {
        var answer = new RespRoomList { SessionId = "", Page = request.Page };
        // All of them fit on the first page.
        if (request.Page <= 1)
            answer.RoomLists.AddRange(rooms.All.OrderByDescending(room => room.Count).Select(ViewOf));
        return answer;
    }

    [RoomApi("/room/online")]
    public RespRoomOnlineCnt CountPeople(int player, ReqRoomOnlineCnt request) => new() { Count = rooms.All.Sum(room => room.Count) };

    [RoomApi("/room/room_info")]
    public RespRoomInfo Describe(int player, ReqRoomInfo request) => rooms.All.FirstOrDefault(room => room.Id == request.RoomIdx) is not { } found
        ? new RespRoomInfo()
        : new RespRoomInfo
        {
            RoomId = found.Id,
            Type = 1,
            Tag = found.Label,
            Country = Countries.World,
            Name = found.Name,
            Notice = found.Notice,
            OnlineCnt = found.Count,
            Level = 1,
            MemberCnt = found.Count,
            PrettyId = found.Id,
        };

    /// <summary>Nobody has a bad record here. Without an answer everybody would.</summary>
    [RoomApi("/room/credit_score")]
    public static RespCreditScore TellRecord(int player, ReqCreditScore request) => new() { UserId = request.UserId, Score = BestScore };

    [RoomApi("/search/room")]
    public SearchRoomRsp Search(int player, SearchRoomReq request)
    {
        var answer = new SearchRoomRsp();
        var wanted = (request.Keyword ?? "").Trim();
        answer.Datas.AddRange(rooms.All
            .Where(room => wanted.Length > 0 && (room.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase) || $"{room.Id}" == wanted))
            .Select(room => new SearchRoomView { barId = room.Id, barIdx = room.Id, Name = room.Name, onlineNum = room.Count, barLevel = 1, prettyId = room.Id }));
        return answer;
    }

    static RoomView ViewOf(Room room) => new()
    {
        RoomId = room.Id,
        Image = "",
        Type = 1,
        Tag = room.Label,
        Country = Countries.World,
        Name = room.Name,
        Notice = room.Notice,
        OnlineCnt = room.Count,
        PrettyId = room.Id,
        Level = 1,
    };
}
