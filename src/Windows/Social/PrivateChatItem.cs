using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A row of a list that shows one thing now and another one later.</summary>
public abstract class LoopBaseItem : Component
{
    protected int mItemIndex = -1;

    public int ItemIndex => mItemIndex;

    public virtual void Init()
    {
    }
}

/// <summary>A conversation: with whom, the last message, and how many are new. Holding it offers to delete it.</summary>
public sealed class PrivateChatItem : LoopBaseItem
{
    const int LongestWait = 60;

    [Bind] readonly PlayerDataShow line = null!;
    [Bind] readonly EmojiText.EmojiText msg = null!;
    [Bind] readonly Text msgTime = null!;
    [Bind] readonly RedDotItem redDotItem = null!;
    [Bind] readonly Image picture = null!;
    [Bind("relationInfo")] readonly RelationInfo _relationInfo = null!;
    [Bind] readonly Node sendStatus = null!;
    [Bind("sendStatus/sending")] readonly Node send_img = null!;
    [Bind("sendStatus/fail")] readonly Node fail_img = null!;

    ChatSessionRecord _info = new();
    MessagePlayer? fromPlayer;
    bool isMe;

    protected override void OnCreated()
    {
        var itemBtn = GetComponent<Button>()!;
        itemBtn.onClick.Add(Open);
        EventTriggerListener.Get(Node).onLongClick = _ => OfferDeletion();
    }

    protected override void OnEnabled() => Hear(EventManager.Inst.OnSendPrivateChatResponse, OnSendResponse);

    public void SetInfo(ChatSessionRecord info, int index)
    {
        (mItemIndex, _info) = (index, info);
        redDotItem.Tag = info.sessionId;
        isMe = info.fromPeople == PlayerData.Inst.IDStr;
        var type = int.TryParse(info.type, CultureInfo.InvariantCulture, out var number) ? (ChatMessageType)number : ChatMessageType.UNKNOW;
        // Whoever has sent what can't be read is known all the same.
        var message = IPrivateMessage.Read(type, info.body) ?? IPrivateMessage.Read(ChatMessageType.UNKNOW, info.body);
        fromPlayer = isMe ? message?.to : message?.from;

        var (text, icon) = Preview(type, message);
        msg.OptimizeName(text.ReplaceLineEndings(" "), 200, maxWidth: icon == null ? 590 : 538);
        picture.Node.SetActive(icon != null);
        if (icon != null)
            picture.Sprite = Pictures.Load(icon);

        long.TryParse(info.time, CultureInfo.InvariantCulture, out var time);
        if (TimeHelper.ServerSeconds - time / 1000 > LongestWait && info.status == "1")
        {
            ChatMsgManager.Inst.SendMsgOverTime(info.msgId);
            info.status = "-1";
        }
        SetSendStatus(info.status switch { "0" => SendType.SUCC, "1" => SendType.SENDING, _ => SendType.FAIL });
        msgTime.Content = ChatMsgManager.Inst.GetMsgTimeFormat(time, false);
        if (fromPlayer == null)
            Log.Error($"type: {info.type}  fromPlayer = null");
        else
            line.Show(GameData.Inst.GetGameFriendById(fromPlayer.idx) as IPlayerInfo ?? fromPlayer);
        _relationInfo.Load(fromPlayer?.idx ?? 0);
    }

    (string Text, string? Picture) Preview(ChatMessageType type, IPrivateMessage? message)
    {
        const string game = "Textures/Emoji/joystick", gift = "Textures/Emoji/gift", room = "Textures/Emoji/speech";
        return type switch
        {
            ChatMessageType.TEXT => ((message?.GetContent() as MessageContent_Text)?.msg ?? "", null),
            ChatMessageType.IMAGE => (Say("pcmsg18"), "Textures/Emoji/laugh"),
            ChatMessageType.GAMEINVITE or ChatMessageType.BINGO_VIP or ChatMessageType.MAGIC_INVITE or ChatMessageType.TEAM or ChatMessageType.TEAM_MAGIC => (Say("pcmsg17"), game),
            ChatMessageType.SHARE => (Direction.Sign + Say("pcmsg19") + KestroHelper.OptimizeName((message?.GetContent() as MessageContent_Share)?.roomName ?? "", 24, true), room),
            ChatMessageType.WELFARE => (Say("receive_gift"), gift),
            ChatMessageType.TRAVEL_INVITE => (Say("travel_come_to_travel"), "Textures/Emoji/car"),
            ChatMessageType.SYSTEM_TEXT => (Say((message?.GetContent() as MessageContent_Text)?.msg), "Textures/Emoji/friends"),
            ChatMessageType.SEND_GIFT => (Say(isMe ? "gift_sent" : "receive_gift"), gift),
            ChatMessageType.RELATION_WILL_DOWN_GRADE => (Say("msg_relation_will_down_grade_simple"), "Textures/Emoji/heart"),
            ChatMessageType.RELATION_FREE_GIFT => ("", gift),
            _ => (Say("unknow_message"), null),
        };
    }

    void SetSendStatus(SendType type)
    {
        sendStatus.SetActive(isMe && type != SendType.SUCC);
        if (!isMe)
            return;
        send_img.SetActive(type == SendType.SENDING);
        fail_img.SetActive(type == SendType.FAIL);
        _info.status = type switch { SendType.SUCC => "0", SendType.SENDING => "1", _ => "-1" };
    }

    void OnSendResponse(SendType type, string msgId)
    {
        if (_info.msgId == msgId)
            SetSendStatus(type);
    }

    void Open()
    {
        if (fromPlayer != null)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, new PrivateChatData(_info, fromPlayer));
    }

    void OfferDeletion()
    {
        var session = _info.sessionId;
        var partner = fromPlayer?.idx.ToString(CultureInfo.InvariantCulture);
        UIManager.Inst.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.None, "pcmsg3", () =>
        {
            if (partner != null)
                ChatMsgManager.Inst.DeleteShowTime(partner);
            ChatMsgManager.Inst.DeleteSessionById(session);
        }, null, "delete", "cancel", "gotit");
    }
}
