/*
 * Pairs a team reply with a match type for TeamMatchOP.SETINFO to carry.
 */
using GameHall;

namespace Vorna;

public sealed class TeamMatchData(TeamResponse reply, TeamMatchType type)
{
    public TeamResponse Reply => reply;
    public TeamMatchType Type => type;
}

public enum TeamMatchType
{
    QUICK = 0,
    TEAM = 1,
}
