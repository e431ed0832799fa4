using GameHall;

namespace Vorna;

/// <summary>An invitation to a game, as the window shows it.</summary>
public sealed class InviteData(long roomID, PlayerShowInfo? playerInfo, TeamPlayerShowInfo? teamPlayerInfo, GameID gameID, GameType gameType,
    InviteType inviteType, string teamID, Action? confrim, int degree)
{
    /// <summary>A hosted table is found by its own number, or by that of its host.</summary>
    public readonly long roomID = roomID;

    public readonly PlayerShowInfo? playerInfo = playerInfo;
    public readonly TeamPlayerShowInfo? teamPlayerInfo = teamPlayerInfo;
    public readonly GameID gameID = gameID;
    public readonly GameType gameType = gameType;
    public readonly InviteType inviteType = inviteType;
    public readonly string teamID = teamID;

    /// <summary>Runs when the player has accepted.</summary>
    public readonly Action? confrim = confrim;

    public readonly int degree = degree;
    public int gamePay;
    public int undo;
    public int block;

    public static InviteData ToTeam(TeamInviteResponse team) =>
        new(0, null, team.Player, (GameID)team.gameId, team.gameType, (TeamType)team.teamType == TeamType.New ? InviteType.NewTeam : InviteType.TEAM, team.teamCode, null, 0) { gamePay = team.gamePay };

    /// <summary>To a table or a round of bingo that somebody hosts.</summary>
    public static InviteData ToHosted(VipRoomInviteResponse table) =>
        new(table.Roomid, table.Player, null, (GameID)table.gameId, table.gameType, InviteType.VIP, "", null, table.Degree)
        {
            gamePay = table.gamePay,
            undo = table.Undo,
            block = table.Block,
        };
}
