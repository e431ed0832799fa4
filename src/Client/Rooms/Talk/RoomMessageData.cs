using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Everything that is said in the room and in the channel of all rooms.</summary>
public sealed partial class RoomMessageData
{
    public const int RoomTab = 0, GameTab = 1, WorldTab = 2;

    /// <summary>A list keeps so many lines; more, while nobody has read the newest.</summary>
    const int messageMax = 20_000, unreadMessageMax = 25_000;

    /// <summary>Seconds between two tips of the house.</summary>
    const int TipPause = 600;

    long msgId, lastSystemTips;

    public bool isReadMessageAtBottom = true;

    public int unreadMessageCount, gameUnreadMessageCount, worldUnreadMessageCount;

    public int messageTabIndex;

    /// <summary>The room has the channel of all rooms.</summary>
    public bool showWorldChannel = true;

    const string showGameChannelKey = "showGameChannelKey", showWorldChannelKey = "showWorldChannelKey";

    /// <summary>This player wants a tab for the room's games.</summary>
    public static bool showsGames { get => GetsTab(showGameChannelKey); set => SetTab(showGameChannelKey, value); }

    /// <summary>This player wants a tab for the channel of all rooms.</summary>
    public static bool showsWorld { get => GetsTab(showWorldChannelKey); set => SetTab(showWorldChannelKey, value); }

    static bool GetsTab(string channel) => PlayerPrefsUtil.GetBoolWithID(channel, true, "_");

    static void SetTab(string channel, bool isShown)
    {
        PlayerPrefsUtil.SetBoolWithID(channel, isShown, "_");
        EventManager.Invoke(EventEnum.OnRoomMessageChannelSettingChanged);
    }

    public readonly List<RoomMessage> roomMessages = [], gameMessages = [], worldMessages = [];

    /// <summary>Who is named in the line that the player writes now.</summary>
    public readonly BindProperty<ClientUserModel> atMessage = new();

    static IRoomDataView? View => RoomViewHelper.GetRoomDataView();

    // Reading

    public List<RoomMessage> GetMsgListByTabIndex() => messageTabIndex switch
    {
        GameTab => gameMessages,
        WorldTab => worldMessages,
        _ => roomMessages,
    };

    public RoomMessage? GetMessageByIndex(int index) => roomMessages.ElementAtOrDefault(index);

    /// <summary>The reader has come to the newest line.</summary>
    public void MessageBottom(bool isBottom)
    {
        isReadMessageAtBottom = isBottom;
        if (!isBottom)
            return;
        if (messageTabIndex == WorldTab)
            worldUnreadMessageCount = 0;
        else if (messageTabIndex == GameTab)
            gameUnreadMessageCount = 0;
        else
            unreadMessageCount = 0;
    }

    public void RemoveMessage(long id)
    {
        var isWorld = messageTabIndex == WorldTab;
        if ((isWorld ? worldMessages : roomMessages).RemoveAll(message => message.msgId == id) == 0)
            return;
        gameMessages.RemoveAll(message => message.msgId == id);
        if (isWorld)
            View?.RefreshWorldMessageView();
        else
            View?.RefreshMessageView();
    }

    /// <summary>False for whom the player does not want to hear.</summary>
    public static bool CheckUserMessage(long userid) => !GameData.Inst.IsInMuteList((int)userid);

    // Coming and going

    public void OnLoginResponse(bool isBack, bool isPreview)
    {
        CreateQueues();
        if (isBack)
            return;
        ClearData();
        var notice = RoomLogic.Inst.LogicData.roomModel.Value?.GetNotice() ?? "";
        ConfirmEnterMessage();
        if (isPreview)
        {
            AddNotice(notice);
            AddRoomMessage(ChatType.Guide, Say("cr_chat_welcome"));
            return;
        }
        AddRoomMessage(ChatType.Guide, Say("cr_chat_welcome"));
        AddNotice(notice);
        AddEnterMessage(RoomLogic.Inst.LogicData.userModel.Value!);
    }

    public void ConfirmEnterMessage() => lastSystemTips = TimeHelper.ServerSeconds;

    public void ClearData()
    {
        roomMessages.Clear();
        gameMessages.Clear();
        roomCarShowList.Clear();
        ClearBroadcastData();
        (messageTabIndex, unreadMessageCount, gameUnreadMessageCount, isReadMessageAtBottom) = (RoomTab, 0, 0, true);
        atMessage.Value = null;
    }

    public void AddEnterMessage(ClientUserModel user)
    {
        const int AdvancedMember = 4;
        if (user.GetSkin().entryAnimation != 0)
            AddRoomMessage(ChatType.NewEnterRoomEffect, user);
        else if (user.IsWeekStar())
            AddRoomMessage(ChatType.WeekStarEnter, user);
        else if (user.memberLevel > AdvancedMember || user.GetUserRole() == UserRoleEnum.Owner)
            AddRoomMessage(ChatType.AdvancedMemberEnter, user);
        else
            AddRoomMessage(ChatType.NickText, new NickText(user, "", Say("cr_chat_enter"), isEnter: true));
        View?.RefreshMessageView();
        TakeArrival(user);
    }

    /// <summary>He has left again, so nobody need greet him.</summary>
    public void RemoveEnterMessage(long user)
    {
        if (roomMessages.RemoveAll(message => message.msg is NickText { isEnter: true } line && line.userModel.Value?.GetUserId() == user) > 0)
            View?.RefreshMessageView();
    }

    // New lines

    /// <summary>Only the newest holds.</summary>
    public void AddNotice(string notice)
    {
        roomMessages.RemoveAll(static message => message.chatType == ChatType.Announce);
        AddRoomMessage(ChatType.Announce, notice);
    }

    /// <summary>Adds a line. Whoever has just come in stays below it, until the next one comes.</summary>
    public void AddRoomMessage(ChatType chatType, object msg)
    {
        var message = new RoomMessage(msgId++, chatType, msg);
        if (roomMessages.LastOrDefault() is { msg: NickText { isEnter: true } last } newest)
        {
            if (msg is NickText { isEnter: true } next)
            {
                (last.userModel.ForceValue, last.clickNewUserWelcome, newest.bIsShowNickLoadEff) = (next.userModel.Value, next.clickNewUserWelcome, false);
                Count(roomMessages, RoomTab, ref unreadMessageCount);
                View?.RefreshMessageView();
                return;
            }
            roomMessages.Insert(roomMessages.Count - 1, message);
        }
        else
            roomMessages.Add(message);
        if (chatType is ChatType.Roll or ChatType.LuckyNumber or ChatType.StarGift or ChatType.VoteDetails)
        {
            gameMessages.Add(message);
            if (!IsFollowed(GameTab))
                gameUnreadMessageCount++;
        }
        Count(roomMessages, RoomTab, ref unreadMessageCount);
        if (chatType is ChatType.Text or ChatType.Face or ChatType.GiftGold or ChatType.GiftDiamond)
            CheckSystemTips();
    }

    public void AddWorldMessage(ChatType chatType, object msg)
    {
        worldMessages.Add(new RoomMessage(msgId++, chatType, msg));
        Count(worldMessages, WorldTab, ref worldUnreadMessageCount);
    }

    /// <summary>The reader sees each new line.</summary>
    bool IsFollowed(int tab) => isReadMessageAtBottom && messageTabIndex == tab;

    /// <summary>Old lines go: at once while the reader follows, and in one step when he has long been elsewhere, so that he keeps his place.</summary>
    void Count(List<RoomMessage> messages, int tab, ref int unread)
    {
        var isFollowed = IsFollowed(tab);
        if (!isFollowed)
            unread++;
        if ((!isFollowed && unread < unreadMessageMax) || messages.Count <= messageMax)
            return;
        var oldest = messages[messages.Count - messageMax].msgId;
        messages.RemoveRange(0, messages.Count - messageMax);
        if (tab == RoomTab)
            gameMessages.RemoveAll(message => message.msgId < oldest);
        if (!isFollowed && messageTabIndex == tab)
            View?.MessageScrollEnd();
    }

    /// <summary>A room that talks is greeted again now and then.</summary>
    void CheckSystemTips()
    {
        if (TimeHelper.IsRecent(lastSystemTips, TipPause))
            return;
        lastSystemTips = TimeHelper.ServerSeconds;
        AddRoomMessage(ChatType.Guide, Say("cr_chat_welcome"));
    }

    public void OnChatText(SayTextRes own)
    {
        AddRoomMessage(ChatType.Text, own);
        View?.MessageScrollEnd();
    }

    public void OnNoticeChatText(NotifySayText line)
    {
        if (!CheckUserMessage(line.User.Userid))
            return;
        AddRoomMessage(ChatType.Text, line);
        View?.RefreshMessageView();
        RoomViewHelper.GetRoomMicView()?.OnLine(line.User.Userid);
    }

    // The house speaks

    public void OnRoomSystemBroadCast(NotifySystemBroadcast news)
    {
        if (news.sysType == 0 && news.Lang == LanguageManager.Inst.LangID)
            AddRoomMessage(ChatType.Guide, news.Content);
    }

    static string EndOf(long seconds) => TimeHelper.OwnDateTime(seconds, "yyyy-MM-dd HH:mm");

    /// <summary>The room is closed for a while: everybody leaves it.</summary>
    public static void OnNoticeRoomBan(NoticeSystemRoomBan ban)
    {
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Other);
        OnNoticeRoomBanSimple(ban);
    }

    public static void OnNoticeRoomBanSimple(NoticeSystemRoomBan ban) =>
        UIHelper.ShowUIConfirmSelect("crbanedit", null, MsgValueFrom.Toast, ban.Reason, EndOf(ban.expireAt));
}
