using System.Collections.Frozen;
using GameHall;

namespace Vorna;

/// <summary>
/// What one side says and the other does not take yet, by the feature that will. Everything else without a taker is an error in the log. Whoever
/// builds one of these features takes its lines out; tests fail for lines that are not needed any more.
/// </summary>
public static class KnownGaps
{
    /// <summary>Commands of the client without a handler on the server.</summary>
    public static readonly FrozenSet<Enum> Questions = new Enum[][]
    {
        /* ranks */ [Command.SegRank, Command.SegJoin, Command.SegSettleList, Command.PropSettleList, Command.GlobalSettleList],
        /* subscriptions */ [Command.SubscribeSkin, Command.UpdateSubscribeSkin],
        /* VIP rooms */ [Command.VipRoom, MessageTypeV2.ViproomExperienceCoupon],
        /* tasks */ [Command.DailyTask],
        /* people played with */ [Command.PlayerRecent],
        /* gifts and emojis at the table */ [Command.PropCost, MessageTypeV2.AccountEmojiList],
        /* events at the table */ [MessageTypeV2.ActivityPropConfigCmd, ChessGame.Command.FlushActProp],
        /* talk at the table */ [ChessGame.Command.GetAgoraToken, ChessGame.Command.GetTrtcToken, ChessGame.Command.MicOffSelf],
        /* lessons, and hints that show once */ [MessageTypeV2.CanNoviceGuideConcatenationCmd, MessageTypeV2.AccountPlayAnimation],
        /* bingo */ [MessageTypeV2.BingoMatchRegameReq],
    }.SelectMany(feature => feature).ToFrozenSet();

    /// <summary>Requests of the client without an endpoint on the server, of both web services.</summary>
    public static readonly FrozenSet<string> Requests = new string[][]
    {
        /* recruiting */ ["/VornaGame/RecruitNew/RecruitNewLinkAccount"],
        /* rooms: things to buy and to wear */ [
            "/room/upgrade", "/room/knight_subscribe", "/room/service_auto_pay", "/room/background_buy", "/room/background_use", "/room/goods_use",
            "/room/car_use", "/room/badge_use", "/room/micwave_use", "/room/frame_use"],
        /* rooms: gifts */ ["/room/pchat_send_gift", "/room/live_send_gift", "/room/gift_add_friend", "/room/gift_carousel_confirm"],
        /* rooms: clubs and tasks */ ["/room/mg_room_task_award", "/room/mg_name_update", "/room/community_points", "/room/guide_enter_room"],
        /* rooms: games and live games */ [
            "/room/game_live_cmd", "/room/game_live_setting", "/room/search_game_live", "/room/update_truth_dare_setting", "/room/auction_call",
            "/room/lottery_take_award"],
        /* rooms: managing and reports */ [
            "/room/clear_member_list", "/room/black_list_edit", "/room/black_list_add", "/room/deck_label_edit", "/room/setting_all_live",
            "/room/waterfall_private", "/room/s3_upload_info", "/search/up_stream_img", "/search/up_action", "/search/report"],
        /* messages that win players back */ ["/VornaGame/Activity/UserLostPushModel", "/VornaGame/Activity/UserLostCommit"],
    }.SelectMany(feature => feature).ToFrozenSet();

    /// <summary>Messages of the server without a handler in the client.</summary>
    public static readonly FrozenSet<string> Answers = new string[][]
    {
        /* friends */ [nameof(Command.FriendList), nameof(Command.FriendAddmsgList)],
    }.SelectMany(feature => feature).ToFrozenSet();
}
