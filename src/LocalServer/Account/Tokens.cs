using System.Security.Cryptography;

namespace Vorna.LocalServer;

/// <summary>Login tokens. Only their hashes are kept.</summary>
[Service]
public sealed class Tokens(Database database, ServerClock clock)
{
    [SchemaStep(1, "tokens")]
    static void CreateTable(Database database) =>
        database.Execute($"CREATE TABLE IF NOT EXISTS tokens (hash BLOB PRIMARY KEY, player INTEGER NOT NULL, time INTEGER NOT NULL) WITHOUT ROWID");

    public string Issue(int playerId)
    {
        var token = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(24));
        database.Execute($"INSERT INTO tokens VALUES ({SecretHash.Of(token)}, {playerId}, {clock.Seconds})");
        return token;
    }

    /// <summary>0 for a token that was never issued or has ended.</summary>
    public int PlayerOf(string token) =>
        token.Length == 0 ? 0 : (int)database.Number($"SELECT player FROM tokens WHERE hash = {SecretHash.Of(token)}");

    public void End(string token) => database.Execute($"DELETE FROM tokens WHERE hash = {SecretHash.Of(token)}");

    public void EndAll(int playerId) => database.Execute($"DELETE FROM tokens WHERE player = {playerId}");
}
