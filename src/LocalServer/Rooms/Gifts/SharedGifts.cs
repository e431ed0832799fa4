using Vorna.LocalServer.Ludo;
using Web;
using Xclient;
using static Vorna.LocalServer.GuestTalk;

namespace Vorna.LocalServer;

/// <summary>
/// Great gifts that many give together: every small one counts towards it for some time, and when it is whole the room sees it. The server's own players help once a person has
/// begun.
/// </summary>
sealed class SharedGifts(GoodsCatalogue goods, RoomGifts gifts, SkinFiles files, Accounts accounts, Rooms rooms, RoomMembers members, KeptPlay kept, ServerClock clock)
{
    /// <summary>So long it stands there whole before the next one begins.</summary>
    static readonly TimeSpan Shown = TimeSpan.FromSeconds(8);

    readonly Dictionary<(Room, int), SharedGift> open = [];

    /// <summary>Those that have just become whole.</summary>
    readonly Dictionary<(Room, int), SharedGift> whole = [];

    [Hears]
    void Count(GaveInRoom happening)
    {
        if (happening.Gift.Gift is not { Together: > 0 } || happening.Receivers.Count == 0)
            return;
        var key = (happening.Giver.Room, happening.Gift.Id);
        if (!open.TryGetValue(key, out var shared))
        {
            shared = new SharedGift(happening.Gift, clock.Seconds + happening.Gift.Gift.TogetherTime);
            Begin(key, shared);
        }
        if (shared.Add(happening.Giver.Person, happening.Count * happening.Receivers.Count, clock.Seconds))
        {
            Finish(key, shared, happening);
            return;
        }
        if (!whole.ContainsKey(key))
            Tell(happening.Giver.Room, shared);
        kept.Keep(happening.Giver.Room, KeyOf(shared), shared.Keep(clock.Seconds));
    }

    static string KeyOf(SharedGift shared) => $"{shared.Gift.Id}";

    void Begin((Room Room, int) key, SharedGift shared)
    {
        open[key] = shared;
        clock.After(TimeSpan.FromSeconds(shared.End - clock.Seconds), () => End(key, shared));
        Help(key.Room, shared);
    }

    /// <summary>Many have given for it: it goes on from where the last server has left it, and nobody loses the time for which none was there.</summary>
    [Hears]
    void GoOn(ServerBegins happening)
    {
        foreach (var (id, name, state) in kept.Left<SharedGift.Kept>())
            if (rooms.Find(id) is { } room && goods.Find(GoodsKind.RoomGifts, state.Gift) is { Gift.Together: var total } gift && total > state.Progress)
                Begin((room, gift.Id), new SharedGift(gift, clock.Seconds + state.Left, state, members.PersonOf));
            else
                kept.Drop<SharedGift.Kept>(id, name);
    }

    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        foreach (var ((room, _), shared) in open)
        {
            shared.End += (long)leapt.By.TotalSeconds;
            Tell(room, shared);
        }
    }

    /// <summary>Whoever made it whole hands it over. What was too much for it begins the next one.</summary>
    void Finish((Room Room, int Gift) key, SharedGift shared, GaveInRoom last)
    {
        open.Remove(key);
        kept.Drop<SharedGift.Kept>(key.Room.Id, KeyOf(shared));
        if (whole.TryAdd(key, shared))
        {
            Tell(key.Room, shared);
            if (goods.Find(GoodsKind.RoomGifts, shared.Gift.Gift!.Becomes) is { } great)
                gifts.Show(last, great);
            clock.After(Shown, () =>
            {
                whole.Remove(key);
                Tell(key.Room, open.GetValueOrDefault(key) ?? shared.Ended(clock.Seconds));
            });
        }
        if (shared.Surplus > 0)
            Count(last with { Count = shared.Surplus, Receivers = [last.Receivers[0]] });
    }

    void End((Room Room, int) key, SharedGift shared)
    {
        if (open.GetValueOrDefault(key) != shared)
            return;
        open.Remove(key);
        kept.Drop<SharedGift.Kept>(key.Room.Id, KeyOf(shared));
    }

    void Tell(Room room, SharedGift shared)
    {
        foreach (var guest in room.Everybody.Where(static guest => guest.Connection != null))
            guest.Hear(new NotifyCrowdFundGiftPopupWind { Ball = Describe(shared, accounts.LanguageOf(guest.Person.Id)) });
    }

    CrowdFundGiftBall Describe(SharedGift shared, int language) => new()
    {
        giftId = shared.Gift.Id,
        Name = shared.Gift.Name.In(language),
        Image = files.PictureOf(shared.Gift),
        Total = shared.Total,
        Progress = shared.Progress,
        expiredAt = shared.End,
    };

    [RoomApi(RoomApiProtocal.crowd_gift)]
    RespRoomCrowdGiftList TellAll(int player, ReqRoomCrowdGiftList request) =>
        new() { RoomId = request.RoomId, Lists = [.. open.Where(entry => entry.Key.Item1.Id == request.RoomId).Select(entry => Describe(entry.Value, accounts.LanguageOf(player)))] };

    [RoomApi(RoomApiProtocal.crowd_gift_detail)]
    RespCrowdGiftDetail TellHelpers(int player, ReqCrowdGiftDetail request) => new()
    {
        RoomId = request.RoomId,
        GiftId = request.GiftId,
        SenderLists = rooms.Find(request.RoomId) is { } room && (whole.GetValueOrDefault((room, request.GiftId)) ?? open.GetValueOrDefault((room, request.GiftId))) is { } shared ? [.. shared.Helpers] : [],
    };

    /// <summary>One after the other gives a few.</summary>
    void Help(Room room, SharedGift shared) => clock.After(Seconds(12, 30), () =>
    {
        if (open.GetValueOrDefault((room, shared.Gift.Id)) != shared)
            return;
        Help(room, shared);
        if (room.Guests.Where(static guest => guest.Person.IsComputer).ToArray() is { Length: > 0 } guests && Any(guests) is var helper
            && room.Seated.Where(other => other != helper).ToArray() is { Length: > 0 } seated)
            gifts.Give(helper, Any(seated), shared.Gift, Random.Shared.Next(1, 4));
    });
}

/// <param name="end">In seconds of the server's clock.</param>
sealed class SharedGift(Good gift, long end)
{
    readonly List<CrowdGiftSender> helpers = [];

    /// <param name="Left">Of its time, in seconds.</param>
    public sealed record Kept(int Gift, int Progress, long Left, Help[] Helpers);

    public sealed record Help(int Player, int Count, long Time);

    public SharedGift(Good gift, long end, Kept kept, Func<int, TablePlayer?> personOf) : this(gift, end)
    {
        Progress = kept.Progress;
        foreach (var help in kept.Helpers)
            if (personOf(help.Player) is { } person)
                Note(person, help.Count, help.Time);
    }

    public Kept Keep(long now) => new(gift.Id, Progress, End - now, [.. helpers.Select(static helper => new Help((int)helper.UserId, helper.Num, helper.Timestamp))]);

    public Good Gift => gift;
    public int Total => gift.Gift!.Together;
    public int Progress { get; private set; }
    public long End { get; set; } = end;

    /// <summary>What was given with the last ones, and isn't needed any more.</summary>
    public int Surplus { get; private set; }

    /// <summary>The last one first.</summary>
    public IEnumerable<CrowdGiftSender> Helpers => helpers.AsEnumerable().Reverse();

    /// <returns>Whether it is whole now.</returns>
    public bool Add(TablePlayer person, int count, long now)
    {
        var taken = Math.Min(count, Total - Progress);
        (Progress, Surplus) = (Progress + taken, count - taken);
        Note(person, taken, now);
        return Progress >= Total;
    }

    void Note(TablePlayer person, int count, long now)
    {
        var helper = helpers.Find(other => other.UserId == person.Id) ?? new CrowdGiftSender { UserId = person.Id, Nickname = person.Name, Avatar = person.FaceUrl, SkinId = person.Look.Frame };
        helpers.Remove(helper);
        helpers.Add(helper);
        (helper.Num, helper.Timestamp) = (helper.Num + count, now);
    }

    /// <summary>Nobody sees it any more.</summary>
    public SharedGift Ended(long now)
    {
        End = now;
        return this;
    }
}
