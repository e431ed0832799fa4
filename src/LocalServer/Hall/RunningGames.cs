using GameHall;

namespace Vorna.LocalServer;

/// <summary>A player has got a seat in a game.</summary>
public sealed record BeganGame(int Player);

/// <summary>A player's game is over for him.</summary>
public sealed record LeftGame(int Player);

/// <summary>From the hall a player says that he won't come back to his game, or he wants to when it is over.</summary>
public sealed record GaveUpGame(int Player, long Room);

/// <summary>Who sits in a game that goes on, and his way back to it. Games write it down here, everybody else only asks.</summary>
[Service]
public sealed class RunningGames(OnlinePlayers online, Happenings happenings)
{
    public const int BoardGame = (int)GameID.LUDO;
    public const int Bingo = (int)GameID.BINGO;

    readonly Dictionary<int, MatchInfo> games = [];

    public bool IsPlaying(int player) => games.ContainsKey(player);

    /// <summary>Whether somebody who is there plays; his game would end with the server.</summary>
    public bool IsAnybodyPlaying => games.Keys.Any(online.Has);

    /// <summary>Whether anybody but those is in the hall and in no game: he may be about to come, and is worth waiting for.</summary>
    public bool CanAnybodyJoin(params IEnumerable<int> those) => online.Ids.Except(those).Any(player => !IsPlaying(player));

    /// <summary>What a player's client needs to reach his game.</summary>
    public MatchInfo? Find(int player) => games.GetValueOrDefault(player);

    /// <summary>The same, if it is the board game.</summary>
    public MatchInfo? FindBoardGame(int player) => Find(player) is { gameId: BoardGame } game ? game : null;

    /// <summary>The same, if it is a round of bingo.</summary>
    public BingoMatchInfo? FindBingo(int player) => Find(player) is { gameId: Bingo } game
        ? new() { Roomid = game.Roomid, Token = game.Token, gameId = Bingo, gamePay = game.gamePay } : null;

    /// <summary>Calls a player to the game in which he has just got a seat.</summary>
    public MatchGameStartResponse CallTo(int player)
    {
        var game = games[player];
        return new MatchGameStartResponse
        {
            Idx = player,
            Roomid = game.Roomid,
            Token = game.Token,
            gameId = game.gameId,
            Host = game.Host,
            hostExtra = game.Host,
            Port = game.Port,
            isPrivate = game.isPrivate,
        };
    }

    public void Begin(int player, MatchInfo game)
    {
        games[player] = game;
        happenings.Tell(new BeganGame(player));
    }

    /// <summary>His game is over, or he has given up his seat.</summary>
    public void End(int player, long room)
    {
        if (Find(player)?.Roomid != room)
            return;
        games.Remove(player);
        happenings.Tell(new LeftGame(player));
    }
}
