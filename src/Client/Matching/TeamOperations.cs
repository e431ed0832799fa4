/*
 * Holds one static message object per team event, shared by whoever names its field; the type
 * argument sets the payload, and some messages are declared without one.
 */
using GameHall;

namespace Vorna;

public static class TeamReadyOP
{
    public static readonly UIMessage<TeamResponse> UPDATE_TEAM_MEMBERS = new();
    public static readonly UIMessage START_TEAM_MATCH = new();
    public static readonly UIMessage CANCEL_TEAM = new();
    public static readonly UIMessage RESET = new();
}

public static class TeamMatchOP
{
    public static readonly UIMessage<TeamMatchData> SETINFO = new();
    public static readonly UIMessage<TeamStartResponse> PLAYER_MATCHED = new();
    public static readonly UIMessage<TeamResponse> LEAVETEAM = new();
}
