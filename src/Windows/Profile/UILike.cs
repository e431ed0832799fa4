using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Who likes the player, the latest first.</summary>
public sealed class UILike : PopupUIBase
{
    [Bind("Title")] readonly Text txtHeader = null!;
    [Bind] readonly List Scroll = null!;

    List<LikesPlayerShowInfoItem>? shown;

    static LikeData Likes => PlayerData.Inst.LikeData;

    protected override void InitComponent() =>
        Scroll.Rows(() => shown, static like => (like.playerShowInfo.Idx, like.Timestamp), static (UILikeItem row, LikesPlayerShowInfoItem like) => row.Show(like));

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.LikeListUpdate, Show);
        Hear(EventManager.Inst.LikedUpdate, OnNews);
        Hear(EventManager.Inst.DateChanged, Scroll.Refresh);
    }

    protected override void UpdateInfo() => Show(null);

    /// <summary>Somebody likes him while he reads.</summary>
    void OnNews()
    {
        if (Likes.NewLikes > 0)
            AskAgain();
    }

    protected override void Ask()
    {
        txtHeader.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(Likes.TotalLikes == 1 ? "like_list_header1" : "like_list_header1_s"), Likes.TotalLikes);
        // New likes make the list old, so it is asked for before they count as seen.
        HallNet.Inst.RequestLikeList();
        HallNet.Inst.SendLikesListReddotClearReq();
        Likes.ClearNewLike();
    }

    void Show(List<LikesPlayerShowInfoItem>? likes)
    {
        shown = likes;
        Scroll.Refresh();
    }
}

/// <summary>Somebody who likes the player, and since when.</summary>
public sealed class UILikeItem : Component
{
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly PlayerName who = null!;
    [Bind] readonly Node friend = null!;
    [Bind] readonly Text txtDate = null!;

    PlayerShowInfo? player;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(OpenPage);

    public void Show(LikesPlayerShowInfoItem like)
    {
        player = like.playerShowInfo;
        head.Show(player);
        who.Show(player);
        friend.SetActive(GameData.Inst.IsFriend(player.Idx, false));
        txtDate.Content = TimeHelper.DayAndTime(like.Timestamp);
    }

    void OpenPage()
    {
        if (player != null)
            global::Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
            {
                PlayerId = player.Idx,
                PlayerInfo = player,
                isShowMute = true,
                isShowAddFriendBtn = true,
                isShowPrivate = true,
            }, false);
    }
}
