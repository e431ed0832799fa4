using System.Collections.Frozen;

namespace Vorna.LocalServer;

/// <summary>
/// What the rooms' web service is asked about features that these rooms don't have, answered with nothing. Only questions belong here; whoever wants to
/// buy, change or take something is refused.
/// </summary>
static class RoomEmptyAnswers
{
    public static readonly FrozenSet<string> Paths = new[]
    {
        "activity_icon", "auction", "auction_detail", "auction_my_record",
        "backpack_new",
        "community_mg_info",
        "community_points_record", "community_stats", "crowd_gift", "crowd_gift_detail",
        "events_big_gift", "first_enter_ts", "game_live_conf", "game_ticket",
        "get_game_live",
        "lighting_game_detail", "live_getgift_detail", "live_getgift_roomlist", "lottery_config", "lottery_daily", "lottery_dividend",
        "lottery_main_page", "lottery_progressive", "lottery_weekly", "m_g_member_ranking", "m_g_noticed_level_up",
        "member_group_info", "mg_personal_task", "mg_room_event_detail", "mg_room_events", "mg_room_task", "my_community",
    }.Select(name => $"/room/{name}").ToFrozenSet();
}
