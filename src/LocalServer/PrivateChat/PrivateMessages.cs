using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.LocalServer.Ludo;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Somebody has written to a friend.</summary>
sealed record WrotePrivately(int Sender, int Receiver, ChatMessageType Type, string Body);

/// <summary>
/// Private messages. They are kept, so that whoever was away reads them when he comes, and whoever has a new device gets his conversations back.
/// </summary>
[Service]
public sealed class PrivateMessages(
    Database database, ServerClock clock, Happenings happenings, Friendships friendships, RoomConnections lines, PrivateGifts gifts, TableFaces faces, Blocks blocks, Mutes mutes)
{
    const int Portion = 50;
    const int LongestBody = 16 * 1024;
    const int LongestNumber = 64, LongestText = 500;

    /// <summary>The house writes under these numbers. The client takes two of its notices of one moment for the same.</summary>
    const int LastOfHouse = 1, TimeBetweenNews = 100;

    /// <summary>Milliseconds. So far ahead of the clock come the last of many messages of one moment.</summary>
    const int MostInARow = 60_000;

    /// <summary>Only the house itself says these.</summary>
    static readonly HashSet<ChatMessageType> official =
        [ChatMessageType.SYSTEM, ChatMessageType.WATCH_RECEIVE_GIFT, ChatMessageType.RELATION_WILL_DOWN_GRADE, ChatMessageType.RELATION_FREE_GIFT];

    readonly Dictionary<int, Allowance> allowances = [];

    [Hears]
    void Forget(DeletedPlayer gone) => database.Execute($"DELETE FROM private_messages WHERE sender = {gone.Player}");

    [SchemaStep(14, "private messages")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE private_messages (id INTEGER PRIMARY KEY, player INTEGER NOT NULL, sender INTEGER NOT NULL, time INTEGER NOT NULL,
            type INTEGER NOT NULL, number TEXT NOT NULL, body TEXT NOT NULL);
        CREATE UNIQUE INDEX private_messages_by_time ON private_messages (player, time);
        CREATE UNIQUE INDEX private_messages_by_number ON private_messages (sender, number);
        """);

    [RoomCommand(Pck.PCHATSendMsg)]
    void Send(Connection from, PrivateChatReq request)
    {
        var (sender, number) = (from.PlayerId, request.msgId ?? "");
        var answer = new PrivateChatRes { msgId = number.Length <= LongestNumber ? number : "" };
        if (Find(sender, number) is { } known)
            (answer.seqId, answer.Time) = known;
        else
        {
            var body = Encoding.UTF8.GetString(request.Body ?? []);
            var refusal = RefusalOf(sender, request, body);
            if (refusal != Code.Succ)
            {
                from.Send(Pck.PCHATSendMsg, answer, code: refusal);
                return;
            }
            (answer.seqId, answer.Time) = Keep(sender, (int)request.Target, (ChatMessageType)request.Head, number, body);
        }
        from.Send(Pck.PCHATSendMsg, answer);
    }

    /// <summary>Also for those whom the server plays, and for the house.</summary>
    public void Say(int sender, int receiver, ChatMessageType type, IPrivateMessage message)
    {
        message.msgId = $"{sender}_{Guid.NewGuid():N}";
        Keep(sender, receiver, type, message.msgId, message.Write());
    }

    (long Id, long Time) Keep(int sender, int receiver, ChatMessageType type, string number, string body)
    {
        // What was written while the machine's clock was ahead keeps its time, and the others have theirs.
        var now = clock.Milliseconds;
        var last = database.Number($"SELECT max(time) FROM private_messages WHERE player = {receiver} AND time < {now + MostInARow}");
        var time = Math.Max(now, last + (sender <= LastOfHouse ? TimeBetweenNews : 1));
        database.Execute($"""
            INSERT INTO private_messages (player, sender, time, type, number, body) VALUES ({receiver}, {sender}, {time}, {(int)type}, {number}, {body})
            """);
        lines.Send(receiver, Pck.PCHATNotifyMsg, new NotifyPrivateChat());
        happenings.Tell(new WrotePrivately(sender, receiver, type, body));
        return Find(sender, number)!.Value;
    }

    /// <summary>What was sent again because its answer got lost is there already.</summary>
    (long Id, long Time)? Find(int sender, string number) => database.Read(
        $"SELECT id, time FROM private_messages WHERE sender = {sender} AND number = {number}", row => ((long, long)?)(row.GetInt64(0), row.GetInt64(1))).FirstOrDefault();

    Code RefusalOf(int sender, PrivateChatReq request, string body)
    {
        if (!allowances.TryGetValue(sender, out var allowance))
            allowances[sender] = allowance = new Allowance(30, 2);
        return !allowance.Take(clock.Elapsed) || (ChatMessageType)request.Head is ChatMessageType.TEXT or ChatMessageType.IMAGE && mutes.EndFor(sender) > 0 ? Code.ServerBusy
            : request.Target is <= 0 or > int.MaxValue || !friendships.AreFriends(sender, (int)request.Target) ? Code.PchatNotFriend
            : blocks.Has((int)request.Target, sender) ? Code.PchatNotAllow
            : official.Contains((ChatMessageType)request.Head) || body.Length > LongestBody || !IsFrom(sender, request.msgId, body) || !MaySay((ChatMessageType)request.Head, body) ? Code.ParamErrorFail
            : (ChatMessageType)request.Head == ChatMessageType.IMAGE && !OwnsFaceOf(sender, body) ? Code.ROOMRoyalEmojiExcept
            : (ChatMessageType)request.Head == ChatMessageType.SEND_GIFT && !gifts.Take(sender, (int)request.Target, body) ? Code.GiftNotFound
            : Code.Succ;
    }

    /// <summary>What stands there as if the house had said it is only the greeting of a new friend.</summary>
    static bool MaySay(ChatMessageType type, string body) => type switch
    {
        ChatMessageType.TEXT => TextOf(type, body) is null or { Length: <= LongestText },
        ChatMessageType.SYSTEM_TEXT => TextOf(type, body) == MessageContent_Text.Greeting,
        _ => true,
    };

    /// <summary>What was last written to somebody, by whomever, the newest first.</summary>
    public List<string> LastTextsTo(int player, int count) =>
    [
        .. database.Read($"SELECT body FROM private_messages WHERE player = {player} AND type = {(int)ChatMessageType.TEXT} ORDER BY time DESC LIMIT {count}",
            static row => TextOf(ChatMessageType.TEXT, row.GetString(0))).OfType<string>(),
    ];

    static string? TextOf(ChatMessageType type, string body) => (IPrivateMessage.Read(type, body)?.GetContent() as MessageContent_Text)?.msg;

    /// <summary>Those without a number come with the game.</summary>
    bool OwnsFaceOf(int player, string body) =>
        IPrivateMessage.Read(ChatMessageType.IMAGE, body)?.GetContent() is not MessageContent_Emoji { emojiId: not 0 and var face } || faces.Owns(player, face);

    /// <summary>Whether the body is what its envelope says, and names nobody else as its writer to whoever reads it: for him "From" is the same as "from".</summary>
    static bool IsFrom(int sender, string? number, string body)
    {
        try
        {
            return number is { Length: <= LongestNumber } && number.StartsWith($"{sender}_", StringComparison.Ordinal) && JsonText.Parse(body) is JsonObject
                && IPrivateMessage.Read(ChatMessageType.UNKNOW, body) is { from: { } writer } message && message.msgId == number && writer.idx == sender;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    // Receiving

    /// <summary>The client asks when it is told to.</summary>
    [Hears]
    void Call(OpenedRoomLine line) => lines.Send(line.Player, Pck.PCHATNotifyMsg, new NotifyPrivateChat());

    /// <summary>What came after the newest one that the client has. When the clock was set meanwhile, the newest is not the one with the latest time.</summary>
    [RoomCommand(Pck.PCHATPullMsg)]
    void Deliver(Connection from, PullPrivateChatReq request)
    {
        var newest = database.Number($"SELECT id FROM private_messages WHERE player = {from.PlayerId} AND time = {request.maxTime}");
        var since = newest > 0 || request.maxTime > clock.Milliseconds + MostInARow ? 0 : request.maxTime;
        var messages = database.Read(
            $"SELECT id, type, body, sender, time FROM private_messages WHERE player = {from.PlayerId} AND time > {since} AND id > {newest} ORDER BY id LIMIT {Portion + 1}",
            row => new PMessage
            {
                seqId = row.GetInt64(0),
                Head = row.GetInt32(1),
                Body = Encoding.UTF8.GetBytes(row.GetString(2)),
                fromId = row.GetInt64(3),
                Time = row.GetInt64(4),
            });
        var answer = new PullPrivateChatRes { More = messages.Count > Portion, Messages = [.. messages.Take(Portion)] };
        from.Send(Pck.PCHATPullMsg, answer);
        if (answer.More)
            from.Send(Pck.PCHATNotifyMsg, new NotifyPrivateChat());
    }
}
