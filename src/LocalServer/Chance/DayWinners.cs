namespace Vorna.LocalServer;

/// <summary>Somebody has got his part of a day's prizes; the first place is 1.</summary>
public sealed record WonDay(string Game, int Player, int Place, long Prize);

/// <summary>Who has won most at a game of chance today, or in this week. When that is over, they share its prizes.</summary>
[Service]
public sealed class DayWinners(GameFunds funds, Purse purse, Mailbox mailbox, Happenings happenings, Database database, LateBookings late, ServerClock clock)
{
    const int Hundred = 100;

    /// <summary>In per cent, from the first place on.</summary>
    public static readonly IReadOnlyList<int> Shares = [20, 12, 8, 5, 5, 4, 4, 3, 3, 3, 2, 2, 2, 2, 2, 1, 1, 1, 1, 1];

    /// <summary>Games that count a whole week.</summary>
    static readonly string[] weekly = [PrizeDice.DiceRounds.Game];

    [SchemaStep(47, "winners of a day")]
    static void Create(Database database) => database.Execute($"""
        CREATE TABLE day_winners (game TEXT NOT NULL, day TEXT NOT NULL, player INTEGER NOT NULL, won INTEGER NOT NULL, PRIMARY KEY (game, day, player)) WITHOUT ROWID
        """);

    string PeriodOf(string game) => (weekly.Contains(game) ? clock.Today.Week : clock.Today).ToString();

    public void Count(string game, int player, long won) => database.Execute($"""
        INSERT INTO day_winners VALUES ({game}, {PeriodOf(game)}, {player}, {won}) ON CONFLICT (game, day, player) DO UPDATE SET won = won + {won}
        """);

    public long WonBy(string game, int player) =>
        database.Number($"SELECT coalesce(sum(won), 0) FROM day_winners WHERE game = {game} AND day = {PeriodOf(game)} AND player = {player}");

    /// <summary>Those who would get something if it were over now, the best first.</summary>
    public IReadOnlyList<(int Player, long Won)> Of(string game) => Of(game, PeriodOf(game));

    /// <param name="place">From 0 on.</param>
    public long PrizeOf(string game, int place) => place < Shares.Count ? funds.Of(game).Prizes * Shares[place] / Hundred : 0;

    IReadOnlyList<(int Player, long Won)> Of(string game, string day) => database.Read(
        $"SELECT player, won FROM day_winners WHERE game = {game} AND day = {day} AND won > 0 ORDER BY won DESC, player LIMIT {Shares.Count}", static row => (row.GetInt32(0), row.GetInt64(1)));

    [Begins]
    void BeginDay()
    {
        clock.At(clock.Today.Next.Start, BeginDay);
        late.Book(() =>
        {
            foreach (var (game, day) in database.Read($"SELECT DISTINCT game, day FROM day_winners WHERE day < {clock.Today.ToString()} ORDER BY day", static row => (row.GetString(0), row.GetString(1))))
                if (string.CompareOrdinal(day, PeriodOf(game)) < 0)
                    funds.Balance(() => Settle(game, day));
        });
    }

    void Settle(string game, string day)
    {
        var prizes = Enumerable.Range(0, Shares.Count).Select(place => PrizeOf(game, place)).ToArray();
        foreach (var (place, (player, _)) in Of(game, day).Index())
        {
            // A day can end twice, when the machine's clock was ahead. In between it has begun anew.
            var key = $"{game}: winners of {day}";
            if (prizes[place] == 0 || !purse.Give(player, purse.Has(player, key) ? $"{key} {clock.Milliseconds}" : key, Reason.DayWinner, Amount.Coins(prizes[place])))
                continue;
            funds.Add(game, new(Prizes: -prizes[place]));
            // Hardly anybody looks on when his day ends.
            if (player < ComputerPlayers.FirstId)
                mailbox.Send(player, "day winner", clock.Today.DayNumber, []);
            database.Afterwards(() => happenings.Tell(new WonDay(game, player, place + 1, prizes[place])));
        }
        database.Execute($"DELETE FROM day_winners WHERE game = {game} AND day = {day}");
    }
}
