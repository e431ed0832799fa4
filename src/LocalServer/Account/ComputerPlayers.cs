using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>One of the people whom the server plays goes to a table, wherever he was.</summary>
sealed record CalledToTable(int Player);

/// <summary>
/// The people whom the server plays itself. Each keeps name, face and id. Some come to its tables and rooms; many more play elsewhere and are met in the
/// rankings.
/// </summary>
[Service]
public sealed class ComputerPlayers(Faces faces, Countries countries, Looks looks, Characters characters, Claims claims, LateBookings late, Happenings happenings)
{
    public const int FirstId = 900_000_001;
    const int LevelsOfAll = 30, LeastElsewhere = 4, ExperienceOfGame = 30;

    /// <summary>Among so many who suit the table chance decides, so that one doesn't always meet the same.</summary>
    const int Choice = 8;

    /// <summary>Under these names stands what he has played here, in games that others have seen.</summary>
    const string Played = "games here", Won = "games won here";

    /// <summary>So many who were called last come to another table only when nobody else suits it.</summary>
    const int Last = 5;

    readonly Queue<int> calledLast = [];

    readonly Dictionary<int, TablePlayer> seen = [];

    /// <summary>Those who have guests of their own now.</summary>
    readonly HashSet<int> hosts = [];

    /// <summary>Those who keep a person company in his room. They are called away only when nobody else is left.</summary>
    readonly HashSet<int> companions = [];

    /// <summary>As the others last saw him; null for a number that none of them has.</summary>
    public TablePlayer? Find(int id) => seen.TryGetValue(id, out var player) ? player
        : id >= FirstId && id - FirstId < People ? Make(id - FirstId) : null;

    static int People => Names.People.Count + Names.Guests.Count;

    /// <summary>The numbers of all of them, also of those who only play elsewhere.</summary>
    public static IEnumerable<int> Everybody => Enumerable.Range(FirstId, People);

    /// <summary>The language of his country, from 1 to 4.</summary>
    public static int LanguageOf(int id) => Languages.SpokenIn(CountryOf(id));

    /// <summary>Two letters, such as BR.</summary>
    public static string CountryOf(int id) => PersonOf(id - FirstId).Country;

    /// <summary>From 0, careless, to 1, sharp.</summary>
    public static double SkillOfPerson(int id) => SkillOf(id - FirstId);

    public static int LevelOfPerson(int id) => LevelOf(id - FirstId);

    static (string Name, string Country, string Face) PersonOf(int index)
    {
        if (index < Names.People.Count)
            return (Names.People[index].Name, Names.People[index].Country, Names.FaceOf(Names.People[index].Name));
        var (name, face, language) = Names.Guests[index - Names.People.Count];
        string[] homes = [.. Names.People.Select(static person => person.Country).Distinct().Where(country => Languages.SpokenIn(country) == language)];
        return (name, homes[index % homes.Length], face);
    }

    /// <summary>One in three has one.</summary>
    static int VipOf(int index) => index % 3 == 1 ? 1 + index / 3 % 3 : 0;

    /// <summary>
    /// Somebody who is not at the table yet and plays about as well as the people there. Each has a character of his own, from careless to sharp.
    /// </summary>
    /// <param name="isPlaying">Who sits at another table. He is called only when nobody else is left.</param>
    public TablePlayer Invite(IReadOnlyCollection<TablePlayer> table, Predicate<int>? isPlaying = null)
    {
        var all = Enumerable.Range(0, Names.People.Count).Where(index => table.All(player => player.Id != FirstId + index) && !hosts.Contains(FirstId + index)).ToArray();
        if (isPlaying != null && Array.FindAll(all, index => !isPlaying(FirstId + index)) is { Length: > 0 } others)
            all = others;
        IEnumerable<int> free = Array.FindAll(all, index => !companions.Contains(FirstId + index)) is { Length: > 0 } idle ? idle : all;
        var people = table.Where(player => !player.IsComputer).ToArray();
        if (people.Length > 0)
            free = free.OrderBy(index => Math.Abs(SkillOf(index) - people.Average(player => player.Skill))).Take(Choice);
        var choice = free.ToArray();
        if (Array.FindAll(choice, index => !calledLast.Contains(index)) is { Length: > 0 } rested)
            choice = rested;
        var index = Random.Shared.GetItems(choice, 1)[0];
        calledLast.Enqueue(index);
        if (calledLast.Count > Last)
            calledLast.Dequeue();
        happenings.Tell(new CalledToTable(FirstId + index));
        return Make(index);
    }

    /// <summary>Whether he has guests of his own now, and is not to be called away.</summary>
    public bool HasGuests(int id) => hosts.Contains(id) || companions.Contains(id);

    [Hears]
    void Receive(EnteredRoom happening)
    {
        var (guest, owner) = (happening.Guest.Person, happening.Guest.Room.Owner);
        if (guest.Id == owner)
            hosts.Add(guest.Id);
        else if (guest.IsComputer && Find(owner) == null)
            companions.Add(guest.Id);
    }

    [Hears]
    void Close(LeftRoom happening)
    {
        hosts.Remove(happening.Guest.Person.Id);
        companions.Remove(happening.Guest.Person.Id);
    }

    /// <summary>His record grows with what one plays with him, and with it his level.</summary>
    [Hears]
    void Learn(ComputerPlayed game) => late.Book(() =>
    {
        claims.Add(game.Player, Played);
        if (game.HasWon)
            claims.Add(game.Player, Won);
        Make(game.Player - FirstId);
    });

    /// <summary>All who come here, as they are away from the tables.</summary>
    public IReadOnlyList<TablePlayer> All() => [.. Enumerable.Range(0, Names.People.Count).Select(index => Find(FirstId + index)!)];

    TablePlayer Make(int index)
    {
        var (name, country, face) = PersonOf(index);
        // What he brings with him is the same in each run and at each table, and it fits his level.
        var lot = new Random(FirstId + index);
        var experience = lot.Next(Levels.ExperienceFor(LevelOf(index)), Levels.ExperienceFor(LevelOf(index) + 1));
        var games = 1 + experience / ExperienceOfGame;
        var (played, won) = (claims.CountOf(FirstId + index, Played), claims.CountOf(FirstId + index, Won));
        var level = Levels.Of(experience + Levels.ForGame * (played - won) + Levels.ForWin * won);
        return seen[FirstId + index] = new(FirstId + index, name, faces.AddressOf(face), level, IsComputer: true)
        {
            Look = looks.OfComputer(FirstId + index, VipOf(index)),
            VipLevel = VipOf(index),
            RoyalLevel = RoyalOf(index),
            Country = countries.IdOf(country),
            Games = games + played,
            Wins = games * lot.Next(25, 55) / 100 + won,
            Sex = characters.Find(name)?.Sex ?? 0,
            Skill = SkillOf(index),
        };
    }

    /// <summary>Whoever plays well has played much. It is the same wherever he is met.</summary>
    static int LevelOf(int index) => (index < Names.People.Count ? 1 : LeastElsewhere) + (int)(SkillOf(index) * LevelsOfAll);

    static int RoyalOf(int index) => index % 9 == 4 ? 1 + index / 9 % 5 : 0;

    /// <summary>Neighbours in the list differ.</summary>
    static double SkillOf(int index) => index < Names.People.Count
        ? index * 11 % Names.People.Count / (Names.People.Count - 1.0)
        : (index - Names.People.Count) * 77 % Names.Guests.Count / (Names.Guests.Count - 1.0);
}
