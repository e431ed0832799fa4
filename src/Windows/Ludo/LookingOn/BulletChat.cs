using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>What those who look on write and give flies over the board, each line in a lane where it catches up with nobody.</summary>
public sealed class BulletChat : Component
{
    const float BULLET_INTERVAL = 0.2f;
    const string EmojiPrefix = "icon_emoji_";

    /// <summary>By <see cref="MsgType"/>.</summary>
    [Bind] readonly Node[] m_chat = [];
    [Bind] readonly Node m_content = null!;
    [Bind] readonly int m_chatBetween = 10;
    [Bind] readonly int m_chatHeight = 84;

    readonly Dictionary<MsgType, Stack<BulletMsgBase>> m_chatPool = [];
    readonly List<BulletChatChannel> m_chatChannels = [];
    readonly Queue<GameChatMsg> m_bulletQueue = [];
    double lastMsgTime = double.MinValue;

    public int Flying => m_chatChannels.Sum(static channel => channel.chats.Count);

    protected override void OnEnabled() => Release();

    protected override void OnDestroyed() => m_bulletQueue.Clear();

    // What comes

    public void AddMessage(GameRoomPlayerChatToAllRequestAndResponse res) => Add(new GameChatMsg
    {
        mMsgType = res.Msg.StartsWith(EmojiPrefix, StringComparison.Ordinal) ? MsgType.Emoji : MsgType.Text,
        msg = res.Msg,
        userId = res.Idx,
        isNoble = res.isNoble,
        emojiId = res.emojiId,
    });

    public void AddMessage(ChatGift gift, int senderId, bool noble) =>
        Add(new GameChatMsg { mMsgType = MsgType.Gift, msgObject = gift, userId = senderId, isNoble = noble });

    void Add(GameChatMsg line)
    {
        if (!Node.ActiveInHierarchy)
            return;
        m_bulletQueue.Enqueue(line);
        EventManager.Inst.OnBulletChat.Invoke();
        Release();
    }

    /// <summary>Many at once start one after another; none is dropped.</summary>
    void Release()
    {
        if (m_bulletQueue.Count == 0 || !Node.ActiveInHierarchy)
            return;
        CancelScheduled(nameof(Release));
        var pause = lastMsgTime + BULLET_INTERVAL - Clock.RealTime;
        if (pause <= 0)
        {
            lastMsgTime = Clock.RealTime;
            Show(m_bulletQueue.Dequeue());
            pause = BULLET_INTERVAL;
        }
        if (m_bulletQueue.Count > 0)
            After((float)pause, Release);
    }

    void Show(GameChatMsg line)
    {
        var bullet = m_chatPool.GetValueOrDefault(line.mMsgType) is { Count: > 0 } pool
            ? pool.Pop()
            : SceneNodeAgent.Instantiate<BulletMsgBase>(m_content, m_chat[(int)line.mMsgType])!;
        bullet.Node.SetActive(true);
        bullet.RefreshMsg(line, line.userId == PlayerData.Inst.id, Node.Size.X, Recycle);
        if (m_chatChannels.Count == 0)
            OpenChannels();
        var channel = BulletLanes.Best(m_chatChannels, bullet, Node.Size.X);
        channel.chats.Add(bullet);
        bullet.RefreshPos(new Vector2(Node.Size.X / 2, channel.ChannelPos));
    }

    /// <summary>There is always one, however low the layer is.</summary>
    void OpenChannels()
    {
        var step = m_chatBetween + m_chatHeight;
        var top = MathF.Floor(Node.Size.Y / 2) - m_chatHeight / 2;
        for (var i = 0; i < Math.Max(1, (int)(Node.Size.Y / step)); i++)
            m_chatChannels.Add(new BulletChatChannel(i, top - i * step));
    }

    // What has flown

    void Recycle(BulletMsgBase bullet)
    {
        bullet.ResetMsg();
        bullet.Node.SetActive(false);
        if (!m_chatPool.TryGetValue(bullet.chatType, out var pool))
            m_chatPool[bullet.chatType] = pool = [];
        pool.Push(bullet);
        m_chatChannels.Find(channel => channel.chats.Contains(bullet))?.chats.Remove(bullet);
    }

    public void RecycleAll()
    {
        foreach (var bullet in m_chatChannels.SelectMany(static channel => channel.chats).ToArray())
            Recycle(bullet);
    }
}
