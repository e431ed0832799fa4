using Web;
using Xclient;
using static Vorna.LocalServer.GuestTalk;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>
/// The lights of a room: somebody has a card for them, and for a minute those who sit there shine in colours, while the others send them stars. The server's own players do both,
/// and now and then one of them has a card too.
/// </summary>
[Service]
sealed class SeatLights(Rooms rooms, RoomGames games, Tact tact, Pots pots, HouseHabits habits, Database database, ServerClock clock)
{
    public const int Card = 89010;

    /// <summary>In seconds.</summary>
    const int Time = 60;

    const int Colours = 4, FewestSeated = 2;

    /// <summary>So long the result can be asked for.</summary>
    static readonly TimeSpan Memory = TimeSpan.FromHours(1);

    readonly Dictionary<string, LightGame> known = [];
    readonly Dictionary<Room, LightGame> running = [];
    readonly Dictionary<Room, int> rounds = [];

    LightGame? Find(RoomGuest guest, string? id) => known.GetValueOrDefault(id ?? "") is { } game && game.Room == guest.Room ? game : null;

    bool IsOn(Room room) => running.TryGetValue(room, out var game) && clock.Seconds < game.End;

    /// <summary>Why there can be none now; null when there can.</summary>
    Code? Refuse(RoomGuest guest) => !games.HasLights(guest.Room) ? Code.RecCenterGameUnopened : IsOn(guest.Room) ? Code.LightingGameRunning : null;

    /// <summary>Uses a card of his, which he has back when the server ends before the lights do.</summary>
    public Code Use(RoomGuest guest)
    {
        if (Refuse(guest) is { } reason)
            return reason;
        if (pots.Hold(new Amount(GoodsKind.RoomCards, Card), guest.Person.Id) is not { } held)
            return Code.PROPInsufficient;
        // What is taken back gives its number to the next stake, which must not be spent.
        database.Afterwards(() =>
        {
            Begin(guest);
            clock.After(TimeSpan.FromSeconds(Time), () => pots.Spend(held));
        });
        return Code.Succ;
    }

    void Begin(RoomGuest guest)
    {
        var room = guest.Room;
        var game = running[room] = new LightGame(guest, rounds[room] = rounds.GetValueOrDefault(room) + 1, clock.Seconds + Time);
        known[game.Id] = game;
        room.Tell(game.Describe(isNew: true), by: null);
        clock.After(Memory, () => known.Remove(game.Id));
        foreach (var other in room.Guests.Where(static other => other.Person.IsComputer))
            Join(other, game);
    }

    /// <summary>Whoever comes in the middle sees it too.</summary>
    [Hears]
    void Show(SeesRoom happening)
    {
        var room = happening.Guest.Room;
        if (IsOn(room))
            happening.Guest.Hear(running[room].Describe(isNew: false));
        habits.Keep(room, (480, 720), (1200, 1800), Begin);
    }

    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        foreach (var (room, game) in running.Where(game => game.Value.End > clock.Seconds - (long)leapt.By.TotalSeconds))
        {
            game.End += (long)leapt.By.TotalSeconds;
            room.Tell(game.Describe(isNew: false), by: null);
        }
    }

    [RoomCommand(Pck.RoomLightingGameAction)]
    Answer<LightingGameUserActionRes> Take(RoomGuest guest, LightingGameUserActionReq request)
    {
        if (Find(guest, request.gameUuid) is not { } game || !game.Takes(clock.Seconds))
            return Code.ParamErrorFail;
        if (request.Type == LightingGameActionType.Mic)
        {
            if (!guest.IsSeated || request.Mic?.Color is not (>= 0 and <= Colours))
                return Code.ParamErrorFail;
            Shine(game, guest, request.Mic.Color);
        }
        // The stars of his last second are sent when the others learn that he has stood up.
        else if (guest.IsSeated || guest.Room.Find(request.Audience?.targetId ?? 0) is not { LastSeat: >= 0 } target)
            return Code.ParamErrorFail;
        else
            Send(game, guest, target, request.Audience!.Count);
        return new LightingGameUserActionRes { Type = request.Type };
    }

    void Shine(LightGame game, RoomGuest guest, int colour) => guest.Tell(new NoticeLightingGameUserAction
    {
        gameUuid = game.Id,
        Timestamp = clock.Milliseconds,
        Type = LightingGameActionType.Mic,
        Mic = new LightingGameMicAction { Pos = guest.Seat, Color = colour },
    });

    void Send(LightGame game, RoomGuest guest, RoomGuest target, uint count)
    {
        if (game.Send(guest, target, count, clock.Elapsed) is > 0 and var stars)
            guest.Tell(new NoticeLightingGameUserAction
            {
                gameUuid = game.Id,
                Timestamp = clock.Milliseconds,
                Type = LightingGameActionType.Audience,
                Audience = new LightingGameAudienceAction { Pos = target.LastSeat, targetId = target.Person.Id, Count = (uint)stars },
            });
    }

    [RoomCommand(Pck.RoomLightingGameSupport)]
    Answer<LightingGameSummaryRes> Sum(RoomGuest guest, LightingGameSummaryReq request) => Find(guest, request.gameUuid) is { } game ? game.Sum(guest.Person.Id) : Code.ParamErrorFail;

    [RoomApi(RoomApiProtocal.LightingGameDetail)]
    RespLightingGameDetail TellSenders(int player, ReqLightingGameDetail request)
    {
        var answer = new RespLightingGameDetail { RoomId = request.RoomId, UserId = request.UserId, Uuid = request.Uuid };
        if (known.GetValueOrDefault(request.Uuid ?? "") is { } game && rooms.GuestOf(player)?.Room == game.Room)
            answer.Ranks.AddRange(game.SendersTo(request.UserId));
        answer.TotalStars = answer.Ranks.Sum(static sender => sender.Stars);
        return answer;
    }

    // The server's own players

    /// <summary>Who sits chooses another colour every few seconds; who stands has a favourite or two.</summary>
    void Join(RoomGuest guest, LightGame game) => clock.After(Seconds(1, 5), () =>
    {
        if (clock.Seconds >= game.End - 1 || !guest.Room.Guests.Contains(guest))
            return;
        Join(guest, game);
        if (guest.IsSeated)
            Shine(game, guest, Random.Shared.Next(Colours + 1));
        else if (guest.Room.Seated.ToArray() is { Length: > 0 } seated)
            Send(game, guest, seated[(guest.Person.Id + Random.Shared.Next(2)) % seated.Length], (uint)Random.Shared.Next(1, 6));
    });

    void Begin(Room room)
    {
        var guests = room.Guests.Where(static guest => guest.Person.IsComputer).ToArray();
        if (guests.Length > 0 && !tact.IsNeededIn(room) && room.Seated.Count() >= FewestSeated && Any(guests) is var starter && Refuse(starter) == null)
            Begin(starter);
    }
}
