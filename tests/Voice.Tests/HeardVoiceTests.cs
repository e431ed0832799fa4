using System.Buffers.Binary;
using Concentus;
using Concentus.Enums;

namespace Vorna.Tests;

public sealed class HeardVoiceTests
{
    const int Pieces = 100, NumberLength = sizeof(uint);
    const float Audible = 0.02f;

    /// <summary>Two seconds of a tone, in the pieces that travel.</summary>
    static byte[][] Speech()
    {
        var encoder = OpusCodecFactory.CreateEncoder(VoicePacket.Rate, 1, OpusApplication.OPUS_APPLICATION_VOIP);
        (encoder.Bitrate, encoder.UseInbandFEC, encoder.PacketLossPercent) = (24_000, true, 10);
        var tone = new float[VoicePacket.FrameSamples];
        return [.. Enumerable.Range(0, Pieces).Select(piece =>
        {
            for (var i = 0; i < tone.Length; i++)
                tone[i] = 0.4f * MathF.Sin((piece * tone.Length + i) * 300 * MathF.Tau / VoicePacket.Rate);
            var bytes = new byte[VoicePacket.LongestSpeech];
            BinaryPrimitives.WriteInt32BigEndian(bytes, piece);
            return bytes[..(NumberLength + encoder.Encode(tone, tone.Length, bytes.AsSpan(NumberLength), bytes.Length - NumberLength))];
        })];
    }

    /// <summary>The pieces come as the network brings them; he listens in his own steady pace.</summary>
    static int PiecesHeard(Func<int, IEnumerable<int>> arrivals)
    {
        var (speech, voice, samples, heard) = (Speech(), new HeardVoice(), new float[VoicePacket.FrameSamples], 0);
        for (var tick = 0; tick < Pieces + 20; tick++)
        {
            foreach (var piece in arrivals(tick).Where(piece => piece is >= 0 and < Pieces))
                voice.Take(speech[piece]);
            if (voice.TryHear(samples) && MathF.Sqrt(samples.Sum(sample => sample * sample) / samples.Length) > Audible)
                heard++;
        }
        Assert.True(voice.IsSilent);
        return heard;
    }

    [Fact]
    public void One_piece_in_twenty_that_is_lost_is_not_missed() => Assert.InRange(PiecesHeard(tick => tick % 20 == 7 ? [] : [tick]), Pieces - 1, Pieces + 3);

    [Fact]
    public void Pieces_in_disorder_and_twice_are_heard_once_each() =>
        Assert.InRange(PiecesHeard(tick => tick % 2 == 0 ? [tick + 1, tick + 1] : [tick - 1]), Pieces - 2, Pieces + 3);

    /// <summary>An exception here would end the game of everybody who hears him.</summary>
    [Fact]
    public void What_somebody_sends_that_is_no_speech_is_silence()
    {
        var (voice, samples, noise) = (new HeardVoice(), new float[VoicePacket.FrameSamples], new Random(1));
        for (var tick = 0; tick < 5000; tick++)
        {
            var piece = new byte[NumberLength + 1 + noise.Next(60)];
            noise.NextBytes(piece);
            BinaryPrimitives.WriteInt32BigEndian(piece, tick);
            voice.Take(piece);
            voice.TryHear(samples);
        }
    }

    [Fact]
    public void After_a_pause_of_the_line_he_is_heard_again() => Assert.InRange(PiecesHeard(tick => tick is > 20 and < 60 ? [] : [tick]), 55, Pieces - 30);
}
