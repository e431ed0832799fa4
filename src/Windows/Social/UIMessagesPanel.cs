using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's conversations, with the ways to the news and to those who would like to be friends.</summary>
public sealed class UIMessagesPanel : UIToggleBase
{
    const int Messages = 1;

    [Bind] readonly PrivateChatSystemBtn m_system = null!;
    [Bind] readonly PrivateChatFriendBtn m_friend = null!;
    [Bind] readonly List m_listView = null!;

    List<ChatSessionRecord> msgList = [];

    protected override void OnCreated() => m_listView.Rows(() => msgList, static talk => talk.sessionId, static (ListItem row, ChatSessionRecord talk, int place) =>
    {
        row.GetComponent<WatchReceiveGiftItem>()?.SetInfo(talk);
        row.GetComponent<PrivateChatItem>()?.SetInfo(talk, place);
    }, static talk => talk.type == $"{(int)ChatMessageType.WATCH_RECEIVE_GIFT}" ? "gifts_item" : "message_item");

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.OnFriend, m_listView.Refresh);
        Hear(EventManager.Inst.OnFriendRequest, ShowMessageList);
        Hear(EventManager.Inst.OnReceivePrivateChatMsg, ShowMessageList);
        Hear(EventManager.Inst.OnRefreshPChatList, ShowMessageList);
        Hear(EventManager.Inst.OnSendPrivateChatMsg, OnSent);
        Hear(EventManager.Inst.OnNewSocialChanged, OnPage);
        Hear(EventManager.Inst.DateChanged, ShowMessageList);
        Hear(EventManager.Inst.languageChanged, _ => ShowMessageList());
        ShowMessageList();
    }

    void OnSent(bool isNew) => ShowMessageList();

    public override void OnTogValueChanged(bool isOn)
    {
        if (!isOn)
            return;
        ShowMessageList();
        HallNet.Inst.SendFriendAdds();
    }

    void OnPage(int page)
    {
        if (page == Messages)
            m_listView.MoveTo(0);
    }

    public void ShowMessageList()
    {
        var newest = ChatMsgManager.Inst.GetSocialMessageList(false);
        msgList = [.. newest, .. ChatMsgManager.Inst.GetUnreadConversations().ExceptBy(newest.Select(static talk => talk.sessionId), static talk => talk.sessionId)];
        m_system.UpdateSystemList();
        m_friend.Show();
        if (SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN))
            m_listView.Refresh();
    }
}

/// <summary>The way to the news of the house, with the title of the newest.</summary>
public sealed class PrivateChatSystemBtn : Component
{
    const int LongestTitle = 30;

    [Bind] readonly RedDotItem m_red = null!;
    [Bind] readonly Text m_msg = null!;
    [Bind] readonly Text m_time = null!;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UISystemNotice));

    public void UpdateSystemList()
    {
        m_red.Tag = ChatMsgManager.MakeSessionId(0);
        var systemList = ChatMsgManager.Inst.GetSocialMessageList(true);
        var newest = systemList.Count > 0 ? IPrivateMessage.Read(ChatMessageType.SYSTEM, systemList[0].body) as ChatMessageSysRecord : null;
        var title = newest?.content?.data?.Find(static text => text.lang == LocalizationManager.LanguageId)?.title;
        m_msg.Content = string.IsNullOrEmpty(title) ? LocalizationManager.GetLocalizationData("news_none") : Text.Literal(KestroHelper.OptimizeName(title, LongestTitle, true));
        m_time.Content = newest != null && long.TryParse(systemList[0].time, CultureInfo.InvariantCulture, out var time) ? ChatMsgManager.Inst.GetMsgTimeFormat(time, false) : "";
    }
}

/// <summary>The way to those who would like to be friends.</summary>
public sealed class PrivateChatFriendBtn : Component
{
    [Bind] readonly Text m_msg = null!;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendRequest));

    public void Show() => m_msg.Content = GameData.Inst.m_friendRequestList.Count is > 0 and var count
        ? TextFormat.Fill(LocalizationManager.GetLocalizationData("requests_count"), count)
        : LocalizationManager.GetLocalizationData("requests_none");
}

/// <summary>Those who would like to be friends.</summary>
public sealed class UIFriendRequest : PopupUIBase
{
    const float TimeToSee = 0.5f;

    [Bind("Panel/ScrollView")] readonly List mLoopListView = null!;

    static List<GameHall.PlayerShowInfo> Requests => GameData.Inst.m_friendRequestList;

    protected override void InitComponent() =>
        mLoopListView.Rows(static () => Requests, static player => player.Idx, static (FriendRequestItem row, GameHall.PlayerShowInfo player) => row.SetMessageBasicInfo(player));

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnFriendRequest, Redraw);
        Hear(EventManager.Inst.refuseFriend, Redraw);
    }

    protected override void Ask() => HallNet.Inst.SendFriendAdds();

    protected override void UpdateInfo()
    {
        TrackEventManager.TagVisit("social_message_friend_request", "social_message");
        Redraw();
        mLoopListView.MoveTo(0);
    }

    void Redraw()
    {
        mLoopListView.Refresh();
        After(TimeToSee, SetRead);
    }

    static void SetRead()
    {
        RedPointSystem.SetRead(RedPointType.MESSAGE);
        FriendRequestMarks.SetAllRead();
    }
}
