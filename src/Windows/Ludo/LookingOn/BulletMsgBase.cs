using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A line that flies over the board, with its first word ahead: from right to left, in Arabic from left to right.</summary>
public abstract class BulletMsgBase : Component
{
    const float Tick = 0.02f;

    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly float m_moveTime = 5;

    /// <summary>Behind lines of others, own ones, those of VIPs, and own ones of VIPs.</summary>
    [Bind] readonly string other = "", own = "", noble = "", ownNoble = "";

    float m_msgWidth, m_leftEnd, m_moveSpeed;
    Action<BulletMsgBase>? m_action;

    public abstract MsgType chatType { get; }

    protected abstract void Fill(GameChatMsg msg);

    public void RefreshMsg(GameChatMsg msg, bool mine, float screen, Action<BulletMsgBase> atEnd)
    {
        m_action = atEnd;
        GetComponent<Image>()!.Fill = mine ? msg.isNoble ? ownNoble : own : msg.isNoble ? noble : other;
        head.Show(LDGameManager.Inst.PlayerHistorys.GetValueOrDefault(msg.userId)?.ShowInfo);
        Fill(msg);
        LayoutRebuilder.Now(Node);
        m_msgWidth = Node.Size.X;
        m_moveSpeed = MathF.Round((screen + m_msgWidth) / m_moveTime * Tick, 2);
        m_leftEnd = -screen / 2 - m_msgWidth;
    }

    public void RefreshPos(Vector2 start)
    {
        Node.AnchoredPosition = start;
        Node.MoveTo(start with { X = m_leftEnd }, m_moveTime).With(Eases.Linear).Then(() => m_action?.Invoke(this));
    }

    public void ResetMsg()
    {
        Node.KillTweens();
        m_action = null;
    }

    /// <summary>In a fiftieth of a second.</summary>
    public float GetSpeed() => m_moveSpeed;

    public float GetEnd() => Node.AnchoredPosition.X + m_msgWidth;
}

/// <summary>What somebody wrote.</summary>
public sealed class BulletChatMsg : BulletMsgBase
{
    [Bind] readonly EmojiText.EmojiText m_text = null!;

    public override MsgType chatType => MsgType.Text;

    protected override void Fill(GameChatMsg msg) =>
        m_text.Content = LudoDefine.chatWords.Contains(msg.msg) ? LocalizationManager.GetLocalizationData(msg.msg) : msg.msg.ReplaceLineEndings("");
}

/// <summary>A face that somebody sent.</summary>
public sealed class BulletChatFace : BulletMsgBase
{
    [Bind("picture")] readonly VornaEmojiSpine face = null!;

    public override MsgType chatType => MsgType.Emoji;

    protected override void Fill(GameChatMsg msg) => face.PlayEmoji(msg.emojiId, msg.msg);
}

/// <summary>Who has thrown what at whom.</summary>
public sealed class BulletChatGift : BulletMsgBase
{
    const int LongestName = 16;
    const float NameWidth = 350;

    [Bind] readonly EmojiText.EmojiText m_from = null!;
    [Bind] readonly EmojiText.EmojiText m_to = null!;
    [Bind] readonly Image m_gift = null!;
    [Bind] readonly Text m_num = null!;

    public override MsgType chatType => MsgType.Gift;

    protected override void Fill(GameChatMsg msg)
    {
        if (msg.msgObject is not ChatGift gift)
            return;
        m_from.OptimizeName(gift.from, LongestName, true, NameWidth);
        m_to.OptimizeName(gift.to, LongestName, true, NameWidth);
        m_num.Content = $"×{gift.num}";
        m_gift.Sprite = null;
        AssetBundleManager.Inst.LoadAssetBundle<LDGiftBundle>(gift.giftId, m_gift, bundle => m_gift.Sprite = bundle.icon);
    }
}
