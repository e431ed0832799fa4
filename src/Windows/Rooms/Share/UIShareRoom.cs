using GameHall;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>
/// The friends to whom the player can send the room in which he is. One with whom he talked lately is a tap away; others are found among all of a kind.
/// </summary>
public sealed class UIShareRoom : MovePopup
{
    /// <summary>How high the sheet is: with nobody to talk about, with those of late, and with a whole list.</summary>
    const float Least = 440, Low = 1250, High = 1500;

    const float MoveTime = 0.25f;

    [Bind] readonly Text Title = null!;
    [Bind] readonly Node FriendTypeUI = null!;
    [Bind] readonly Node RecenGroupUI = null!;
    [Bind] readonly Node SelectFriendsUI = null!;
    [Bind] readonly Node EmptyUI = null!;
    [Bind] readonly Button btn_gameFriend = null!;
    [Bind("btn_gameFriend/number")] readonly Text text_gameFriendNumber = null!;
    [Bind] readonly Button btn_facebookFriend = null!;
    [Bind("btn_facebookFriend/number")] readonly Text text_facebookFriendNumber = null!;
    [Bind] readonly Button btn_return = null!;
    [Bind] readonly Text kindTitle = null!;
    [Bind] readonly UISelectFriends recenSelectFriends = null!;
    [Bind] readonly UISelectFriends otherSelectFriends = null!;
    [Bind] readonly Node bar = null!;
    [Bind] readonly Text text_selectNum = null!;
    [Bind] readonly Button btn_share = null!;

    FriendType friendType = FriendType.Recen;

    static FriendList Friends => GameData.Inst.friendList;

    static List<PlayerShowInfo> OfGame => Friends.gameFriends;

    static List<PlayerShowInfo> OfNetwork => Friends.fbFriends;

    protected override void InitComponent()
    {
        Bind(btn_gameFriend, () => Choose(FriendType.Game));
        Bind(btn_facebookFriend, () => Choose(FriendType.Fackbook));
        Bind(btn_return, () => Choose(FriendType.Recen));
        Bind(btn_share, OpenShare);
        recenSelectFriends.OnSelectFirendsChanged.Add(() =>
        {
            if (recenSelectFriends.selectFriends.Length > 0)
                OpenShare();
        });
        otherSelectFriends.OnSelectFirendsChanged.Add(ShowChoice);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnFriend, Refresh);
        Hear(EventManager.Inst.OnReceivePrivateChatMsg, Refresh);
    }

    protected override void Ask() => HallNet.Inst.SendFriendList(false);

    public override void Display()
    {
        recenSelectFriends.Begin();
        otherSelectFriends.Begin();
        friendType = FriendType.Recen;
        Refresh();
        m_panel.SizeDelta = m_panel.SizeDelta with { Y = Height };
        base.Display();
    }

    /// <summary>Friends with whom the player has talked, the latest first.</summary>
    static List<PlayerShowInfo> FindRecent() => [.. ChatMsgManager.Inst.GetSocialMessageList(false)
        .Select(static talk => talk.fromPeople == PlayerData.Inst.IDStr ? talk.toPeople : talk.fromPeople)
        .Select(static other => int.TryParse(other, out var id) ? GameData.Inst.GetGameFriendById(id) : null).OfType<PlayerShowInfo>()];

    float Height => friendType != FriendType.Recen ? High : RecenGroupUI.ActiveSelf || EmptyUI.ActiveSelf ? Low : Least;

    void Refresh()
    {
        var recent = FindRecent();
        var hasAny = OfGame.Count + OfNetwork.Count + recent.Count > 0;
        var isFirst = friendType == FriendType.Recen;
        EmptyUI.SetActive(!hasAny);
        WindowMotion.Show(FriendTypeUI, hasAny && isFirst);
        WindowMotion.Show(SelectFriendsUI, hasAny && !isFirst);
        Title.Node.SetActive(!hasAny || isFirst);
        kindTitle.Node.SetActive(!Title.Node.ActiveSelf);
        (text_gameFriendNumber.Content, text_facebookFriendNumber.Content) = (Count(OfGame), Count(OfNetwork));
        RecenGroupUI.SetActive(recent.Count > 0);
        if (isFirst)
        {
            recenSelectFriends.Show(recent);
            return;
        }
        var all = friendType == FriendType.Game ? OfGame : OfNetwork;
        kindTitle.Content = friendType == FriendType.Game ? LocalizationManager.GetLocalizationData("game_friends") : "Facebook";
        otherSelectFriends.Show([.. all.Order(Comparer<PlayerShowInfo>.Create(KestroHelper.SortFriendList))]);
        ShowChoice();
    }

    static string Count(List<PlayerShowInfo> friends) => TextFormat.Fill(LocalizationManager.GetLocalizationData("room_share_people"), friends.Count);

    void Choose(FriendType type)
    {
        friendType = type;
        otherSelectFriends.Begin();
        Refresh();
        Tweens.Value(m_panel.SizeDelta.Y, Height, MoveTime, height => m_panel.SizeDelta = m_panel.SizeDelta with { Y = height }).With(Eases.OutCubic).On(m_panel);
    }

    /// <summary>With the first friend the bar comes up under the list.</summary>
    void ShowChoice()
    {
        var chosen = otherSelectFriends.selectFriends.Length;
        text_selectNum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("room_share_chosen"), chosen, UISelectFriends.MostFriends);
        if (WindowMotion.IsShown(bar) == chosen > 0)
            return;
        otherSelectFriends.Node.OffsetMin = otherSelectFriends.Node.OffsetMin with { Y = chosen > 0 ? bar.Size.Y : 0 };
        (chosen > 0 ? (Action<Node>)WindowMotion.Raise : WindowMotion.Lower)(bar);
    }

    void OpenShare()
    {
        var players = (friendType == FriendType.Recen ? recenSelectFriends : otherSelectFriends).selectFriends;
        recenSelectFriends.Clear();
        if (players.Length > 0 && RoomLogic.Inst.LogicData.roomModel.Value is { } room)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIShareRoomEditor, new ShareRoomEditorData(friendType, players, room));
    }
}
