using System.Globalization;
using System.Text;
using ChatRoom;
using Enums;
using GameHall;
using Vorna.Engine;
using Xclient;

namespace Vorna;

/// <summary>
/// The private chats. What the player writes goes to <see cref="HallData.lastPrivateChatPlayer"/>, whom the open conversation sets; everybody else
/// writes with <see cref="WriteTo"/>. Messages stand in <see cref="SQLiteHelper"/>.
/// </summary>
public sealed partial class ChatMsgManager : Singleton<ChatMsgManager>
{
    const string Messages = nameof(ChatMsgRecord), Sessions = nameof(ChatSessionRecord);
    const string Delivered = "0", OnItsWay = "1", Failed = "-100";

    static readonly string[] status = ["status"], expired = ["isExpired"], body = ["body"], unread = ["currentUnreadNum"];

    /// <summary>The twelve values of a message; the last one is counted by the table.</summary>
    static readonly string[] messageRow = [.. Enumerable.Repeat("?", 11), "null"];

    static readonly string[] sessionRow = [.. Enumerable.Repeat("?", 15)];

    /// <summary>Own messages without an answer yet, in their order: the server answers in the same one.</summary>
    readonly List<PrivateChatReq> underway = [];

    long lastTime;

    /// <summary>Who is invited as soon as the private table or the team exists.</summary>
    public long m_inviteId { get; set; }

    /// <summary>What the mark of the friends' tab counts.</summary>
    public int m_redCount { get; set; }

    static SQLiteHelper Store => SQLiteHelper.Inst;

    static string OwnId => PlayerData.Inst.IDStr;

    static MessagePlayer? Partner => HallData.Inst.lastPrivateChatPlayer;

    protected override void OnEnabled()
    {
        EventManager.Inst.CreatRoom += OnCreatRoomCallBack;
        EventManager.Inst.CreatTeam += OnCreatTeamCallBack;
        EventManager.Inst.languageChanged += OnLanChange;
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.CreatRoom -= OnCreatRoomCallBack;
        EventManager.Inst.CreatTeam -= OnCreatTeamCallBack;
        EventManager.Inst.languageChanged -= OnLanChange;
    }

    // Sending

    static string UnsentKey(int partner) => $"ChatUnsent{OwnId}_{partner}";

    /// <summary>Whoever is called away in the middle of a line finds it again, also when the game has ended meanwhile.</summary>
    public string UnsentTo(int partner) => PlayerPrefs.GetString(UnsentKey(partner));

    public void KeepUnsent(int partner, string text)
    {
        if (text.Length > 0)
            PlayerPrefs.SetString(UnsentKey(partner), text);
        else
            PlayerPrefs.DeleteKey(UnsentKey(partner));
    }

    /// <summary>Writes to somebody without taking the open conversation from its partner.</summary>
    public static void WriteTo(MessagePlayer partner, Action write)
    {
        var before = Partner;
        HallData.Inst.lastPrivateChatPlayer = partner;
        try
        {
            write();
        }
        finally
        {
            HallData.Inst.lastPrivateChatPlayer = before;
        }
    }

    /// <summary>A friendship begins with a line in the chat of the two, which is news for both.</summary>
    public void Greet(MessagePlayer friend) =>
        WriteTo(friend, () => DealSendMsg(ChatMessageType.SYSTEM_TEXT, new MessageContent_Text { msg = MessageContent_Text.Greeting }, setUnread: true));

    /// <param name="time">0 for a new message; the time of one that is sent again.</param>
    public void DealSendMsg(ChatMessageType type, MessageContent? obj, long time = 0, bool setUnread = false, Action<ChatMsgRecord>? otherAction = null)
    {
        if (type == ChatMessageType.WATCH_RECEIVE_GIFT || type == ChatMessageType.SYSTEM || MakeRecord(type, obj, time, OnItsWay) is not { } record)
            return;
        EventManager.Inst.OnSendPrivateChatResponse.Invoke(SendType.SENDING, record.msgId);
        SendPrivateMessage(record, time == 0);
        if (setUnread)
            SetMessageUnread(record.sessionId, record.msgId, record.time, record.type, record.body, record.fromPeople, record.toPeople, record.showTime);
        otherAction?.Invoke(record);
    }

    /// <summary>A notice that only this player sees, in the conversation that it is about.</summary>
    public void DealLocalMsg(ChatMessageType type, MessageContent obj, long time = 0, bool setUnread = false, Action<ChatMsgRecord>? otherAction = null)
    {
        if (type is not (ChatMessageType.RELATION_WILL_DOWN_GRADE or ChatMessageType.RELATION_FREE_GIFT) || MakeRecord(type, obj, time, Delivered) is not { } record)
            return;
        Guard.Run("keep a notice", () => SaveSendMessage(record.fromPeople, record.toPeople, record.time, record.body, record.type));
        if (setUnread)
            SetMessageUnread(record.sessionId, record.msgId, record.time, record.type, record.body, record.fromPeople, record.toPeople, record.showTime);
        EventManager.Inst.OnSendPrivateChatResponse.Invoke(SendType.SUCC, record.msgId);
        otherAction?.Invoke(record);
    }

    ChatMsgRecord? MakeRecord(ChatMessageType type, MessageContent? content, long time, string state)
    {
        if (Partner is not { } partner || IPrivateMessage.Make(type, content) is not { } message)
            return null;
        if (time == 0)
            time = lastTime = Math.Max(lastTime + 1, TimeHelper.ServerMilliseconds);
        message.msgId = string.Create(CultureInfo.InvariantCulture, $"{OwnId}_{time * 100_000}");
        message.from = OwnCard();
        message.to = partner;
        return new ChatMsgRecord
        {
            msgId = message.msgId,
            sessionId = MakeSessionId(partner.idx),
            fromPeople = OwnId,
            toPeople = Text(partner.idx),
            time = Text(time),
            type = Text((int)type),
            status = state,
            isExpired = "0",
            showTime = "1",
            seqId = time,
            body = message.Write(),
            emojiId = (content as MessageContent_Emoji)?.emojiId ?? 0,
        };
    }

    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    static MessagePlayer OwnCard()
    {
        var own = PlayerData.Inst;
        var card = own.m_playershowInfo is { } info ? MessagePlayer.Of(info) : new MessagePlayer();
        (card.idx, card.name, card.level, card.faceId, card.placeId) = (own.id, own.name, own.level, own.faceId, own.placeId);
        card.perrtyId = own.m_prettyID;
        card.useSkinProto = own.m_playershowInfo?.useSkinProto;
        card.country = own.Country?.id ?? card.country;
        card.chat_frame = SkinLogic.Inst.GetWearedSkinId(SkinType.Bubble);
        return card;
    }

    void SendPrivateMessage(ChatMsgRecord record, bool needSave)
    {
        if (needSave)
            Guard.Run("keep a message", () => SaveSendMessage(record.fromPeople, record.toPeople, record.time, record.body, record.type));
        else
            SetStatus(record.msgId, OnItsWay);
        var request = new PrivateChatReq
        {
            Target = int.Parse(record.toPeople, CultureInfo.InvariantCulture),
            Head = int.Parse(record.type, CultureInfo.InvariantCulture),
            Body = Encoding.UTF8.GetBytes(record.body),
            msgId = record.msgId,
            Retry = !needSave,
            EmojiId = record.emojiId,
        };
        underway.Add(request);
        RoomNet.Inst.SendMsg(Pck.PCHATSendMsg, request);
        if (needSave)
            EventManager.Inst.OnSendPrivateChatMsg.Invoke(true);
        else
            EventManager.Inst.OnSendPrivateChatResponse.Invoke(SendType.SENDING, record.msgId);
    }

    void SaveSendMessage(string p_fromPeople, string p_toPeople, string p_time, string p_body, string p_type)
    {
        var session = MakeSessionId(int.Parse(p_toPeople, CultureInfo.InvariantCulture));
        var id = IPrivateMessage.Read(ChatMessageType.UNKNOW, p_body)?.msgId ?? "";
        var showTime = IsShowTime(p_time, p_toPeople) ? "1" : "-1";
        Store.Transaction(() =>
        {
            Store.InsertValues(Messages, messageRow, id, session, 0, p_time, p_type, OnItsWay, p_body, p_fromPeople, p_toPeople, showTime, 0);
            KeepSession(session, id, p_time, p_type, OnItsWay, p_body, p_fromPeople, p_toPeople, "0", showTime, "1");
        });
    }

    /// <summary>A notice of one's own counts as something new.</summary>
    void SetMessageUnread(string sessionId, string msgId, string time, string type, string text, string fromPeple, string toPeple, string showTime)
    {
        Guard.Run("keep a notice", () => KeepSession(sessionId, msgId, time, type, Delivered, text, fromPeple, toPeple, "1", showTime, "0"));
        EventManager.Inst.OnReceivePrivateChatMsg.Invoke();
    }

    static void KeepSession(string session, string id, string time, string type, string state, string text, string from, string to, string unreadCount, string showTime, string isExpired) =>
        Store.ReplaceMultiValues(Sessions, [sessionRow], session, id, 0, time, type, state, text, from, to, unreadCount, 0, 0, showTime, isExpired, 0);

    // What becomes of own messages

    /// <param name="msgId">Empty when the server did not say which one it means.</param>
    public void OnSendAnswer(string msgId, int code)
    {
        if (msgId.Length == 0)
            msgId = underway.FirstOrDefault()?.msgId ?? "";
        Forget(msgId);
        var isDone = code == (int)Code.Succ;
        SetStatus(msgId, isDone ? Delivered : Failed);
        EventManager.Inst.OnSendPrivateChatResponse.Invoke(isDone ? SendType.SUCC : SendType.FAIL, msgId);
        if (isDone)
            return;
        RoomToast.ShowRoomToast(code);
        if ((Code)code is Code.ROOMRoyalNoRight or Code.ROOMRoyalLessRight)
            StoreLogic.Inst.RequestRoyalInfo(true);
    }

    /// <summary>A new line is open. What was written while there was none, or got lost with the last one, leaves on it; the server knows what it has already.</summary>
    public void SendAgain()
    {
        underway.RemoveAll(static request => !request.msgId.StartsWith($"{OwnId}_", StringComparison.Ordinal));
        foreach (var request in underway)
        {
            request.Retry = true;
            RoomNet.Inst.SendMsg(Pck.PCHATSendMsg, request);
        }
    }

    /// <summary>The server has not answered in time.</summary>
    public void SendMsgOverTime(string msgid)
    {
        Forget(msgid);
        SetStatus(msgid, Failed);
    }

    void Forget(string msgId) => underway.RemoveAll(request => request.msgId == msgId);

    static void SetStatus(string msgId, string state) => Mark(() =>
    {
        Store.UpdateValues(Sessions, status, [state], "msgId", "=", "?", msgId);
        Store.UpdateValues(Messages, status, [state], "msgId", "=", "?", msgId);
    });

    public void InviteGameExpired(string msgid) => Mark(() => Store.UpdateValues(Messages, expired, ["1"], "msgId", "=", "?", msgid));

    public void UpdateBody(string msgid, string bodyStr) => Mark(() => Store.UpdateValues(Messages, body, ["?"], "msgId", "=", "?", bodyStr, msgid));

    /// <summary>Writes down what is known of messages. Windows do so while they show them, and go on when the disk is full.</summary>
    static void Mark(Action write) => Guard.Run("mark a message", write);
}
