using GameHall;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The friends to whom the player can send the room in which he is. Those with whom he has talked lately come first.</summary>
public sealed class UIShareRoom : PopupUIBase
{
    const int MostFriends = 10;

    [Bind] readonly List friends = null!;
    [Bind] readonly Node EmptyUI = null!;
    [Bind] readonly Node bar = null!;
    [Bind] readonly Text text_selectNum = null!;
    [Bind] readonly Button btn_share = null!;

    readonly List<PlayerShowInfo> chosen = [];
    List<PlayerShowInfo> shown = [];

    protected override void InitComponent()
    {
        friends.Init(0, MakeRow);
        Bind(btn_share, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIShareRoomEditor, chosen.ToArray()));
    }

    protected override void RegisterEvents() => EventManager.Inst.OnFriend += ShowFriends;

    protected override void RemoveEvents() => EventManager.Inst.OnFriend -= ShowFriends;

    protected override void UpdateInfo()
    {
        chosen.Clear();
        HallNet.Inst.SendFriendList(false);
        ShowFriends();
    }

    void ShowFriends()
    {
        var talks = ChatMsgManager.Inst.GetSocialMessageList(false).Select(talk => talk.fromPeople == PlayerData.Inst.IDStr ? talk.toPeople : talk.fromPeople).ToList();
        shown = [.. GameData.Inst.friendList.gameFriends ?? []];
        shown.Sort(KestroHelper.SortFriendList);
        shown = [.. shown.OrderBy(friend => talks.IndexOf($"{friend.Idx}") is >= 0 and var place ? place : int.MaxValue)];
        EmptyUI.SetActive(shown.Count == 0);
        friends.SetCount(shown.Count, false);
        friends.Refresh();
        ShowChoice();
    }

    void ShowChoice()
    {
        bar.SetActive(shown.Count > 0);
        btn_share.Interactable = chosen.Count > 0;
        text_selectNum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_share_chosen"), chosen.Count, MostFriends);
    }

    ListItem? MakeRow(List list, int index)
    {
        if (shown.ElementAtOrDefault(index) is not { } friend)
            return null;
        var item = list.NewItem()!;
        item.GetComponent<ShareRoomRow>()!.Show(friend, IsChosen(friend), Choose);
        return item;
    }

    bool IsChosen(PlayerShowInfo friend) => chosen.Exists(other => other.Idx == friend.Idx);

    void Choose(PlayerShowInfo friend)
    {
        if (chosen.RemoveAll(other => other.Idx == friend.Idx) == 0)
        {
            if (chosen.Count == MostFriends)
                UIManager.Inst.ToastByID("choose_friends_too_much", ToastDelayType.ShortDelay);
            else
                chosen.Add(friend);
        }
        friends.RefreshItem(shown.IndexOf(friend));
        ShowChoice();
    }
}

/// <summary>A friend who can be ticked.</summary>
public sealed class ShareRoomRow : Component
{
    const int Away = -1;

    [Bind] readonly PlayerDataShow line = null!;
    [Bind("line/end/tick")] readonly Toggle tick = null!;

    PlayerShowInfo friend = null!;
    Action<PlayerShowInfo> choose = null!;

    protected override void OnCreated()
    {
        GetComponent<Button>()!.onClick.Add(() => choose(friend));
        tick.onChanged.Add(_ => choose(friend));
    }

    public void Show(PlayerShowInfo player, bool isChosen, Action<PlayerShowInfo> onChosen)
    {
        (friend, choose) = (player, onChosen);
        line.Show(player, LocalizationManager.GetLocalizationData(player.placeId switch
        {
            Away => "friend_away",
            > 0 when player.placeRoomType == 0 => "friend_playing",
            _ => "friend_in_hall",
        }));
        line.GetComponent<Image>()!.Style = isChosen ? "row self" : "row";
        tick.SetWithoutEvent(isChosen);
    }
}
