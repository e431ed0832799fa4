using GameHall;

namespace Vorna.LocalServer.Bingo;

/// <summary>How many rounds of bingo somebody has played, in how many he has won a place, and what they have brought beside coins.</summary>
[Service]
public sealed class BingoRecords(Database database, Purse purse, Accounts accounts, Claims claims, LateBookings late, WaitingGains waiting)
{
    /// <summary>What the last server still owed.</summary>
    [Hears]
    void BookWaiting(ServerBegins happening)
    {
        foreach (var gain in waiting.All.ToArray())
            late.Book(() => Book(gain));
    }

    [SchemaStep(34, "rounds of bingo")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE bingo_records (player INTEGER PRIMARY KEY, rounds INTEGER NOT NULL, wins INTEGER NOT NULL)
        """);

    public GameWinRate Of(int player) => database.ReadOne($"SELECT rounds, wins FROM bingo_records WHERE player = {player}",
        static row => new GameWinRate { gameId = RunningGames.Bingo, totalNum = row.GetInt32(0), winNum = row.GetInt32(1) }) ?? new() { gameId = RunningGames.Bingo };

    /// <summary>Whoever plays much at the board plays some bingo too.</summary>
    public static GameWinRate OfComputer(Ludo.TablePlayer player) => new() { gameId = RunningGames.Bingo, totalNum = player.Games / 3, winNum = player.Wins / 3 };

    /// <summary>A round is over for somebody. While the disk is full it waits, also for the next server.</summary>
    public void Add(BingoGain gain) => late.Book(() => Book(gain), () => waiting.Add(gain));

    void Book(BingoGain gain)
    {
        database.Afterwards(() => waiting.Remove(other => other == gain));
        // A server can die when this is booked and still stands among what waits.
        if (waiting.All.Contains(gain) && claims.Add(gain.Player, $"bingo {gain.Room}") > 1)
            return;
        _ = purse.Give(gain.Player, $"bingo {gain.Room} diamonds", Reason.Bingo, Amount.Diamonds(gain.Diamonds));
        accounts.AddExperience(gain.Player, gain.Experience);
        if (gain.Counts)
            database.Execute($"""
                INSERT INTO bingo_records VALUES ({gain.Player}, 1, {(gain.HasWon ? 1 : 0)})
                ON CONFLICT (player) DO UPDATE SET rounds = rounds + 1, wins = wins + {(gain.HasWon ? 1 : 0)}
                """);
    }
}
