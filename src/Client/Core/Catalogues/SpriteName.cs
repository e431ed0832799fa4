/*
 * Holds the names by which pictures are looked up, so a value has to match its sprite exactly,
 * case included. Some values are complete names, some are patterns for string.Format and one is a
 * prefix. Similar constants can name different sprites: Coin, Coin1 and coin0 give "coin", "coin1"
 * and "coin0".
 */
namespace Vorna;

/// <summary>Names of pictures in the atlases.</summary>
public static class SpriteName
{
    public const string coin0 = "coin0";
    public const string diamond0 = "diamond0";
    public const string Coin1 = "coin1";
    public const string ExpPotion = "ExpPotion";
    public const string Exp = "exp";
    public const string Coin = "coin";
    public const string Diamond = "diamond";
    public const string CoinIcon = "icn_common_gold";
    public const string DiamondIcon = "icn_common_diamond";
    public const string icon_coin = "icon_coin";
    public const string icn_level = "icn_leve";
    public const string icon_vip1 = "icon_vip1";
    public const string icon_vip2 = "icon_vip2";
    public const string icon_vip3 = "icon_vip3";
    /// <summary>
    /// The sprite's name is just the number; the constant has a prefix because a C# identifier
    /// cannot start with a digit.
    /// </summary>
    public const string icon_300 = "300";
    public const string icon_600 = "600";
    public const string icon_1000 = "1000";
    public const string icon_diamond = "icon_diamond";
    public const string day7 = "day7";
    /// <summary>
    /// The value has no digit, although the constant's name ends in one.
    /// </summary>
    public const string Mail_Coin1 = "Mail_Coin";
    public const string Mail_Diamond0 = "Mail_Dia";
    public const string Mail_EXPPotion = "Mail_EXPPotion";
    public const string Mail_VIP1 = "Mail_VIP1";
    public const string Mail_VIP2 = "Mail_VIP2";
    public const string Mail_VIP3 = "Mail_VIP3";
    public const string Chest_0 = "daily_box_0";
    public const string Chest_1 = "daily_box_1";
    public const string Chest_2 = "daily_box_2";
    public const string MailTime = "icn_mail_time";
    public const string MailTime1 = "icn_mail_time1";
    public const string mail_1 = "mail_1";
    public const string mail_2 = "mail_2";
    public const string Mail_EXP = "Mail_EXP";
    public const string RewardGoodsQuality = "bg_reward_goods";
    /// <summary>
    /// A pattern: 3 gives "bubble_3". Used unformatted, it would ask for a sprite with braces in
    /// its name.
    /// </summary>
    public const string OpsBubble = "bubble_{0}";
    public const string OpsBubbleFix = "bubble_fix_{0}";
    public const string OpsLabel = "label_{0}";
    public const string ChessTipBubble = "bubble_small_{0}";
    public const string ChessTipBubbleFix = "bubble_small_fix_{0}";
    /// <summary>
    /// Takes two values, in this order: 1 and 2 give "step_tip_1_2".
    /// </summary>
    public const string ChessTipStyle = "step_tip_{0}_{1}";
    public const string ChessSpTipStyle = "step_sp_tip_{0}_{1}";
    public const string VIPRoomTicket = "Mail_VIPRoomTicket";
    /// <summary>
    /// A prefix, not a pattern: the rest of the name is appended, and string.Format would leave it
    /// unchanged.
    /// </summary>
    public const string ThemeDataPre = "bg_currency_";
    public const string icon_GiftGrade = "GiftGrade_{0}";
}
