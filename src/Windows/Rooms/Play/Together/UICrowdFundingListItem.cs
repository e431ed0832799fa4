using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Somebody who has put so many gifts towards one that is given together, and when.</summary>
public sealed class UICrowdFundingListItem : Component
{
    /// <summary>No time in seconds is so large: it counts milliseconds.</summary>
    const long Milliseconds = 100_000_000_000;

    [Bind] readonly HeadInfo imgHead = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind] readonly Text txtDate = null!;
    [Bind] readonly Text txtNum = null!;

    public void Load(CrowdGiftSender sender)
    {
        imgHead.Show((int)sender.UserId, sender.Avatar, sender.SkinId);
        txtName.OptimizeName(sender.Nickname ?? "", 20, maxWidth: 460);
        txtDate.Content = TimeHelper.OwnDateTime(sender.Timestamp < Milliseconds ? sender.Timestamp : sender.Timestamp / 1000, "HH:mm");
        txtNum.Content = $"×{sender.Num:N0}";
    }
}
