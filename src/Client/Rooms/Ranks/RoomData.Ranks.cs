using Vorna;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

// The ranks by diamonds, as far as their window has asked for them.
public sealed partial class RoomData
{
    const int RankTypes = 5, RankTimes = 3;

    readonly bool[,] _rankIsRequire = new bool[RankTypes, RankTimes];

    /// <summary>By their time: of rooms, of those who get gifts, and of those who give them.</summary>
    readonly Dictionary<int, ClientDiamondRank> _roomRankMembers = [], _getGiftRankMembers = [], _sendGiftRankMembers = [];

    /// <summary>The page that has come last.</summary>
    public readonly BindProperty<ClientDiamondRank> diamondRank = new();

    static bool IsRank(int type, int time) => type is >= 1 and <= RankTypes && time is >= 1 and <= RankTimes;

    /// <summary>Whether it need not be asked for: it is known, or there is no such rank.</summary>
    public bool GetRankIsRequire(int type, int time) => !IsRank(type, time) || _rankIsRequire[type - 1, time - 1];

    public void SetRankIsRequire(int type, int time)
    {
        if (IsRank(type, time))
            _rankIsRequire[type - 1, time - 1] = true;
    }

    /// <summary>The first page of each kind stays until all are forgotten.</summary>
    public void SavaRankData(ClientDiamondRank rank)
    {
        SetRankIsRequire(rank.GetRankType(), rank.GetRankTime());
        PagesOf((DiamondRankType)rank.GetRankType())?.TryAdd(rank.GetRankTime(), rank);
    }

    Dictionary<int, ClientDiamondRank>? PagesOf(DiamondRankType type) => type switch
    {
        DiamondRankType.RoomRank => _roomRankMembers,
        DiamondRankType.GetGiftRank or DiamondRankType.CharmRank => _getGiftRankMembers,
        DiamondRankType.SendGiftRank or DiamondRankType.BigSpender => _sendGiftRankMembers,
        _ => null,
    };

    public ClientDiamondRank? GetRoomRanks(int time) => _roomRankMembers.GetValueOrDefault(time);

    public ClientDiamondRank? GetGiftRanks(int time) => _getGiftRankMembers.GetValueOrDefault(time);

    public ClientDiamondRank? GetSendGiftRanks(int time) => _sendGiftRankMembers.GetValueOrDefault(time);

    public void ClearDiamondRankData()
    {
        Array.Clear(_rankIsRequire);
        foreach (var pages in (Dictionary<int, ClientDiamondRank>[])[_roomRankMembers, _getGiftRankMembers, _sendGiftRankMembers])
            pages.Clear();
    }
}
