using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>A minute in which the seats of a room shine: those who sit there choose colours, and the others send them stars.</summary>
/// <param name="end">In seconds of the server's clock.</param>
sealed class LightGame(RoomGuest starter, int round, long end)
{
    /// <summary>More stars nobody taps in a second, for one seat.</summary>
    public const int StarsPerSecond = 10;

    /// <summary>Who has sent how many to whom.</summary>
    readonly Dictionary<(int From, int To), int> stars = [];

    readonly Dictionary<(int From, int To), Allowance> allowances = [];
    readonly Dictionary<int, RoomGuest> people = [];

    public string Id { get; } = $"{Guid.NewGuid():N}";
    public Room Room => starter.Room;
    public long End { get; set; } = end;

    /// <summary>Clients ask when their clock says that it is over, and what was on its way then still counts.</summary>
    public bool Takes(long now) => now < End + 2;

    /// <returns>How many of them count.</returns>
    public int Send(RoomGuest from, RoomGuest to, uint count, TimeSpan now)
    {
        var pair = (from.Person.Id, to.Person.Id);
        if (!allowances.TryGetValue(pair, out var allowance))
            allowances[pair] = allowance = new Allowance(3 * StarsPerSecond, StarsPerSecond);
        var taken = (int)Math.Min(count, StarsPerSecond);
        if (taken == 0 || !allowance.Take(now, taken))
            return 0;
        (people[from.Person.Id], people[to.Person.Id]) = (from, to);
        stars[pair] = stars.GetValueOrDefault(pair) + taken;
        return taken;
    }

    int StarsOf(int player) => stars.Where(pair => pair.Key.To == player).Sum(static pair => pair.Value);

    public NoticeLightingGame Describe(bool isNew) => new()
    {
        Alert = isNew,
        User = starter.AsTiny(),
        Game = new LightingGameModel { Uuid = Id, roomId = Room.Id, userId = starter.Person.Id, endedAt = End },
    };

    /// <summary>Whoever got most comes first.</summary>
    public LightingGameSummaryRes Sum(int player) => new()
    {
        gameUuid = Id,
        Support = (uint)StarsOf(player),
        Round = (uint)round,
        Ranks = [.. stars.Keys.Select(static pair => pair.To).Distinct().Select(id => (Person: people[id].Person, Stars: StarsOf(id))).OrderByDescending(static entry => entry.Stars)
            .Select(static (entry, index) => new LightingGameSupportUserModel
            {
                Ranking = (uint)index + 1,
                Count = (uint)entry.Stars,
                Uid = entry.Person.Id,
                Name = entry.Person.Name,
                headPhoto = entry.Person.FaceUrl,
                headStyle = entry.Person.Look.Frame,
            })],
    };

    /// <summary>Who has sent somebody his stars.</summary>
    public IEnumerable<LightingGameSender> SendersTo(long player) => stars.Where(pair => pair.Key.To == player).OrderByDescending(static pair => pair.Value)
        .Select(pair => new LightingGameSender { User = RoomMembers.ViewOf(people[pair.Key.From].Person, people[pair.Key.From].Role), Stars = pair.Value });
}
