using Vorna.LocalServer.Ludo;
using static Vorna.LocalServer.GuestTalk;

namespace Vorna.LocalServer;

/// <summary>The server's own players in the rooms. They come and go, change seats, talk, greet and answer. Where nobody sees them they do nothing.</summary>
sealed class Regulars(
    Rooms rooms, Company company, Phrases phrases, SaidLines said, Tact tact, GuestTalk talk, Accounts accounts, RoomGifts gifts, RoomGames games, GoodsCatalogue goods, ServerOptions options, ServerClock clock)
{
    /// <summary>So many come at once when somebody opens his room.</summary>
    const int FirstGuests = 2;

    static readonly TimeSpan BeforeLeaving = TimeSpan.FromSeconds(2);

    readonly Dictionary<Room, RoomLife> lives = [];

    /// <summary>Boxes open a window for everybody, and what is given together fills for all: only a person may want that.</summary>
    Good[] Gifts => field ??= [.. goods.Of(GoodsKind.RoomGifts).Where(gift => gift.Gift is { Club: 0, IsPrize: false, IsBox: false, Together: 0 } && gift.Royal == 0)];
    Good[] SmallGifts => field ??= [.. Gifts.Where(gift => gift.Gift!.Effect.Length == 0 && gift.Diamonds < 50)];
    Good[] GreatGifts => field ??= [.. Gifts.Where(gift => gift.Gift!.Effect.Length > 0)];

    static bool Chance(double share) => Random.Shared.NextDouble() < share;

    // What people do

    [Hears]
    void Wake(SeesRoom happening) => LifeWith(happening.Guest);

    [Hears]
    void Greet(EnteredRoom happening)
    {
        if (LifeWith(happening.Guest) is not { } life || SpeakerFor(happening.Guest, life) is not { } first)
            return;
        life.Answer(first, phrases.In(accounts.LanguageOf(happening.Guest.Person.Id))?.Welcome ?? [], happening.Guest);
        if (Chance(0.4))
            life.Answer(life.Speaker(except: first), talk.LanguageOf(life.Room)?.Welcome ?? [], happening.Guest);
    }

    /// <summary>Whoever speaks another language than the room is answered in his, by one of them; the others go on in theirs.</summary>
    RoomGuest? SpeakerFor(RoomGuest person, RoomLife life) => accounts.LanguageOf(person.Person.Id) == talk.NumberOf(life.Room) ? life.Speaker() : life.InterpreterFor(person);

    /// <summary>Whoever is mentioned answers, and whoever is called by his name; so does somebody when a person asks, or speaks to them alone. Other lines are answered now and then.</summary>
    [Hears]
    void Answer(SpokeInRoom happening)
    {
        if (LifeWith(happening.Guest) is not { } life)
            return;
        var (person, meaning) = (happening.Guest, phrases.Understand(happening.Text, accounts.LanguageOf(happening.Guest.Person.Id)));
        if (meaning.IsGrave)
            life.BreakOff();
        else if (life.TakeUp(person))
            return;
        else if (Phrases.IsQuestion(happening.Text))
            life.StopTalk();
        meaning = tact.Take(person.Person.Id, meaning);
        var lines = phrases.AnswersTo(meaning);
        foreach (var guest in happening.Named.Where(guest => guest.Person.IsComputer).Take(2))
            life.Answer(guest, lines, person, mentions: true, isAwaited: true);
        if (happening.Named.Count > 0 && !meaning.IsGrave)
            return;
        var called = Array.Find(talk.SpeakersIn(life.Room), guest => Phrases.Calls(happening.Text, guest.Person.Name));
        var isAlone = life.Room.Guests.Count(guest => !guest.Person.IsComputer) == 1;
        if (!meaning.IsGrave && !isAlone && called == null && !Phrases.IsQuestion(happening.Text) && !Chance(meaning.Subject == Meaning.Other ? 0.2 : 0.7))
            return;
        if ((called ?? SpeakerFor(person, life)) is { } speaker)
            life.Answer(speaker, lines, person, mentions: !isAlone, isAwaited: true);
        // Who may write here matters less than that he gets an answer.
        else if (meaning.Subject == Meaning.Danger && life.Regulars is [var anybody, ..])
            clock.After(Seconds(1.5, 3), () => anybody.Say(said.Next(lines), person));
        else
            life.Unheard = happening;
    }

    [Hears]
    void Notice(SatDownInRoom happening)
    {
        if (Chance(0.5))
            Remark(happening.Guest, static language => language.Seated);
    }

    [Hears]
    void SayGoodbye(LeftRoom happening)
    {
        if (!happening.Guest.Person.IsComputer && happening.Guest.Room.IsWatched && Chance(0.5))
            Remark(happening.Guest, static language => language.Farewell);
    }

    /// <summary>Who plays while his room waits for him hears about it when he comes back.</summary>
    [Hears]
    void Comment(GameEnded happening)
    {
        if (rooms.GuestOf(happening.Player) is { } guest)
            Remark(guest, language => happening.HasWon ? language.Won : language.Lost);
    }

    /// <summary>Whoever bothers a room doesn't tell it stories at the same time.</summary>
    [Hears]
    void BreakOff(BotheredRoom happening)
    {
        if (lives.TryGetValue(happening.Guest.Room, out var life))
            life.StopTalk();
    }

    /// <summary>Somebody says something about a person, unless it is no time for it.</summary>
    void Remark(RoomGuest about, Func<Phrases.Language, string[]> lines)
    {
        if (LifeWith(about) is { } life && !tact.IsNeededIn(life.Room) && talk.LanguageOf(life.Room) is { } language)
            life.Answer(life.Speaker(), lines(language), about);
    }

    /// <summary>Whoever gets something says thank you, and for great gifts the others are amazed.</summary>
    [Hears]
    void Thank(GaveInRoom happening)
    {
        if (LifeWith(happening.Giver) is not { } life || talk.LanguageOf(life.Room) is not { } language)
            return;
        var isGreat = happening.Gift.Gift!.Effect.Length > 0;
        if (!happening.IsToTable && happening.Receivers.FirstOrDefault(guest => guest.Person.IsComputer) is { } receiver && (isGreat || Chance(0.7)))
            life.Answer(receiver, language.Thanks, happening.Giver, mentions: isGreat);
        if (isGreat && !tact.IsNeededIn(life.Room))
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
                if (Habits.Of(guest.Person.Id) == Habit.Listens && Chance(0.5) && talk.MaySpeak(guest) && talk.LanguageOf(guest.Room) is { Declines.Length: > 0 } language)
                {
                    guest.Say(said.Next(language.Declines));
                    return;
                }
                if (guest.Room.IsFree(seat) && guest.CalledTo == seat)
                    company.SitDown(guest, seat);
                else if (guest.CalledTo != null && guest.Room.OpenSeats.ToArray() is [var free, ..])
                    company.SitDown(guest, free);
                else
                    Company.TakeSeat(guest);
            });
    }

    /// <summary>Friends to whom somebody sends a room come there, unless they play.</summary>
    [Hears]
    void Visit(WrotePrivately message)
    {
        if (message.Type != ChatMessageType.SHARE || IPrivateMessage.Read(message.Type, message.Body)?.GetContent() is not MessageContent_Share shared
            || rooms.Find(shared.roomId) is not { } room)
            return;
        clock.After(Seconds(4, 12), () =>
        {
            if (room.IsWatched && room.Find(message.Receiver) == null && company.Bring(message.Receiver, room) is { } guest)
                Arrive(Wake(room), guest);
        });
    }

    /// <summary>The life of a person's room, which begins with him; null for computer players, to whom nobody reacts.</summary>
    RoomLife? LifeWith(RoomGuest guest) => guest.Person.IsComputer ? null : Wake(guest.Room);

    // What they do by themselves

    RoomLife Wake(Room room)
    {
        if (lives.TryGetValue(room, out var life))
            return life;
        lives[room] = life = new RoomLife(room, talk, said, clock);
        clock.After(life.Step, () => GoOn(life));
        for (var guest = room.Guests.Count(other => other.Person.IsComputer); guest < FirstGuests; guest++)
        {
            var isFirst = guest == 0;
            clock.After(isFirst ? Seconds(2, 3.5) : Seconds(5, 8), () =>
            {
                if (room.IsWatched && life.Regulars.Count < FirstGuests)
                    Come(life, sits: isFirst);
            });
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
        clock.After(life.Step, () => GoOn(life));
        if (life.SayNext() || life.IsTalking || tact.IsNeededIn(life.Room) || options.QuietHouse)
            return;
        if (life.IsTimeToTalk)
            BeginTalk(life);
        if (life.IsTalking || clock.Elapsed < life.NextDeed)
            return;
        life.NextDeed = clock.Elapsed + Seconds(7, 15);
        Do(life, life.Regulars.Count == 0 ? Pastime.Come : DeedIn(life.Room));
    }

    /// <summary>Of what the room is about, mostly, or of the time of day; and of anything else before they say the same as yesterday.</summary>
    void BeginTalk(RoomLife life)
    {
        if (talk.LanguageOf(life.Room) is not { } language)
            return;
        var hour = clock.Now.ToLocalTime().Hour;
        var time = hour is >= 5 and < 11 ? Phrases.Talk.Morning : hour is >= 18 or < 5 ? Phrases.Talk.Evening : "";
        var own = Array.FindAll(language.Talks, each => each.For == life.Room.Subject && said.IsNew(each.Lines[0]));
        var possible = Array.FindAll(language.Talks, each => (each.For is not (Phrases.Talk.Morning or Phrases.Talk.Evening) || each.For == time) && !said.IsInTheAir(each.Lines[0]));
        var all = Array.FindAll(possible, each => each.For == Phrases.Talk.Any || each.For == life.Room.Subject || each.For == time);
        if (!Array.Exists(all, each => said.IsNew(each.Lines[0])))
            all = possible;
        var listener = life.Room.Guests.FirstOrDefault(guest => guest.Connection != null && accounts.LanguageOf(guest.Person.Id) == talk.NumberOf(life.Room));
        life.BeginTalk(own.Length > 0 && Chance(0.3) ? own : all, listener);
    }

    /// <summary>Each of the house's rooms has something that its guests like to do.</summary>
    static Pastime DeedIn(Room room)
    {
        (Pastime What, int Weight)[] all = [(Pastime.ShowFace, 24), (Pastime.Give, 9), (Pastime.ChangeSeat, 5), (Pastime.Come, 3), (Pastime.Go, 3), (Pastime.RollDice, 2), (Pastime.DrawNumber, 2), (Pastime.Rest, 10)];
        var lot = Random.Shared.Next(all.Sum(WeightOf));
        return all.First(deed => (lot -= WeightOf(deed)) < 0).What;

        int WeightOf((Pastime What, int Weight) deed) => deed.What == room.Habit ? deed.Weight + 20 : deed.Weight;
    }

    void Do(RoomLife life, Pastime deed)
    {
        switch (deed)
        {
            case Pastime.ShowFace when life.Regulars.Where(guest => guest.IsSeated).ToArray() is { Length: > 0 } seated:
                RoomStickers.Show(Any(seated), Any(life.Room.Faces));
                break;
            case Pastime.Give:
                Give(life);
                break;
            case Pastime.ChangeSeat:
                ChangeSeat(life);
                break;
            case Pastime.Come when life.Regulars.Count <= life.Room.Regulars:
                Come(life, sits: false);
                break;
            case Pastime.Go:
                Go(life);
                break;
            case Pastime.RollDice or Pastime.DrawNumber when life.Speaker() is { } player:
                games.Play(player, deed == Pastime.RollDice ? Xclient.RecCenterType.Roll : Xclient.RecCenterType.LuckyNumber);
                break;
        }
    }

    /// <summary>Mostly something small, and mostly to a person.</summary>
    void Give(RoomLife life)
    {
        if (life.Speaker() is not { } giver || SmallGifts.Length == 0)
            return;
        var people = life.Room.Guests.Where(guest => guest != giver && (!guest.Person.IsComputer || guest.IsSeated) && !guest.Blocked.Contains(giver.Person.Id)).ToArray();
        var guests = people.Where(guest => !guest.Person.IsComputer).ToArray();
        if (people.Length == 0)
            return;
        var (to, small) = (Any(guests.Length > 0 && Chance(0.6) ? guests : people), Any(SmallGifts));
        // Of what grows nobody has more.
        var most = small.Gift!.Most > 0 ? small.Gift.Most : int.MaxValue;
        if (GreatGifts.Length > 0 && Chance(0.08))
            gifts.Give(giver, to, Any(GreatGifts), 1);
        else
            gifts.Give(giver, to, small, Math.Min(Any([1, 1, 1, 3, 5]), most));
    }

    static void ChangeSeat(RoomLife life)
    {
        if (life.Regulars.Where(guest => guest.Person.Id != life.Room.Owner && Habits.Of(guest.Person.Id) == Habit.Wanders).ToArray() is not { Length: > 0 } wanderers)
            return;
        var guest = Any(wanderers);
        if (guest.IsSeated && Chance(0.3))
            guest.StandUp();
        else
            Company.TakeSeat(guest);
    }

    void Come(RoomLife life, bool sits)
    {
        if (company.BringSomebody(life.Room) is not { } guest)
            return;
        Arrive(life, guest);
        if (sits && !guest.IsSeated)
            Company.TakeSeat(guest);
    }

    /// <summary>Whoever comes first answers what was said to an empty room.</summary>
    void Arrive(RoomLife life, RoomGuest guest)
    {
        if (Habits.Of(guest.Person.Id) == Habit.Talks)
            Company.TakeSeat(guest);
        if (life.Unheard is { } unheard)
        {
            life.Unheard = null;
            Answer(unheard);
        }
        else if (Chance(0.6) && !tact.IsNeededIn(life.Room) && talk.LanguageOf(life.Room) is { } language)
            life.Answer(guest, said.NotInTheAir(language.Arrive), guest);
    }

    void Go(RoomLife life)
    {
        var guests = life.Regulars.Where(guest => guest.Person.Id != life.Room.Owner).ToArray();
        if (life.Regulars.Count < life.Room.Regulars || guests.Length == 0)
            return;
        var guest = Any(guests);
        if (Chance(0.7) && talk.MaySpeak(guest) && talk.LanguageOf(life.Room) is { } language && said.NotInTheAir(language.Leave) is { Length: > 0 } lines)
            guest.Say(said.Next(lines));
        clock.After(BeforeLeaving, () => company.LetGo(guest.Person.Id));
    }
}
