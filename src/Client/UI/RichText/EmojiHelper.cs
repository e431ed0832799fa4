using System.Buffers;
using System.Globalization;
using System.Text;
using System.Text.Json;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The pictures that stand in for emoji and signs in texts. Emoji are named by their code points ("1f469-200d-1f680"),
/// things of the game by a word ("coin"). In a text a picture is written as its name in braces.
/// </summary>
public static class EmojiHelper
{
    const char VariationSelector = '\uFE0F';
    const char Joiner = '\u200D';

    static readonly string[] animations =
    [
        "daxiao", "feiwen", "yiwen", "tanqi", "dianzan", "dance", "goodnight", "shengqi", "work", "qingzhu",
        "bye", "kuqi", "jiayou", "jirou", "haiqilai", "guzhang", "tiaoxi", "hi", "jingkong", "exin",
    ];

    static readonly AppStatic<Catalogue> catalogue = new(Read);

    /// <summary>Reads the catalogue, so that the first text need not wait for it.</summary>
    public static void PreLoadAsset() => _ = catalogue.Value;

    /// <summary>The picture of a name. What is no emoji takes the colour of its text.</summary>
    public static Sprite? IsEmoji(string name, out bool isEmoji)
    {
        var path = PathOf(name, out isEmoji);
        return Pictures.Load(path);
    }

    /// <summary>Where the picture of a name lies, or null when the name is unknown.</summary>
    public static string? PathOf(string name, out bool isEmoji)
    {
        isEmoji = true;
        if (catalogue.Value.Emoji.TryGetValue(name, out var path))
            return path;
        isEmoji = !catalogue.Value.Signs.TryGetValue(name, out path);
        return path;
    }

    public static Sprite? GetEmoji(string name) => Pictures.Load(catalogue.Value.Emoji.GetValueOrDefault(name));

    /// <summary>
    /// The text with each known emoji written as its name in braces. A joined emoji is known as a whole or not at all;
    /// unknown ones stay as they are, for the letters' own emoji.
    /// </summary>
    public static string ParseEmojiCharSequence(string? p_text)
    {
        var text = p_text ?? "";
        var known = catalogue.Value;
        StringBuilder? result = null;
        var copied = 0;
        for (var i = 0; i < text.Length;)
        {
            var way = text.AsSpan(i).IndexOfAny(known.Beginnings);
            if (way < 0)
                break;
            i += way;
            var length = StringInfo.GetNextTextElementLength(text.AsSpan(i));
            if ((i == 0 || text[i - 1] != Joiner) && known.Sequences.TryGetValue(Bare(text.Substring(i, length)), out var name))
            {
                result ??= new StringBuilder(text.Length + 16);
                result.Append(text, copied, i - copied).Append('{').Append(name).Append('}');
                copied = i + length;
            }
            i += length;
        }
        return result?.Append(text, copied, text.Length - copied).ToString() ?? text;
    }

    static string Bare(string emoji) => emoji.Replace($"{VariationSelector}", "");

    /// <summary>The animation of a moving room emoji.</summary>
    public static string HorseEmoji(int id) => id >= 1 && id <= animations.Length ? animations[id - 1] : "kuqi";

    static Catalogue Read()
    {
        var file = Path.Combine(Templates.Root, "Resources", "EM_EmojiAssetData.json");
        if (!File.Exists(file))
        {
            Log.Error("There is no catalogue of emoji");
            return new Catalogue([], []);
        }
        using var source = JsonDocument.Parse(File.ReadAllBytes(file));
        return new Catalogue(Table("emoji"), Table("signs"));

        Dictionary<string, string> Table(string name) => source.RootElement.GetProperty(name).EnumerateObject().ToDictionary(entry => entry.Name, entry => entry.Value.GetString()!);
    }

    sealed class Catalogue
    {
        public readonly Dictionary<string, string> Emoji;
        public readonly Dictionary<string, string> Signs;
        public readonly Dictionary<string, string> Sequences = [];
        public readonly SearchValues<char> Beginnings;

        public Catalogue(Dictionary<string, string> emoji, Dictionary<string, string> signs)
        {
            (Emoji, Signs) = (emoji, signs);
            foreach (var name in emoji.Keys.Concat(signs.Keys))
            {
                if (SequenceOf(name) is { Length: > 0 } sequence)
                    Sequences.TryAdd(sequence, name);
            }
            Beginnings = SearchValues.Create([.. Sequences.Keys.Select(sequence => sequence[0]).Distinct()]);
        }

        /// <summary>What is typed for it; nothing for a thing that is only named by a word, or is one of the quick faces, like A100.</summary>
        static string? SequenceOf(string name)
        {
            if (name[0] == 'A')
                return null;
            var typed = new StringBuilder();
            foreach (var part in name.Split('-'))
            {
                if (part.Length < 4 || !int.TryParse(part, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var point) || !Rune.IsValid(point))
                    return null;
                typed.Append(new Rune(point).ToString());
            }
            return Bare(typed.ToString());
        }
    }
}
