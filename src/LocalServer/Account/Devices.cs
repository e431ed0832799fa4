namespace Vorna.LocalServer;

/// <summary>Which device belongs to which guest. A device's id opens his account, so only its hash is kept.</summary>
[Service]
public sealed class Devices(Database database)
{
    [SchemaStep(1, "devices")]
    static void CreateTable(Database database) =>
        database.Execute($"CREATE TABLE IF NOT EXISTS devices (hash BLOB PRIMARY KEY, player INTEGER NOT NULL) WITHOUT ROWID");

    public int? PlayerOf(string deviceId) =>
        (int)database.Number($"SELECT player FROM devices WHERE hash = {SecretHash.Of(deviceId)}") is var player and not 0 ? player : null;

    public void Remember(string deviceId, int playerId) => database.Execute($"INSERT INTO devices VALUES ({SecretHash.Of(deviceId)}, {playerId})");

    public void Forget(int playerId) => database.Execute($"DELETE FROM devices WHERE player = {playerId}");
}
