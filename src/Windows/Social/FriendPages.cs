using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's friends: those of the game, and those of the network with which he signed in.</summary>
public sealed class UIFriendsPanel : UIToggleBase
{
    const int Platform = 0, GameFriends = 1;

    [Bind("kinds")] readonly UIToggleController toggleController = null!;
    [Bind] readonly Text m_friendText = null!;
    [Bind("m_help/text")] readonly Text m_helpText = null!;
    [Bind("m_help/bar")] readonly Image helpBar = null!;
    [Bind] readonly Button btn_one_key_operation = null!;
    [Bind] readonly Button btn_one_key_operation_disactive = null!;
    [Bind] readonly List<SocialList> lists = [];

    protected override void OnStarted()
    {
        var revert = RevertManager.Inst;
        toggleController.ChangeTog(revert.m_changeToSocial ? revert.m_friendTogIndex
            : PlayerPrefs.GetInt(PPDefine.UserLoginType, 0) == (int)LoginType.FACEBOOK ? Platform : GameFriends);
        revert.m_changeToSocial = false;
    }

    static FriendHelpManager Help => FriendHelpManager.Inst;

    protected override void OnCreated()
    {
        btn_one_key_operation.onClick.Add(() => Help.OneKeyOperation());
        btn_one_key_operation_disactive.onClick.Add(() => UIManager.Inst.ToastByID("help_one_key_assist_fail"));
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.ShowFriendNum, ShowFriendNum);
        Hear(EventManager.Inst.languageChanged, _ => ShowFriendNum());
        Hear(EventManager.Inst.OnFriend, ShowHelp);
        Hear(Help.help_datas, OnHelp);
        ShowFriendNum();
        ShowHelp();
    }

    void OnHelp(VornaSwagger.AccountGameHelpSkinchestModel? news) => ShowHelp();

    void ShowHelp()
    {
        var (received, most) = (Help.help_datas.Value?.receiveNum ?? 0, Help.help_datas.Value?.limitNum ?? 0);
        m_helpText.Content = Help.help_datas.Value == null ? "" : $"{received} / {most}";
        helpBar.FillAmount = most > 0 ? (float)received / most : 0;
        var canHelp = Help.CheckHasHelpOrReceive;
        var isKnown = Help.help_datas.Value != null;
        WindowMotion.Show(btn_one_key_operation.Node, isKnown && canHelp);
        WindowMotion.Show(btn_one_key_operation_disactive.Node, isKnown && !canHelp);
    }

    void ShowFriendNum()
    {
        var (count, limit) = (GameData.Inst.friendList.Value?.Count, PlayerData.Inst.GetFriendsCount());
        m_friendText.Content = limit == 0 ? "" : TextFormat.Fill(LocalizationManager.GetLocalizationData("friendcount"), $"{count}", count > limit ? count : limit);
    }

    public override void OnTogValueChanged(bool isOn)
    {
        foreach (var list in lists)
            list.ToStart();
    }

    protected override void OnDestroyed() => RevertManager.Inst.m_friendTogIndex = toggleController.GetTogIndex;
}

/// <summary>A list of friends that shows them as soon as the hall tells them.</summary>
public abstract class SocialList : BaseBehaviour
{
    [Bind] readonly List m_loopListView2 = null!;
    [Bind] readonly Button invite = null!;

    List<PlayerShowInfo> shown = [];

    protected abstract bool AreGameFriends { get; }

    protected abstract List<PlayerShowInfo> Friends { get; }

    protected abstract int Compare(PlayerShowInfo one, PlayerShowInfo other);

    protected abstract void InviteFriend();

    protected override void OnCreated()
    {
        m_loopListView2.Rows(() => shown, static friend => friend.Idx, (SocialItem row, PlayerShowInfo friend) => row.SetFriendBasicInfo(friend, AreGameFriends, AreGameFriends));
        invite.onClick.Add(InviteFriend);
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnFriend, Redraw);
        Hear(EventManager.Inst.OnMainTypeChanged, OnMainTab);
        Redraw();
    }

    protected override void Ask() => HallNet.Inst.SendFriendList(false);

    void OnMainTab(MainType tab)
    {
        if (tab != MainType.SOCIAL)
            return;
        GameDataExtend.RequestFriendsInRoomState();
        m_loopListView2.Refresh();
    }

    void Redraw()
    {
        shown = Friends;
        m_loopListView2.Node.SetActive(shown.Count > 0);
        if (shown.Count > 0)
        {
            GameDataExtend.RequestFriendsInRoomState();
            shown.Sort(Compare);
        }
        m_loopListView2.Refresh();
        EventManager.Inst.ShowFriendNum.Invoke();
    }

    public void ToStart() => m_loopListView2.MoveTo(0);
}

/// <summary>The friends of the game. Wherever they are listed, their buttons say who can be helped today.</summary>
public sealed class UIGameFriends : SocialList
{
    static FriendHelpManager Help => FriendHelpManager.Inst;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear(EventManager.Inst.OnMainTypeChanged, OnTab);
    }

    protected override void Ask()
    {
        base.Ask();
        Help.RequestData();
    }

    void OnTab(MainType tab)
    {
        if (tab == MainType.SOCIAL)
            AskAgain();
    }

    protected override bool AreGameFriends => true;

    protected override List<PlayerShowInfo> Friends => GameData.Inst.friendList.gameFriends;

    protected override int Compare(PlayerShowInfo one, PlayerShowInfo other) => KestroHelper.SortFriendList(one, other);

    protected override void InviteFriend()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(UseType.Friend, null));
        TrackEventManager.TagClick("social_gamefrientds", "add_a_game_friend_friends_click", "100060");
    }
}

/// <summary>Nobody signs in through a network here, so there are none; an invitation to copy brings friends all the same.</summary>
public sealed class UIFaceBookFriends : SocialList
{
    protected override bool AreGameFriends => false;

    protected override List<PlayerShowInfo> Friends => GameData.Inst.friendList.fbFriends;

    protected override int Compare(PlayerShowInfo one, PlayerShowInfo other)
    {
        var byPlace = Place(other).CompareTo(Place(one));
        return byPlace != 0 ? byPlace : one.Idx.CompareTo(other.Idx);

        static int Place(PlayerShowInfo player) => player.placeId < -1 ? -player.placeId : player.placeId;
    }

    protected override void InviteFriend()
    {
        Clipboard.Text = TextFormat.Fill(LocalizationManager.GetLocalizationData("invitation_text"), PlayerData.Inst.m_prettyID);
        UIManager.Inst.MakeSpecifyToast("copied");
        TrackEventManager.TagClick("social_fbfriends", "invite_fb_friends_click", "100059");
    }
}

/// <summary>With whom the player has played.</summary>
public sealed class UIRecentPanel : UIToggleBase
{
    [Bind] readonly List m_loopListView2 = null!;

    static List<PlayerShowInfo> Players => GameData.Inst.m_recentList;

    protected override void OnCreated() => m_loopListView2.Rows(static () => Players, static player => player.Idx, static (RecentItem row, PlayerShowInfo player) => row.SetInfo(player));

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnRecent, Redraw);
        Hear(EventManager.Inst.OnFriend, Redraw);
        Hear(EventManager.Inst.languageChanged, _ => Redraw());
        Redraw();
    }

    public override void OnTogValueChanged(bool isOn)
    {
        if (isOn)
            HallNet.Inst.SendGetRecentList();
    }

    void Redraw()
    {
        Players.RemoveAll(static player => GameData.Inst.IsFriend(player.Idx, false));
        m_loopListView2.Refresh();
    }
}
