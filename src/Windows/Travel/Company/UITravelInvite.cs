using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Friends who are not on the road yet.</summary>
public sealed class UITravelInvite : PopupUIBase, IOpensWith<UITravelInviteData>
{
    [Bind] readonly List friendListView = null!;

    UITravelInviteData data = new([], [], null);
    List<FriendInfo> travelFriends = [];

    protected override void InitComponent() => friendListView.Rows(() => data.Friends, static friend => friend.Idx, (TravelFriendItem row, GameHall.PlayerShowInfo friend) =>
    {
        var travel = travelFriends.Find(travel => travel.Idx == friend.Idx) ?? new FriendInfo { curStar = -1, Invited = data.Invited.GetValueOrDefault(friend.Idx) };
        row.Show(friend, travel, MarkInvited);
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
        friendListView.Refresh(fromTop: true);
        TravelSellingPoints.ExpoTravelInvite();
    }

    protected override void BeforeClose() => data.CloseAction?.Invoke();
}
