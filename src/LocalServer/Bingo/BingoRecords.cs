using GameHall;

namespace Vorna.LocalServer.Bingo;

/// <summary>How many rounds of bingo somebody has played, and in how many he has won a place.</summary>
[Service]
public sealed class BingoRecords(Database database)
{
    [SchemaStep(34, "rounds of bingo")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE bingo_records (player INTEGER PRIMARY KEY, rounds INTEGER NOT NULL, wins INTEGER NOT NULL)
        """);

    public GameWinRate Of(int player) => database.ReadOne($"SELECT rounds, wins FROM bingo_records WHERE player = {player}",
        static row => new GameWinRate { gameId = RunningGames.Bingo, totalNum = row.GetInt32(0), winNum = row.GetInt32(1) }) ?? new() { gameId = RunningGames.Bingo };

    /// <summary>Whoever plays much at the board plays some bingo too.</summary>
    public static GameWinRate OfComputer(Ludo.TablePlayer player) => new() { gameId = RunningGames.Bingo, totalNum = player.Games / 3, winNum = player.Wins / 3 };

    public void Count(int player, bool hasWon) => database.Execute($"""
        INSERT INTO bingo_records VALUES ({player}, 1, {(hasWon ? 1 : 0)})
        ON CONFLICT (player) DO UPDATE SET rounds = rounds + 1, wins = wins + {(hasWon ? 1 : 0)}
        """);
}
