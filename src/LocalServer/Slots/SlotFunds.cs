namespace Vorna.LocalServer.Slots;

/// <summary>
/// The coins of the slot machine that belong to no player. What a player pays comes in here, and what he wins goes out, so that all coins together stay the same.
/// </summary>
/// <param name="House">What the house has won; less than nothing when it has lent the others more.</param>
/// <param name="Prizes">For the winners of the day.</param>
sealed record SlotFund(long House, long Jackpot, long Prizes)
{
    public static SlotFund operator +(SlotFund one, SlotFund other) => new(checked(one.House + other.House), checked(one.Jackpot + other.Jackpot), checked(one.Prizes + other.Prizes));
}

/// <summary>Keeps the funds of the slot machine.</summary>
[Service]
sealed class SlotFunds(SlotPlan plan, Database database)
{
    [SchemaStep(47, "slot machine")]
    static void Create(Database database) => database.Execute($"""
        CREATE TABLE slot_funds (house INTEGER NOT NULL, jackpot INTEGER NOT NULL, prizes INTEGER NOT NULL);
        CREATE TABLE slot_winners (day TEXT NOT NULL, player INTEGER NOT NULL, won INTEGER NOT NULL, PRIMARY KEY (day, player)) WITHOUT ROWID;
        """);

    public SlotFund Now => database.ReadOne($"SELECT house, jackpot, prizes FROM slot_funds", static row => new SlotFund(row.GetInt64(0), row.GetInt64(1), row.GetInt64(2)))
        ?? new(-plan.Odds.JackpotStart, plan.Odds.JackpotStart, 0);

    public void Add(SlotFund change)
    {
        var now = Now + change;
        database.Execute($"DELETE FROM slot_funds");
        database.Execute($"INSERT INTO slot_funds VALUES ({now.House}, {now.Jackpot}, {now.Prizes})");
    }
}
