/*
 * Names of milestones as constants, so that callers share one spelling. The compiler copies a
 * constant into the code that uses it, so after a change of value each assembly that refers to it
 * has to be built again.
 */
namespace Vorna;

/// <summary>Milestones that the growth statistics count.</summary>
public static class GGEvents
{
    public const string GG_COMPLETE_REGISTRATION = "gg_complete_registration";
    public const string GAME_TUTORIAL_COMPLETED = "gg_game_tutorial_completed";
    public const string BINGO_FIRST_COMPLETED = "gg_bingo_first_completed";
    public const string BINGO_2ND_COMPLETED = "gg_bingo_completed_2nd_day";
    public const string PELMAR_FIRST_COMPLETED = "gg_pelmar_first_completed";
    public const string PELMAR_2ND_COMPLETED = "gg_pelmar_completed_2nd_day";
    public const string ROOM_GIFTS = "gg_room_gifts";
    public const string ROOM_GIFTS_2ND = "gg_room_gifts_2nd_day";
    public const string ORDER_SUCCESS = "gg_order_success";
    public const string GG_PURCHASE = "gg_purchase";
    public const string PAY_CANCEL = "gg_pay_cancel";
    public const string PAY_SMALL_AMOUNT = "gg_pay_small_amount";
    public const string PAY_LARGE_AMOUNT = "pay_large_amount";
    public const string ADD_FRIENDS = "gg_add_friends";
    public const string OPEN_2ND_DAY = "gg_open_2nd_day";
    public const string OPEN_3ND_DAY = "gg_open_3nd_day";
    public const string OPEN_7ND_DAY = "gg_open_7nd_day";
    /// <summary>
    /// The value says bairen where the constant says GAMBLING, and the next has laba for
    /// SLOTMACHINE; whoever looks for these events in the statistics needs the value, not the
    /// constant's name.
    /// </summary>
    public const string GAMBLING_FIRST_COMPLETED = "gg_bairen_first_completed";
    public const string SLOTMACHINE_FIRST_COMPLETED = "gg_laba_first_completed";
}
