using System.Security.Cryptography;
using System.Text;

namespace Vorna.LocalServer;

/// <summary>The phones and mail boxes of players. With a phone and its password a player gets in from every device.</summary>
[Service]
public sealed class Contacts(Database database)
{
    const int Rounds = 50_000;

    [SchemaStep(1, "contacts")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE IF NOT EXISTS phones (
            area TEXT NOT NULL, number TEXT NOT NULL, player INTEGER NOT NULL UNIQUE, salt BLOB NOT NULL, password BLOB NOT NULL,
            PRIMARY KEY (area, number)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS mails (player INTEGER PRIMARY KEY, mail TEXT NOT NULL);
        """);

    public int? OwnerOf(PhoneNumber phone) =>
        database.Number($"SELECT player FROM phones WHERE area = {phone.Area} AND number = {phone.Number}") is var player and not 0 ? (int)player : null;

    public PhoneNumber? PhoneOf(int player) =>
        database.ReadOne($"SELECT area, number FROM phones WHERE player = {player}", row => new PhoneNumber(row.GetString(0), row.GetString(1)));

    public async Task<bool> IsPassword(PhoneNumber phone, string password)
    {
        var known = database.ReadOne($"SELECT salt, password FROM phones WHERE area = {phone.Area} AND number = {phone.Number}",
            row => new { Salt = (byte[])row[0], Hash = (byte[])row[1] });
        if (known == null)
            return false;
        var hash = await Hash(password, known.Salt);
        return CryptographicOperations.FixedTimeEquals(known.Hash, hash);
    }

    /// <summary>What is kept of a password. Making it takes long on purpose, so it comes before what is checked and booked.</summary>
    public sealed record Password(byte[] Salt, byte[] Hash);

    public static async Task<Password> Seal(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return new Password(salt, await Hash(password, salt));
    }

    /// <summary>False when the number is somebody else's. A player has one phone.</summary>
    public bool Link(PhoneNumber phone, int player, Password password) => database.Transaction(() =>
    {
        if (OwnerOf(phone) is { } owner && owner != player)
            return false;
        database.Execute($"DELETE FROM phones WHERE player = {player}");
        database.Execute($"INSERT INTO phones VALUES ({phone.Area}, {phone.Number}, {player}, {password.Salt}, {password.Hash})");
        return true;
    });

    /// <summary>A new number keeps the password. False when it is somebody else's.</summary>
    public bool ChangePhone(int player, PhoneNumber phone) => database.Transaction(() =>
        OwnerOf(phone) == null && database.Execute($"UPDATE phones SET area = {phone.Area}, number = {phone.Number} WHERE player = {player}") > 0);

    /// <summary>Without a phone or a mail box he can be anybody again tomorrow.</summary>
    public bool IsGuest(int player) => PhoneOf(player) == null && MailOf(player).Length == 0;

    /// <summary>Empty without one.</summary>
    public string MailOf(int player) => database.ReadOne($"SELECT mail FROM mails WHERE player = {player}", row => row.GetString(0)) ?? "";

    public void LinkMail(int player, string mail) => database.Execute($"INSERT OR REPLACE INTO mails VALUES ({player}, {mail})");

    public void RemoveMail(int player) => database.Execute($"DELETE FROM mails WHERE player = {player}");

    /// <summary>Takes long on purpose, so the play goes on meanwhile.</summary>
    static Task<byte[]> Hash(string password, byte[] salt) =>
        Task.Run(() => Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Rounds, HashAlgorithmName.SHA256, 32));
}
