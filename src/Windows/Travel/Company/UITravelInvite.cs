using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Friends who are not on the road yet.</summary>
public sealed class UITravelInvite : PopupUIBase, IOpensWith<UITravelInviteData>
{
    [Bind] readonly List friendListView = null!;
    [Bind] readonly Node goNoFriend = null!;

    UITravelInviteData data = new([], [], null);
    List<FriendInfo> travelFriends = [];

    protected override void InitComponent() => friendListView.Init(0, (view, index) =>
    {
        var (item, friend) = (view.NewItem(), data.Friends[index]);
        var travel = travelFriends.Find(travel => travel.Idx == friend.Idx) ?? new FriendInfo { curStar = -1, Invited = data.Invited.GetValueOrDefault(friend.Idx) };
        item?.GetComponent<TravelFriendItem>()?.Show(friend, travel, MarkInvited);
        return item;
    });

    /// <summary>The list comes anew when an invitation was refused.</summary>
    protected override void RegisterEvents() => Hear<TravelFunFriendListResponse>(MessageTypeV2.TravelFunFriendlistCmd, reply =>
    {
        travelFriends = reply.friendInfoes;
        friendListView.Refresh();
    });

    void MarkInvited(int friend)
    {
        data.Invited[friend] = true;
        travelFriends.Find(travel => travel.Idx == friend)?.Invited = true;
        TravelSellingPoints.ClickTravelInvite();
    }

    public void Display(UITravelInviteData arg)
    {
        (data, travelFriends) = (arg, []);
        goNoFriend.SetActive(data.Friends.Count == 0);
        friendListView.SetCount(data.Friends.Count);
        TravelSellingPoints.ExpoTravelInvite();
    }

    protected override void BeforeClose() => data.CloseAction?.Invoke();
}
