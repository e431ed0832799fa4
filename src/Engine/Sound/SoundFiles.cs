namespace Vorna.Engine;

/// <summary>Decodes whole sounds.</summary>
static class SoundFiles
{
    public static SoundClip Decode(string name, byte[] data) => Twice(() =>
    {
        using var reader = SoundReader.Open(new MemoryStream(data));
        return new SoundClip(name, ReadAll(reader), reader.Rate, reader.Channels);
    });

    /// <summary>The same for music that nobody hears, because there is no sound card: only its length is read.</summary>
    public static SoundClip Measure(string name, byte[] data) => Twice(() =>
    {
        using var reader = SoundReader.Open(new MemoryStream(data));
        return new SoundClip(name, new Lazy<float[]>(() => Decode(name, data).Samples), reader.Frames, reader.Rate, reader.Channels);
    });

    /// <summary>The decoder of MP3 has stumbled over good files, on Windows, and read them the next time.</summary>
    public static T Twice<T>(Func<T> read)
    {
        try
        {
            return read();
        }
        catch (IndexOutOfRangeException)
        {
            return read();
        }
    }

    static float[] ReadAll(SoundReader reader)
    {
        var samples = new float[reader.Frames * reader.Channels];
        var count = 0;
        while (reader.Read(samples.AsSpan(count)) is > 0 and var found)
            count += found * reader.Channels;
        if (count == 0)
            throw new InvalidDataException("It holds no sound");
        Array.Resize(ref samples, count);
        return samples;
    }
}
