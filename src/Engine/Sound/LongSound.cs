namespace Vorna.Engine;

/// <summary>A sound that is read from its file while it plays: only some seconds of it lie in memory. Any thread may read it.</summary>
public sealed class LongSound : SoundClip, IDisposable
{
    const int KeptSeconds = 10, Piece = 4096;

    readonly Lock gate = new();
    readonly SoundReader reader;
    readonly float[] kept;
    int first, count;
    bool hasMoved, isClosed;

    public LongSound(string name, SoundReader reader) : base(name, new Lazy<float[]>([]), reader.Frames, reader.Rate, reader.Channels)
    {
        (this.reader, kept) = (reader, new float[KeptSeconds * reader.Rate * reader.Channels]);
        var frame = new float[Channels];

        // On its way to the end a reader notes where everything stands. Whoever moves the song on would have to wait for that.
        if (Seconds > KeptSeconds)
            Read(Frames - Rate, frame);
        if (Read(0, frame) == 0)
            throw new InvalidDataException("It holds no sound");
    }

    public override int Read(int frame, Span<float> into)
    {
        lock (gate)
        {
            if (isClosed)
                return 0;
            if (frame < first || frame > first + count + Rate)
                (first, count, hasMoved) = (frame, 0, true);
            var end = frame + into.Length / Channels;
            while (first + count < end && Decode())
            {
            }
            var found = Math.Clamp(first + count - frame, 0, into.Length / Channels);
            kept.AsSpan(Math.Min(frame - first, count) * Channels, found * Channels).CopyTo(into);
            return found;
        }
    }

    /// <summary>Adds the next piece to what is kept. Where a file is cut off or can't be read any more, the sound has its end.</summary>
    bool Decode()
    {
        if (kept.Length < (count + Piece) * Channels)
        {
            var gone = count / 2;
            Array.Copy(kept, gone * Channels, kept, 0, (count - gone) * Channels);
            (first, count) = (first + gone, count - gone);
        }
        var found = 0;
        try
        {
            found = SoundFiles.Twice(() =>
            {
                if (hasMoved)
                    reader.Seek(first + count);
                hasMoved = true;
                var read = reader.Read(kept.AsSpan(count * Channels, Piece * Channels));
                hasMoved = false;
                return read;
            });
        }
        catch (Exception x)
        {
            Log.Warning($"{Name} can't be read further: {x.Message}");
        }
        count += found;
        if (found == 0)
            Frames = Math.Min(Frames, first + count);
        return found > 0;
    }

    public void Dispose()
    {
        lock (gate)
        {
            isClosed = true;
            reader.Dispose();
        }
    }
}
