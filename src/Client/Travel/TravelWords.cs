using System.Text.Json;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>What the rider says on the way, in the order of the road. Each text has one line for each language of the app.</summary>
public sealed class TravelWords
{
    const int NightHour = 20, MorningHour = 6;

    static readonly AppStatic<TravelWords?> inst = new(() => null);

    static readonly JsonSerializerOptions options = new(JsonSerializerDefaults.Web)
    {
        IncludeFields = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
    };

    public List<Country> countries = [];
    public List<string[]> tips = [];

    /// <summary>By what they are about.</summary>
    public Dictionary<string, List<string[]>> remarks = [];

    public List<Riddle> riddles = [];

    /// <summary>Said when no stop is left.</summary>
    public string[] finish = [];

    /// <summary>What packs are called, by their kind.</summary>
    public Dictionary<string, List<string[]>> packs = [];

    public static TravelWords Inst => inst.Value ??= Read();

    /// <summary>What contests are called.</summary>
    public List<Contest> contests = [];

    public sealed class Contest
    {
        public string[] names = [], cups = [], says = [];
    }

    /// <param name="number">From 1 on, as the server counts them.</param>
    public string ContestName(int number) => contests.ElementAtOrDefault(number - 1) is { } contest ? Say(contest.names) : "";

    /// <summary>The ranking of all travellers, which runs beside the contest with stages and has a name of its own.</summary>
    public string CupName(int number) => contests.ElementAtOrDefault(number - 1) is { } contest ? Say(contest.cups) : "";

    public sealed class Country
    {
        public string code = "";
        public List<string[]> facts = [];
        public List<Stop> stops = [];
    }

    public sealed class Stop
    {
        public string[] says = [], ship = [];
    }

    public sealed class Riddle
    {
        public string[] asks = [], answers = [];
    }

    static TravelWords Read()
    {
        try
        {
            return JsonSerializer.Deserialize<TravelWords>(AssetLoader.LoadText("Txts/road"), options) ?? new();
        }
        catch (JsonException x)
        {
            Log.Exception(x, "the words of the road");
            return new();
        }
    }

    public static string Say(string[] texts) => texts.ElementAtOrDefault(LanguageManager.Inst.LangID - 1) ?? texts.FirstOrDefault() ?? "";

    /// <param name="number">From 1 on.</param>
    public string PackTitle(GiftPackType type, int number)
    {
        var titles = packs.GetValueOrDefault(type switch
        {
            GiftPackType.LinkType => "chain",
            GiftPackType.BannerType => "store",
            GiftPackType.ActivityType => "contest",
            _ => "limited",
        }) ?? [];
        return titles.Count == 0 ? "" : Say(titles[Math.Max(0, number - 1) % titles.Count]);
    }

    IEnumerable<Stop> Stops => countries.SelectMany(static country => country.stops);

    /// <summary>What can be said anywhere, by day and by night. A riddle is followed by its answer.</summary>
    /// <param name="spot">The stop at which the player has been last, 0 before the first.</param>
    public IEnumerable<string[][]> Everywhere(int spot)
    {
        var isNight = TimeHelper.DateNow.Hour is >= NightHour or < MorningHour;
        var isAtSea = Stops.ElementAtOrDefault(spot)?.ship.Length > 0;
        return [.. tips.Select(static tip => new[] { tip }), .. riddles.Select(static riddle => new[] { riddle.asks, riddle.answers }),
            .. remarks.Keys.Where(subject => (subject != "night" || isNight) && (subject != "sea" || isAtSea))
                .SelectMany(subject => remarks[subject]).Select(static remark => new[] { remark })];
    }

    public IEnumerable<string[][]> InCountryOf(int spot)
    {
        foreach (var country in countries)
        {
            if (spot <= country.stops.Count)
                return spot < 1 ? [] : [.. country.facts.Concat(country.stops.Take(spot).Select(static stop => stop.says)).Where(static line => line.Length > 0).Select(static line => new[] { line })];
            spot -= country.stops.Count;
        }
        return [];
    }
}
