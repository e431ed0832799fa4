using System.Buffers.Binary;
using System.Reflection;

namespace Vorna.Engine;

/// <summary>Decodes a sound piece by piece. What a file is says its beginning, not its name.</summary>
public abstract class SoundReader : IDisposable
{
    /// <summary>Every decoder of MP3 adds this many samples at the beginning.</summary>
    const int DecoderDelay = 529;

    /// <summary>What encoders add at the beginning when they do not tell.</summary>
    const int UsualDelay = 576;

    /// <summary>Bytes that no second of MP3 needs, and those that notes at the end of a file may have.</summary>
    const int MostBytesOfSecond = 80_000, MostNotes = 32 * 1024;

    public abstract int Rate { get; }

    public abstract int Channels { get; }

    /// <summary>Samples of one channel. A file that was cut off has fewer than it says.</summary>
    public int Frames { get; protected init; }

    public static SoundReader Open(Stream file)
    {
        var head = new byte[64 * 1024];
        Array.Resize(ref head, file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false));
        file.Position = 0;
        return head.AsSpan().StartsWith("OggS"u8) ? new Ogg(file) : head.AsSpan().StartsWith("RIFF"u8) ? new Wav(file) : new Mp3(file, head);
    }

    /// <summary>Says how many frames it has found: none at the end.</summary>
    public abstract int Read(Span<float> into);

    public abstract void Seek(int frame);

    public abstract void Dispose();

    void Pass(int frames)
    {
        Span<float> passed = stackalloc float[512 * Channels];
        while (frames > 0 && Read(passed[..(Math.Min(frames, 512) * Channels)]) is > 0 and var found)
            frames -= found;
    }

    sealed class Ogg : SoundReader
    {
        readonly NVorbis.VorbisReader reader;

        public Ogg(Stream file)
        {
            reader = new NVorbis.VorbisReader(file, true);
            Frames = (int)Math.Min(reader.TotalSamples, int.MaxValue);
        }

        public override int Rate => reader.SampleRate;

        public override int Channels => reader.Channels;

        public override int Read(Span<float> into) => reader.ReadSamples(into) / Channels;

        public override void Seek(int frame)
        {
            const int LongestPage = 5;
            try
            {
                reader.SeekTo(frame);
            }
            catch (InvalidDataException)
            {
                // The last page tells of fewer samples than it has, and nothing in it is found.
                reader.SeekTo(Math.Max(0, frame - LongestPage * Rate));
                Pass(frame - (int)reader.SamplePosition);
            }
        }

        public override void Dispose() => reader.Dispose();
    }

    /// <summary>MP3 adds silence at both ends, which would be a gap in a loop.</summary>
    sealed class Mp3 : SoundReader
    {
        readonly Stream file;
        readonly NLayer.MpegFile reader;
        readonly int from;
        int left;

        /// <summary>
        /// The decoder makes a table when a sound first needs it, and another one that begins at the same moment finds it half done and sounds wrong. So all are made before.
        /// </summary>
        static Mp3()
        {
            const int Tables = 33;
            var make = typeof(NLayer.MpegFile).Assembly.GetType("NLayer.Decoder.Huffman")!.GetMethod("GetNode", BindingFlags.NonPublic | BindingFlags.Static)!;
            for (var table = 1; table <= Tables; table++)
                make.Invoke(null, [table, 0]);
        }

        public Mp3(Stream file, byte[] head)
        {
            (this.file, reader) = (file, new NLayer.MpegFile(file));
            var length = (int)Math.Min(reader.Length / FrameSize, int.MaxValue);
            if (file.Length - NotesBefore(head) - MostNotes > (double)length / Rate * MostBytesOfSecond)
                throw new InvalidDataException("It holds hardly any sound");
            var (before, after) = Added(head) ?? (UsualDelay, 0);
            from = Math.Min(length, before + DecoderDelay);
            Frames = Math.Max(0, length - Math.Max(0, after - DecoderDelay) - from);
            Seek(0);
        }

        int FrameSize => reader.Channels * sizeof(float);

        public override int Rate => reader.SampleRate;

        public override int Channels => reader.Channels;

        public override int Read(Span<float> into)
        {
            var count = Math.Min(into.Length / Channels, left);
            var found = count > 0 ? reader.ReadSamples(into[..(count * Channels)]) / Channels : 0;
            left -= found;
            return found;
        }

        /// <summary>A piece needs what those before it have left over.</summary>
        public override void Seek(int frame)
        {
            const int Before = 10 * 1152;
            reader.Position = (long)Math.Max(0, from + frame - Before) * FrameSize;
            left = int.MaxValue;
            Pass(from + frame - (int)(reader.Position / FrameSize));
            left = Frames - frame;
        }

        public override void Dispose()
        {
            reader.Dispose();
            file.Dispose();
        }

        /// <summary>The length of the title, the cover and whatever else stands before the sound.</summary>
        static int NotesBefore(ReadOnlySpan<byte> data) => data.StartsWith("ID3"u8) && data.Length > 10 ? 10 + (data[6] << 21 | data[7] << 14 | data[8] << 7 | data[9]) : 0;

        /// <summary>Encoders note in the first frame how many samples they have added before and after.</summary>
        static (int Before, int After)? Added(ReadOnlySpan<byte> head)
        {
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
    }

    sealed class Wav : SoundReader
    {
        const int Floats = 3;

        readonly Stream file;
        readonly int kind, rate, channels, size;
        readonly long start;
        byte[] bytes = [];
        int left;

        public Wav(Stream file)
        {
            this.file = file;
            var head = new byte[16];
            for (file.Position = 12; file.ReadAtLeast(head.AsSpan(0, 8), 8, throwOnEndOfStream: false) == 8;)
            {
                var (name, length, body) = (BinaryPrimitives.ReadUInt32BigEndian(head), BinaryPrimitives.ReadUInt32LittleEndian(head.AsSpan(4)), file.Position);
                if (name == 0x666D7420 && file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) == head.Length)
                {
                    kind = BinaryPrimitives.ReadUInt16LittleEndian(head);
                    channels = BinaryPrimitives.ReadUInt16LittleEndian(head.AsSpan(2));
                    rate = BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(4));
                    size = BinaryPrimitives.ReadUInt16LittleEndian(head.AsSpan(14)) / 8;
                }
                else if (name == 0x64617461 && channels > 0 && rate > 0 && size is >= 1 and <= 4)
                {
                    start = body;
                    Frames = (int)Math.Min(Math.Min(length, file.Length - body) / size / channels, int.MaxValue);
                    Seek(0);
                    return;
                }
                file.Position = body + length + (length & 1);
            }
            throw new InvalidDataException("It is no sound that can be read");
        }

        public override int Rate => rate;

        public override int Channels => channels;

        public override int Read(Span<float> into)
        {
            var length = Math.Min(into.Length / channels, left) * channels * size;
            if (bytes.Length < length)
                bytes = new byte[length];
            var count = file.ReadAtLeast(bytes.AsSpan(0, length), length, throwOnEndOfStream: false) / size / channels;
            left -= count;
            for (var i = 0; i < count * channels; i++)
            {
                var sample = bytes.AsSpan(i * size, size);
                into[i] = size switch
                {
                    1 => (sample[0] - 128) / 128f,
                    2 => BinaryPrimitives.ReadInt16LittleEndian(sample) / 32768f,
                    3 => (sample[0] << 8 | sample[1] << 16 | sample[2] << 24) / 2147483648f,
                    _ => kind == Floats ? BinaryPrimitives.ReadSingleLittleEndian(sample) : BinaryPrimitives.ReadInt32LittleEndian(sample) / 2147483648f,
                };
            }
            return count;
        }

        public override void Seek(int frame)
        {
            file.Position = start + (long)frame * channels * size;
            left = Frames - frame;
        }

        public override void Dispose() => file.Dispose();
    }
}
