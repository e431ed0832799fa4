using Web;

namespace Vorna;

/// <summary>What a private message says.</summary>
public abstract class MessageContent;

public sealed class MessageContent_Text : MessageContent
{
    /// <summary>With this begins the conversation of two new friends: the key of a text, so that each reads it in his language.</summary>
    public const string Greeting = "let_chat";

    public string? msg;
}

public sealed class MessageContent_Emoji : MessageContent
{
    public string? img;

    /// <summary>0 for an emoji that comes with the game.</summary>
    public int emojiId;
}

/// <summary>The way to a table.</summary>
public class MessageContent_Invite : MessageContent
{
    /// <summary>1 for a private table, 4 for a VIP table, 5 for a team.</summary>
    public int isPrivate;

    public long roomId;
    public long gamePay;
    public int gameType;
    public long gameId;
    public int playerNum;
    public int group;
    public string? roomKey;
}

public sealed class MessageContent_Team : MessageContent
{
    public int isPrivate;
    public long roomId;
    public long gamePay;
    public int gameType;
    public long gameId;
    public int playerNum;
    public int group;
    public string? teamCode;
    public int teamType;
}

public sealed class MessageContent_Share : MessageContent
{
    public long roomId;

    /// <summary>The number under which people know the room.</summary>
    public long roomShowID;

    public string? roomName;
    public string? roomIconUrl;
}

public sealed class MessageContent_Welfare : MessageContent
{
    public long m_welfarepay;
    public string? m_welfareimg;
    public string? m_belssingwords;
    public int m_welfareid;
}

public sealed class MessageContent_PrivateSendGift : MessageContent
{
    public long gift_id;
    public string? gift_image;
    public int num;
}

public sealed class MessageContent_RelationWillDownGrade : MessageContent
{
    /// <summary>To which level it falls.</summary>
    public int downLv;

    public long endTimeSpan;
    public bool isSend;
}

public sealed class MessageContent_RelationFreeGift : MessageContent
{
    public int giftId;
}

public sealed class MessageContent_ReceiveGift : MessageContent
{
    public long game_id;
    public int room_num;
    public int income;
    public List<LiveGiftSenderRoomView> Lists = [];
}

/// <summary>News for everybody, in each language.</summary>
public sealed class MessageSysContent : MessageContent
{
    public List<MessageSysData> data = [];
    public int msgType = 3;
    public string? link = "";
    public int linkType;
    public int linkRoom;
}

public sealed class MessageSysData
{
    public int lang;
    public string? msg = "";
    public string? title = "";
    public string? img = "";
}
