using System.Buffers.Binary;

namespace Vorna;

/// <summary>
/// The small packets in which voices travel over UDP. A client's are: kind, ticket, number, content, proof.
/// The relay's are: kind, the mark that only this client knows, content; a voice names its speaker first.
/// </summary>
public static class VoicePacket
{
    /// <summary>Voices are sent in pieces of 20 ms, one channel.</summary>
    public const int Rate = 48_000, FrameSamples = Rate / 50;

    public const int Longest = 512, MarkLength = 8, ProofLength = 8, EchoLength = 16;

    const int TicketAt = 1, NumberAt = TicketAt + sizeof(ulong), HeadLength = NumberAt + sizeof(long);
    const int MarkAt = 1, SpeakerAt = MarkAt + MarkLength, HeardHeadLength = SpeakerAt + sizeof(int);

    /// <summary>The longest speech that fits: its number, and 20 ms of a voice.</summary>
    public const int LongestSpeech = Longest - HeadLength - ProofLength;

    public enum Kind : byte
    {
        /// <summary>A client comes in, and later says that it is still there. It holds the mark, once the client knows it.</summary>
        Hello = 1,
        Speech = 2,
        Bye = 3,

        /// <summary>Asks whether voices get through. Anybody may; it comes back as it is, but for its kind.</summary>
        Echo = 4,

        /// <summary>The relay's question: only whoever gets it at this address can repeat its mark.</summary>
        Prove = 17,
        Welcome = 18,
        Heard = 19,

        /// <summary>The answer to an echo. It is no question, or two relays could be made to answer each other for ever.</summary>
        Echoed = 20,
    }

    public static Kind KindOf(ReadOnlySpan<byte> packet) => packet.IsEmpty ? 0 : (Kind)packet[0];

    /// <summary>Writes a client's packet and returns its length.</summary>
    public static int Write(Span<byte> packet, Kind kind, VoiceKey key, long number, ReadOnlySpan<byte> content)
    {
        packet[0] = (byte)kind;
        BinaryPrimitives.WriteUInt64BigEndian(packet[TicketAt..], key.Ticket);
        BinaryPrimitives.WriteInt64BigEndian(packet[NumberAt..], number);
        content.CopyTo(packet[HeadLength..]);
        var length = HeadLength + content.Length;
        key.Sign(packet[..length], packet.Slice(length, ProofLength));
        return length + ProofLength;
    }

    /// <summary>False when no client can have written it.</summary>
    public static bool TryRead(ReadOnlySpan<byte> packet, out ulong ticket, out long number, out ReadOnlySpan<byte> content)
    {
        (ticket, number) = (0, 0);
        content = default;
        if (packet.Length is < HeadLength + ProofLength or > Longest)
            return false;
        ticket = BinaryPrimitives.ReadUInt64BigEndian(packet[TicketAt..]);
        number = BinaryPrimitives.ReadInt64BigEndian(packet[NumberAt..]);
        content = packet[HeadLength..^ProofLength];
        return true;
    }

    public static bool IsSignedBy(ReadOnlySpan<byte> packet, VoiceKey key) => key.HasSigned(packet[..^ProofLength], packet[^ProofLength..]);

    /// <summary>The relay's question or welcome.</summary>
    public static int WriteMark(Span<byte> packet, Kind kind, ReadOnlySpan<byte> mark)
    {
        packet[0] = (byte)kind;
        mark.CopyTo(packet[MarkAt..]);
        return MarkAt + MarkLength;
    }

    public static ReadOnlySpan<byte> MarkOf(ReadOnlySpan<byte> packet) => packet.Length < SpeakerAt ? default : packet[MarkAt..SpeakerAt];

    /// <summary>A voice, still without the mark.</summary>
    public static int WriteHeard(Span<byte> packet, int speaker, ReadOnlySpan<byte> speech)
    {
        packet[0] = (byte)Kind.Heard;
        BinaryPrimitives.WriteInt32BigEndian(packet[SpeakerAt..], speaker);
        speech.CopyTo(packet[HeardHeadLength..]);
        return HeardHeadLength + speech.Length;
    }

    /// <summary>The same voice goes to many, each with his own mark.</summary>
    public static void Mark(Span<byte> packet, ReadOnlySpan<byte> mark) => mark.CopyTo(packet[MarkAt..]);

    public static bool TryReadHeard(ReadOnlySpan<byte> packet, out int speaker, out ReadOnlySpan<byte> speech)
    {
        speaker = 0;
        speech = default;
        if (packet.Length <= HeardHeadLength)
            return false;
        speaker = BinaryPrimitives.ReadInt32BigEndian(packet[SpeakerAt..]);
        speech = packet[HeardHeadLength..];
        return true;
    }
}
