using System.Text.Json;
using Microsoft.AspNetCore.Http;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Somebody looks at the events. A feature that has something only now and then says here that it has: <c>asked.Show(2023, end)</c>.
/// </summary>
sealed record EventsAsked(int Player)
{
    public Dictionary<int, (DateTimeOffset? End, string Address)> Shown { get; } = [];

    /// <param name="end">Null for what stays.</param>
    /// <param name="address">What the client needs to open it.</param>
    public void Show(int type, DateTimeOffset? end, string address = "") => Shown[type] = (end, address);
}

/// <summary>Somebody has looked at an event.</summary>
sealed record SawEvent(int Player, int Event);

/// <summary>
/// What stands in the tab of events, and what the hall tells of them. A line of assets/Events/events.json says what is on, in what order and when; the look of an entry
/// is a template of its number in Blueprints/UI/Plaza/UIEvent.
/// </summary>
sealed class EventList(ServerOptions options, DeploymentSettings settings, Happenings happenings, Claims claims, ServerClock clock)
{
    const int Languages = 4;

    const string Folder = "/event-pictures/";

    readonly List<Line> lines = DataFile.Read<List<Line>>(options, "Events/events.json") ?? [];

    sealed record Line(int Type, int Id = 0, int Level = 0, Season? Season = null, bool Asked = false, string Page = "", string Banner = "", string Picture = "")
    {
        public int Number => Id > 0 ? Id : Type;
    }

    [Post(VornaSwaggerProtocal.ActivityModelsGet)]
    public List<ActivityDetailInfoModel> List(ApiCall call) => List(call.PlayerId);

    List<ActivityDetailInfoModel> List(int player)
    {
        var asked = new EventsAsked(player);
        happenings.Tell(asked);
        return [.. lines.Select(line => ToModel(line, asked)).OfType<ActivityDetailInfoModel>()];
    }

    // The hall

    /// <summary>Those that have a picture for it.</summary>
    [Post(VornaSwaggerProtocal.HomeActivityModels)]
    public List<HomeActivityInfoModel> ForHall(ApiCall call) =>
    [
        .. from shown in List(call.PlayerId)
           join line in lines on shown.id equals line.Number
           where line.Picture.Length > 0
           select new HomeActivityInfoModel
           {
               id = shown.id,
               type = shown.type,
               enterImageUrl = $"{settings.PictureUrl}{Folder}{line.Picture}",
               activeUrl = shown.activeUrl,
               showLevel = shown.showLevel,
               showEndTimeSpan = shown.showEndTimeSpan,
           },
    ];

    [Get(Folder + "*", BeforeLogin = true)]
    public IResult Picture(ApiCall call)
    {
        var name = Path.GetFileName(call.Http.Request.Path.Value!);
        return lines.Exists(line => line.Picture.Length > 0 && line.Picture == name)
            ? Results.File(Path.Combine(options.AssetsFolder, "Textures", "Emoji", name + ".webp"), "image/webp")
            : Results.NotFound();
    }

    /// <summary>The page of an event pops up by itself once a week.</summary>
    public ActivityPopupInfoModel? PopupOf(int number) => lines.Find(line => line.Number == number) is not { Page.Length: > 0 } line ? null : new()
    {
        id = line.Number,
        activeType = line.Type,
        businessType = Week,
        popType = 1,
        popDays = 1,
        popCount = 1,
        isActive = true,
        popUrl = PicturesOf(line),
        activeUrl = settings.PageUrl + line.Page,
        showLevel = line.Level,
        showStartTimeSpan = Weeks.StartOf(Week).ToUnixTimeSeconds(),
        showEndTimeSpan = Weeks.StartOf(Week + 1).ToUnixTimeSeconds(),
    };

    // What is new

    int Week => clock.Today.DayNumber / Weeks.Days;

    /// <summary>Each week an event is new again, until the player has looked at it.</summary>
    string SeenIn(int number) => $"event {number} seen in week {Week}";

    [Post(VornaSwaggerProtocal.H5ActivityRedPoint)]
    public List<H5ActivityRedDotModel> TellNew(H5ActivityRedDotParamModel request, ApiCall call) =>
    [
        .. from number in (request.activityIds ?? []).Intersect(lines.Select(static line => line.Number))
           select new H5ActivityRedDotModel { activityId = number, isHasNew = claims.CountOf(call.PlayerId, SeenIn(number)) == 0 },
    ];

    [Hears]
    void Note(SawEvent seen)
    {
        if (lines.Exists(line => line.Number == seen.Event) && claims.CountOf(seen.Player, SeenIn(seen.Event)) == 0)
            claims.Add(seen.Player, SeenIn(seen.Event));
    }

    string PicturesOf(Line line) => line.Banner.Length == 0 ? ""
        : JsonSerializer.Serialize(Enumerable.Range(1, Languages).Select(language => new { LanguageId = language, ImageUrl = settings.PageUrl + line.Banner }));

    ActivityDetailInfoModel? ToModel(Line line, EventsAsked asked)
    {
        var (end, address) = asked.Shown.GetValueOrDefault(line.Type);
        if (line.Asked && !asked.Shown.ContainsKey(line.Type))
            return null;
        if (line.Season is { } season)
        {
            if (season.At(clock.Today) is not { } time)
                return null;
            end = time.End;
        }
        var seconds = end?.ToUnixTimeSeconds() ?? uint.MaxValue;
        return new()
        {
            id = line.Number,
            type = line.Type,
            isLocal = line.Page.Length == 0,
            activeUrl = line.Page.Length > 0 ? settings.PageUrl + line.Page : address,
            newEnterImageUrl = PicturesOf(line),
            showLevel = line.Level,
            endTimeSpan = seconds,
            showEndTimeSpan = seconds,
        };
    }
}
