using System.Globalization;
using GameHall;

namespace Vorna.LocalServer;

/// <summary>Something that is sold for money.</summary>
public sealed record Product
{
    public int Id { get; init; }

    public GoodsType Type { get; init; }

    /// <summary>Coins and diamonds: how many. Places for chests: how many days.</summary>
    public int Count { get; init; }

    /// <summary>The price in US cents.</summary>
    public int Cents { get; init; }

    /// <summary>A mark on the shelf: hot, new.</summary>
    public GoodsTagType? Tag { get; init; }

    /// <summary>By language. Coins and diamonds need none.</summary>
    public Words Name { get; init; } = [];

    /// <summary>By this name the cashier knows it.</summary>
    public string StoreId => $"vorna.{Type}.{Id}".ToLowerInvariant();
}

/// <summary>A text in the languages of the game: en, ar, es, pt.</summary>
public sealed class Words : Dictionary<string, string>
{
    static readonly string[] languages = ["en", "ar", "es", "pt"];

    /// <summary>The numbers that the languages have in messages, with their texts.</summary>
    public IEnumerable<(int Language, string Text)> All => languages.Select((name, place) => (place + 1, this.GetValueOrDefault(name, "")));

    /// <summary>No words when there are none.</summary>
    public static Words Of(IReadOnlyDictionary<string, string>? texts)
    {
        var words = new Words();
        foreach (var (language, text) in texts ?? new Dictionary<string, string>())
            words[language] = text;
        return words;
    }

    /// <summary>The same texts, with a number in them.</summary>
    public Words With(string number)
    {
        var said = new Words();
        foreach (var (language, text) in this)
            said[language] = NumberForms.Fill(text, _ => number, language == "ar");
        return said;
    }

    /// <summary>With a number in it: "Play {0:# game|# games}".</summary>
    public string In(int language, int number) =>
        NumberForms.Fill(In(language), _ => number.ToString("N0", CultureInfo.InvariantCulture), languages.ElementAtOrDefault(language - 1) == "ar");

    public string In(int language) => this.GetValueOrDefault(languages[Math.Clamp(language, 1, languages.Length) - 1], "");
}
