using GameHall;

namespace Vorna.LocalServer;

/// <summary>Keeps which hints and news of features a player has seen, so that none of them comes twice, on whatever device he plays.</summary>
[Service]
sealed class SeenHints(Database database)
{
    [SchemaStep(18, "hints that players have seen")]
    static void Create(Database database) => database.Execute($"""
        CREATE TABLE seen_hints (player INTEGER NOT NULL, hint INTEGER NOT NULL, PRIMARY KEY (player, hint)) WITHOUT ROWID
        """);

    public AccountAnimationRecordResponse Of(int player) =>
        new() { accountAnimationTypes = [.. database.Read($"SELECT hint FROM seen_hints WHERE player = {player}", static row => (AccountAnimationType)row.GetInt32(0))] };

    [HallMessage(MessageTypeV2.AccountPlayAnimation)]
    void Remember(Connection from, AccountPlayAnimationRequest request)
    {
        if (Enum.IsDefined(request.accountAnimationType))
            database.Execute($"INSERT OR IGNORE INTO seen_hints VALUES ({from.PlayerId}, {(int)request.accountAnimationType})");
    }
}
