using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Enums;
using Microsoft.Data.Sqlite;
using Vorna.Engine;
using Xclient;

namespace Vorna;

// What others write. Their clients can be anything, so each message is checked before it is kept.
public sealed partial class ChatMsgManager
{
    const int MostRemembered = 100, ForgottenAtOnce = 30;

    /// <summary>The house itself and its statistics write under these numbers.</summary>
    const long LastOfHouse = 1;

    /// <summary>After a failure to store, messages are fetched again only so many seconds later.</summary>
    const float PauseAfterFailure = 30;

    static readonly JsonSerializerOptions readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly List<object?[]> m_insertList = [];
    readonly List<string> m_copies = [];
    readonly Dictionary<string, object?[]> m_newlist = [];
    readonly Dictionary<string, int> m_unReadDict = [];
    readonly Dictionary<string, int> m_inviteDict = [];
    readonly List<string> m_showedMsgs = [];
    double nextRequest;

    static string TimeKey => $"ChatMaxTime{OwnId}";

    /// <summary>Which chats the time belongs to.</summary>
    static string StoreKey => $"ChatStore{OwnId}";

    /// <summary>The time of the newest message that is kept here; 1 when there is none, and everything is to come.</summary>
    static long NewestTime => PlayerPrefs.GetString(StoreKey, "") == Store.Identity
        && long.TryParse(PlayerPrefs.GetString(TimeKey, "0"), CultureInfo.InvariantCulture, out var time) && time > 0 ? time : 1;

    /// <summary>On a new device all comes again that was ever written to him. What is so old by then is no news.</summary>
    static readonly TimeSpan freshness = TimeSpan.FromDays(3);

    static string NewsKey => $"ChatNews{OwnId}";

    /// <summary>Which chats were begun here, and since when messages in them are news; 0 when that was never asked.</summary>
    static long NewsSince => PlayerPrefs.GetString(NewsKey, "").Split(' ') is [var store, var since] && store == Store.Identity && long.TryParse(since, CultureInfo.InvariantCulture, out var time) ? time : 0;

    /// <summary>What was written in these days is news also when the machine's clock was ahead as the chats were begun.</summary>
    static bool IsNews(long time) => time >= Math.Min(NewsSince, DaysAgo);

    static long DaysAgo => TimeHelper.ServerMilliseconds - (long)freshness.TotalMilliseconds;

    /// <summary>New messages wait at the server.</summary>
    public void OnNews()
    {
        if (Clock.RealTime < nextRequest)
            return;
        if (NewestTime == 1 && NewsSince == 0)
            PlayerPrefs.SetString(NewsKey, $"{Store.Identity} {Text(DaysAgo)}");
        OnReceiveRequest(NewestTime);
    }

    static void OnReceiveRequest(long maxTime) => RoomNet.Inst.SendMsg(Pck.PCHATPullMsg, new PullPrivateChatReq { maxTime = maxTime });

    /// <summary>The server hears that it has arrived when it is kept.</summary>
    public void OnPulled(PullPrivateChatRes reply, int ack)
    {
        var lastTime = 1L;
        if (reply.Messages.Count > 0)
        {
            // What was asked for before a failure would leave out what is lost with it.
            if (Clock.RealTime < nextRequest)
                return;
            if (!ReceiveMessage(reply.Messages))
            {
                nextRequest = Clock.RealTime + PauseAfterFailure;
                After(PauseAfterFailure + 1, OnNews);
                return;
            }
            lastTime = reply.Messages[^1].Time;
            PlayerPrefs.SetString(StoreKey, Store.Identity);
            PlayerPrefs.SetString(TimeKey, Text(lastTime));
        }
        RoomNet.Inst.SendAck(ack, TimeHelper.ServerMilliseconds, lastTime);
    }

    /// <summary>Takes what has arrived. False when it could not be kept.</summary>
    public bool ReceiveMessage(List<PMessage> messages)
    {
        m_insertList.Clear();
        m_copies.Clear();
        m_newlist.Clear();
        m_unReadDict.Clear();
        m_inviteDict.Clear();
        var taken = new List<string>();
        for (var place = 0; place < messages.Count; place++)
        {
            try
            {
                if (Take(messages[place], place) is { } id)
                    taken.Add(id);
            }
            catch (Exception x) when (x is JsonException or InvalidOperationException or FormatException or ArgumentException)
            {
                Log.Error($"a private message from {messages[place].fromId} can't be read");
            }
        }
        try
        {
            Store.Transaction(Keep);
        }
        catch (SqliteException)
        {
            m_showedMsgs.RemoveAll(taken.Contains);
            return false;
        }
        if (taken.Count > 0)
            EventManager.Inst.OnReceivePrivateChatMsg.Invoke();
        return true;
    }

    /// <summary>Returns the number of the message, or null for one that is not for the player's eyes.</summary>
    string? Take(PMessage message, int place)
    {
        var type = (ChatMessageType)message.Head;
        var isFromHouse = message.fromId <= LastOfHouse;
        if (isFromHouse != type is ChatMessageType.SYSTEM or ChatMessageType.WATCH_RECEIVE_GIFT || type is ChatMessageType.RELATION_WILL_DOWN_GRADE or ChatMessageType.RELATION_FREE_GIFT)
            return null;
        var json = JsonNode.Parse(Encoding.UTF8.GetString(message.Body ?? [])) as JsonObject ?? throw new JsonException();
        var (from, id) = (Text(message.fromId), (string?)json["msgId"] ?? "");
        // Nobody's message can take the place of somebody else's.
        if (!id.StartsWith($"{from}_", StringComparison.Ordinal))
            id = $"{from}_{id}";
        var known = Store.Query<ChatMsgRecord>("select isExpired from ChatMsgRecord where msgId = ?", id)?.FirstOrDefault();
        // Whoever has written it on this computer has left his own copy, of which the player has not heard.
        var isCopy = known is { isExpired: "0" } && !IsInvitation(type);
        if (m_showedMsgs.Contains(id) || known != null && !isCopy)
            return null;
        json["msgId"] = id;
        if (!isFromHouse)
        {
            SetPlayer(json, "from", message.fromId);
            SetPlayer(json, "to", PlayerData.Inst.id);
        }
        AddShowedMsgs(id);
        if (type == ChatMessageType.SYSTEM && !Translate(json))
            return null;

        var text = json.ToJsonString(readable);
        var (session, time) = (MakeSessionId(message.fromId), Text(message.Time + place));
        var unreadCount = m_unReadDict[session] = (m_unReadDict.TryGetValue(session, out var counted) ? counted : GetUnreadMsgById(session)) + (IsNews(message.Time) ? 1 : 0);
        if (IsInvitation(type))
            m_inviteDict[from] = m_inviteDict.GetValueOrDefault(from) + 1;
        var showTime = IsShowTime(time, from) ? "1" : "-1";
        if (isCopy)
            m_copies.Add(id);
        else
            m_insertList.Add([id, session, 0, time, message.Head, Delivered, text, from, OwnId, showTime, 1]);
        m_newlist[session] = [session, id, 0, time, message.Head, Delivered, text, from, OwnId, unreadCount, 0, 0, showTime, 0, 0];
        return id;
    }

    static void SetPlayer(JsonObject message, string name, long id)
    {
        if (message[name] is not JsonObject card)
            message[name] = card = [];
        card["idx"] = id;
    }

    /// <summary>False for news without a text in the player's language.</summary>
    static bool Translate(JsonObject message)
    {
        var language = LocalizationManager.LanguageId;
        message["lang"] = language;
        return IPrivateMessage.Read(ChatMessageType.SYSTEM, message.ToJsonString()) is ChatMessageSysRecord { content.data: { } texts }
            && texts.Exists(text => text.lang == language && !string.IsNullOrEmpty(text.msg));
    }

    static bool IsInvitation(ChatMessageType type) => type
        is ChatMessageType.GAMEINVITE or ChatMessageType.TEAM or ChatMessageType.BINGO_VIP or ChatMessageType.MAGIC_INVITE or ChatMessageType.TEAM_MAGIC;

    void Keep()
    {
        const int sender = 7, isExpired = 10;
        foreach (var from in m_inviteDict.Keys)
            Store.ExecuteQuery("Update ChatMsgRecord set isExpired = 1 where fromPeople = ? and toPeople = ? and isExpired = 0 and (type = 3001 or type = 3005 or type = 3009 or type = 3010 or type = 3011)", from, OwnId);
        // Of several invitations only the last one can be followed.
        foreach (var row in m_insertList)
            if (m_inviteDict.TryGetValue((string)row[sender]!, out var invitations))
            {
                if (invitations == 1)
                    row[isExpired] = 0;
                else
                    m_inviteDict[(string)row[sender]!] = invitations - 1;
            }
        // From now on a copy counts as received.
        foreach (var id in m_copies)
            Store.UpdateValues(Messages, expired, ["1"], "msgId", "=", "?", id);
        Store.InsertMultiValues(Messages, [.. m_insertList.Select(static _ => messageRow)], [.. m_insertList.SelectMany(static row => row)]);
        Store.ReplaceMultiValues(Sessions, [.. m_newlist.Select(static _ => sessionRow)], [.. m_newlist.Values.SelectMany(static row => row)]);
    }

    public void AddShowedMsgs(string msgId)
    {
        if (m_showedMsgs.Count > MostRemembered)
            m_showedMsgs.RemoveRange(0, ForgottenAtOnce);
        m_showedMsgs.Add(msgId);
    }

    public void ClearShowedMsg() => m_showedMsgs.Clear();
}
