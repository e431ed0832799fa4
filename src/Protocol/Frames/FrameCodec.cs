using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;

namespace Vorna;

/// <summary>The frame of the hall, board-game and gateway sockets: body length (16 bits, little-endian), 0, command, body.</summary>
public static class FrameCodec
{
    public const int HeaderLength = 4;

    /// <summary>A longer body goes out whole; its length field then holds the low 16 bits.</summary>
    public static byte[] Frame(int command, ReadOnlySpan<byte> body)
    {
        var frame = new byte[HeaderLength + body.Length];
        BinaryPrimitives.WriteUInt16LittleEndian(frame, unchecked((ushort)body.Length));
        frame[3] = unchecked((byte)command);
        body.CopyTo(frame.AsSpan(HeaderLength));
        return frame;
    }

    public static byte[] Frame(int command, byte[]? body) => Frame(command, body.AsSpan());

    /// <summary>The message's own length counts, not the header's: a body may be longer than 16 bits can tell.</summary>
    public static bool TryRead(ReadOnlySpan<byte> message, out int command, [NotNullWhen(true)] out byte[]? body)
    {
        if (message.Length < HeaderLength)
        {
            command = 0;
            body = null;
            return false;
        }
        command = message[3];
        body = message[HeaderLength..].ToArray();
        return true;
    }
}
