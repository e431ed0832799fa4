using ChessGame;

namespace Vorna;

public enum MsgType
{
    Text = 0,
    Emoji = 1,
    Gift = 2,
}

/// <summary>One line of the chat at a table.</summary>
public sealed class GameChatMsg
{
    public MsgType mMsgType;
    public int userId;
    public string userHeadUrl = "";
    public string msg = "";
    public int emojiId;
    public object? msgObject;
    public bool isNoble;
    public string atlasUrl = "";
    public int frameCount;
    public int frameRate;
    public bool IsShowGif;
}

/// <summary>A gift as the chat tells it.</summary>
public sealed class ChatGift
{
    public string from = "";
    public string to = "";
    public int giftId;
    public int num;
}

/// <summary>The last lines of a chat, oldest first.</summary>
public sealed class ChatDataMgr
{
    const int m_maxCount = 100;
    const string EmojiPrefix = "icon_emoji_";

    readonly List<GameChatMsg> m_chatMsgList = [];

    public void AddChatMsg(GameRoomPlayerChatToAllRequestAndResponse res, LDMsgType type) => Add(type, new GameChatMsg
    {
        mMsgType = res.Msg.StartsWith(EmojiPrefix, StringComparison.Ordinal) ? MsgType.Emoji : MsgType.Text,
        msg = res.Msg,
        userId = res.Idx,
        isNoble = res.isNoble,
        emojiId = res.emojiId,
    });

    public void AddGiftMessage(int userId, ChatGift gift, LDMsgType type, bool noble) =>
        Add(type, new GameChatMsg { mMsgType = MsgType.Gift, msgObject = gift, userId = userId, isNoble = noble });

    void Add(LDMsgType type, GameChatMsg line)
    {
        m_chatMsgList.Add(line);
        if (m_chatMsgList.Count > m_maxCount)
            m_chatMsgList.RemoveAt(0);
        EventManager.Inst.OnchatMsgChange.Invoke(type);
    }

    public IReadOnlyList<GameChatMsg> GetChatmsgList() => m_chatMsgList;

    public GameChatMsg? GetMsgDataByIndex(int index) => index >= 0 && index < m_chatMsgList.Count ? m_chatMsgList[index] : null;

    public void Release() => m_chatMsgList.Clear();
}

public static class LudoDefine
{
    /// <summary>The quick phrases; each is the id of its own text.</summary>
    public static string[] chatWords => ReadyPhrases.All;
}
