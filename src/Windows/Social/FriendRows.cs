using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A friend: where he is, and what one can do with him.</summary>
public sealed class SocialItem : Component
{
    const int Away = -1;
    const float Faded = 0.4f;

    /// <summary>What the buttons leave for the name of the room in which he is.</summary>
    const float WidthOfPlace = 340;

    [Bind] readonly PlayerDataShow line = null!;
    [Bind("line/head")] readonly AlphaGroup onlineStateGroup = null!;
    [Bind] readonly Image presence = null!;
    [Bind] readonly RelationInfo relationInfo = null!;
    [Bind] readonly Button m_friendBtn = null!;
    [Bind] readonly Button m_spectate = null!;
    [Bind] readonly Button m_invite = null!;
    [Bind] readonly AlphaGroup help = null!;
    [Bind] readonly Button btn_receive = null!;
    [Bind] readonly Button btn_return = null!;
    [Bind] readonly Button btn_help = null!;
    [Bind] readonly Button btn_help_none = null!;

    bool m_gameFris;

    static FriendHelpManager Help => FriendHelpManager.Inst;

    public PlayerShowInfo? m_mePlayerShowInfo { get; private set; }

    protected override void OnCreated()
    {
        m_friendBtn.onClick.Add(OpenChat);
        m_spectate.onClick.Add(Watch);
        m_invite.onClick.Add(InviteDownEvent);
        btn_receive.onClick.Add(() => Help.Receive(m_mePlayerShowInfo!.Idx));
        btn_return.onClick.Add(() => Help.HelpFriend(m_mePlayerShowInfo!.Idx));
        btn_help.onClick.Add(() => Help.HelpFriend(m_mePlayerShowInfo!.Idx));
        btn_help_none.onClick.Add(() => UIManager.Inst.ToastByID("help_error"));
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnGameFriendsInRoomState, Refresh);
        Hear(Help.help_datas, OnHelp);
        Refresh();
    }

    void OnHelp(VornaSwagger.AccountGameHelpSkinchestModel? news) => ShowHelp();

    void ShowHelp()
    {
        var isKnown = Help.help_datas.Value != null;
        Reveal(help, isKnown);
        var state = Help.GetButtonState(m_mePlayerShowInfo?.Idx ?? 0);
        Button[] buttons = [btn_receive, btn_return, btn_help, btn_help_none];
        for (var place = 0; place < buttons.Length; place++)
            buttons[place].Node.SetActive(isKnown && place == (int)state);
    }

    public void SetFriendBasicInfo(PlayerShowInfo? info, bool show, bool gameFri)
    {
        if (info == null)
            return;
        // He could be invited there until now.
        if (info.Idx == m_mePlayerShowInfo?.Idx && info.IsSpectate() && !m_spectate.Node.ActiveSelf)
            Surprise.Note(m_spectate.Node);
        (m_mePlayerShowInfo, m_gameFris) = (info, gameFri);
        line.Show(info);
        relationInfo.Load(info.Idx);
        SetPlayState(info);
        Refresh();
    }

    public void SetPlayState(PlayerShowInfo info)
    {
        var isPlaying = info.IsSpectate();
        onlineStateGroup.Alpha = info.placeId == Away ? Faded : 1;
        presence.Fill = info.placeId == Away ? "#C3CCD1" : isPlaying ? "saffron" : "leaf";
        m_spectate.Node.SetActive(isPlaying && info.placeId != (int)GameID.BINGO);
        m_invite.Node.SetActive(info.IsInvite());
    }

    /// <summary>The room in which he is has a name only later.</summary>
    public void Refresh()
    {
        if (m_mePlayerShowInfo is not { } friend)
            return;
        ShowHelp();
        var room = GameDataExtend.dictUserCurrentRoomDatas.GetValueOrDefault(friend.Idx)?.RoomName;
        Reveal(line.Note.Node.GetOrAddComponent<AlphaGroup>(), friend.placeId == Away || GameDataExtend.IsKnown(friend.Idx));
        line.Note.Content = !string.IsNullOrEmpty(room) ? Text.Literal(KestroHelper.OptimizeText(line.Note, room, room.Length, WidthOfPlace)) : Presence.WordFor(friend);
        line.Note.Color = SkiaSharp.SKColor.Parse(friend.placeId == Away || friend.IsSpectate() ? "#4A677C" : "#1FA455");
        GetComponent<ChatRoom.FoundFriend>()?.ShowNumber(friend);
    }

    /// <summary>Nothing stands there that the answer would change a moment later.</summary>
    static void Reveal(AlphaGroup part, bool isKnown)
    {
        if (isKnown == part.BlocksTouches)
            return;
        part.BlocksTouches = isKnown;
        WindowMotion.Fade(part, 0, isKnown ? 1 : 0, WindowMotion.DimTime);
    }

    void OpenChat()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(m_mePlayerShowInfo!));
        Tag("chat_game_click", "100064", "chat_fb_click", "100062");
    }

    /// <summary>His small chat room waits for him, as for every table.</summary>
    void Watch()
    {
        RevertManager.Inst.RevertJumpParameter();
        MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.Friend, m_mePlayerShowInfo!.Idx, -1);
    }

    public void InviteDownEvent()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteGame, m_mePlayerShowInfo);
        Tag("invite_game_click", "100063", "invite_fb_click", "100061");
    }

    void Tag(string ofGame, string gameId, string ofNetwork, string networkId) =>
        TrackEventManager.TagClick(m_gameFris ? "social_gamefrientds" : "social_fbfriends", m_gameFris ? ofGame : ofNetwork, m_gameFris ? gameId : networkId);
}

/// <summary>The league of a player: its cup, and then its name.</summary>
static class LeagueLine
{
    static readonly string[] names = ["league_wood", "league_bronze", "league_silver", "league_gold", "league_sapphire", "league_legend"];

    public static void Show(PlayerDataShow line, LeagueMark cup, PlayerShowInfo player)
    {
        line.Show(player, NameOf(player));
        cup.Show(LeagueMark.LeagueOf(player));
        cup.Node.SetAsFirstSibling();
    }

    static string NameOf(PlayerShowInfo player) =>
        LeagueMark.LeagueOf(player) is > 0 and var league ? LocalizationManager.GetLocalizationData(names[Math.Min(league, names.Length) - 1]) : "";
}

/// <summary>Somebody with whom the player has played, and who could be a friend.</summary>
public sealed class RecentItem : Component
{
    [Bind] readonly PlayerDataShow line = null!;
    [Bind] readonly LeagueMark league = null!;
    [Bind] readonly Button m_add = null!;
    [Bind] readonly Node asked = null!;

    PlayerShowInfo? m_mePlayerShowInfo;

    protected override void OnCreated() => m_add.onClick.Add(Add);

    public void SetInfo(PlayerShowInfo info)
    {
        m_mePlayerShowInfo = info;
        LeagueLine.Show(line, league, info);
        var isAsked = GameData.Inst.IsAsked(info.Idx);
        m_add.Node.SetActive(!isAsked);
        asked.SetActive(isAsked);
    }

    void Add()
    {
        HallNet.Inst.SendAddFriendMsgRequestByIdx(m_mePlayerShowInfo!.Idx);
        TrackEventManager.TagClick("social_recent", "add_click", "100065");
    }
}

/// <summary>Somebody who would like to be a friend.</summary>
public sealed class FriendRequestItem : Component
{
    [Bind] readonly PlayerDataShow line = null!;
    [Bind] readonly LeagueMark league = null!;
    [Bind] readonly Button m_yes = null!;
    [Bind] readonly Button m_no = null!;

    PlayerShowInfo? m_pInfo;

    protected override void OnCreated()
    {
        m_yes.onClick.Add(() => HallNet.Inst.AgreeAddFriend(m_pInfo!.Idx, m_pInfo));
        m_no.onClick.Add(() => HallNet.Inst.RejectAddFriend(m_pInfo!.Idx));
    }

    public void SetMessageBasicInfo(PlayerShowInfo info)
    {
        m_pInfo = info;
        LeagueLine.Show(line, league, info);
    }
}
