namespace Vorna;

public enum TeamReadyOP
{
    UPDATE_TEAM_MEMBERS = 0,
    START_TEAM_MATCH = 2,
    CANCEL_TEAM = 3,
    RESET = 5,
}

public enum TeamMatchOP
{
    SETINFO = 1,
    PLAYER_MATCHED = 3,
    LEAVETEAM = 4,
}
