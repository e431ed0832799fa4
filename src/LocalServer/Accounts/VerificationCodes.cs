using System.Security.Cryptography;

namespace Vorna.LocalServer;

/// <summary>
/// The codes that prove whose phone or mail box it is. Each serves one purpose, a <see cref="CodeType"/> or a <see cref="MailCodeType"/>, for ten
/// minutes and five tries.
/// </summary>
[Service]
public sealed class VerificationCodes(TextMessages messages)
{
    /// <summary>Seconds until the same address can get another code.</summary>
    public const int Pause = 60;

    const int MostTries = 5;
    const int MostCodes = 1000;
    static readonly TimeSpan Lifetime = TimeSpan.FromMinutes(10);

    readonly Dictionary<(string Address, Enum Purpose), Code> codes = [];
    readonly Lock access = new();

    sealed record Code(string Text, DateTime Sent)
    {
        public int Tries { get; set; }

        public bool Counts => Tries < MostTries && DateTime.UtcNow < Sent + Lifetime;
    }

    /// <summary>Somebody who asks again at once has the code already. False when too many are on their way.</summary>
    public bool Send(string address, Enum purpose)
    {
        lock (access)
        {
            if (codes.TryGetValue((address, purpose), out var last) && DateTime.UtcNow < last.Sent.AddSeconds(Pause))
                return true;
            foreach (var (key, code) in codes)
                if (!code.Counts)
                    codes.Remove(key);
            if (codes.Count >= MostCodes)
                return false;
            var text = $"{RandomNumberGenerator.GetInt32(1_000_000):000000}";
            codes[(address, purpose)] = new Code(text, DateTime.UtcNow);
            messages.SendCode(address, text);
            return true;
        }
    }

    /// <summary>Looks at a code that is going to be used later.</summary>
    public bool IsRight(string address, string? text, params ReadOnlySpan<Enum> purposes) => Find(address, text, purposes) != null;

    /// <summary>A code opens one door, once.</summary>
    public bool Use(string address, string? text, params ReadOnlySpan<Enum> purposes)
    {
        lock (access)
            return Find(address, text, purposes) is { } purpose && codes.Remove((address, purpose));
    }

    Enum? Find(string address, string? text, ReadOnlySpan<Enum> purposes)
    {
        lock (access)
        {
            foreach (var purpose in purposes)
            {
                if (!codes.TryGetValue((address, purpose), out var code) || !code.Counts)
                    continue;
                if (RequestCipher.SameText(code.Text, text ?? ""))
                    return purpose;
                code.Tries++;
            }
            return null;
        }
    }
}
