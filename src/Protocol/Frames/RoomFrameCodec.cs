using System.Buffers.Binary;
using System.Buffers.Text;
using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;

namespace Vorna;

/// <summary>
/// What a client sends to the chat rooms: version, command (16 bits), length (32 bits), the sealed body as Base64, and a checksum over all of it.
/// Numbers are big-endian. What comes back is a plain <see cref="Xclient.BusinessRes"/>.
/// </summary>
public static class RoomFrameCodec
{
    public const byte Version = 2;

    const int HeaderLength = 7;
    const int ChecksumLength = 4;

    public static byte[] Frame(int command, ReadOnlySpan<byte> body, DeploymentSettings settings)
    {
        using var aes = CreateAes(settings);
        var text = Convert.ToBase64String(aes.EncryptCbc(body, IvOf(settings)));
        var frame = new byte[HeaderLength + text.Length + ChecksumLength];
        frame[0] = Version;
        BinaryPrimitives.WriteInt16BigEndian(frame.AsSpan(1), checked((short)command));
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(3), text.Length);
        Encoding.ASCII.GetBytes(text, frame.AsSpan(HeaderLength));
        BinaryPrimitives.WriteUInt32BigEndian(frame.AsSpan(^ChecksumLength..), Checksum(frame.AsSpan(..^ChecksumLength)));
        return frame;
    }

    public static bool TryRead(ReadOnlySpan<byte> message, DeploymentSettings settings, out int command, [NotNullWhen(true)] out byte[]? body)
    {
        command = 0;
        body = null;
        if (message.Length < HeaderLength + ChecksumLength || message[0] != Version
            || BinaryPrimitives.ReadInt32BigEndian(message[3..]) != message.Length - HeaderLength - ChecksumLength
            || BinaryPrimitives.ReadUInt32BigEndian(message[^ChecksumLength..]) != Checksum(message[..^ChecksumLength]))
            return false;
        command = BinaryPrimitives.ReadInt16BigEndian(message[1..]);
        var sealedBody = message[HeaderLength..^ChecksumLength].ToArray();
        if (Base64.DecodeFromUtf8InPlace(sealedBody, out var length) != System.Buffers.OperationStatus.Done)
            return false;
        try
        {
            using var aes = CreateAes(settings);
            body = aes.DecryptCbc(sealedBody.AsSpan(0, length), IvOf(settings));
            return true;
        }
        catch (CryptographicException)
        {
            return false;
        }
    }

    static Aes CreateAes(DeploymentSettings settings)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(settings.RoomSocketKey);
        return aes;
    }

    static byte[] IvOf(DeploymentSettings settings) => Encoding.UTF8.GetBytes(settings.RoomSocketIv);

    /// <summary>CRC-32 as in zlib.</summary>
    static uint Checksum(ReadOnlySpan<byte> bytes)
    {
        const uint polynomial = 0xEDB88320;
        var sum = uint.MaxValue;
        foreach (var value in bytes)
        {
            sum ^= value;
            for (var bit = 0; bit < 8; bit++)
                sum = (sum & 1) != 0 ? sum >> 1 ^ polynomial : sum >> 1;
        }
        return ~sum;
    }
}
