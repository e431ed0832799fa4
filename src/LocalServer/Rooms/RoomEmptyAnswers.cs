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
        "backpack_new",
        "first_enter_ts",
    }.Select(name => $"/room/{name}").ToFrozenSet();
}
