namespace Vorna.LocalServer;

/// <summary>What players wear or use of what they own: one thing of each kind.</summary>
[Service]
public sealed class Wardrobe(Database database, Purse purse, GoodsCatalogue catalogue, Vips vips, Royals royals)
{
    /// <summary>Null for none, and for what has ended since.</summary>
    public int? WornBy(int player, GoodsKind kind) => WornBy(player).TryGetValue(kind, out var id) ? id : null;

    public IReadOnlyDictionary<GoodsKind, int> WornBy(int player) =>
        database.Read($"SELECT kind, id FROM worn WHERE player = {player}", row => (Kind: (GoodsKind)row.GetInt32(0), Id: row.GetInt32(1)))
            .Where(worn => Has(player, worn.Kind, worn.Id)).ToDictionary(worn => worn.Kind, worn => worn.Id);

    /// <summary>A player wears something else now.</summary>
    public event Action<int>? Changed;

    /// <summary>False when it is not his.</summary>
    public bool Wear(int player, GoodsKind kind, int id)
    {
        if (!Has(player, kind, id) || database.Execute($"INSERT OR REPLACE INTO worn VALUES ({player}, {kind}, {id})") == 0)
            return false;
        Changed?.Invoke(player);
        return true;
    }

    public void TakeOff(int player, GoodsKind kind)
    {
        if (database.Execute($"DELETE FROM worn WHERE player = {player} AND kind = {kind}") > 0)
            Changed?.Invoke(player);
    }

    /// <summary>Takes off what he still wears although its time is over, and says what it was; null when there is nothing of that kind.</summary>
    public int? DropEnded(int player, GoodsKind kind)
    {
        var worn = database.Read($"SELECT id FROM worn WHERE player = {player} AND kind = {kind}", row => row.GetInt32(0));
        if (worn.Count == 0 || Has(player, kind, worn[0]))
            return null;
        TakeOff(player, kind);
        return worn[0];
    }

    /// <summary>His own, everybody's, or what comes with his level.</summary>
    public bool Has(int player, GoodsKind kind, int id) => purse.Find(player, kind, id) != null || catalogue.Find(kind, id) is { } good && (good.IsFree || ComesWithLevel(player, good));

    /// <summary>What VIP and royal levels bring is there as long as the level is.</summary>
    bool ComesWithLevel(int player, Good good) =>
        good.Vip > 0 && vips.LevelOf(player) >= good.Vip || good.Royal > 0 && royals.LevelOf(player) >= good.Royal;
}
