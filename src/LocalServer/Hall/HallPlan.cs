using System.Text.Json;
using System.Text.Json.Nodes;
using Common;
using GameHall;
using Microsoft.Extensions.Logging;

namespace Vorna.LocalServer;

/// <summary>
/// What the hall offers. It stands in assets/Hall/hall.json. What a hall.json of the server's own folder names goes before that. The files are read again
/// for each question: whoever changes them sees the change at the next login.
/// </summary>
/// <param name="Banners">The pages above the board, in their order.</param>
/// <param name="Films">From which level on coins are offered for films, and how many times as many; nothing when they are not.</param>
/// <param name="Invitation">Whether players are asked to bring friends.</param>
/// <param name="TravelDays">0 when the way to the travel game is closed.</param>
/// <param name="RaceDays">A race lasts so many days, and the next one follows; 0 when there are none.</param>
/// <param name="FollowUs">The address of our page elsewhere.</param>
/// <param name="Games">Games that are open for periods of some days, by their number.</param>
/// <param name="Levels">From which level on parts of the hall are open. One that is not named is.</param>
public sealed record HallPlan(
    IReadOnlyList<HallPlan.Banner> Banners, HallPlan.FilmOffer? Films, bool Invitation, int TravelDays, int RaceDays, string FollowUs, IReadOnlyDictionary<int, int> Games,
    IReadOnlyDictionary<AccountAnimationType, int> Levels, IReadOnlyList<FunctionOpenType> Functions)
{
    /// <param name="Picture">A page with the banner itself, or a picture.</param>
    /// <param name="Page">Where it leads.</param>
    /// <param name="Days">It comes in periods of so many days and tells how much is left; 0 when it stays.</param>
    /// <param name="Coins">It is for whoever has at least so many.</param>
    /// <param name="Below">It is for whoever has fewer; 0 for everybody.</param>
    public sealed record Banner(string Picture, string Page, int Days = 0, int Level = 0, int Coins = 0, int Below = 0);

    public sealed record FilmOffer(int Level, int Multiple);

    /// <param name="Picture">The folder of its pictures in assets/Hall/Backgrounds.</param>
    /// <param name="Icon">What stands for the game on the desktop meanwhile, a number of assets/Resources/AliasConfig.json; 0 for the usual picture.</param>
    public sealed record Background(int Picture, Season Season, int Icon = 0);

    /// <summary>So many seconds after a result the next game begins by itself; 0 when it doesn't.</summary>
    public int PlayAgain { get; init; }

    /// <summary>What the start screen and the hall look like in some weeks; the first that is on. Between them they look as usual.</summary>
    public IReadOnlyList<Background> Backgrounds { get; init; } = [];

    /// <summary>What can be wrong with the game, in the order of the languages. Whoever gives few stars chooses of it.</summary>
    public IReadOnlyList<string[]> Complaints { get; init; } = [];

    /// <summary>Older clients are asked to get a newer one before they come in; empty when all may.</summary>
    public string OldestVersion { get; init; } = "";

    public static readonly HallPlan Bare = new([], null, false, 0, 0, "", new Dictionary<int, int>(), new Dictionary<AccountAnimationType, int>(), []);
}

/// <summary>Reads the plan of the hall.</summary>
[Service]
sealed class HallPlans(ServerOptions options, ILogger<HallPlans> log)
{
    static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web)
    {
        Converters = { new System.Text.Json.Serialization.JsonStringEnumConverter() },
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        RespectNullableAnnotations = true,
    };

    static readonly JsonDocumentOptions asWritten = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    HallPlan plan = HallPlan.Bare;

    /// <summary>While the file is being written, or has a mistake, the plan before it holds.</summary>
    public HallPlan Current
    {
        get
        {
            try
            {
                var members = MembersOf(Path.Combine(options.AssetsFolder, "Hall", "hall.json"));
                var own = Path.Combine(options.DataFolder, "hall.json");
                if (File.Exists(own))
                    foreach (var (name, value) in MembersOf(own))
                        members[name] = value?.DeepClone();
                return plan = members.Deserialize<HallPlan>(format) ?? plan;
            }
            catch (Exception x) when (x is IOException or JsonException or InvalidOperationException)
            {
                log.LogWarning("The plan of the hall can't be read: {Reason}", x.Message);
                return plan;
            }
        }
    }

    static JsonObject MembersOf(string file) =>
        JsonNode.Parse(File.ReadAllText(file), new JsonNodeOptions { PropertyNameCaseInsensitive = true }, asWritten)!.AsObject();
}
