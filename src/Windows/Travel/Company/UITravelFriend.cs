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
    [Bind] readonly Node noFriend = null!;
    [Bind("noFriend/told")] readonly Text told = null!;
    [Bind] readonly Node NoFriendRequest = null!;
    [Bind] readonly Text text_friendCount = null!;
    [Bind] readonly Button btn_gameInvite = null!;

    List<PlayerShowInfo> friends = [];
    List<FriendInfo> travelFriends = [];

    static List<PlayerShowInfo> Asking => GameData.Inst.m_friendRequestList;

    protected override void InitComponent()
    {
        Bind(btn_gameInvite, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(UseType.Friend, null)));
        tabGroup.OnValueChanged.Add(_ => ShowPage(fromTop: true));
        FriendListView.Init(0, (view, index) => Row<TravelFriendItem>(view, row => row.Show(friends[index], travelFriends.Find(travel => travel.Idx == friends[index].Idx), MarkInvited)));
        FriendRequestListView.Init(0, static (view, index) => Row<FriendRequestItem>(view, row => row.SetMessageBasicInfo(Asking[index])));
        FriendListView.SubjectOf = index => friends[index].Idx;
        FriendRequestListView.SubjectOf = static index => Asking[index].Idx;
    }

    static ListItem? Row<T>(List view, Action<T> fill) where T : Component
    {
        var item = view.NewItem();
        if (item?.GetComponent<T>() is { } row)
            fill(row);
        return item;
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
        var isAsking = page == Requests;
        FriendListView.Node.SetActive(!isAsking);
        FriendRequestListView.Node.SetActive(isAsking);
        btn_gameInvite.Node.SetActive(page == Game);
        NoFriendRequest.SetActive(isAsking && Asking.Count == 0);
        // There is no sign-in through other services here, so nobody comes from there.
        friends = page == Game ? Order(GameData.Inst.friendList.Value ?? []) : [];
        noFriend.SetActive(!isAsking && friends.Count == 0);
        told.Content = LocalizationManager.GetLocalizationData(page == OtherNetwork ? "travel_friends_elsewhere" : "friends_none");
        text_friendCount.Node.SetActive(friends.Count > 0);
        text_friendCount.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_friend_count"), friends.Count, Math.Max(friends.Count, PlayerData.Inst.GetFriendsCount()));
        FriendListView.Refresh(friends.Count, fromTop);
        FriendRequestListView.Refresh(isAsking ? Asking.Count : 0, fromTop);
        if (isAsking)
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
