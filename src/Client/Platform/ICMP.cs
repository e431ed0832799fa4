using System.Buffers.Binary;

namespace Vorna;

/// <summary>A message by which computers on the way answer, such as an echo.</summary>
public sealed class ICMP
{
    public const byte EchoReply = 0, EchoRequest = 8, TimeExceeded = 11;

    /// <summary>What lies before it in a datagram.</summary>
    const int IpHeader = 20;
    const int Header = 4;

    public byte Type, Code;
    public ushort Checksum;
    public byte[] Message = [];

    public ICMP()
    {
    }

    /// <param name="datagram">As it was received.</param>
    public ICMP(ReadOnlySpan<byte> datagram)
    {
        if (datagram.Length < IpHeader + Header)
            throw new InvalidDataException($"a datagram of {datagram.Length} bytes");
        var body = datagram[IpHeader..];
        (Type, Code, Checksum, Message) = (body[0], body[1], BinaryPrimitives.ReadUInt16BigEndian(body[2..]), body[Header..].ToArray());
    }

    /// <summary>Asks whoever gets it to answer with the same words.</summary>
    public static ICMP Ask()
    {
        var request = new ICMP { Type = EchoRequest, Message = [1, 0, 1, 0, .. "test packet"u8] };
        request.Checksum = request.getChecksum();
        return request;
    }

    public byte[] getBytes() => [Type, Code, (byte)(Checksum >> 8), (byte)Checksum, .. Message];

    /// <summary>Of everything but the checksum itself.</summary>
    public ushort getChecksum()
    {
        var sum = Type << 8 | Code;
        for (var place = 0; place < Message.Length; place++)
            sum += Message[place] << (place % 2 == 0 ? 8 : 0);
        while (sum > ushort.MaxValue)
            sum = (sum >> 16) + (sum & ushort.MaxValue);
        return (ushort)~sum;
    }
}
