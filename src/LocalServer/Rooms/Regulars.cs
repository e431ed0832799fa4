using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>
/// The server's own players in the rooms. They come and go, change seats, talk, greet and answer. Each is in one room at a time, and where nobody sees
/// them they do nothing.
/// </summary>
sealed class Regulars
{
    const int HostSeat = 0;

    /// <summary>So many seats stay free for people.</summary>
    const int FreeSeats = 3;

    static readonly TimeSpan FirstPause = TimeSpan.FromSeconds(2);
    static readonly TimeSpan GameTime = TimeSpan.FromMinutes(15);

    readonly Rooms rooms;
    readonly Phrases phrases;
    readonly Accounts accounts;
    readonly RoomGifts gifts;
    readonly RoomBook book;
    readonly RoomChatRules rules;
    readonly Good[] smallGifts, greatGifts;
    readonly ServerClock clock;
    readonly Dictionary<Room, RoomLife> lives = [];
    readonly List<TablePlayer> away = [];

    public Regulars(Rooms rooms, Phrases phrases, Accounts accounts, ComputerPlayers computers, RoomGifts gifts, GoodsCatalogue goods, RoomBook book, RoomChatRules rules, ServerClock clock)
    {
        (this.rooms, this.phrases, this.accounts, this.gifts, this.book, this.rules, this.clock) = (rooms, phrases, accounts, gifts, book, rules, clock);
        var known = goods.Of(GoodsKind.RoomGifts).Where(gift => gift.Gift is { Club: 0, IsPrize: false } && gift.Royal == 0).ToArray();
        smallGifts = [.. known.Where(gift => gift.Gift!.Effect.Length == 0 && gift.Diamonds < 50)];
        greatGifts = [.. known.Where(gift => gift.Gift!.Effect.Length > 0 || gift.Gift.IsBox)];
        clock.After(TimeSpan.Zero, () => Settle(computers.All()));
    }

    /// <summary>The hosts are in their rooms, and the others where chance has led them.</summary>
    void Settle(IEnumerable<TablePlayer> everybody)
    {
        away.AddRange(everybody);
        foreach (var room in rooms.All)
            if (away.Find(person => person.Id == room.Owner) is { } host)
                Bring(host, room).SitDown(HostSeat);
        foreach (var room in rooms.All.Where(room => room.Count > 0))
            while (room.Count < room.Regulars && away.Count > 0)
                if (Bring(Any(away), room) is var guest && Habits.Of(guest.Person.Id) != Habit.Listens)
                    TakeSeat(guest);
    }

    static T Any<T>(IReadOnlyList<T> list) => list[Random.Shared.Next(list.Count)];

    static bool Chance(double share) => Random.Shared.NextDouble() < share;

    RoomGuest Bring(TablePlayer person, Room room)
    {
        var guest = rooms.Enter(room, person, null);
        away.Remove(person);
        return guest;
    }

    /// <summary>Nobody plays and sits in a room at once.</summary>
    [Hears]
    void LetPlay(CalledToTable call)
    {
        if (rooms.GuestOf(call.Player) is { Person.IsComputer: true } guest)
            rooms.Leave(guest);
        if (away.Find(person => person.Id == call.Player) is not { } player)
            return;
        away.Remove(player);
        clock.After(GameTime, () => away.Add(player));
    }

    [Hears]
    void LetRest(LeftRoom happening)
    {
        if (happening.Guest.Person.IsComputer)
            away.Add(happening.Guest.Person);
    }

    static void TakeSeat(RoomGuest guest)
    {
        var free = Enumerable.Range(0, Room.Seats).Where(seat => guest.Room.IsFree(seat) && !guest.Room.LockedSeats.Contains(seat)).ToArray();
        if (free.Length <= FreeSeats || !guest.Room.IsForAll && guest.Role == RoomRole.Visitor)
            return;
        if (guest.IsSeated)
            guest.ChangeSeat(Any(free));
        else
            guest.SitDown(Any(free));
    }

    // What people do

    [Hears]
    void Wake(SeesRoom happening) => LifeWith(happening.Guest);

    [Hears]
    void Greet(EnteredRoom happening)
    {
        if (LifeWith(happening.Guest) is not { } life || phrases.In(life.Language) is not { } language)
            return;
        var first = life.Speaker();
        life.Answer(first, language.Welcome, happening.Guest);
        if (Chance(0.4))
            life.Answer(life.Speaker(except: first), language.Welcome, happening.Guest);
    }

    /// <summary>Whoever is mentioned answers; other lines are answered now and then.</summary>
    [Hears]
    void Answer(SpokeInRoom happening)
    {
        if (LifeWith(happening.Guest) is not { } life)
            return;
        var lines = phrases.AnswersTo(happening.Text, life.Language);
        var mentioned = happening.Named.Where(guest => guest.Person.IsComputer).Take(2).ToArray();
        foreach (var guest in mentioned)
            life.Answer(guest, lines, happening.Guest, mentions: true);
        if (happening.Named.Count == 0 && Chance(0.6))
            life.Answer(life.Speaker(), lines, happening.Guest);
    }

    [Hears]
    void Notice(SatDownInRoom happening)
    {
        if (LifeWith(happening.Guest) is { } life && Chance(0.5))
            life.Answer(life.Speaker(), phrases.In(life.Language)?.Seated ?? [], happening.Guest);
    }

    [Hears]
    void SayGoodbye(LeftRoom happening)
    {
        if (!happening.Guest.Person.IsComputer && lives.TryGetValue(happening.Guest.Room, out var life) && Chance(0.5))
            life.Answer(life.Speaker(), phrases.In(life.Language)?.Farewell ?? [], happening.Guest);
    }

    /// <summary>Whoever gets something says thank you, and for great gifts the others are amazed.</summary>
    [Hears]
    void Thank(GaveInRoom happening)
    {
        if (LifeWith(happening.Giver) is not { } life || phrases.In(life.Language) is not { } language)
            return;
        var isGreat = happening.Gift.Gift!.Effect.Length > 0;
        if (happening.Receivers.FirstOrDefault(guest => guest.Person.IsComputer) is { } receiver && (isGreat || Chance(0.7)))
            life.Answer(receiver, language.Thanks, happening.Giver, mentions: isGreat);
        if (isGreat)
            life.Answer(life.Speaker(except: happening.Receivers[0]), language.Wow, happening.Giver);
    }

    /// <summary>Mostly they come. Whoever would rather listen says so.</summary>
    [Hears]
    void FollowCall(CalledToSeat happening)
    {
        var (guest, seat) = (happening.Guest, happening.Seat);
        if (guest.Person.IsComputer)
            clock.After(TimeSpan.FromSeconds(1.5), () =>
            {
                if (guest.IsSeated || !guest.Room.Guests.Contains(guest))
                    return;
                if (Habits.Of(guest.Person.Id) == Habit.Listens && Chance(0.5) && rules.MaySpeak(guest) && lives.TryGetValue(guest.Room, out var life)
                    && phrases.In(life.Language) is { Declines.Length: > 0 } language)
                {
                    guest.Say(life.Choose(language.Declines));
                    return;
                }
                if (!guest.Room.IsFree(seat) || guest.CalledTo != seat)
                {
                    TakeSeat(guest);
                    return;
                }
                if (guest.Room.LockedSeats.Remove(seat))
                    book.Keep(guest.Room);
                guest.SitDown(seat);
            });
    }

    /// <summary>Friends to whom somebody sends a room come there, unless they play.</summary>
    [Hears]
    void Visit(WrotePrivately message)
    {
        if (message.Type != ChatMessageType.SHARE || IPrivateMessage.Read(message.Type, message.Body)?.GetContent() is not MessageContent_Share shared
            || rooms.Find(shared.roomId) is not { } room)
            return;
        clock.After(TimeSpan.FromSeconds(4 + 8 * Random.Shared.NextDouble()), () =>
        {
            if (room.IsWatched && room.Find(message.Receiver) == null && book.MayEnter(message.Receiver, room) && Free().FirstOrDefault(person => person.Id == message.Receiver) is { } friend
                && Wake(room) is var life && phrases.In(life.Language) is { } language)
                Come(life, language, friend);
        });
    }

    /// <summary>Who plays while his room waits for him hears about it when he comes back.</summary>
    [Hears]
    void Comment(GameEnded happening)
    {
        if (rooms.GuestOf(happening.Player) is { } guest && LifeWith(guest) is { } life && phrases.In(life.Language) is { } language)
            life.Answer(life.Speaker(), happening.HasWon ? language.Won : language.Lost, guest);
    }

    /// <summary>The life of a person's room, which begins with him; null for computer players, to whom nobody reacts.</summary>
    RoomLife? LifeWith(RoomGuest guest)
    {
        if (guest.Person.IsComputer)
            return null;
        var life = Wake(guest.Room);
        life.Language = accounts.LanguageOf(guest.Person.Id);
        return life;
    }

    // What they do by themselves

    RoomLife Wake(Room room)
    {
        if (!lives.TryGetValue(room, out var life))
        {
            lives[room] = life = new RoomLife(room, rules.MaySpeak);
            clock.After(FirstPause, () => GoOn(life));
        }
        return life;
    }

    void GoOn(RoomLife life)
    {
        if (!life.Room.IsWatched)
        {
            lives.Remove(life.Room);
            return;
        }
        var hasSpoken = life.SayNext();
        clock.After(TimeSpan.FromSeconds(hasSpoken ? 3 + 3 * Random.Shared.NextDouble() : 2 + 2 * Random.Shared.NextDouble()), () => GoOn(life));
        if (!hasSpoken && phrases.In(life.Language) is { } language)
            DoSomething(life, language);
    }

    /// <summary>Often it is nothing: a room also has its quiet moments.</summary>
    void DoSomething(RoomLife life, Phrases.Language language)
    {
        var dice = Random.Shared.Next(100);
        if (dice < 15)
            life.Begin(language.Talks);
        else if (dice < 22)
            Move(life);
        else if (dice < 30)
            Come(life, language);
        else if (dice < 36)
            Go(life, language);
        else if (dice < 43)
            Give(life);
    }

    /// <summary>Mostly something small, and mostly to a person.</summary>
    void Give(RoomLife life)
    {
        if (life.Speaker() is not { } giver || smallGifts.Length == 0)
            return;
        var people = life.Room.Guests.Where(guest => guest != giver && (!guest.Person.IsComputer || guest.IsSeated)).ToArray();
        var guests = people.Where(guest => !guest.Person.IsComputer).ToArray();
        if (people.Length == 0)
            return;
        var to = Any(guests.Length > 0 && Chance(0.6) ? guests : people);
        if (greatGifts.Length > 0 && Chance(0.08))
            gifts.Give(giver, to, Any(greatGifts), 1);
        else
            gifts.Give(giver, to, Any(smallGifts), Any([1, 1, 1, 3, 5]));
    }

    static void Move(RoomLife life)
    {
        if (life.Regulars.Where(guest => guest.Person.Id != life.Room.Owner && Habits.Of(guest.Person.Id) == Habit.Wanders).ToArray() is not { Length: > 0 } wanderers)
            return;
        var guest = Any(wanderers);
        if (guest.IsSeated && Chance(0.3))
            guest.StandUp();
        else
            TakeSeat(guest);
    }

    /// <summary>Somebody who was away, or alone with others of his kind, looks in.</summary>
    void Come(RoomLife life, Phrases.Language language)
    {
        if (life.Regulars.Count > life.Room.Regulars)
            return;
        if (Free().Where(person => book.MayEnter(person.Id, life.Room)).ToArray() is { Length: > 0 } free)
            Come(life, language, Any(free));
    }

    IEnumerable<TablePlayer> Free() => rooms.All.Where(room => !room.IsWatched).SelectMany(room => room.Guests)
        .Where(guest => guest.Person.IsComputer && guest.Person.Id != guest.Room.Owner).Select(guest => guest.Person).Concat(away);

    void Come(RoomLife life, Phrases.Language language, TablePlayer person)
    {
        var guest = Bring(person, life.Room);
        if (Chance(0.6))
            life.Answer(guest, language.Arrive, guest);
        if (Habits.Of(guest.Person.Id) == Habit.Talks)
            TakeSeat(guest);
    }

    void Go(RoomLife life, Phrases.Language language)
    {
        var guests = life.Regulars.Where(guest => guest.Person.Id != life.Room.Owner).ToArray();
        if (life.Regulars.Count < life.Room.Regulars || guests.Length == 0)
            return;
        var guest = Any(guests);
        if (rules.MaySpeak(guest))
            guest.Say(life.Choose(language.Leave));
        clock.After(FirstPause, () => rooms.Leave(guest));
    }
}
