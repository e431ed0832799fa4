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
        "activity_icon",
        "backpack_new",
        "first_enter_ts", "game_live_conf", "game_ticket",
        "get_game_live",
        "live_getgift_detail", "live_getgift_roomlist", "lottery_config", "lottery_daily", "lottery_dividend",
        "lottery_main_page", "lottery_progressive", "lottery_weekly",
    }.Select(name => $"/room/{name}").ToFrozenSet();
}
