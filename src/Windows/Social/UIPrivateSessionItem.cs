using System.Globalization;
using System.Numerics;
using ChatRoom;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A row of a conversation.</summary>
public abstract class UIPrivateSessionLine : LoopBaseItem
{
    public abstract void SetInfo(ChatMsgRecord model, int index);
}

/// <summary>Something that nobody wrote: what the two have become, or might lose.</summary>
public sealed class UIPrivateSessionSystemText : UIPrivateSessionLine
{
    const float Room = 60;

    [Bind] readonly Text text = null!;

    /// <summary>Empty where the message brings it.</summary>
    [Bind] readonly string key = "";

    public override void SetInfo(ChatMsgRecord model, int index)
    {
        mItemIndex = index;
        text.Content = LocalizationManager.GetLocalizationData(key.Length > 0 ? key
            : (IPrivateMessage.Read(ChatMessageType.SYSTEM_TEXT, model.body)?.GetContent() as MessageContent_Text)?.msg);
        Node.Children[0].SizeDelta = new Vector2(text.PreferredWidth + Room, Node.Children[0].SizeDelta.Y);
    }
}

/// <summary>A message of a conversation: who wrote it, when, and what became of it.</summary>
public abstract class UIPrivateSessionItem : UIPrivateSessionLine
{
    const float HeadSize = 92, BesideHead = 112, Gap = 20, DayRoom = 82;
    const int LongestWait = 60, TimeToGiveUp = 65;

    [Bind] protected readonly Node bubble = null!;
    [Bind] readonly Text time = null!;
    [Bind] readonly Node sendStatus = null!;
    [Bind("sendStatus/fail")] readonly Button fail_btn = null!;
    [Bind("sendStatus/sending")] readonly Node send_img = null!;
    [Bind] readonly Button? headBtn = null;
    [Bind("headBtn/head")] readonly HeadInfo? head = null;

    ScheduledCall? givingUp;

    protected ChatMsgRecord msgModel { get; private set; } = new();

    protected MessageContent? bodyContent { get; private set; }

    protected bool isMe { get; private set; }

    protected override void OnCreated()
    {
        fail_btn.onClick.Add(OnFailBtnClick);
        headBtn?.onClick.Add(() => UIDataMgr.UIPrivateChatSession.Tell(PrivateChatSessionOP.OPEN_INFO));
        // Also when he has turned away by then, or it would be given up although it has arrived.
        Follow(EventManager.Inst.OnSendPrivateChatResponse, OnSendResponse);
    }

    public override void SetInfo(ChatMsgRecord model, int index)
    {
        (msgModel, mItemIndex) = (model, index);
        isMe = model.fromPeople == PlayerData.Inst.IDStr;
        var message = IPrivateMessage.Read((ChatMessageType)int.Parse(model.type, CultureInfo.InvariantCulture), model.body);
        bodyContent = message?.GetContent();
        if (!isMe && message?.from is { } sender)
            head?.Show(GameData.Inst.GetGameFriendById(sender.idx) as IPlayerInfo ?? sender);
        var sent = long.Parse(model.time, CultureInfo.InvariantCulture);
        time.Content = ChatMsgManager.Inst.GetMsgTimeFormat(sent, true);
        time.Node.SetActive(int.TryParse(model.showTime, CultureInfo.InvariantCulture, out var shown) && shown >= 0);
        if (model.status == "1" && TimeHelper.ServerMilliseconds - sent > LongestWait * 1000)
        {
            ChatMsgManager.Inst.SendMsgOverTime(model.msgId);
            model.status = "-1";
        }
        SetSendStatus(model.status switch { "0" => SendType.SUCC, "1" => SendType.SENDING, _ => SendType.FAIL });
        Fit(Draw(message));
    }

    /// <summary>Fills the bubble and returns how large it is.</summary>
    protected abstract Vector2 Draw(IPrivateMessage? message);

    protected void Fit(Vector2 size)
    {
        bubble.SizeDelta = size;
        var beside = (isMe ? 0 : BesideHead) + size.X + Gap;
        time.Node.AnchoredPosition = new Vector2(isMe ? -beside : beside, time.Node.AnchoredPosition.Y);
        sendStatus.AnchoredPosition = new Vector2(-beside, sendStatus.AnchoredPosition.Y);
        GetComponent<ListItem>()!.Length = Math.Max(HeadSize, size.Y);
    }

    // What becomes of an own message

    public void SetSendStatus(SendType type)
    {
        givingUp?.Cancel();
        sendStatus.SetActive(isMe && type != SendType.SUCC);
        time.Node.Scale = sendStatus.ActiveSelf ? Vector2.Zero : Vector2.One;
        if (!isMe)
            return;
        fail_btn.Node.SetActive(type == SendType.FAIL);
        send_img.SetActive(type == SendType.SENDING);
        msgModel.status = type switch { SendType.SUCC => "0", SendType.SENDING => "1", _ => "-1" };
        if (type == SendType.SENDING)
            givingUp = After(TimeToGiveUp, GiveUp);
    }

    void GiveUp()
    {
        ChatMsgManager.Inst.SendMsgOverTime(msgModel.msgId);
        EventManager.Inst.OnSendPrivateChatResponse.Invoke(SendType.FAIL, msgModel.msgId);
    }

    void OnSendResponse(SendType type, string msgId)
    {
        if (msgModel.msgId == msgId)
            SetSendStatus(type);
    }

    void OnFailBtnClick()
    {
        if (PlayerData.Inst.AccountStatus == AccountStatusType.AccountFrozenStatus)
            UIManager.Inst.MakeSpecifyToast("pcmsg21");
        else
            ChatMsgManager.Inst.DealSendMsg((ChatMessageType)int.Parse(msgModel.type, CultureInfo.InvariantCulture), bodyContent, long.Parse(msgModel.time, CultureInfo.InvariantCulture));
    }
}

/// <summary>Words.</summary>
public sealed class UIPrivateSessionTextItem : UIPrivateSessionItem
{
    const float Widest = 636, Side = 32, Above = 20;

    [Bind] readonly EmojiText.EmojiText l_msg = null!;
    [Bind("bubble")] readonly BubbleSkinItem bubbleSkin = null!;

    protected override Vector2 Draw(IPrivateMessage? message)
    {
        var text = (bodyContent as MessageContent_Text)?.msg ?? "";
        l_msg.Node.SizeDelta = new Vector2(Math.Min(Widest, l_msg.GetTextWidth(text) + 1), 0);
        l_msg.Content = text;
        l_msg.Node.SizeDelta = l_msg.Node.SizeDelta with { Y = l_msg.PreferredHeight };
        l_msg.Node.AnchoredPosition = new Vector2(Side, -Above);
        bubbleSkin.Load(message?.from?.chat_frame ?? 0);
        return l_msg.Node.SizeDelta + new Vector2(2 * Side, 2 * Above);
    }
}

/// <summary>A moving face.</summary>
public sealed class UIPrivateSessionImageItem : UIPrivateSessionItem
{
    static readonly Vector2 size = new(150, 150);

    [Bind("bubble")] readonly VornaEmojiSpine m_spine = null!;

    protected override Vector2 Draw(IPrivateMessage? message)
    {
        var face = bodyContent as MessageContent_Emoji;
        m_spine.PlayEmoji(face?.emojiId ?? 0, face?.img);
        return size;
    }
}

/// <summary>A room to which somebody leads.</summary>
public sealed class UIPrivateSessionShareRoomItem : UIPrivateSessionItem
{
    static readonly Vector2 size = new(640, 220);

    [Bind] readonly Image image = null!;
    [Bind] readonly Button btnEnterRoom = null!;
    [Bind] readonly EmojiText.EmojiText text_roomName = null!;
    [Bind] readonly Text text_roomID = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        btnEnterRoom.onClick.Add(Enter);
    }

    void Enter()
    {
        if (UIManager.Inst.StaysAtTable())
            return;
        var room = ((MessageContent_Share)bodyContent!).roomId;
        UIHelper.EnterChatRoom(room, "share");
        TrackEventManager.Tag("1000024", "button_click", "private_chat", 1,
            "btn_name", "btn_chatroom_invite", "btn_id", "100337", "btn_content", $"{room}", "share_from_user_id", msgModel.fromPeople);
    }

    protected override Vector2 Draw(IPrivateMessage? message)
    {
        var room = bodyContent as MessageContent_Share;
        image.Node.SetActive(false);
        PictureDownloader.Inst.GetRes(room?.roomIconUrl, ResEnum.RoomPic, image, picture => image.Show(picture.sprite));
        text_roomName.OptimizeName(room?.roomName ?? "", 24, maxWidth: 380);
        text_roomID.Content = $"ID:{room?.roomShowID}";
        return size;
    }
}

/// <summary>A gift, and how many of it.</summary>
public sealed class UIPrivateSessionSendGift : UIPrivateSessionItem
{
    const int LongestName = 16;

    static readonly Vector2 size = new(580, 220);

    [Bind] readonly Image default_gift_icon = null!;
    [Bind] readonly Image icon = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Text text_num = null!;

    protected override Vector2 Draw(IPrivateMessage? message)
    {
        var gift = bodyContent as MessageContent_PrivateSendGift;
        default_gift_icon.Node.SetActive(true);
        icon.Hide();
        icon.LoadUrl(gift?.gift_image, onFinish: isThere => default_gift_icon.Node.SetActive(!isThere));
        title.Content = isMe
            ? TextFormat.Fill(LocalizationManager.GetLocalizationData("gift_for"), KestroHelper.OptimizeName(message?.to?.name ?? "", LongestName))
            : LocalizationManager.GetLocalizationData("gift_for_you");
        text_num.Content = Text.Literal($"{PrivateChatGiftManager.Inst.Find(gift?.gift_id ?? 0)?.Name} \u200E×{gift?.num}".Trim());
        return size;
    }
}

/// <summary>The way into the travel game, for whoever has not been there yet.</summary>
public sealed class UIPrivateSessionTravelInvite : UIPrivateSessionItem
{
    static readonly Vector2 size = new(640, 220);

    [Bind] readonly Button btnEnter = null!;
    [Bind] readonly Node joined = null!;
    [Bind] readonly Node sent = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        btnEnter.onClick.Add(Enter);
    }

    static void Enter()
    {
        const AccountAnimationType travel = AccountAnimationType.TravelFunOpenAnimation;
        if (!NewModuelLogic.Inst.IsModuleActive(travel))
        {
            UIManager.Inst.ToastByID("ids_toast_bingo_level_lack", ToastDelayType.MiddleDelay, NewModuelLogic.Inst.GetModuleUnlockLevel(travel));
            return;
        }
        // The journey ends in the hall.
        if (UIManager.Inst.StaysAtTable() || UIManager.Inst.StaysWithFriends())
            return;
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIPrivateChatSession);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TravelSellingPoints.ClickTravelMessageInvite();
    }

    protected override Vector2 Draw(IPrivateMessage? message)
    {
        var hasBeenThere = PlayerPrefsUtil.GetBoolWithID(PPDefine.JOIN_TRAVEL, false, "_");
        sent.SetActive(isMe);
        joined.SetActive(!isMe && hasBeenThere);
        btnEnter.Node.SetActive(!isMe && !hasBeenThere);
        return size;
    }
}

/// <summary>A present with good wishes, which waits in the mail.</summary>
public sealed class UIPrivateSessionWelfare : UIPrivateSessionItem
{
    static readonly Vector2 size = new(580, 220);

    [Bind] readonly Text msgInfo = null!;
    [Bind] readonly Button m_btnGotoEmail = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        m_btnGotoEmail.onClick.Add(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMail));
    }

    protected override Vector2 Draw(IPrivateMessage? message)
    {
        var wishes = (bodyContent as MessageContent_Welfare)?.m_belssingwords;
        msgInfo.Content = string.IsNullOrEmpty(wishes) ? LocalizationManager.GetLocalizationData("welfare_wishes") : Text.Literal(wishes);
        m_btnGotoEmail.Node.SetActive(!isMe);
        return size;
    }
}

/// <summary>A present that a friendship has brought.</summary>
public sealed class UIPrivateSessionSendRelationFreeGift : UIPrivateSessionItem
{
    protected override Vector2 Draw(IPrivateMessage? message) => new(150, 150);
}

/// <summary>Something that this version can't show.</summary>
public sealed class UIPrivateSessionUnknow : UIPrivateSessionItem
{
    [Bind] readonly Text text = null!;

    protected override Vector2 Draw(IPrivateMessage? message) => new(text.PreferredWidth + 64, 92);
}
