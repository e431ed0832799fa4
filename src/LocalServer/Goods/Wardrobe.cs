namespace Vorna.LocalServer;

/// <summary>Somebody wears his own again, because the time of something lent is over; or the lent thing again, when it had ended only by a wrong clock.</summary>
/// <param name="Worn">0 for none.</param>
public sealed record LentLookEnded(int Player, GoodsKind Kind, int Worn);

/// <summary>A player wears something else now.</summary>
public sealed record ChangedLook(int Player);

/// <summary>What players wear or use of what they own: one thing of each kind.</summary>
[Service]
public sealed class Wardrobe(Database database, Purse purse, GoodsCatalogue catalogue, Vips vips, Royals royals, LeagueBook leagues, Accounts accounts, Happenings happenings, OnlinePlayers online, ServerClock clock)
{
    [SchemaStep(36, "what was worn before")]
    static void AddFormer(Database database) => database.Execute($"ALTER TABLE worn ADD COLUMN former INTEGER NOT NULL DEFAULT 0");

    [SchemaStep(64, "what was worn until it ended")]
    static void CreateEnded(Database database) =>
        database.Execute($"CREATE TABLE ended_looks (player INTEGER NOT NULL, kind INTEGER NOT NULL, id INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, kind)) WITHOUT ROWID");

    /// <summary>Null for none, and for what has ended since.</summary>
    public int? WornBy(int player, GoodsKind kind) => WornBy(player).TryGetValue(kind, out var id) ? id : null;

    public IReadOnlyDictionary<GoodsKind, int> WornBy(int player) =>
        database.Read($"SELECT kind, id FROM worn WHERE player = {player}", row => (Kind: (GoodsKind)row.GetInt32(0), Id: row.GetInt32(1)))
            .Where(worn => Has(player, worn.Kind, worn.Id)).ToDictionary(worn => worn.Kind, worn => worn.Id);

    /// <summary>False when it is not his.</summary>
    public bool Wear(int player, GoodsKind kind, int id)
    {
        if (!Has(player, kind, id))
            return false;
        var (worn, former) = FormerOf(player, kind);
        if (worn != id && IsForEver(player, kind, worn))
            former = worn;
        database.Execute($"INSERT OR REPLACE INTO worn VALUES ({player}, {kind}, {id}, {former})");
        ForgetEnded(player, kind);
        happenings.Tell(new ChangedLook(player));
        return true;
    }

    /// <summary>It is neither lent nor hangs on a level.</summary>
    bool IsForEver(int player, GoodsKind kind, int id) => purse.Find(player, kind, id) is { } owned ? owned.Until == null : catalogue.Find(kind, id) is { IsFree: true };

    /// <summary>What he wears, and what he wore last that has no end.</summary>
    (int Worn, int Former) FormerOf(int player, GoodsKind kind) =>
        database.ReadOne($"SELECT id, former FROM worn WHERE player = {player} AND kind = {kind}", static row => (row.GetInt32(0), row.GetInt32(1)));

    /// <summary>
    /// The time of something lent is over: his own comes back. What he wears in rooms only, the rooms tell him of. Of whoever is away it is decided when he comes: he may pay for it again then.
    /// </summary>
    [Hears]
    void BringBack(GoodsChanged change)
    {
        if (!online.Has(change.Player))
            return;
        foreach (var kind in change.Amounts.Where(static amount => amount is { Count: < 0, Kind: <= GoodsKind.Frames }).Select(static amount => amount.Kind).Distinct())
            BringBack(change.Player, kind);
    }

    [Hears]
    void BringAllBack(ChangedLeague change) => BringAllBack(change.Player);

    /// <summary>What came with VIP goes with it, unless the next month begins at once, or when he comes.</summary>
    [Hears]
    void BringAllBack(GoodsChanged change)
    {
        if (online.Has(change.Player) && change.Amounts.Any(static amount => amount is { Kind: GoodsKind.Vip, Count: < 0 }))
            clock.After(TimeSpan.Zero, () => BringAllBack(change.Player));
    }

    [Hears]
    void BringAllBack(ChangedRoyalLevel change) => BringAllBack(change.Player);

    /// <summary>A royal level can have fallen with a month in which he was away.</summary>
    [Hears]
    void BringAllBack(LoggedIn arrival) => BringAllBack(arrival.Player);

    [Hears]
    void BringAllBack(CalendarLeapt leapt) => clock.After(TimeSpan.Zero, () =>
    {
        foreach (var player in online.Ids.ToArray())
            BringAllBack(player);
    });

    void BringAllBack(int player)
    {
        // What has ended at a time to come ended by a clock that was ahead. When he has it still, it has been put right.
        foreach (var (kind, id) in database.Read($"SELECT kind, id FROM ended_looks WHERE player = {player} AND time > {clock.Milliseconds}", static row => ((GoodsKind)row.GetInt32(0), row.GetInt32(1))))
            if (Wear(player, kind, id))
                happenings.Tell(new LentLookEnded(player, kind, id));
        foreach (var kind in database.Read($"SELECT kind FROM worn WHERE player = {player} AND kind <= {GoodsKind.Frames}", static row => (GoodsKind)row.GetInt32(0)))
            BringBack(player, kind);
    }

    void BringBack(int player, GoodsKind kind)
    {
        var (worn, former) = FormerOf(player, kind);
        // By a clock that is years behind he has no level yet: what came with it is only hidden until the clock is put right.
        if (worn <= 0 || Has(player, kind, worn) || accounts.IsYetToCome(player))
            return;
        if (former == 0 || !Wear(player, kind, former))
            TakeOff(player, kind);
        NoteEnded(player, kind, worn);
        happenings.Tell(new LentLookEnded(player, kind, WornBy(player, kind) ?? 0));
    }

    void NoteEnded(int player, GoodsKind kind, int id) => database.Execute($"INSERT OR REPLACE INTO ended_looks VALUES ({player}, {kind}, {id}, {clock.Milliseconds})");

    /// <summary>He has chosen since what he wears.</summary>
    void ForgetEnded(int player, GoodsKind kind) => database.Execute($"DELETE FROM ended_looks WHERE player = {player} AND kind = {kind}");

    public void TakeOff(int player, GoodsKind kind)
    {
        ForgetEnded(player, kind);
        if (database.Execute($"DELETE FROM worn WHERE player = {player} AND kind = {kind}") > 0)
            happenings.Tell(new ChangedLook(player));
    }

    /// <summary>He wears nothing of this kind, until he takes out again what he has put away.</summary>
    public void PutAway(int player, GoodsKind kind)
    {
        ForgetEnded(player, kind);
        if (database.Execute($"UPDATE worn SET id = -id WHERE player = {player} AND kind = {kind} AND id > 0") > 0)
            happenings.Tell(new ChangedLook(player));
    }

    /// <summary>False when he has put nothing away, or it is his no longer.</summary>
    public bool TakeOut(int player, GoodsKind kind) => FormerOf(player, kind).Worn is < 0 and var id && Wear(player, kind, -id);

    /// <summary>Takes off what he still wears although its time is over, and says what it was; null when there is nothing of that kind.</summary>
    public int? DropEnded(int player, GoodsKind kind)
    {
        var worn = database.Read($"SELECT id FROM worn WHERE player = {player} AND kind = {kind}", row => row.GetInt32(0));
        if (worn.Count == 0 || Has(player, kind, worn[0]))
            return null;
        TakeOff(player, kind);
        NoteEnded(player, kind, worn[0]);
        return worn[0];
    }

    /// <summary>His own, everybody's, or what comes with his level.</summary>
    public bool Has(int player, GoodsKind kind, int id) => purse.Find(player, kind, id) != null || catalogue.Find(kind, id) is { } good && (good.IsFree || ComesWithLevel(player, good));

    /// <summary>What VIP and royal levels and leagues bring is there as long as the level is.</summary>
    bool ComesWithLevel(int player, Good good) => good.Vip > 0 && vips.LevelOf(player) >= good.Vip || good.Royal > 0 && royals.LevelOf(player) >= good.Royal
        || good.League > 0 && leagues.Of(player).League >= good.League;
}
