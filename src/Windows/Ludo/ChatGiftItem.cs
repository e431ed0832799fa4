using Vorna.Engine;

namespace Vorna;

/// <summary>Who gave what to whom.</summary>
public sealed class ChatGiftItem : ChatMsgBase
{
    const int LongestName = 16;
    const float NameWidth = 250;

    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly EmojiText.EmojiText m_sendFrom = null!;
    [Bind] readonly EmojiText.EmojiText m_sendTo = null!;
    [Bind] readonly Image m_gift = null!;
    [Bind] readonly Text m_num = null!;

    public override void SetItemData(GameChatMsg itemData, int itemIndex)
    {
        if (SenderOf(itemData)?.ShowInfo is not { } sender || itemData.msgObject is not ChatGift gift)
            return;
        head.Show(sender);
        m_sendFrom.OptimizeName(gift.from, LongestName, true, NameWidth);
        m_sendTo.OptimizeName(gift.to, LongestName, true, NameWidth);
        m_num.Content = $"×{gift.num}";
        m_gift.Sprite = null;
        AssetBundleManager.Inst.LoadAssetBundle<LDGiftBundle>(gift.giftId, m_gift.Node, bundle => m_gift.Sprite = bundle.icon);
    }
}
