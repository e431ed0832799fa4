using System.Text.Json;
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

/// <summary>What stands in the tab of events: assets/Events/events.json.</summary>
sealed class EventList(ServerOptions options, DeploymentSettings settings, Happenings happenings, ServerClock clock)
{
    const int Languages = 4;

    readonly List<Line> lines = StoreFile.Read<List<Line>>(options, "events.json", "Events") ?? [];

    sealed record Line(int Type, int Id = 0, int Level = 0, Season? Season = null, bool Asked = false, string Page = "", string Banner = "");

    [Post(VornaSwaggerProtocal.ActivityModelsGet)]
    public List<ActivityDetailInfoModel> List(ApiCall call)
    {
        var asked = new EventsAsked(call.PlayerId);
        happenings.Tell(asked);
        return [.. lines.Select(line => ToModel(line, asked)).OfType<ActivityDetailInfoModel>()];
    }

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
            id = line.Id > 0 ? line.Id : line.Type,
            type = line.Type,
            isLocal = line.Page.Length == 0,
            activeUrl = line.Page.Length > 0 ? settings.PageUrl + line.Page : address,
            newEnterImageUrl = line.Banner.Length == 0 ? "" : JsonSerializer.Serialize(Enumerable.Range(1, Languages).Select(language => new { LanguageId = language, ImageUrl = settings.PageUrl + line.Banner })),
            showLevel = line.Level,
            endTimeSpan = seconds,
            showEndTimeSpan = seconds,
        };
    }
}
