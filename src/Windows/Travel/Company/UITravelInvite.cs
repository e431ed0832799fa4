using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Friends who are not on the road yet.</summary>
public sealed class UITravelInvite : PopupUIBase, IOpensWith<UITravelInviteData>
{
    [Bind] readonly List friendListView = null!;
    [Bind] readonly Node goNoFriend = null!;

    UITravelInviteData data = new([], [], null);

    protected override void InitComponent() => friendListView.Init(0, (view, index) =>
    {
        var (item, friend) = (view.NewItem(), data.Friends[index]);
        item?.GetComponent<TravelFriendItem>()?.Show(friend, new FriendInfo { curStar = -1, Invited = data.Invited.GetValueOrDefault(friend.Idx) }, MarkInvited);
        return item;
    });

    void MarkInvited(int friend)
    {
        data.Invited[friend] = true;
        TravelSellingPoints.ClickTravelInvite();
    }

    public void Display(UITravelInviteData arg)
    {
        data = arg;
        base.Display();
        goNoFriend.SetActive(data.Friends.Count == 0);
        friendListView.SetCount(data.Friends.Count);
        TravelSellingPoints.ExpoTravelInvite();
    }

    protected override void BeforeClose() => data.CloseAction?.Invoke();
}
