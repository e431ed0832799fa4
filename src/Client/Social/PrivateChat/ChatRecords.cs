using GameHall;

namespace Vorna;

/// <summary>A stored message of a private chat. Its values are texts, as the chat's tables and windows pass them on.</summary>
public sealed class ChatMsgRecord
{
    public string msgId { get; set; } = "";
    public string sessionId { get; set; } = "";
    public string increaseId { get; set; } = "0";
    public string time { get; set; } = "0";
    public string type { get; set; } = "";

    /// <summary>1 until the server has an own message, 0 after that, anything else when it did not arrive.</summary>
    public string status { get; set; } = "";

    public string body { get; set; } = "";
    public string fromPeople { get; set; } = "";
    public string toPeople { get; set; } = "";

    /// <summary>1 when the time stands with it, −1 when it does not.</summary>
    public string showTime { get; set; } = "";

    /// <summary>An invitation that a later one has replaced, or that nobody can follow any more.</summary>
    public string isExpired { get; set; } = "";

    /// <summary>Rises with every message that is stored.</summary>
    public long seqId { get; set; }

    public int emojiId { get; set; }
}

/// <summary>A stored conversation: its last message, and how many are unread.</summary>
public sealed class ChatSessionRecord
{
    public string sessionId { get; set; } = "";
    public string msgId { get; set; } = "";
    public string increaseId { get; set; } = "0";
    public string time { get; set; } = "0";
    public string type { get; set; } = "";
    public string status { get; set; } = "";
    public string body { get; set; } = "";
    public string fromPeople { get; set; } = "";
    public string toPeople { get; set; } = "";
    public string currentUnreadNum { get; set; } = "0";
    public string last { get; set; } = "0";
    public string showTime { get; set; } = "0";
    public string isRead { get; set; } = "0";
    public string isExpired { get; set; } = "0";
    public string seqId { get; set; } = "0";
}

/// <summary>What a conversation opens with.</summary>
/// <param name="CloseAction">Runs when the conversation closes.</param>
public sealed record PrivateChatData(
    ChatSessionRecord record, MessagePlayer from, bool showInfoBtn = true, Action? CloseAction = null, bool needShowPrivateSendGift = true)
{
    /// <summary>The conversation with a player whose card is known.</summary>
    public static PrivateChatData With(PlayerShowInfo player) =>
        new(new ChatSessionRecord { sessionId = ChatMsgManager.MakeSessionId(player.Idx) }, GameData.Inst.ConvertGamePlayerToMessagePlayer(player)!);

    /// <summary>The conversation with anybody who has a card; null for nobody and for the player himself.</summary>
    public static PrivateChatData? With(IPlayerInfo? player) => player == null || player.GetIdx() is var id && (id == 0 || id == PlayerData.Inst.id) ? null
        : GameData.Inst.GetGameFriendById(id) is { } friend ? With(friend)
        : new(new ChatSessionRecord { sessionId = ChatMsgManager.MakeSessionId(id) }, new MessagePlayer
        {
            idx = id,
            name = player.GetName(),
            faceUrl = player.GetHeadUrl(),
            faceId = player.GetFrameId(),
            gifInfo = player.GetGifInfo(),
            level = player.GetLevel(),
            country = player.GetCountry(),
            vipLevel = player.GetVipLevelInt(),
            useSkinProto = player.GetSkinInfo(),
        });
}

/// <summary>What the window of a conversation can be told.</summary>
public static class PrivateChatSessionOP
{
    public static readonly UIMessage CLOSE = new();
    public static readonly UIMessage UPDATE_LIST = new();
    public static readonly UIMessage CLOSEEMOJI = new();
    public static readonly UIMessage OPEN_INFO = new();
}

/// <summary>What friends can be invited to from a conversation.</summary>
public enum InviteGameType
{
    private_ludo = 0,
    vip_ludo = 2,
    team_ludo = 4,
    vip_bingo = 5,
}
