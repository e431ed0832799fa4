using System.Security.Cryptography;

namespace Vorna.LocalServer;

/// <summary>
/// What was paid, and what has come of it. A receipt waits until its buyer has got his goods and his client has said so; until then it is handed
/// out again at each start, so no purchase is lost on the way.
/// </summary>
[Service]
public sealed class Receipts(Database database, Purse purse, Happenings happenings, ServerOptions options, ServerClock clock)
{
    /// <summary>A royal level grows by so much with each cent.</summary>
    const int RichesPerCent = 10;

    const int FirstWeeks = 8;

    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    [SchemaStep(9, "receipts")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE receipts (
            token TEXT PRIMARY KEY, player INTEGER NOT NULL, order_name TEXT NOT NULL, account TEXT NOT NULL, product INTEGER NOT NULL,
            cents INTEGER NOT NULL, time INTEGER NOT NULL, granted INTEGER NOT NULL DEFAULT 0, confirmed INTEGER NOT NULL DEFAULT 0,
            UNIQUE (player, order_name)) WITHOUT ROWID;
        """);

    [SchemaStep(41, "play money that was won")]
    static void CreateGifts(Database database) => database.Execute($"CREATE TABLE play_money (player INTEGER NOT NULL, name TEXT NOT NULL, cents INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, name)) WITHOUT ROWID");

    [SchemaStep(10, "payments that come later")]
    static void AddPayTime(Database database) => database.Execute($"ALTER TABLE receipts ADD COLUMN paid INTEGER NOT NULL DEFAULT 0");

    public Receipt? Find(string? token) => Read($"SELECT * FROM receipts WHERE token = {token ?? ""}").FirstOrDefault();

    public Receipt? FindOrder(int player, string order) => Read($"SELECT * FROM receipts WHERE player = {player} AND order_name = {order}").FirstOrDefault();

    /// <summary>Also what is still to be paid.</summary>
    public List<Receipt> Unconfirmed(int player) => Read($"SELECT * FROM receipts WHERE player = {player} AND confirmed = 0 ORDER BY time");

    public bool HasBought(int player) => database.Number($"SELECT count(*) FROM receipts WHERE player = {player} AND granted = 1") > 0;

    /// <summary>The key of what he got when he bought something for the last time.</summary>
    public string LastKeyOf(int player, int product) =>
        KeyOf(database.ReadOne($"SELECT token FROM receipts WHERE player = {player} AND product = {product} AND granted = 1 ORDER BY time DESC LIMIT 1", static row => row.GetString(0)));

    static string KeyOf(string? token) => $"receipt {token}";

    /// <summary>How many of something he has paid and not got yet.</summary>
    public int WaitingOf(int player, Product product) =>
        (int)database.Number($"SELECT count(*) FROM receipts WHERE player = {player} AND product = {product.Id} AND granted = 0");

    /// <summary>What was bought before the machine's clock was set back waits for nothing any more.</summary>
    public bool IsPaid(Receipt receipt) => receipt.Paid <= clock.Milliseconds || receipt.Time > clock.Milliseconds;

    /// <summary>
    /// How many cents of play money somebody has. It grows all the time, and what he doesn't spend stays his; he starts with that of some weeks. What was written
    /// while the machine's clock was wrong takes no time, and gives none.
    /// </summary>
    public int MoneyOf(int player)
    {
        var now = clock.Milliseconds;
        var (left, last) = ((double)options.PlayMoney * FirstWeeks, Math.Min(now, database.Number($"SELECT registered FROM players WHERE id = {player}")));
        foreach (var (cents, time) in database.Read(
            $"SELECT cents, time FROM receipts WHERE player = {player} UNION ALL SELECT -cents, time FROM play_money WHERE player = {player} ORDER BY time",
            row => (row.GetInt32(0), Math.Min(now, row.GetInt64(1)))))
            (left, last) = (Math.Max(0, At(time) - cents), Math.Max(last, time));
        return (int)At(now);

        double At(long time) => left + Math.Max(0, time - last) / Week.TotalMilliseconds * options.PlayMoney;
    }

    /// <summary>What opens by itself and wants money is only for whoever has as much: the others would have to wait for weeks.</summary>
    public bool CanPay(int player, Product? product) => product != null && MoneyOf(player) >= product.Cents;

    /// <summary>Adds to his play money. Each gift has a name of its own, and comes once.</summary>
    public void GiveMoney(int player, string name, int cents) => database.Execute($"INSERT OR IGNORE INTO play_money VALUES ({player}, {name}, {cents}, {clock.Milliseconds})");

    /// <param name="wait">How long the payment takes.</param>
    public Receipt Write(int player, string order, string account, Product product, TimeSpan wait)
    {
        var token = RandomNumberGenerator.GetHexString(32, lowercase: true);
        database.Execute($"""
            INSERT INTO receipts (token, player, order_name, account, product, cents, time, paid)
            VALUES ({token}, {player}, {order}, {account}, {product.Id}, {product.Cents}, {clock.Milliseconds}, {(clock.Now + wait).ToUnixTimeMilliseconds()})
            """);
        return Find(token)!;
    }

    /// <summary>The buyer gets what he paid for, once. False when he has it already.</summary>
    public bool Grant(Receipt receipt, Sale sale) => database.Transaction(() =>
    {
        if (database.Number($"SELECT granted FROM receipts WHERE token = {receipt.Token}") > 0)
            return false;
        happenings.Tell(sale);
        if (sale.Reply == null)
            throw new InvalidOperationException($"nobody sells {sale.Product.StoreId}; its buyer still has to get it");
        Amount[] extra = HasBought(receipt.Player) ? [] : [Amount.Coins(SharedPrices.FirstCoins), Amount.Diamonds(SharedPrices.FirstDiamonds)];
        if (purse.Trade(receipt.Player, KeyOf(receipt.Token), Reason.Bought, sale.Replaced,
            [.. sale.Goods, .. extra, new Amount(GoodsKind.Riches, Count: sale.Product.Cents * RichesPerCent)]) != Payment.Done)
            return false;
        database.Execute($"UPDATE receipts SET granted = 1 WHERE token = {receipt.Token}");
        return true;
    });

    /// <summary>What has not been granted yet stays open, whatever a client says.</summary>
    public bool Confirm(int player, string token) =>
        database.Execute($"UPDATE receipts SET confirmed = 1 WHERE token = {token} AND player = {player} AND granted = 1") > 0;

    List<Receipt> Read(FormattableString sql) => database.Read(sql, row => new Receipt(
        row.GetString(0), row.GetInt32(1), row.GetString(2), row.GetString(3), row.GetInt32(4), row.GetInt64(6), row.GetInt64(9)));
}

/// <param name="Order">The buyer's profile and the name that his client gave the order.</param>
/// <param name="Account">His profile and the order that the server had prepared, if any.</param>
/// <param name="Paid">When the money came, or will come.</param>
public sealed record Receipt(string Token, int Player, string Order, string Account, int Product, long Time, long Paid)
{
    /// <summary>0 without one.</summary>
    public long PreOrder => long.TryParse(Account[(Account.LastIndexOf('|') + 1)..], out var id) ? id : 0;
}
