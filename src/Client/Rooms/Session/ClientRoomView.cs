using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>The room as its socket tells of it.</summary>
public sealed class ClientRoomView
{
    const int NotRanked = 999;

    readonly RoomView room;
    readonly Dictionary<long, int> ranks = [];

    public ClientRoomView(RoomView room)
    {
        this.room = room;
        roomNotice.SilentValue = room.Notice;
        SetTopRanks(room.topRanks);
    }

    public readonly BindProperty<string> roomNotice = new();

    public long GetRoomId() => room.Roomid;

    /// <summary>The number that players see.</summary>
    public long GetRoomIdx() => room.Roomidx;

    public string GetName() => room.Name;
    public void SetName(string name) => room.Name = name;
    public int GetRoomLevel() => room.Level;
    public void SetRoomLevel(int level) => room.Level = level;
    public string GetRoomImage() => room.Image;
    public void SetRoomPic(string pic) => room.Image = pic;
    public RoomMicType GetRoomMode() => (RoomMicType)room.micType;
    public void SetRoomMode(RoomMicType type) => room.micType = (int)type;
    public int GetDues() => room.Dues;
    public void SetDues(int value) => room.Dues = value;
    public int GetRegion() => room.Region;
    public string GetNotice() => room.Notice;
    public void SetNotice(string value) => roomNotice.Value = room.Notice = value;
    public string GetRoomBackGround() => room.Background;
    public RTCEngineType GetRoomEngineType() => room.Audio != 0 ? RTCEngineType.TRTC : RTCEngineType.AGORA;
    public string GetChannelKey() => room.channelKey;
    public void SetChannelKey(string value) => room.channelKey = value;

    /// <summary>Visitors may sit down too.</summary>
    public bool GetAllowAllLive() => room.allowAllLive;

    public void SetAllowAllLive(bool value) => room.allowAllLive = value;
    public long GetContrib() => room.Contrib;
    public void SetContrib(long value) => room.Contrib = value;
    public string GetMgName() => room.mgName;
    public int roomRank => room.mgRank;
    public bool IsInThisRoom() => room.Roomid == RoomLogic.Inst.LogicData.roomId;

    public void SetTopRanks(IEnumerable<RoomContrib> top)
    {
        ranks.Clear();
        foreach (var row in top)
            ranks[row.Uid] = row.Rank;
    }

    public int GetRankByUid(long uid) => ranks.GetValueOrDefault(uid, NotRanked);

    public int GetMyRank() => GetRankByUid(PlayerData.Inst.id);

    public void SetRoomInfo(NotifyRoomInfoChange notice)
    {
        (room.Name, room.Image) = (notice.Name, notice.Image);
        SetNotice(notice.Notice);
    }
}
