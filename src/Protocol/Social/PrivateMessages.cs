using System.Collections.Frozen;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Vorna;

/// <summary>A private message as it travels and is kept: who writes to whom, and under which number.</summary>
public class IPrivateMessage
{
    static readonly JsonSerializerOptions format = new(JsonText.Options) { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    static readonly FrozenDictionary<ChatMessageType, Type> bodies = new Dictionary<ChatMessageType, Type>
    {
        [ChatMessageType.TEXT] = typeof(ChatMessageRecord_Text),
        [ChatMessageType.GAMEINVITE] = typeof(ChatMessageRecord_Invite),
        [ChatMessageType.BINGO_VIP] = typeof(ChatMessageRecord_Invite),
        [ChatMessageType.MAGIC_INVITE] = typeof(ChatMessageRecord_Invite),
        [ChatMessageType.IMAGE] = typeof(ChatMessageRecord_Emoji),
        [ChatMessageType.SYSTEM] = typeof(ChatMessageSysRecord),
        [ChatMessageType.TEAM] = typeof(ChatMessageRecord_Team),
        [ChatMessageType.TEAM_MAGIC] = typeof(ChatMessageRecord_Team),
        [ChatMessageType.SHARE] = typeof(ChatMessageRecord_Share),
        [ChatMessageType.WELFARE] = typeof(ChatMessageRecord_Welfare),
        [ChatMessageType.TRAVEL_INVITE] = typeof(ChatMessageRecord_TravelInvite),
        [ChatMessageType.SYSTEM_TEXT] = typeof(ChatMessageRecord_SystemText),
        [ChatMessageType.SEND_GIFT] = typeof(ChatMessageRecord_PrivateSendGift),
        [ChatMessageType.RELATION_WILL_DOWN_GRADE] = typeof(ChatMessageRecord_RelationWillDownGrade),
        [ChatMessageType.RELATION_FREE_GIFT] = typeof(ChatMessageRecord_RelationFreeGift),
        [ChatMessageType.WATCH_RECEIVE_GIFT] = typeof(ChatMessageRecord_ReceiveGift),
    }.ToFrozenDictionary();

    public string? msgId;
    public MessagePlayer? from;
    public MessagePlayer? to;

    /// <summary>Nothing where a message says no more than its kind.</summary>
    public virtual MessageContent? GetContent() => null;

    /// <summary>Null for a kind that has no body.</summary>
    public static IPrivateMessage? Make(ChatMessageType type, MessageContent? content)
    {
        if (!bodies.TryGetValue(type, out var body))
            return null;
        var message = (IPrivateMessage)Activator.CreateInstance(body)!;
        message.SetContent(content);
        return message;
    }

    /// <summary>Messages are written by other people's clients. One of an unknown kind still tells its sender; null when it can't be read at all.</summary>
    public static IPrivateMessage? Read(ChatMessageType type, string? json)
    {
        try
        {
            return JsonSerializer.Deserialize(json ?? "", bodies.GetValueOrDefault(type, typeof(IPrivateMessage)), format) as IPrivateMessage;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public string Write() => JsonSerializer.Serialize(this, GetType(), format);

    protected virtual void SetContent(MessageContent? value)
    {
    }
}

public abstract class ChatMessageRecord<T> : IPrivateMessage where T : MessageContent
{
    public T? content;

    public override MessageContent? GetContent() => content;

    protected override void SetContent(MessageContent? value) => content = value as T;
}

public sealed class ChatMessageRecord_Text : ChatMessageRecord<MessageContent_Text>
{
    public long seqId;
}

public sealed class ChatMessageRecord_Emoji : ChatMessageRecord<MessageContent_Emoji>
{
    public long seqId;
}

public sealed class ChatMessageRecord_Invite : ChatMessageRecord<MessageContent_Invite>
{
    public long seqId;
}

public sealed class ChatMessageRecord_Team : ChatMessageRecord<MessageContent_Team>
{
    public long seqId;
}

public sealed class ChatMessageRecord_Welfare : ChatMessageRecord<MessageContent_Welfare>
{
    public long seqId;
}

public sealed class ChatMessageRecord_Share : ChatMessageRecord<MessageContent_Share>;

public sealed class ChatMessageRecord_SystemText : ChatMessageRecord<MessageContent_Text>;

public sealed class ChatMessageRecord_PrivateSendGift : ChatMessageRecord<MessageContent_PrivateSendGift>;

public sealed class ChatMessageRecord_RelationWillDownGrade : ChatMessageRecord<MessageContent_RelationWillDownGrade>;

public sealed class ChatMessageRecord_RelationFreeGift : ChatMessageRecord<MessageContent_RelationFreeGift>;

public sealed class ChatMessageRecord_TravelInvite : IPrivateMessage;

public sealed class ChatMessageRecord_ReceiveGift : IPrivateMessage
{
    public MessageContent_ReceiveGift? body;

    public override MessageContent? GetContent() => body;

    protected override void SetContent(MessageContent? value) => body = value as MessageContent_ReceiveGift;
}

public sealed class ChatMessageSysRecord : ChatMessageRecord<MessageSysContent>
{
    /// <summary>The language in which the player reads it.</summary>
    public int lang;
}
