using GameHall;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's friends: who travels, who could, and who would like to be one.</summary>
public sealed class UITravelFriend : PopupUIBase
{
    const int OtherNetwork = 0, Game = 1, Requests = 2;

    [Bind("tabs")] readonly TabGroup tabGroup = null!;
    [Bind] readonly List FriendListView = null!;
    [Bind] readonly List FriendRequestListView = null!;
    [Bind("noFriend/told")] readonly Text told = null!;
    [Bind] readonly Text text_friendCount = null!;
    [Bind] readonly Button btn_gameInvite = null!;

    List<PlayerShowInfo> friends = [];
    List<FriendInfo> travelFriends = [];

    static List<PlayerShowInfo> Asking => GameData.Inst.m_friendRequestList;

    bool IsAsking => tabGroup.index == Requests;

    protected override void InitComponent()
    {
        Bind(btn_gameInvite, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(UseType.Friend, null)));
        tabGroup.OnValueChanged.Add(_ => ShowPage(fromTop: true));
        FriendListView.Rows(() => IsAsking ? null : friends, static friend => friend.Idx,
            (TravelFriendItem row, PlayerShowInfo friend) => row.Show(friend, travelFriends.Find(travel => travel.Idx == friend.Idx), MarkInvited));
        FriendRequestListView.Rows(() => IsAsking ? Asking : null, static player => player.Idx, static (FriendRequestItem row, PlayerShowInfo player) => row.SetMessageBasicInfo(player));
    }

    protected override void RegisterEvents()
    {
        Hear<TravelFunFriendListResponse>(MessageTypeV2.TravelFunFriendlistCmd, reply =>
        {
            travelFriends = reply.friendInfoes;
            friends = Order(friends);
            FriendListView.Refresh();
        });
        // The answer is lost with the line that it was to come by.
        Hear<TravelFunGame.LoginResponse>(MessageTypeV2.LoginTravelFun, _ => ShowNews());
        Hear(EventManager.Inst.OnFriend, ShowNews);
        Hear(EventManager.Inst.OnFriendRequest, ShowNews);
        Hear(EventManager.Inst.refuseFriend, ShowNews);
    }

    protected override void UpdateInfo() => ShowPage(fromTop: true);

    /// <summary>Somebody has come or gone: whoever looks through the list stays where he is.</summary>
    void ShowNews() => ShowPage(fromTop: false);

    /// <summary>Whoever travels comes first, by his stars.</summary>
    List<PlayerShowInfo> Order(IEnumerable<PlayerShowInfo> all) => [.. all.OrderByDescending(friend => travelFriends.Find(travel => travel.Idx == friend.Idx)?.curStar ?? -1)];

    void MarkInvited(int friend) => travelFriends.Find(travel => travel.Idx == friend)?.Invited = true;

    void ShowPage(bool fromTop)
    {
        var page = tabGroup.index;
        FriendListView.Node.SetActive(!IsAsking);
        FriendRequestListView.Node.SetActive(IsAsking);
        btn_gameInvite.Node.SetActive(page == Game);
        // There is no sign-in through other services here, so nobody comes from there.
        friends = page == Game ? Order(GameData.Inst.friendList.Value ?? []) : [];
        told.Content = LocalizationManager.GetLocalizationData(page == OtherNetwork ? "travel_friends_elsewhere" : "friends_none");
        text_friendCount.Node.SetActive(friends.Count > 0);
        text_friendCount.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_friend_count"), friends.Count, Math.Max(friends.Count, PlayerData.Inst.GetFriendsCount()));
        FriendListView.Refresh(fromTop);
        FriendRequestListView.Refresh(fromTop);
        if (IsAsking)
            MarkRead();
        else if (friends.Count > 0)
            VornaTravelLogic.Inst.RequestTravelFunFriendList(VornaTravelLogic.RequestTravelFriendParam.All);
    }

    static void MarkRead()
    {
        GameData.Inst.SetFriendRequestRead();
        FriendRequestMarks.SetAllRead();
    }
}
