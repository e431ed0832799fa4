using System.Text.Json.Serialization;
using Common;
using Microsoft.AspNetCore.Http;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>The road round the world: its stops in their order, and what things on it are called.</summary>
[Service]
public sealed class Road
{
    public const string Folder = "/travel-pictures/";

    readonly Plan plan;
    readonly string pictures;

    public Road(ServerOptions options, DeploymentSettings settings, Countries countries, Gifts gifts)
    {
        this.gifts = gifts;
        pictures = settings.PictureUrl + Folder;
        files = Path.Combine(options.AssetsFolder, "Travel", "Pictures");
        Rules = DataFile.Read<TravelRules>(options, "Travel/travel.json") ?? new();
        plan = DataFile.Read<Plan>(options, "Resources/Txts/road.json") ?? new();
        Stops = [.. plan.Countries.SelectMany(country => country.Stops.Select(stop => new Stop(stop.Names, stop.Sight, countries.IdOf(country.Code), country.Code)))];
    }

    readonly string files;
    readonly Gifts gifts;

    public TravelRules Rules { get; }

    /// <summary>Stop 1 is the first of them.</summary>
    public IReadOnlyList<Stop> Stops { get; }

    public int Last => Stops.Count;

    public IReadOnlyList<Contest> Contests => plan.Contests;

    public PackTitles Packs => plan.Packs;

    [JsonUnmappedMemberHandling(JsonUnmappedMemberHandling.Skip)]
    sealed record Plan
    {
        public IReadOnlyList<Country> Countries { get; init; } = [];
        public IReadOnlyList<Contest> Contests { get; init; } = [];
        public PackTitles Packs { get; init; } = new();
    }

    [JsonUnmappedMemberHandling(JsonUnmappedMemberHandling.Skip)]
    sealed record Country(string Code, IReadOnlyList<Town> Stops);

    [JsonUnmappedMemberHandling(JsonUnmappedMemberHandling.Skip)]
    sealed record Town(string[] Names, string Sight);

    /// <param name="Country">Its number in the list of countries.</param>
    public sealed record Stop(string[] Names, string Sight, int Country, string Code);

    /// <param name="Picture">What lies on the reels.</param>
    [JsonUnmappedMemberHandling(JsonUnmappedMemberHandling.Skip)]
    public sealed record Contest(string Picture, string[] Names, string[] Props, string[] Says);

    public sealed record PackTitles
    {
        public IReadOnlyList<string[]> Limited { get; init; } = [];
        public IReadOnlyList<string[]> Contest { get; init; } = [];
        public IReadOnlyList<string[]> Energy { get; init; } = [];
        public IReadOnlyList<string[]> Chain { get; init; } = [];
        public IReadOnlyList<string[]> Store { get; init; } = [];
    }

    /// <summary>What lies at a stop for whoever checks in there.</summary>
    public List<Gift> GiftsAt(int stop)
    {
        var (there, rules) = (Stops[stop - 1], Rules.Stops);
        return
        [
            .. rules.Each,
            .. TravelRules.HasPhoto(stop) ? rules.Photo : [],
            .. stop == 1 || Stops[stop - 2].Country != there.Country ? rules.FirstOfCountry : [],
            .. stop == Last ? rules.Last : [],
        ];
    }

    [PageFacts("travelEnergyRule.html")]
    object Facts() => new { more = Rules.Energy.Add, minutes = Rules.Energy.Minutes, limit = Rules.Energy.Limit, games = Rules.Energy.PerDay };

    // Pictures

    /// <summary>The address of a picture in assets/Travel/Pictures.</summary>
    public string AddressOf(string picture) => pictures + picture;

    [Get(Folder + "*", BeforeLogin = true)]
    internal IResult Picture(ApiCall call)
    {
        var file = Path.Combine(files, Path.GetFileName(call.Http.Request.Path.Value!) + ".webp");
        if (!File.Exists(file))
            return Results.NotFound();
        call.Http.Response.Headers.CacheControl = "max-age=86400";
        return Results.File(file, "image/webp");
    }

    // As the client is told

    public static IEnumerable<MultiLanguageConfig> InAllLanguages(string[] texts) =>
        texts.Select(static (text, language) => new MultiLanguageConfig { languageId = (LanguageIdPelmar)(language + 1), Content = text });

    public SpotConfigResponse Describe() => new() { spotConfigs = [.. Stops.Select((stop, place) => Describe(stop, place + 1))] };

    SpotConfig Describe(Stop stop, int number)
    {
        var sight = AddressOf($"mark-{stop.Sight}");
        var config = new SpotConfig
        {
            spotId = number,
            needDistance = Rules.LengthTo(number),
            mapSpotUrl = sight,
            checkSpotUrl = sight,
            spotPhotoUrl = TravelRules.HasPhoto(number) ? $"[\"{sight}\"]" : "",
            Country = stop.Country,
            maxGamePower = Rules.Energy.More?.GetValueOrDefault(number) ?? 0,
            countryImgUrl = AddressOf($"flag-{stop.Code.ToLowerInvariant()}"),
            spotNames = [.. InAllLanguages(stop.Names)],
            // What lies at every stop is nothing to look forward to.
            commonRewards = [.. GiftsAt(number).Except(Rules.Stops.Each).Select(gifts.OnTheRoad)],
        };
        if (config.commonRewards.Count > 0)
            config.commonRewards[^1].specialReward = true;
        return config;
    }
}
