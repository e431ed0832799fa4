using Vorna.Engine;

namespace Vorna;

/// <summary>Who gave what to whom.</summary>
public sealed class ChatGiftItem : ChatMsgBase
{
    const int LongestName = 16;
    const float NameWidth = 250;

    /// <summary>Behind gifts of others, and behind those of VIPs.</summary>
    [Bind] readonly string other = "", noble = "";

    [Bind] readonly Image m_msgBgImage = null!;
    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText m_sendFrom = null!;
    [Bind] readonly EmojiText.EmojiText m_sendTo = null!;
    [Bind] readonly Image m_gift = null!;
    [Bind] readonly Text m_num = null!;

    public override void SetItemData(GameChatMsg itemData, int itemIndex)
    {
        if (SenderOf(itemData)?.ShowInfo is not { } sender || itemData.msgObject is not ChatGift gift)
            return;
        m_msgBgImage.Fill = itemData.isNoble ? noble : other;
        head.Show(sender);
        m_sendFrom.OptimizeName(gift.from, LongestName, true, NameWidth);
        m_sendTo.OptimizeName(gift.to, LongestName, true, NameWidth);
        m_num.Content = $"×{gift.num}";
        m_gift.Sprite = null;
        AssetBundleManager.Inst.LoadAssetBundle<LDGiftBundle>(gift.giftId, m_gift, bundle => m_gift.Sprite = bundle.icon);
    }
}
