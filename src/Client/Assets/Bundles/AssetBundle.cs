using System.IO.Compression;
using System.Text;
using System.Text.Json;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Assets in one ZIP file. Its <c>bundle.json</c> names them with their kind and file; one file can serve as several kinds.
/// Nothing is ever unpacked to disk, and a file that is too large or damaged is no bundle.
/// </summary>
public sealed class AssetBundle : IDisposable
{
    public const string Contents = "bundle.json";
    const int Format = 1;
    const long LargestFile = 64 << 20;
    const long LargestContent = 256 << 20;
    const int MostEntries = 4096;
    const int LargestSide = 8192;

    readonly Dictionary<(string Name, string Type), AssetEntry> entries;
    readonly Dictionary<string, byte[]> files;
    readonly Dictionary<(string Name, Type Type), object> loaded = [];
    readonly Dictionary<string, Texture> textures = [];

    AssetBundle(Dictionary<(string, string), AssetEntry> entries, Dictionary<string, byte[]> files) => (this.entries, this.files) = (entries, files);

    public IEnumerable<string> Names => entries.Values.Select(entry => entry.name).Distinct();

    public static AssetBundle Open(string path)
    {
        if (new FileInfo(path).Length > LargestFile)
            throw new InvalidDataException($"{Path.GetFileName(path)} is too large for a bundle");
        return Open(FinishedFile.Read(path, File.ReadAllBytes));
    }

    public static AssetBundle Open(byte[] bytes)
    {
        using var archive = new ZipArchive(new MemoryStream(bytes, writable: false));
        if (bytes.Length > LargestFile || archive.Entries.Count > MostEntries || archive.Entries.Sum(entry => entry.Length) > LargestContent)
            throw new InvalidDataException("This is too much for a bundle");

        var files = archive.Entries.ToDictionary(entry => entry.FullName, Read);
        if (!files.TryGetValue(Contents, out var list) || JsonSerializer.Deserialize<BundleContents>(list, Utils.JsonSerializerOptions) is not { format: Format } contents)
            throw new InvalidDataException("This is no bundle");
        return new AssetBundle(contents.assets.ToDictionary(asset => (asset.name.ToLowerInvariant(), asset.type)), files);
    }

    /// <summary>The size that an entry gives can be a lie, so no more than that is read.</summary>
    static byte[] Read(ZipArchiveEntry entry)
    {
        var content = new byte[entry.Length];
        using var stream = entry.Open();
        stream.ReadExactly(content);
        return content;
    }

    public bool Has(string name, string type) => Find(name, type) != null;

    /// <summary>An asset by its name, in whatever case: a text, a texture, a sprite, an atlas, a material, or the bytes of anything else.</summary>
    public T? Load<T>(string name) where T : class
    {
        if (loaded.TryGetValue((name, typeof(T)), out var known))
            return (T)known;
        try
        {
            if (Make(name, typeof(T)) is not T made)
                return null;
            loaded[(name, typeof(T))] = made;
            return made;
        }
        catch (Exception x) when (x is InvalidDataException or JsonException or KeyNotFoundException)
        {
            Log.Error($"{name} in a bundle is damaged: {x.Message}");
            return null;
        }
    }

    object? Make(string name, Type type)
    {
        if (type == typeof(Texture))
            return Find(name, "texture") is { } texture ? Decode(texture.file, name) : null;
        if (type == typeof(Sprite))
            return Find(name, "sprite") is { } sprite ? MakeSprite(name, sprite) : null;
        if (type == typeof(SpriteAtlas))
            return Find(name, "atlas") is { } atlas ? MakeAtlas(atlas) : null;
        if (type == typeof(string))
            return (Find(name, "text") ?? Find(name, "skeleton") ?? Find(name, "template")) is { } text ? Encoding.UTF8.GetString(files[text.file]) : null;
        if (type == typeof(Material))
            return Find(name, "material") is { } material ? JsonSerializer.Deserialize<Material>(files[material.file], Utils.JsonSerializerOptions) : null;
        return type == typeof(byte[]) ? entries.Values.FirstOrDefault(entry => entry.name == name) is { } any ? files[any.file] : null : null;
    }

    AssetEntry? Find(string name, string type) => entries.GetValueOrDefault((name.ToLowerInvariant(), type)) is { } entry && files.ContainsKey(entry.file) ? entry : null;

    /// <summary>At its own size, since sprites are named by their place in it. All kinds of one file share its pixels.</summary>
    Texture Decode(string file, string name)
    {
        if (!textures.TryGetValue(file, out var texture))
            textures[file] = texture = Pictures.Open(files[file], name, LargestSide);
        return texture;
    }

    Sprite MakeSprite(string name, AssetEntry entry)
    {
        var texture = Decode(entry.file, name);
        return new Sprite(texture, Area(entry.rect), name) { Border = Edges(entry.border) };
    }

    SpriteAtlas MakeAtlas(AssetEntry entry)
    {
        var atlas = JsonSerializer.Deserialize<AtlasContents>(files[entry.file], Utils.JsonSerializerOptions)!;
        var texture = Decode(atlas.file, entry.name);
        var sprites = atlas.sprites.ToDictionary(
            sprite => sprite.Key,
            sprite => new Sprite(texture, Area(sprite.Value), sprite.Key) { Border = Edges(atlas.borders?.GetValueOrDefault(sprite.Key)) });
        return new SpriteAtlas(sprites.GetValueOrDefault);
    }

    static SKRectI? Area(int[]? numbers) => numbers is [var left, var top, var width, var height] ? SKRectI.Create(left, top, width, height) : null;

    static SKRectI Edges(int[]? numbers) => numbers is [var left, var top, var right, var bottom] ? new SKRectI(left, top, right, bottom) : SKRectI.Empty;

    public void Dispose()
    {
        foreach (var texture in textures.Values)
            texture.Dispose();
        textures.Clear();
        loaded.Clear();
    }
}

/// <summary>Small pictures by name.</summary>
public sealed class SpriteAtlas(Func<string, Sprite?> find)
{
    public Sprite? GetSprite(string name) => find(name);
}

/// <summary>How something is drawn: normally, or adding its light.</summary>
public sealed class Material
{
    public string shader = "";
}

/// <summary>What stands in a <c>bundle.json</c>.</summary>
public sealed class BundleContents
{
    public int format = 1;
    public List<string> depends = [];
    public List<AssetEntry> assets = [];
}

/// <summary>An asset of a bundle; a sprite can be a part of its picture, with edges (left, top, right, bottom) that keep their size.</summary>
public sealed class AssetEntry
{
    public string name = "";
    public string type = "";
    public string file = "";
    public int[]? rect;
    public int[]? border;
}

public sealed class AtlasContents
{
    public string file = "";
    public Dictionary<string, int[]> sprites = [];

    /// <summary>For those that are stretched: the edges that keep their size.</summary>
    public Dictionary<string, int[]>? borders;
}
