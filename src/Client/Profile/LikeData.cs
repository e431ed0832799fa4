using GameHall;

namespace Vorna;

/// <summary>Who likes the player, and whom the player has liked today.</summary>
public sealed class LikeData
{
    const int FreshTime = 60;

    readonly Dictionary<int, LikesInfoResponse> likeInfoCache = [];
    int newLikes, newLikesID, historyID;
    long timestamp;

    public int TotalLikes { get; private set; }

    /// <summary>Newest first.</summary>
    public List<LikesPlayerShowInfoItem> historys { get; private set; } = [];

    /// <summary>Likes since the player last looked. Those of another account don't count.</summary>
    public int NewLikes
    {
        get => newLikesID == PlayerData.Inst.id ? newLikes : 0;
        private set => (newLikes, newLikesID) = (value, PlayerData.Inst.id);
    }

    public bool NeedUpdate => historyID != PlayerData.Inst.id || historys.Count == 0 || NewLikes > 0 || !TimeHelper.IsRecent(timestamp, FreshTime);

    /// <summary>What is known of a player's likes; null when nothing is.</summary>
    public LikesInfoResponse? GetCache(int id) => likeInfoCache.GetValueOrDefault(id);

    public void UpdateLikeList(LikesListResponse response)
    {
        historyID = PlayerData.Inst.id;
        timestamp = TimeHelper.ServerSeconds;
        historys = response.likesPlayerShowInfoItemLists;
        historys.Sort((one, other) => other.Timestamp.CompareTo(one.Timestamp));
    }

    public void UpdateLikeInfoCache(LikesInfoResponse response) => likeInfoCache[response.infoMenuIdx] = response;

    public void UpdateLikeInfoCache(TodayLikesCountResponse response)
    {
        foreach (var item in response.todayLikesCountItemLists)
            CacheOf(item.todayLikesIdx).todayLikesCount = item.todayLikesCount;
    }

    public void UpdateLikeOther(int otherId)
    {
        var info = CacheOf(otherId);
        info.likesCount++;
        info.todayLikesCount++;
        EventManager.Inst.LikeInfoUpdate.Invoke(info);
    }

    LikesInfoResponse CacheOf(int id)
    {
        if (!likeInfoCache.TryGetValue(id, out var info))
            likeInfoCache[id] = info = new LikesInfoResponse { infoMenuIdx = id };
        return info;
    }

    public void UpdateLiked(LikesListReddotResponseNew response)
    {
        if (response.currentLikesCount != TotalLikes)
            timestamp = 0;
        NewLikes = response.Num;
        TotalLikes = response.currentLikesCount;
    }

    /// <summary>The player has seen the new likes, also those that came while he was looking.</summary>
    public void SeeNewLikes()
    {
        if (NewLikes > 0)
            HallNet.Inst.SendLikesListReddotClearReq();
        ClearNewLike();
    }

    /// <summary>None are shown as new, until the hall tells of them again.</summary>
    public void ClearNewLike()
    {
        NewLikes = 0;
        EventManager.Inst.LikedUpdate.Invoke();
    }
}
