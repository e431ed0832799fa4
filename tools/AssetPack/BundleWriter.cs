/*
 * Collects named assets in memory and turns them into one zip archive. The helpers for texts,
 * pictures and atlases encode their input and end in Add, which records an entry in the contents
 * list and keeps the bytes under a file name. ToBytes stores that list as one more file and zips
 * everything, so it has to come after the last Add.
 */
using System.IO.Compression;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using SkiaSharp;

namespace Vorna.AssetPack;

/// <summary>A bundle in the making.</summary>
sealed class BundleWriter
{
    static readonly JsonSerializerOptions Json = new() { IncludeFields = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    readonly BundleContents contents = new();
    /// <summary>
    /// Ordinal sorting gives the zip entries one order, whatever the order of the Add calls or the
    /// culture of the machine.
    /// </summary>
    readonly SortedDictionary<string, byte[]> files = new(StringComparer.Ordinal);

    public void Add(string name, string type, string file, byte[] content, int[]? border = null)
    {
        contents.assets.Add(new AssetEntry { name = name, type = type, file = file, border = border });
        files[file] = content;
    }

    public void AddText(string name, string text, string type = "text") => Add(name, type, $"{name}.txt", Encoding.UTF8.GetBytes(text));

    public void AddPicture(string name, string type, SKImage image) => Add(name, type, $"{name}.png", Drawing.Png(image));

    /// <param name="pictures">With the edges (left, top, right, bottom) that keep their size when the picture is stretched.</param>
    public void AddAtlas(string name, params IReadOnlyList<(string Name, SKImage Image, int[]? Border)> pictures)
    {
        var atlas = new AtlasContents { file = $"{name}.png" };
        var left = 0;
        foreach (var (sprite, image, border) in pictures)
        {
            // A rectangle is left, top, width and height. Pictures 100 and 60 wide put the second
            // sprite at left 100, which holds only while Row lays them out in this same order.
            atlas.sprites[sprite] = [left, 0, image.Width, image.Height];
            if (border != null)
                (atlas.borders ??= [])[sprite] = border;
            left += image.Width;
        }
        // The sheet gets no entry in the contents list; the listed json leads to it through its
        // file field.
        files[atlas.file] = Drawing.Png(Drawing.Row([.. pictures.Select(picture => picture.Image)]));
        Add(name, "atlas", $"{name}.json", JsonSerializer.SerializeToUtf8Bytes(atlas, Json));
    }

    /// <summary>The same content always gives the same bytes, so that clients fetch a bundle again only when it has changed.</summary>
    public byte[] ToBytes()
    {
        files[AssetBundle.Contents] = JsonSerializer.SerializeToUtf8Bytes(contents, Json);
        var target = new MemoryStream();
        using (var archive = new ZipArchive(target, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, content) in files)
            {
                var entry = archive.CreateEntry(name);
                entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var stream = entry.Open();
                stream.Write(content);
            }
        }
        // The archive writes its directory when it is disposed, so the bytes are complete only
        // after the using block.
        return target.ToArray();
    }
}
