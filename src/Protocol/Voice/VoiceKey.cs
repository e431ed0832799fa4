using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Vorna;

/// <summary>
/// What lets one player into one voice channel. Its first half names him to the relay and travels with each of his packets;
/// its second half signs them, and never travels with voices.
/// </summary>
public sealed class VoiceKey
{
    const int SecretLength = 16;

    readonly byte[] secret;

    VoiceKey(ulong ticket, byte[] secret) => (Ticket, this.secret) = (ticket, secret);

    public ulong Ticket { get; }

    public static VoiceKey New() => new(BinaryPrimitives.ReadUInt64BigEndian(RandomNumberGenerator.GetBytes(sizeof(ulong))), RandomNumberGenerator.GetBytes(SecretLength));

    /// <summary>Null when the text is no key.</summary>
    public static VoiceKey? Parse(string? text)
    {
        var bytes = new byte[sizeof(ulong) + SecretLength];
        if (text?.Length != bytes.Length * 2 || Convert.FromHexString(text, bytes, out _, out _) != System.Buffers.OperationStatus.Done)
            return null;
        return new(BinaryPrimitives.ReadUInt64BigEndian(bytes), bytes[sizeof(ulong)..]);
    }

    public override string ToString() => $"{Ticket:X16}{Convert.ToHexString(secret)}";

    /// <summary>Writes the proof that the holder of this key has written the bytes before it.</summary>
    public void Sign(ReadOnlySpan<byte> words, Span<byte> proof)
    {
        Span<byte> hash = stackalloc byte[HMACSHA256.HashSizeInBytes];
        HMACSHA256.HashData(secret, words, hash);
        hash[..proof.Length].CopyTo(proof);
    }

    public bool HasSigned(ReadOnlySpan<byte> words, ReadOnlySpan<byte> proof)
    {
        Span<byte> own = stackalloc byte[VoicePacket.ProofLength];
        Sign(words, own);
        return CryptographicOperations.FixedTimeEquals(own, proof);
    }
}
