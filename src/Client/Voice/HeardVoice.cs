using System.Buffers.Binary;
using Concentus;

namespace Vorna;

/// <summary>
/// The voice of another player as it arrives: in pieces that come early, late, twice or never. It waits for a moment before it is heard, so that late
/// pieces find their place, and what is lost is filled up from the next piece or from the sound before.
/// </summary>
public sealed class HeardVoice
{
    public const int NumberLength = sizeof(uint);

    /// <summary>20 ms each: what waits before a voice is heard, what may wait at most, and what is made up when nothing more comes.</summary>
    const int Ahead = 3, MostAhead = 10, MostInvented = 3, Places = 32;

    readonly IOpusDecoder decoder = OpusCodecFactory.CreateDecoder(VoicePacket.Rate, 1);
    readonly byte[]?[] pieces = new byte[Places][];
    readonly uint[] numbers = new uint[Places];
    readonly Lock gate = new();
    uint next, newest;
    int waiting, invented, patience;
    bool isHeard;

    float loudest;
    int pieceCount, lostCount;

    public float Gain { get; set; } = 1;

    public bool IsSilent
    {
        get
        {
            lock (gate)
                return !isHeard && waiting == 0;
        }
    }

    public void Take(ReadOnlySpan<byte> speech)
    {
        if (speech.Length <= NumberLength)
            return;
        var number = BinaryPrimitives.ReadUInt32BigEndian(speech);
        lock (gate)
        {
            if (!isHeard && waiting == 0)
                (next, newest, patience) = (number, number, 0);
            if ((int)(number - next) < 0 || number - next >= Places)
            {
                if ((int)(number - next) < 0)
                    return;
                Forget();
                (next, newest) = (number, number);
            }
            var place = number % Places;
            if (pieces[place] != null && numbers[place] == number)
                return;
            (pieces[place], numbers[place]) = (speech[NumberLength..].ToArray(), number);
            waiting++;
            if ((int)(number - newest) > 0)
                newest = number;
        }
    }

    void Forget()
    {
        Array.Clear(pieces);
        waiting = 0;
    }

    byte[]? PieceAt(uint number) => numbers[number % Places] == number ? pieces[number % Places] : null;

    byte[]? TakePiece()
    {
        var piece = PieceAt(next);
        if (piece != null)
        {
            pieces[next % Places] = null;
            waiting--;
        }
        next++;
        return piece;
    }

    /// <summary>The next 20 ms. False when he says nothing.</summary>
    public bool TryHear(Span<float> samples)
    {
        lock (gate)
        {
            if (!isHeard)
            {
                // A word that is shorter than the wait is heard all the same.
                if (waiting == 0 || (waiting < Ahead && ++patience <= Ahead))
                    return false;
                (isHeard, invented) = (true, 0);
            }
            while (waiting > MostAhead)
                TakePiece();
            if (waiting == 0)
                return Invent(samples);
            invented = 0;
            pieceCount++;
            if (PieceAt(next) == null)
                lostCount++;
            if (TakePiece() is { } piece)
                Decode(piece, samples);
            else if (PieceAt(next) is { } following)
                Decode(following, samples, isNext: true);
            else
                Decode([], samples);
            loudest = Math.Max(loudest, Loudness.Of(samples));
            return true;
        }
    }

    bool Invent(Span<float> samples)
    {
        if (invented++ >= MostInvented)
        {
            isHeard = false;
            return false;
        }
        next++;
        Decode([], samples);
        return true;
    }

    /// <summary>His client can have sent anything. What is no speech is silence, and the others are heard.</summary>
    void Decode(ReadOnlySpan<byte> piece, Span<float> samples, bool isNext = false)
    {
        try
        {
            decoder.Decode(piece, samples, VoicePacket.FrameSamples, isNext);
        }
        catch (Exception)
        {
            samples.Clear();
        }
    }

    /// <summary>How loud he has been since this was asked last.</summary>
    public float TakeLoudness()
    {
        lock (gate)
        {
            var taken = loudest;
            loudest = 0;
            return taken;
        }
    }

    /// <summary>How many pieces were due since this was asked last, and how many of them never came.</summary>
    public (int Due, int Lost) TakeLosses()
    {
        lock (gate)
        {
            var taken = (pieceCount, lostCount);
            (pieceCount, lostCount) = (0, 0);
            return taken;
        }
    }
}
