using System.Security.Cryptography;

namespace Vorna.LocalServer;

/// <summary>
/// The codes that prove whose phone or mail box it is. Each serves one purpose, a <see cref="CodeType"/> or a <see cref="MailCodeType"/>, for ten
/// minutes and five tries, also when the server starts anew in between. Only their hashes are written down.
/// </summary>
[Service]
public sealed class VerificationCodes(TextMessages messages, Database database, ServerClock clock)
{
    /// <summary>Seconds until the same address can get another code.</summary>
    public const int Pause = 60;

    /// <summary>Seconds for which a code is good.</summary>
    public const int Lifetime = 10 * 60;

    const int MostTries = 5;
    const int MostFromOnePlace = 20;

    /// <summary>Who asks again has looked away from his code, unless he did so at once.</summary>
    static readonly TimeSpan glance = TimeSpan.FromSeconds(3);

    /// <summary>What stands on the phones, by address and purpose, and when it was shown there.</summary>
    readonly Dictionary<(string, string), (string Text, TimeSpan Time, bool IsSecond)> shown = [];

    [SchemaStep(9, "codes")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE codes (
            address TEXT NOT NULL, purpose TEXT NOT NULL, hash BLOB NOT NULL, place TEXT NOT NULL, sent INTEGER NOT NULL, tries INTEGER NOT NULL,
            PRIMARY KEY (address, purpose))
        """);

    /// <summary>
    /// Somebody who asks again soon has the code already, and sees it again, or a new one when the server doesn't know it any more. For one that he has tried too often he gets
    /// a second one at once, and then none for a while: whoever guesses would have as many tries as he likes. False also when too many were asked for from the same place.
    /// </summary>
    /// <param name="from">The network address of whoever asks.</param>
    public bool Send(string address, Enum purpose, string from)
    {
        ForgetOld();
        var tries = database.ReadOne($"SELECT tries FROM codes WHERE address = {address} AND purpose = {NameOf(purpose)} AND sent > {clock.Seconds - Pause}", static row => (int?)row.GetInt32(0));
        var isSecond = false;
        if (tries != null && shown.TryGetValue((address, NameOf(purpose)), out var last))
        {
            if (tries < MostTries)
            {
                if (clock.Elapsed - last.Time >= glance)
                    Show(address, purpose, last.Text, last.IsSecond);
                return true;
            }
            if (last.IsSecond)
                return false;
            isSecond = true;
        }
        if (database.Number($"SELECT count(*) FROM codes WHERE place = {from}") >= MostFromOnePlace)
            return false;
        var text = $"{RandomNumberGenerator.GetInt32(1_000_000):000000}";
        database.Execute($"INSERT OR REPLACE INTO codes VALUES ({address}, {NameOf(purpose)}, {HashOf(address, text)}, {from}, {clock.Seconds}, 0)");
        clock.After(TimeSpan.FromSeconds(Lifetime + 1), ForgetOld);
        Show(address, purpose, text, isSecond);
        return true;
    }

    void Show(string address, Enum purpose, string text, bool isSecond) => database.Afterwards(() =>
    {
        shown[(address, NameOf(purpose))] = (text, clock.Elapsed, isSecond);
        messages.SendCode(address, text);
    });

    /// <summary>Looks at a code that is going to be used later.</summary>
    public bool IsRight(string address, string? text, params ReadOnlySpan<Enum> purposes) => Find(address, text, purposes) != null;

    /// <summary>A code opens one door, once.</summary>
    public bool Use(string address, string? text, params ReadOnlySpan<Enum> purposes) =>
        Find(address, text, purposes) is { } purpose && database.Execute($"DELETE FROM codes WHERE address = {address} AND purpose = {purpose}") > 0;

    string? Find(string address, string? text, ReadOnlySpan<Enum> purposes)
    {
        ForgetOld();
        foreach (var purpose in purposes)
        {
            var name = NameOf(purpose);
            var hash = database.ReadOne($"SELECT hash FROM codes WHERE address = {address} AND purpose = {name} AND tries < {MostTries}", row => row.GetFieldValue<byte[]>(0));
            if (hash == null)
                continue;
            if (CryptographicOperations.FixedTimeEquals(hash, HashOf(address, text ?? "")))
                return name;
            database.Execute($"UPDATE codes SET tries = tries + 1 WHERE address = {address} AND purpose = {name}");
        }
        return null;
    }

    /// <summary>Nor does one stay that was sent while the clock was wrong: nobody would get another one until then.</summary>
    void ForgetOld()
    {
        database.Execute($"DELETE FROM codes WHERE abs({clock.Seconds} - sent) > {Lifetime}");
        foreach (var (phone, (_, time, _)) in shown)
            if (clock.Elapsed - time > TimeSpan.FromSeconds(Lifetime))
                shown.Remove(phone);
    }

    static string NameOf(Enum purpose) => $"{purpose.GetType().Name}.{purpose}";

    static byte[] HashOf(string address, string text) => SecretHash.Of($"{address} {text}");
}
