using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Text;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A picture that stands in a text like a letter. Its place is seen from the beginning of the baseline.</summary>
readonly record struct Emoji(Sprite Picture, SKRect Place);

/// <summary>
/// The pictures in the bundled font of emoji. Not every system draws pictures that a font has in place of letters: on Windows there can be a gap. So they are
/// taken out of the font and drawn like any others.
/// </summary>
sealed class EmojiPictures(string font)
{
    /// <summary>Bytes before what is looked for: in the font's list of tables, in the index of pictures, in a list of them, and in a picture.</summary>
    const int FontHead = 12, IndexHead = 8, ListHead = 8, PictureHead = 9;

    /// <summary>Where the index says how large a letter is beside which the pictures have their own size.</summary>
    const int LetterSize = IndexHead + 45;

    readonly ConcurrentDictionary<ushort, Emoji?> known = [];
    readonly Lazy<byte[]> index = new(() => Read(font, Table(font, "CBLC")));
    readonly Lazy<long> pictures = new(() => Table(font, "CBDT").Start);

    /// <summary>Its place is told for letters of size 1. Null for a sign without a picture, such as a space. May be asked on any thread.</summary>
    public Emoji? Get(ushort glyph) => known.GetOrAdd(glyph, Find);

    Emoji? Find(ushort glyph)
    {
        var lists = index.Value.AsSpan(Number(index.Value, IndexHead));
        var count = Number(index.Value, IndexHead + 8);
        for (var i = 0; i < count; i++)
        {
            var entry = lists[(i * 8)..];
            var (first, last) = (BinaryPrimitives.ReadUInt16BigEndian(entry), BinaryPrimitives.ReadUInt16BigEndian(entry[2..]));
            if (glyph < first || glyph > last)
                continue;
            var list = lists[Number(entry, 4)..];
            var place = ListHead + (glyph - first) * 4;
            var (start, end) = (Number(list, place), Number(list, place + 4));
            return start == end ? null : Decode(Read(font, (pictures.Value + Number(list, 4) + start, end - start)));
        }
        return null;
    }

    Emoji Decode(ReadOnlySpan<byte> picture)
    {
        var size = (float)index.Value[LetterSize];
        var (height, width, left, top) = (picture[0], picture[1], (sbyte)picture[2], (sbyte)picture[3]);
        var image = SKImage.FromEncodedData(SKData.CreateCopy(picture[PictureHead..]));
        return new Emoji(new Sprite(new Texture(image, "emoji")), SKRect.Create(left / size, -top / size, width / size, height / size));
    }

    static (long Start, int Length) Table(string font, string name)
    {
        var head = Read(font, (0, FontHead));
        var tables = Read(font, (FontHead, BinaryPrimitives.ReadUInt16BigEndian(head.AsSpan(4)) * 16));
        var entry = tables.AsSpan(tables.AsSpan().IndexOf(Encoding.ASCII.GetBytes(name)));
        return (Number(entry, 8), Number(entry, 12));
    }

    static byte[] Read(string font, (long Start, int Length) part)
    {
        using var file = File.OpenRead(font);
        file.Position = part.Start;
        var bytes = new byte[part.Length];
        file.ReadExactly(bytes);
        return bytes;
    }

    static int Number(ReadOnlySpan<byte> bytes, int place) => BinaryPrimitives.ReadInt32BigEndian(bytes[place..]);
}
