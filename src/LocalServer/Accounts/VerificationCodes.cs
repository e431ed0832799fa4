using System.Security.Cryptography;

namespace Vorna.LocalServer;

/// <summary>
/// The codes that prove whose phone or mail box it is. Each serves one purpose, a <see cref="CodeType"/> or a <see cref="MailCodeType"/>, for ten
/// minutes and five tries.
/// </summary>
[Service]
public sealed class VerificationCodes(TextMessages messages, ServerClock clock)
{
    /// <summary>Seconds until the same address can get another code.</summary>
    public const int Pause = 60;

    const int MostTries = 5;
    const int MostFromOnePlace = 20;
    static readonly TimeSpan Lifetime = TimeSpan.FromMinutes(10);

    readonly Dictionary<(string Address, Enum Purpose), Code> codes = [];

    sealed record Code(string Text, string From, DateTimeOffset Sent)
    {
        public int Tries { get; set; }
    }

    /// <summary>Somebody who asks again at once has the code already. False when too many were asked for from the same place.</summary>
    /// <param name="from">The network address of whoever asks.</param>
    public bool Send(string address, Enum purpose, string from)
    {
        if (codes.TryGetValue((address, purpose), out var last) && clock.Now < last.Sent.AddSeconds(Pause))
            return true;
        foreach (var (key, code) in codes)
            if (code.Sent + Lifetime < clock.Now)
                codes.Remove(key);
        if (codes.Values.Count(code => code.From == from) >= MostFromOnePlace)
            return false;
        var text = $"{RandomNumberGenerator.GetInt32(1_000_000):000000}";
        codes[(address, purpose)] = new Code(text, from, clock.Now);
        messages.SendCode(address, text);
        return true;
    }

    /// <summary>Looks at a code that is going to be used later.</summary>
    public bool IsRight(string address, string? text, params ReadOnlySpan<Enum> purposes) => Find(address, text, purposes) != null;

    /// <summary>A code opens one door, once.</summary>
    public bool Use(string address, string? text, params ReadOnlySpan<Enum> purposes) =>
        Find(address, text, purposes) is { } purpose && codes.Remove((address, purpose));

    Enum? Find(string address, string? text, ReadOnlySpan<Enum> purposes)
    {
        foreach (var purpose in purposes)
        {
            if (!codes.TryGetValue((address, purpose), out var code) || code.Tries >= MostTries || code.Sent + Lifetime < clock.Now)
                continue;
            if (RequestCipher.SameText(code.Text, text ?? ""))
                return purpose;
            code.Tries++;
        }
        return null;
    }
}
