namespace Vorna.LocalServer.Ludo;

/// <summary>How long the client shows things, and how long the table waits for people.</summary>
static class Pace
{
    public static readonly TimeSpan Throw = TimeSpan.FromSeconds(1);
    public static readonly TimeSpan Step = TimeSpan.FromSeconds(0.17);
    public static readonly TimeSpan LeaveYard = TimeSpan.FromSeconds(0.15);
    public static readonly TimeSpan CaptureJump = TimeSpan.FromSeconds(0.35);
    public static readonly TimeSpan SharedCell = TimeSpan.FromSeconds(0.2);
    public static readonly TimeSpan AllPiecesHome = TimeSpan.FromSeconds(1);

    /// <summary>Until points of a race have flown to where they are counted.</summary>
    public static readonly TimeSpan RacePoints = TimeSpan.FromSeconds(1.5);

    public static readonly TimeSpan GoldenDice = TimeSpan.FromSeconds(1.2);
    public static readonly TimeSpan RocketFlight = TimeSpan.FromSeconds(1);
    public static readonly TimeSpan RocketLanding = TimeSpan.FromSeconds(0.6);

    /// <summary>With the longest walk after it.</summary>
    public static readonly TimeSpan Chest = TimeSpan.FromSeconds(2.1);

    public static readonly TimeSpan Portal = TimeSpan.FromSeconds(1.5);
    public static readonly TimeSpan NewRound = TimeSpan.FromSeconds(0.5);
    public static readonly TimeSpan NewStage = TimeSpan.FromSeconds(2.4);
    public static readonly TimeSpan ReadyGo = TimeSpan.FromSeconds(2.6);

    /// <summary>A captured piece is on its way to the yard and cannot be moved before.</summary>
    public static readonly TimeSpan WayToYard = TimeSpan.FromSeconds(1.7);

    /// <summary>A client tells its switches right after the login.</summary>
    public static readonly TimeSpan SwitchesArrive = TimeSpan.FromSeconds(0.5);
    public static readonly TimeSpan PlayersArrive = TimeSpan.FromSeconds(10);
    public static readonly TimeSpan BoardOpens = TimeSpan.FromSeconds(2);

    /// <summary>In place of that, when somebody makes an entrance.</summary>
    public static readonly TimeSpan Entrances = TimeSpan.FromSeconds(3.7);

    /// <summary>What ends earlier was given up, or played by two machines.</summary>
    public static readonly TimeSpan ShortestGame = TimeSpan.FromSeconds(30);

    public static readonly TimeSpan ThrowLimit = TimeSpan.FromSeconds(11);
    public static readonly TimeSpan ChooseLimit = TimeSpan.FromSeconds(21);

    /// <summary>In place of both, for whoever learns the game and keeps nobody waiting.</summary>
    public static readonly TimeSpan FirstSteps = TimeSpan.FromMinutes(2);

    public static readonly TimeSpan ShortestThought = TimeSpan.FromSeconds(0.8);
    public static readonly TimeSpan LongestThought = TimeSpan.FromSeconds(1.6);
    public static readonly TimeSpan AutomaticPlay = TimeSpan.FromSeconds(1);

    /// <summary>Time to come back after a broken connection before the server plays on. A client whose first attempt fails makes the next after 5 s.</summary>
    public static readonly TimeSpan Return = TimeSpan.FromSeconds(8);

    /// <summary>The client offers an undo for 2.7 s; slow networks get more.</summary>
    public static readonly TimeSpan UndoWindow = TimeSpan.FromSeconds(5);
    public static readonly TimeSpan PassWithUndo = TimeSpan.FromSeconds(3);
    public static readonly TimeSpan Pass = TimeSpan.FromSeconds(1);

    /// <summary>Whoever has a choice is never seen to move before he can have looked.</summary>
    const double LeastPatience = 0.3;

    /// <summary>The more players wait, the shorter a computer player thinks; and where there is nothing to choose he hardly thinks at all.</summary>
    public static double Patience(int players, int choices) => choices > 1 ? Math.Max(LeastPatience, 1.0 / ((players - 1) * (players - 1))) : 0.4 / ((players - 1) * (players - 1));

    public static TimeSpan Of(MoveOutcome outcome, bool sharesCell)
    {
        var walk = outcome.Move.IsFlight ? AllPiecesHome
            : outcome.From.IsYard ? LeaveYard
            : outcome.Captured == null ? outcome.Move.Steps * Step
            : (outcome.Move.Steps - 1) * Step + CaptureJump;
        return sharesCell ? walk + SharedCell : walk;
    }
}
