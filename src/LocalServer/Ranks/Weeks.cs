namespace Vorna.LocalServer;

/// <summary>
/// A week of the game is over. Whoever ranks players settles it now: <c>[Hears] void Settle(WeekEnded ended)</c>. Weeks that end while the server is off
/// are told at its next start, the oldest first, and each once.
/// </summary>
sealed record WeekEnded(int Week);

/// <summary>The machine's clock was ahead and has been put right: this week had ended, and goes on.</summary>
sealed record WeekGoesOn(int Week);

/// <summary>Which week it is. They are numbered, and begin on Mondays.</summary>
[Service]
public sealed class Weeks
{
    public const int Days = 7;

    /// <summary>So many are told of a long time in which nobody was here; with a clock that was years behind there would be more than a thousand.</summary>
    const int MostMadeUp = 8;

    readonly Database database;
    readonly ServerClock clock;
    readonly Happenings happenings;

    public Weeks(Database database, ServerClock clock, Happenings happenings)
    {
        (this.database, this.clock, this.happenings) = (database, clock, happenings);
        Now = (int)database.Number($"SELECT week FROM running_week") is > 0 and var known ? known : OfClock;
        if (IsWrong(Now))
            GoBack();
        Keep();
        clock.After(TimeSpan.Zero, EndOver);
    }

    public int Now { get; private set; }

    public DateTimeOffset End => StartOf(Now + 1);

    int OfClock => clock.Today.DayNumber / Days;

    /// <summary>A clock that went a day ahead has ended a week too early: the next one is longer then. Further ahead it was plainly wrong.</summary>
    bool IsWrong(int week) => week > OfClock + 1;

    /// <summary>Or none would end until the calendar has come as far again.</summary>
    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        if (!IsWrong(Now))
            return;
        GoBack();
        Keep();
        clock.At(End, EndNext);
    }

    /// <summary>The weeks from there on have ended and had their prizes. They will end once more, and begin anew: what was won in them before counts no second time.</summary>
    void GoBack()
    {
        var before = Now;
        Now = OfClock;
        Winnings.PutAside(database, Now, before);
        if (!clock.IsYearsBehind)
            clock.After(TimeSpan.Zero, () => happenings.Tell(new WeekGoesOn(Now)));
    }

    [SchemaStep(42, "the week that runs")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE running_week (id INTEGER PRIMARY KEY CHECK (id = 0), week INTEGER NOT NULL)");

    void Keep() => database.Execute($"INSERT OR REPLACE INTO running_week VALUES (0, {Now})");

    public static GameDay FirstDayOf(int week) => new(week * Days);

    public static DateTimeOffset StartOf(int week) => FirstDayOf(week).Start;

    /// <summary>How much of a week is over, from 0 to 1.</summary>
    public double PartOf(int week) => Math.Clamp((clock.Now - StartOf(week)) / TimeSpan.FromDays(Days), 0, 1);

    void EndOver()
    {
        // Planned first, as everywhere: a week that fails is made up for.
        clock.At(StartOf(OfClock + 1), EndOver);
        EndNext();
    }

    /// <summary>As long as the disk is full, a week goes on: its prizes would be lost.</summary>
    void EndNext()
    {
        while (Now < OfClock)
        {
            var ended = Now;
            try
            {
                Now = Math.Max(ended + 1, OfClock - MostMadeUp);
                database.Transaction(() =>
                {
                    happenings.Tell(new WeekEnded(ended));
                    Winnings.TakeBack(database, ended);
                    Keep();
                });
            }
            catch (DiskFullException)
            {
                Now = ended;
                clock.After(Pots.UntilThereIsRoom, EndNext);
                return;
            }
        }
    }
}
