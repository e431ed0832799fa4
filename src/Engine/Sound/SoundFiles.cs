using System.Buffers.Binary;

namespace Vorna.Engine;

/// <summary>Decodes sounds. What a file is says its beginning, not its name.</summary>
static class SoundFiles
{
    /// <summary>Every decoder of MP3 adds this many samples at the beginning.</summary>
    const int DecoderDelay = 529;

    /// <summary>What encoders add at the beginning when they do not tell.</summary>
    const int UsualDelay = 576;

    /// <summary>Bytes that no second of MP3 needs, and those that notes at the end of a file may have.</summary>
    const int MostBytesOfSecond = 80_000, MostNotes = 32 * 1024;

    public static SoundClip Decode(string name, byte[] data)
    {
        if (data.AsSpan().StartsWith("OggS"u8))
        {
            using var reader = new NVorbis.VorbisReader(new MemoryStream(data), true);
            return new SoundClip(name, ReadAll(reader.ReadSamples), reader.SampleRate, reader.Channels);
        }
        return data.AsSpan().StartsWith("RIFF"u8) ? DecodeWav(name, data) : DecodeMp3(name, data);
    }

    /// <summary>The same for music that nobody hears, because there is no sound card: only its length is read.</summary>
    public static SoundClip Measure(string name, byte[] data)
    {
        if (data.AsSpan().StartsWith("OggS"u8) || data.AsSpan().StartsWith("RIFF"u8))
            return Decode(name, data);
        using var reader = new NLayer.MpegFile(new MemoryStream(data));
        var length = (int)(reader.Length / sizeof(float));
        var (from, to) = Sounding(data, length, reader.Channels);
        return new SoundClip(name, new Lazy<float[]>(() =>
        {
            var samples = DecodeMp3(name, data).Samples;
            Array.Resize(ref samples, to - from);
            return samples;
        }), (to - from) / reader.Channels, reader.SampleRate, reader.Channels);
    }

    static float[] ReadAll(Func<float[], int, int, int> read)
    {
        var all = new List<float>();
        var part = new float[16384];
        int count;
        while ((count = read(part, 0, part.Length)) > 0)
            all.AddRange(part.AsSpan(0, count));
        return [.. all];
    }

    /// <summary>MP3 adds silence at both ends, which would be a gap in a loop.</summary>
    static SoundClip DecodeMp3(string name, byte[] data)
    {
        using var reader = new NLayer.MpegFile(new MemoryStream(data));
        var samples = ReadAll(reader.ReadSamples);
        if (samples.Length == 0)
            throw new InvalidDataException($"{name} holds no sound");
        var channels = reader.Channels;
        if (data.Length - NotesBefore(data) - MostNotes > (double)samples.Length / channels / reader.SampleRate * MostBytesOfSecond)
            throw new InvalidDataException($"{name} holds hardly any sound");
        var (from, to) = Sounding(data, samples.Length, channels);
        return new SoundClip(name, samples[from..to], reader.SampleRate, channels);
    }

    /// <summary>What lies between the silence at both ends.</summary>
    static (int From, int To) Sounding(byte[] data, int length, int channels)
    {
        var (before, after) = Added(data) ?? (UsualDelay, 0);
        var from = Math.Min(length, (before + DecoderDelay) * channels);
        return (from, Math.Clamp(length - Math.Max(0, after - DecoderDelay) * channels, from, length));
    }

    /// <summary>The length of the title, the cover and whatever else stands before the sound.</summary>
    static int NotesBefore(ReadOnlySpan<byte> data) => data.StartsWith("ID3"u8) && data.Length > 10 ? 10 + (data[6] << 21 | data[7] << 14 | data[8] << 7 | data[9]) : 0;

    /// <summary>Encoders note in the first frame how many samples they have added before and after.</summary>
    static (int Before, int After)? Added(byte[] data)
    {
        var head = data.AsSpan(0, Math.Min(data.Length, 64 * 1024));
        var info = head.IndexOf("Info"u8);
        if (info < 0)
            info = head.IndexOf("Xing"u8);
        if (info < 0 || info + 8 > head.Length)
            return null;
        var flags = head[info + 7];
        var at = info + 8 + ((flags & 1) != 0 ? 4 : 0) + ((flags & 2) != 0 ? 4 : 0) + ((flags & 4) != 0 ? 100 : 0) + ((flags & 8) != 0 ? 4 : 0) + 21;
        if (at + 3 > head.Length || !char.IsAsciiLetter((char)head[at - 21]))
            return null;
        return (head[at] << 4 | head[at + 1] >> 4, (head[at + 1] & 15) << 8 | head[at + 2]);
    }

    static SoundClip DecodeWav(string name, byte[] data)
    {
        int kind = 0, channels = 0, rate = 0, bits = 0;
        for (var at = 12; at + 8 <= data.Length;)
        {
            var length = BinaryPrimitives.ReadInt32LittleEndian(data.AsSpan(at + 4));
            var body = data.AsSpan(at + 8);
            body = length >= 0 && length < body.Length ? body[..length] : body;
            if (data.AsSpan(at).StartsWith("fmt "u8) && body.Length >= 16)
            {
                kind = BinaryPrimitives.ReadUInt16LittleEndian(body);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(body[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(body[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(body[14..]);
            }
            else if (data.AsSpan(at).StartsWith("data"u8) && channels > 0 && rate > 0)
                return new SoundClip(name, Samples(body, kind, bits, channels), rate, channels);
            at += 8 + body.Length + (body.Length & 1);
        }
        throw new InvalidDataException($"{name} is no sound that can be read");
    }

    static float[] Samples(ReadOnlySpan<byte> data, int kind, int bits, int channels)
    {
        const int Floats = 3;
        var size = bits / 8;
        if (size is < 1 or > 4)
            throw new InvalidDataException($"sounds with {bits} bits cannot be read");
        var samples = new float[data.Length / size / channels * channels];
        for (var i = 0; i < samples.Length; i++)
        {
            var sample = data.Slice(i * size, size);
            samples[i] = size switch
            {
                1 => (sample[0] - 128) / 128f,
                2 => BinaryPrimitives.ReadInt16LittleEndian(sample) / 32768f,
                3 => (sample[0] << 8 | sample[1] << 16 | sample[2] << 24) / 2147483648f,
                _ => kind == Floats ? BinaryPrimitives.ReadSingleLittleEndian(sample) : BinaryPrimitives.ReadInt32LittleEndian(sample) / 2147483648f,
            };
        }
        return samples;
    }
}
