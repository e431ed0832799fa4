using Vorna;

namespace GameHallV2;

public partial class GameRankConfigResponse : ICollectEntrance
{
    public int GetPriority() => 0;

    public int GetSecondPriority() => 0;

    /// <summary>In the last spurt nobody joins any more, so the activity is closed for players without a group.</summary>
    public bool CheckIsActive()
    {
        var now = MessageHost.ServerMilliseconds();
        if (gameRankConfig == null || now <= gameRankConfig.startTime || now >= gameRankConfig.endTime)
            return false;
        return MessageHost.GameRankPlayers() is not { teamId: 0 } || now < gameRankConfig.endTime - sprintTime;
    }
}

public partial class GameRankPlayerInfo : IComparable<GameRankPlayerInfo>
{
    GifAtlasInfo? gifAtlasInfoCache;

    /// <summary>The place in the sorted list, from 1.</summary>
    public int NewRank;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);

    /// <summary>The own entry first, then the youngest accounts.</summary>
    public int CompareTo(GameRankPlayerInfo? other)
    {
        if (other == null)
            return -1;
        var own = MessageHost.OwnId();
        var byOwner = (other.Idx == own).CompareTo(Idx == own);
        return byOwner != 0 ? byOwner : other.Idx.CompareTo(Idx);
    }
}
