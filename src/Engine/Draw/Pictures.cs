using SkiaSharp;

namespace Vorna.Engine;

/// <summary>The pictures of the assets, by path without ending, like "Textures/Look/coin".</summary>
public static class Pictures
{
    const long MostDecoded = 32 << 20;

    /// <summary>Frames for which pixels that were shown as they are stay: what moves shows them again at once, and decoding them takes a frame's time.</summary>
    const int InUse = 30;

    static readonly string[] endings = [".webp", ".png", ".svg", ".jpg", ".jpeg", ".gif"];
    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>The picture of a path. When there is none, one line is logged and a labelled placeholder comes back; null only for an empty path.</summary>
    public static Sprite? Load(string? path)
    {
        if (string.IsNullOrEmpty(path))
            return null;
        if (Find(path) is { } found)
            return found;
        lock (state.Value.Missing)
        {
            if (!state.Value.Missing.TryGetValue(path, out var placeholder))
            {
                Log.Warning($"no picture \"{path}\"");
                placeholder = new Sprite(new Texture(Placeholder(Path.GetFileName(path)), path));
                state.Value.Missing[path] = placeholder;
            }
            return placeholder;
        }
    }

    /// <summary>The picture of a path, or null when there is none.</summary>
    public static Sprite? Find(string? path)
    {
        if (string.IsNullOrEmpty(path))
            return null;
        if (PackedAssets.Picture(path) is { } packed)
            return packed;
        var current = state.Value;
        lock (current.Known)
        {
            if (current.Known.TryGetValue(path, out var known))
                return known;
            if (FileOf(path) is not { } file)
                return null;
            try
            {
                return current.Known[path] = new Sprite(new Texture(new PictureFile(file), path));
            }
            catch (Exception x) when (x is IOException or InvalidDataException or FormatException or System.Xml.XmlException)
            {
                Log.Exception(x, file);
                return null;
            }
        }
    }

    /// <summary>A picture that came as a file's bytes; null when they hold none.</summary>
    public static Texture? Decode(byte[] data, string name = "")
    {
        using var copy = SKData.CreateCopy(data);
        return PictureFile.Decode(copy) is { } image ? new Texture(image, name) : null;
    }

    /// <summary>The same for files that stay in memory: decoded only while the picture is shown. Throws when the bytes hold none.</summary>
    public static Texture Open(byte[] data, string name, int largestSide)
    {
        var file = new PictureFile(data);
        return Math.Max(file.Size.Width, file.Size.Height) <= largestSide
            ? new Texture(file, name)
            : throw new InvalidDataException($"A picture of {file.Size.Width} × {file.Size.Height} pixels is too large");
    }

    /// <summary>Remembers that a file's pixels were decoded.</summary>
    internal static void Keep(Texture texture)
    {
        var current = state.Value;
        lock (current.Decoded)
        {
            current.Decoded.Enqueue(texture);
            current.DecodedBytes += Bytes(texture);
        }
    }

    /// <summary>After a drawing: of too many decoded pictures the oldest go. What is shown is kept in its own size elsewhere.</summary>
    internal static void Forget()
    {
        if (state.Value.DecodedBytes > MostDecoded)
            ForgetDownTo(MostDecoded);
    }

    /// <summary>Lets some decoded pictures go, when a screen has come to rest; says whether there are more. Those that are drawn in a new size are decoded again.</summary>
    internal static bool ForgetSome()
    {
        const long AtOnce = 4 << 20;
        var before = state.Value.DecodedBytes;
        ForgetDownTo(Math.Max(0, before - AtOnce));
        return state.Value.DecodedBytes < before;
    }

    static void ForgetDownTo(long most)
    {
        var current = state.Value;
        lock (current.Decoded)
        {
            for (var left = current.Decoded.Count; left > 1 && current.DecodedBytes > most; left--)
            {
                var oldest = current.Decoded.Dequeue();
                if (Clock.Frame - oldest.ShownAt < InUse)
                {
                    current.Decoded.Enqueue(oldest);
                    continue;
                }
                current.DecodedBytes -= Bytes(oldest);
                oldest.Forget();
            }
        }
    }

    static long Bytes(Texture texture) => 4L * texture.Width * texture.Height;

    /// <summary>Does on a worker what the first picture and the first text would wait for. Belongs at the start of the program.</summary>
    public static Task Prepare()
    {
        NativeMemory.StaySmall();
        return Task.Run(static () =>
        {
            _ = Load("Textures/Look/petals")?.Texture.Image;
            TextLayout.Prepare();
            RoundImage.Prepare();
            // For other processors than this one's they can't be compiled ahead.
            Array.ForEach([typeof(Pixels), typeof(TurnedPixels)], ReadyCode.Prepare);
        });
    }

    /// <summary>The file of an asset by its path, with or without ending and whatever its case.</summary>
    internal static string? FileOf(string path, params string[] others)
    {
        var current = state.Value;
        lock (current.Files)
        {
            if (current.Files.Count == 0)
                ListFiles(current.Files);
            if (current.Files.TryGetValue(path, out var exact))
                return exact;
            foreach (var ending in others.Length > 0 ? others : endings)
            {
                if (current.Files.TryGetValue(path + ending, out var file))
                    return file;
            }
            return null;
        }
    }

    static void ListFiles(Dictionary<string, string> files)
    {
        var root = Templates.Root;
        if (!Directory.Exists(root))
            return;
        foreach (var folder in Directory.EnumerateDirectories(root).Where(folder => Path.GetFileName(folder) is not ("Blueprints" or "Fonts")))
        {
            foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
                files[Path.GetRelativePath(root, file).Replace('\\', '/')] = file;
        }
    }

    static SKImage Placeholder(string label)
    {
        const int Side = 128;
        using var surface = SKSurface.Create(new SKImageInfo(Side, Side, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(0xF8, 0x61, 0x9F) };
        surface.Canvas.DrawRoundRect(SKRect.Create(Side, Side), 16, 16, paint);
        paint.Color = SKColors.White;
        using var font = new SKFont(Fonts.Face(800), 20);
        for (var line = 0; line * 11 < label.Length && line < 5; line++)
            surface.Canvas.DrawText(label.Substring(line * 11, Math.Min(11, label.Length - line * 11)), 6, 28 + line * 22, SKTextAlign.Left, font, paint);
        return surface.Snapshot();
    }

    sealed class State
    {
        public readonly Dictionary<string, string> Files = new(StringComparer.OrdinalIgnoreCase);
        public readonly Dictionary<string, Sprite> Known = new(StringComparer.OrdinalIgnoreCase);
        public readonly Dictionary<string, Sprite> Missing = new(StringComparer.OrdinalIgnoreCase);
        public readonly Queue<Texture> Decoded = [];
        public long DecodedBytes;
    }
}
