using System.Globalization;
using System.Text;
using System.Text.Json;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The pictures that stand in for emoji and signs in texts. Emoji are named by their code points ("1f469-200d-1f680"),
/// signs by a word ("coin"). In a text a picture is written as its name in braces.
/// </summary>
public static class EmojiHelper
{
    const char VariationSelector = '\uFE0F';

    static readonly string[] animations =
    [
        "daxiao", "feiwen", "yiwen", "tanqi", "dianzan", "dance", "goodnight", "shengqi", "work", "qingzhu",
        "bye", "kuqi", "jiayou", "jirou", "haiqilai", "guzhang", "tiaoxi", "hi", "jingkong", "exin",
    ];

    static readonly AppStatic<Catalogue> catalogue = new(Read);

    /// <summary>Reads the catalogue, so that the first text need not wait for it.</summary>
    public static void PreLoadAsset() => _ = catalogue.Value;

    /// <summary>The picture of a name; signs are no emoji and take the colour of their text.</summary>
    public static Sprite? IsEmoji(string name, out bool isEmoji)
    {
        isEmoji = !catalogue.Value.Signs.ContainsKey(name);
        return Pictures.Load(PathOf(name));
    }

    public static Sprite? GetEmoji(string name) => Pictures.Load(catalogue.Value.Emoji.GetValueOrDefault(name));

    /// <summary>Where the picture of a name lies, or null when the name is unknown.</summary>
    public static string? PathOf(string name) => catalogue.Value.Emoji.GetValueOrDefault(name) ?? catalogue.Value.Signs.GetValueOrDefault(name);

    /// <summary>The text with each known emoji written as its name in braces.</summary>
    public static string ParseEmojiCharSequence(string? p_text)
    {
        var text = (p_text ?? "").Replace($"{VariationSelector}", "");
        var (prefixes, sequences) = (catalogue.Value.Prefixes, catalogue.Value.Sequences);
        StringBuilder? result = null;
        for (var i = 0; i < text.Length; i++)
        {
            // The longest known sequence that begins here.
            string? name = null;
            var length = 1;
            for (var end = i + 1; end <= text.Length && prefixes.Contains(text[i..end]); end++)
            {
                if (sequences.TryGetValue(text[i..end], out var found))
                    (name, length) = (found, end - i);
            }

            if (name == null)
            {
                result?.Append(text[i]);
                continue;
            }
            result ??= new StringBuilder(text, 0, i, text.Length + 16);
            result.Append('{').Append(name).Append('}');
            i += length - 1;
        }
        return result?.ToString() ?? text;
    }

    /// <summary>The animation of a moving room emoji.</summary>
    public static string HorseEmoji(int id) => id >= 1 && id <= animations.Length ? animations[id - 1] : "kuqi";

    static Catalogue Read()
    {
        var read = new Catalogue();
        var file = Path.Combine(Templates.Root, "Resources", "EM_EmojiAssetData.json");
        if (!File.Exists(file))
        {
            Log.Error("There is no catalogue of emoji");
            return read;
        }
        using var source = JsonDocument.Parse(File.ReadAllBytes(file));
        foreach (var entry in source.RootElement.GetProperty("signs").EnumerateObject())
            read.Signs[entry.Name] = entry.Value.GetString()!;
        foreach (var entry in source.RootElement.GetProperty("emoji").EnumerateObject())
            read.Add(entry.Name, entry.Value.GetString()!);
        return read;
    }

    sealed class Catalogue
    {
        public readonly Dictionary<string, string> Emoji = [];
        public readonly Dictionary<string, string> Signs = [];
        public readonly HashSet<string> Prefixes = [];
        public readonly Dictionary<string, string> Sequences = [];

        public void Add(string name, string path)
        {
            Emoji[name] = path;
            var sequence = string.Concat(name.Split('-').Select(point => char.ConvertFromUtf32(int.Parse(point, NumberStyles.HexNumber, CultureInfo.InvariantCulture))))
                .Replace($"{VariationSelector}", "");
            for (var length = 1; length <= sequence.Length; length++)
                Prefixes.Add(sequence[..length]);
            Sequences.TryAdd(sequence, name);
        }
    }
}
