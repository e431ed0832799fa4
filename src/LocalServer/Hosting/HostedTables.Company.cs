using GameHall;

namespace Vorna.LocalServer;

// The people whom the server plays: they host tables while somebody looks, come to those of others, and greet.
sealed partial class HostedTables
{
    /// <summary>So many stay free for matches, and for those who host a table themselves.</summary>
    const int Reserve = 8;

    readonly HashSet<int> lively = [];

    /// <summary>Sooner or later a friend who has been asked to come is there, or won't come.</summary>
    static readonly TimeSpan friendComes = TimeSpan.FromSeconds(40);

    /// <summary>So long the seats are free for whom the host chooses, calls by the number of his table, or would rather have than whom he has sent away.</summary>
    static readonly TimeSpan hostChooses = TimeSpan.FromMinutes(1);

    void Later(int least, int most, Action act) => clock.After(TimeSpan.FromMilliseconds(Random.Shared.Next(least * 1000, most * 1000)), act);

    bool IsComputer(int player) => computers.Find(player) != null;

    IEnumerable<HostedTable> TheirsOf(HostedGame game) => tables.Where(table => table.Wish.Game == game.Id && IsComputer(table.Host));

    /// <summary>Nothing goes on here while nobody sees it.</summary>
    void Enliven(HostedGame game)
    {
        if (!lively.Add(game.Id))
            return;
        while (TheirsOf(game).Count() < game.Company.Tables && OpenTheirs(game) is { } table)
            for (var guests = table.Wish.Seats == 2 ? 0 : Random.Shared.Next(1, 3); guests > 0; guests--)
                Bring(table);
        foreach (var table in TheirsOf(game).Where(OnlyWaits).Take(game.Company.Games - TheirGames(game)).ToArray())
        {
            while (!table.IsFull && Bring(table))
                continue;
            if (table.IsFull)
                Begin(table);
        }
        Later(4, 9, () => Stir(game));
    }

    int TheirGames(HostedGame game) => TheirsOf(game).Count(static table => table.IsRunning);

    void Stir(HostedGame game)
    {
        if (!lobby.Values.Any(visitor => visitor.Game == game.Id))
        {
            lively.Remove(game.Id);
            foreach (var table in TheirsOf(game).Where(OnlyWaits).ToArray())
                Close(table);
            return;
        }
        // Planned first: a time that fails costs only itself.
        Later(4, 9, () => Stir(game));
        var waiting = TheirsOf(game).Where(table => table is { IsRunning: false, IsFull: false } && !HasPeople(table)).ToArray();
        if (TheirsOf(game).Count() < game.Company.Tables)
            OpenTheirs(game);
        else if (waiting.Length > 0 && Random.Shared.GetItems(waiting, 1)[0] is var table && (table.Seats.Count < table.Wish.Seats - 1 || TheirGames(game) < game.Company.Games))
            SeatComputer(table, SomebodyFor(table));
    }

    HostedTable? OpenTheirs(HostedGame game) =>
        SomebodyFor(null) is { } host ? Open(host, game.Imagine(), new HostedSeat(host, 1, game.CardsOfComputer, 0)) : null;

    /// <summary>Without a word to anybody, before the list is seen.</summary>
    bool Bring(HostedTable table)
    {
        if (SomebodyFor(table) is not { } guest)
            return false;
        table.Put(new HostedSeat(guest, table.FirstFree, GameOf(table).CardsOfComputer, 0));
        return true;
    }

    /// <summary>A host whom the server plays doesn't let people wait for the last seat of a long table.</summary>
    void BeginEarly(HostedTable table)
    {
        if (!GameOf(table).BeginsEarly || !IsComputer(table.Host) || !HasPeople(table) || table.HostBegins)
            return;
        table.HostBegins = true;
        Later(12, 18, () =>
        {
            table.HostBegins = false;
            if (!tables.Contains(table) || table.IsRunning)
                return;
            if (HasPeople(table) && GameOf(table).CanBegin(table) && table.Seats.All(static seat => seat.IsReady))
                Begin(table);
            else
                BeginEarly(table);
        });
    }

    /// <summary>No person has ever sat down here, and nobody plays.</summary>
    bool OnlyWaits(HostedTable table) => !table.IsRunning && table.Players.All(IsComputer);

    /// <summary>
    /// Somebody who sits nowhere yet, and plays about as well as the people there. Where people wait even those come who only wait elsewhere. Null when all are busy.
    /// </summary>
    int? SomebodyFor(HostedTable? table)
    {
        var people = table?.Seats.Where(static seat => seat.Pot > 0).Select(seat => cards.AtTable(seat.Player)! with { Skill = skills.Of(seat.Player, (ChessGame.RoomType)table.Wish.Type, table.Wish.Stake) }).ToArray() ?? [];
        var waiting = tables.Where(OnlyWaits).SelectMany(static other => other.Players).ToHashSet();
        var idle = computers.All().Where(player => !IsEngaged(player.Id) && table?.SentAway.Contains(player.Id) != true).ToArray();
        var free = Array.FindAll(idle, player => !waiting.Contains(player.Id));
        if (people.Length > 0 && free.Length == 0)
            free = idle;
        return free.Length <= (people.Length > 0 ? 0 : Reserve) ? null : computers.Invite([.. people, .. computers.All().Except(free)]).Id;
    }

    /// <summary>He plays, sits with people or has guests.</summary>
    bool IsEngaged(int computer) =>
        computers.HasGuests(computer) || cards.Of(computer) is { placeId: > 0 } || privateRooms.IsInRoom(computer) || IsWithOthers(computer);

    /// <summary>Whoever only waits for people can go to them.</summary>
    public bool IsWithOthers(int computer) => tables.Exists(table => !OnlyWaits(table) && table.SeatOf(computer) != null);

    void SeatComputer(HostedTable table, int? computer)
    {
        if (computer is { } guest)
            SitDown(table, new HostedSeat(guest, table.FirstFree, GameOf(table).CardsOfComputer, 0));
        else
            ExpectGuest(table);
    }

    /// <summary>Where people wait, the free seats fill one after another; first there is time for other people.</summary>
    void ExpectGuest(HostedTable table)
    {
        if (table.ExpectsGuest || table.IsFull || !HasPeople(table))
            return;
        table.ExpectsGuest = true;
        var isFirst = table.Seats.Count == 1;
        Later(isFirst ? 10 : 4, isFirst ? 15 : 9, () =>
        {
            table.ExpectsGuest = false;
            if (!tables.Contains(table) || table.IsRunning || table.IsFull || !HasPeople(table))
                return;
            if (clock.Elapsed < table.KeptUntil)
                ExpectGuest(table);
            else
                SeatComputer(table, SomebodyFor(table));
        });
    }

    /// <summary>A friend comes: one of the server's people gives him his seat.</summary>
    void MakeRoom(HostedTable table)
    {
        table.KeptUntil = clock.Elapsed + friendComes;
        if (table.IsFull && GiverAt(table) is { } guest)
            GetUp(table, guest, VipRoomEvent.PlayerOut);
    }

    HostedSeat? GiverAt(HostedTable table) => table.Seats.LastOrDefault(seat => IsComputer(seat.Player) && seat.Player != table.Host);

    /// <summary>One of the server's people comes to the host who has asked him, when there still is a seat.</summary>
    public void Seat(int computer, int host)
    {
        if (TableOf(host) is not { IsFull: false } table || table.Host != host)
            return;
        happenings.Tell(new WaitsElsewhere(computer));
        SeatComputer(table, computer);
    }

    [Hears]
    void LetGo(CalledToTable call)
    {
        if (TableOf(call.Player) is { } table && !HasPeople(table))
            Leave(call.Player);
    }

    // What they say

    void Greet(HostedTable table, HostedSeat newcomer)
    {
        if (newcomer.Pot == 0 && HasPeople(table))
            SayLater(table, newcomer.Player, HostedPhrases.Hello);
        else if (newcomer.Pot > 0 && IsComputer(table.Host))
            SayLater(table, table.Host, HostedPhrases.Hello);
    }

    void Reply(HostedTable table, string phrase)
    {
        if (table.Seats.FirstOrDefault(seat => IsComputer(seat.Player)) is { } guest)
            SayLater(table, guest.Player, phrase);
    }

    void SayLater(HostedTable table, int computer, string phrase) => Later(1, 4, () =>
    {
        if (!table.IsRunning && tables.Contains(table) && table.SeatOf(computer) != null)
            Say(table, computer, phrase);
    });
}
