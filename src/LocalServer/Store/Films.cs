using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Short films that are watched for a reward. Each is issued here, must run for its full time, and is paid once. One that runs while the server ends is lost.
/// </summary>
[Service]
public sealed class Films(Happenings happenings, Database database, ServerClock clock)
{
    const int Seconds = 5;

    static readonly TimeSpan Lifetime = TimeSpan.FromHours(1);

    readonly Dictionary<string, Film> films = [];

    sealed record Film(int Player, AdType Type, TimeSpan End)
    {
        public bool IsWatched { get; set; }
    }

    [Post(VornaSwaggerProtocal.FilmBegin)]
    public FilmModel Begin(FilmParamModel request, ApiCall call)
    {
        foreach (var old in films.Where(film => clock.Elapsed > film.Value.End + Lifetime).Select(static film => film.Key).ToList())
            films.Remove(old);
        foreach (var left in films.Where(film => film.Value is { IsWatched: false } other && other.Player == call.PlayerId).Select(static film => film.Key).ToList())
            films.Remove(left);
        var id = Guid.NewGuid().ToString();
        films[id] = new(call.PlayerId, (AdType)request.adType, clock.Elapsed + TimeSpan.FromSeconds(Seconds));
        return new() { uuId = id, seconds = Seconds };
    }

    [Post(VornaSwaggerProtocal.FilmEnd)]
    public bool End(FilmEndParamModel request, ApiCall call)
    {
        if (Find(request.uuId, call.PlayerId) is not { IsWatched: false } film || clock.Elapsed < film.End)
            return false;
        film.IsWatched = true;
        happenings.Tell(new FilmWatched(call.PlayerId, film.Type, request.extends ?? []));
        return true;
    }

    /// <summary>Whether a film was watched for this and not yet paid. After a yes it is, once the payment is booked: one that breaks off leaves it.</summary>
    public bool Take(int player, string? id, AdType type)
    {
        if (Find(id, player) is not { IsWatched: true } film || film.Type != type)
            return false;
        database.Afterwards(() => films.Remove(id!));
        return true;
    }

    Film? Find(string? id, int player) => films.GetValueOrDefault(id ?? "") is { } film && film.Player == player ? film : null;
}

/// <summary>Somebody has watched a film to its end.</summary>
/// <param name="Extends">What belongs to the reward, such as the room.</param>
public sealed record FilmWatched(int Player, AdType Type, IReadOnlyList<KeyValueParam> Extends);
