using GameHall;

namespace Vorna;

/// <summary>Who likes the player, and whom the player has liked today.</summary>
public sealed class LikeData
{
    public bool NeedUpdate => true;

    public List<LikesPlayerShowInfoItem> historys { get; } = [];

    public void UpdateLikeInfoCache(LikesInfoResponse reply)
    {
    }

    public void UpdateLikeInfoCache(TodayLikesCountResponse reply)
    {
    }

    public void UpdateLikeOther(int accountId)
    {
    }

    public void UpdateLikeList(LikesListResponse reply)
    {
    }

    public void UpdateLiked(LikesListReddotResponseNew reply)
    {
    }

    public void ClearNewLike()
    {
    }
}
