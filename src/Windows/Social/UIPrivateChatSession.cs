using System.Globalization;
using ChatRoom;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The conversation of the player with somebody.</summary>
public sealed class UIPrivateChatSession : FixedUIBase, IOpensWith<PrivateChatData>
{
    const int PageSize = 50, maxChar = 200, MostGifts = 199;
    const float EmojiHeight = 690, BarHeight = 152;

    static readonly string giftType = $"{(int)ChatMessageType.SEND_GIFT}";

    [Bind] readonly Button btn_info = null!;
    [Bind] readonly Button btn_add_friend = null!;
    [Bind] readonly Button btn_send = null!;
    [Bind] readonly Button btn_invite = null!;
    [Bind] readonly Button btn_emoji = null!;
    [Bind] readonly Button btn_send_gift = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly PlayerName targetPlayerName = null!;
    [Bind] readonly RelationInfo relationInfo = null!;
    [Bind] readonly Image imgChatBg = null!;
    [Bind] readonly InputField msgContent = null!;
    [Bind] readonly List mLoopListView = null!;
    [Bind] readonly Node bottom = null!;
    [Bind] readonly UIPCInviteView inviteView = null!;
    [Bind] readonly GiftsDisplay gifts_display = null!;

    readonly List<ChatMsgRecord> msgRecords = [];
    MessagePlayer fromPlayer = new();
    string sessionId = "";
    Action? _closeAction;
    int _lastCount = -1;
    bool isRefreshMsg;

    static bool IsGuest => PlayerData.Inst.LoginType == (int)LoginType.GUEST;

    static bool IsFrozen => PlayerData.Inst.AccountStatus == AccountStatusType.AccountFrozenStatus;

    protected override void InitComponent()
    {
        mLoopListView.Rows(() => msgRecords, static message => message.msgId, static (UIPrivateSessionLine row, ChatMsgRecord message, int place) => row.SetInfo(message, place), TemplateOf);
        mLoopListView.LoadsOlder(LoadOlder);
        msgContent.SendsLines = true;
        msgContent.onChanged.Add(text => ChatMsgManager.Inst.KeepUnsent(fromPlayer.idx, text));
        msgContent.onSubmit.Add(_ => OnSendMsg());
        msgContent.onCut.Add(static () => UIManager.Inst.MakeSpecifyToast("pcmsg20"));
        AddClick(btn_send, OnSendMsg);
        AddClick(btn_info, OnInfoDown);
        AddClick(btn_add_friend, () => HallNet.Inst.SendAddFriendMsgRequestByIdx(fromPlayer.idx));
        AddClick(btn_emoji, () => IfBound(OpenEmojis));
        AddClick(btn_invite, () => IfBound(() => inviteView.ReverseScaleInviteView(fromPlayer.idx, fromPlayer.name ?? "")));
        AddClick(btn_send_gift, () => IfBound(OpenGifts, GuestWish.ToGive));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.CreatRoom, OnGameOpened);
        Hear(EventManager.Inst.OnReceivePrivateChatMsg, OnReceived);
        Hear(EventManager.Inst.OnSendPrivateChatMsg, OnSent);
        Hear(EventManager.Inst.OnSendQFace, OnSendQFace);
        Hear(EventManager.Inst.OnFriend, OnFriends);
        Hear(EventManager.Inst.UpdatePlayerInfo, OnNewLook);
        Hear(EventManager.Inst.RelationLvChange, ShowRelation);
        Hear(EventManager.Inst.DateChanged, mLoopListView.Refresh);
        // The gifts have names now.
        Hear<List<Web.Prop>>(EventEnum.OnGetPrivatePropList, _ => mLoopListView.Refresh());
        Hear(PrivateChatSessionOP.CLOSE, Leave);
        Hear(PrivateChatSessionOP.UPDATE_LIST, OnNewLines);
        Hear(PrivateChatSessionOP.OPEN_INFO, OnInfoDown);
    }

    void OnNewLines()
    {
        MakeRoomSlowly(0);
        UpdateList(true);
    }

    // Opening

    public void Display(PrivateChatData data)
    {
        SetBasicInfos(data);
        SetBottomVisible();
        SetPanel(data.showInfoBtn);
        UpdateList(true);
        PlayGifts();
        btn_send_gift.Node.SetActive(data.needShowPrivateSendGift);
        msgContent.Focus();
    }

    protected override void UpdateInfo()
    {
        msgRecords.Clear();
        inviteView.OnCloseView();
        MakeRoom(0);
        PrivateChatGiftManager.Inst.GetPrivatePropList();
    }

    public override bool GoBack() => inviteView.TryClose() || base.GoBack();

    /// <summary>The faces take the place below, and the conversation moves up and down with them.</summary>
    void MakeRoomSlowly(float height)
    {
        bottom.KillTweens();
        Tweens.Value(bottom.AnchoredPosition.Y, height, height > 0 ? WindowMotion.EnterTime : WindowMotion.SinkTime, now =>
        {
            MakeRoom(now);
            mLoopListView.MoveToEnd();
        }).With(height > 0 ? Eases.OutCubic : Eases.InQuad).On(bottom);
    }

    void MakeRoom(float height)
    {
        bottom.AnchoredPosition = bottom.AnchoredPosition with { Y = height };
        mLoopListView.Node.OffsetMin = mLoopListView.Node.OffsetMin with { Y = BarHeight + height };
    }

    /// <summary>The faces belong to the conversation, whatever takes its place.</summary>
    protected override void BeforeHide()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateEmoji, anim: false);
        bottom.KillTweens();
        MakeRoom(0);
    }

    void OpenEmojis()
    {
        inviteView.OnCloseView();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateEmoji);
        UpdateList(true);
        MakeRoomSlowly(EmojiHeight);
        msgContent.Focus();
    }

    static void OpenGifts()
    {
        // A list that got lost with the line is asked for again by the window.
        if (PrivateChatGiftManager.Inst.GetFeatureEnabled == FeatureEnabled.Off)
            UIManager.Inst.NotOpenYet();
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateGift);
    }

    void SetBasicInfos(PrivateChatData data)
    {
        (fromPlayer, sessionId, _closeAction) = (data.from, data.record.sessionId, data.CloseAction);
        HallData.Inst.lastPrivateChatPlayer = fromPlayer;
    }

    void SetPanel(bool showInfo)
    {
        btn_info.Node.SetActive(showInfo);
        ReadBubbles();
        ShowPartner();
        ShowRelation(fromPlayer.idx);
        // Here wide signs count twice.
        msgContent.Weigh = KestroHelper.GetStrLength;
        msgContent.SetWithoutEvent(ChatMsgManager.Inst.UnsentTo(fromPlayer.idx));
    }

    /// <summary>The first words come in their bubble, which would else take the place of a plain one a moment later.</summary>
    void ReadBubbles()
    {
        foreach (var (skin, keeper) in ((int, Node)[])[(SkinLogic.Inst.GetWearedSkinId(SkinType.Bubble), btn_send.Node), (fromPlayer.chat_frame, btn_emoji.Node)])
        {
            if (skin is not (< 1 or ConstValue.DEFAULT_BUBBLE_SKINID))
                AssetBundleManager.Inst.LoadAssetBundle<BubbleBundle>(skin, keeper, null);
        }
    }

    void ShowPartner()
    {
        var partner = GameData.Inst.GetGameFriendById(fromPlayer.idx) as IPlayerInfo ?? fromPlayer;
        head.Show(partner);
        targetPlayerName.Show(partner);
    }

    /// <summary>His face also stands beside his lines.</summary>
    void OnNewLook(PlayerShowInfo player)
    {
        if (player.Idx != fromPlayer.idx)
            return;
        ShowPartner();
        mLoopListView.Refresh();
    }

    /// <summary>Close friends have a picture behind their conversation.</summary>
    void ShowRelation(int player)
    {
        if (player != fromPlayer.idx)
            return;
        relationInfo.Load(player);
        targetPlayerName.Node.AnchoredPosition = targetPlayerName.Node.AnchoredPosition with { Y = relationInfo.Node.ActiveSelf ? 26 : 0 };
        RelationPicture.Show(imgChatBg, RelationLogic.Inst.GetChatBg(GameData.Inst.GetGameFriendById(player)?.intimacyLevel ?? 0));
    }

    /// <summary>He can have become a friend meanwhile, or be none any more.</summary>
    void OnFriends()
    {
        SetBottomVisible();
        ShowRelation(fromPlayer.idx);
    }

    void SetBottomVisible() => btn_add_friend.Node.SetActive(!GameData.Inst.IsFriend(fromPlayer.idx, true));

    public override void Redisplay()
    {
        base.Redisplay();
        HallData.Inst.lastPrivateChatPlayer = fromPlayer;
        ShowPartner();
        OnFriends();
        UpdateList(isRefreshMsg);
        isRefreshMsg = false;
    }

    protected override void RemoveEvents() => _lastCount = msgRecords.Count;

    void OnGameOpened(PrivateMatchGameResponse game)
    {
        Leave();
        isRefreshMsg = true;
    }

    protected override void OnCloseBtnDown() => Leave();

    void Leave()
    {
        var action = _closeAction;
        _closeAction = null;
        CloseUIForm();
        action?.Invoke();
    }

    // Messages, the newest below

    /// <summary>Whoever reads what was long ago goes on with it when somebody else writes.</summary>
    void OnReceived()
    {
        var known = msgRecords.Count;
        UpdateList(false);
        if (msgRecords.Count > known)
            mLoopListView.MoveTo(msgRecords.Count);
        PlayGifts();
    }

    void OnSent(bool isNew)
    {
        UpdateList(isNew);
        PlayGifts();
    }

    /// <summary>Gifts that nobody has seen flying yet fly now, each once. The conversation shows the first of them.</summary>
    void PlayGifts()
    {
        var seen = PrivateChatGiftManager.Inst.play_effect_cache;
        List<string> played = [.. seen.Value ?? []];
        var first = -1;
        for (var place = 0; place < msgRecords.Count; place++)
        {
            var message = msgRecords[place];
            if (message.type != giftType || played.Contains(message.msgId))
                continue;
            if (IPrivateMessage.Read(ChatMessageType.SEND_GIFT, message.body)?.GetContent() is not MessageContent_PrivateSendGift gift || !ThemeManager.Inst.CRGiftHasEffect(gift.gift_id))
                continue;
            gifts_display.PlayEffect(new Xclient.GiftView { Id = gift.gift_id, Num = Math.Clamp(gift.num, 1, MostGifts) });
            played.Add(message.msgId);
            first = first < 0 ? place : first;
        }
        if (first < 0)
            return;
        seen.Value = played;
        mLoopListView.MoveTo(first);
    }

    void UpdateList(bool isMove)
    {
        var newest = ChatMsgManager.Inst.GetSessionMsgList(sessionId, 0, PageSize);
        // So much has come behind another page that it doesn't follow what is known.
        if (!newest.Exists(message => msgRecords.Exists(known => known.msgId == message.msgId)))
            msgRecords.Clear();
        AddToMsgList(newest);
        mLoopListView.Refresh();
        if (isMove || _lastCount >= 0 && _lastCount != msgRecords.Count)
            mLoopListView.MoveTo(msgRecords.Count);
        _lastCount = -1;
        ChatMsgManager.Inst.SetRead(sessionId);
    }

    void AddToMsgList(List<ChatMsgRecord> list)
    {
        var places = new Dictionary<string, int>();
        for (var place = 0; place < msgRecords.Count; place++)
            places[msgRecords[place].msgId] = place;
        foreach (var message in list)
        {
            if (places.TryGetValue(message.msgId, out var known))
                msgRecords[known] = message;
            else
                msgRecords.Add(message);
        }
        msgRecords.Sort(static (one, other) => one.seqId.CompareTo(other.seqId));
    }

    void LoadOlder(Action<int> done)
    {
        AddToMsgList(ChatMsgManager.Inst.GetSessionMsgList(sessionId, msgRecords.Count / PageSize, PageSize));
        done(0);
    }

    static string TemplateOf(ChatMsgRecord message)
    {
        var type = int.TryParse(message.type, CultureInfo.InvariantCulture, out var number) ? (ChatMessageType)number : ChatMessageType.UNKNOW;
        var template = type switch
        {
            ChatMessageType.SYSTEM_TEXT => "systemText",
            ChatMessageType.RELATION_WILL_DOWN_GRADE => "msgRelationWillDownGrade",
            ChatMessageType.TEXT => "msgTextItem",
            ChatMessageType.IMAGE => "msgImageItem",
            ChatMessageType.SHARE => "msgShareRoomItem",
            ChatMessageType.TRAVEL_INVITE => "msgTravelInvite",
            ChatMessageType.WELFARE => "msgWelfare",
            ChatMessageType.RELATION_FREE_GIFT => "msgFreeGift",
            ChatMessageType.SEND_GIFT => "msgSendGift",
            ChatMessageType.GAMEINVITE or ChatMessageType.TEAM or ChatMessageType.BINGO_VIP or ChatMessageType.MAGIC_INVITE or ChatMessageType.TEAM_MAGIC => "msgInviteItem",
            _ => "msgUnknow",
        };
        if (type is ChatMessageType.SYSTEM_TEXT or ChatMessageType.RELATION_WILL_DOWN_GRADE)
            return template;
        // What can't be read is shown as what it is: a message that this version does not know.
        if (IPrivateMessage.Read(type, message.body) is not { from: not null } body || type != ChatMessageType.TRAVEL_INVITE && template != "msgUnknow" && body.GetContent() == null)
            template = "msgUnknow";
        return message.fromPeople == PlayerData.Inst.IDStr ? template + "_me" : template;
    }

    // Writing

    void IfBound(Action open, string reason = GuestWish.ToWrite)
    {
        if (IsGuest)
            GuestWish.Inst.AskToLink(reason, () =>
            {
                if (Node.ActiveInHierarchy)
                    open();
            });
        else if (IsFrozen)
            UIManager.Inst.MakeSpecifyToast("pcmsg21");
        else
            open();
    }

    /// <summary>The keyboard stays with the field: he writes on behind the face, and sends both with Enter.</summary>
    void OnSendQFace(string faceName)
    {
        if (KestroHelper.GetStrLength(msgContent.Content + faceName) > maxChar)
            UIManager.Inst.MakeSpecifyToast("pcmsg20");
        else
            msgContent.Content += faceName;
        msgContent.Focus();
    }

    /// <summary>Whoever turns to somebody else before the answer comes has written to the first one all the same.</summary>
    void OnSendMsg() => IfBound(() =>
    {
        var (text, to) = (msgContent.Content, fromPlayer);
        if (string.IsNullOrWhiteSpace(text))
        {
            UIManager.Inst.MakeSpecifyToast("emptyInput");
            return;
        }
        Game.GameHallMgr.Inst?.MiniModeMgr?.CheckUserSilenced((isSilenced, why) =>
        {
            if (IsDestroyed)
                return;
            if (isSilenced)
                UIManager.Inst.MakeToast(why ?? "");
            else
                Send(text, to);
        });
    });

    void Send(string text, MessagePlayer to)
    {
        ChatMsgManager.WriteTo(to, () => ChatMsgManager.Inst.DealSendMsg(ChatMessageType.TEXT, new MessageContent_Text { msg = text.Trim() }));
        if (to.idx != fromPlayer.idx)
        {
            ChatMsgManager.Inst.KeepUnsent(to.idx, "");
            return;
        }
        // He can have gone on writing meanwhile, or have begun anew.
        if (msgContent.Content.StartsWith(text, StringComparison.Ordinal))
            msgContent.Content = msgContent.Content[text.Length..];
        inviteView.OnCloseView();
    }

    void OnInfoDown()
    {
        if (GameData.Inst.GetGameFriendById(fromPlayer.idx) is not { } friend)
        {
            UIManager.Inst.MakeSpecifyToast("pcmsg22");
            return;
        }
        Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
        {
            PlayerId = friend.Idx,
            PlayerInfo = friend,
            isShowDelete = true,
            isShowMute = true,
            PlayerInfoStyle = PlayerInfoStyle.Hall,
        }, false);
    }
}
