namespace Vorna.LocalServer;

/// <summary>One chat room: what it is like, who is there, and who sits on which of its eight seats.</summary>
sealed class Room(long id, int owner)
{
    public const int Seats = 8;

    /// <summary>The layouts of seats: for talk, for one in front of the others, for watching a board game, and for games of the room's own.</summary>
    public const int Six = 0, Voice = 1, Stage = 2, Watch = 3, Recreation = 4;

    readonly List<RoomGuest> guests = [];

    public long Id => id;
    public int Owner => owner;
    public required string Name { get; set; }
    public string Notice { get; set; } = "";

    /// <summary>The name of its picture; <see cref="HouseRooms"/> makes the address.</summary>
    public string Cover { get; set; } = "";

    public int Country { get; init; } = Countries.World;
    public int Label { get; set; } = 1;
    public int Official { get; init; }
    public int Layout { get; set; } = Voice;

    /// <summary>Layouts for talk alone have none.</summary>
    public bool HasCameras => Layout is not (Voice or Watch or Recreation);

    public int SeatCount => Layout is Six or Stage ? 6 : Seats;

    /// <summary>Whoever is seen there has agreed to it, so nobody is moved there, or away from there.</summary>
    public bool IsOnStage(int seat) => Layout == Stage && seat == 0;

    /// <summary>What the club of its members is called.</summary>
    public string ClubName { get; set; } = "";

    public DateTimeOffset? ClubNamed { get; set; }

    /// <summary>What stands behind the seats; 0 for what comes with the game.</summary>
    public int Background { get; set; }

    /// <summary>From 1 to 4 it is the owner's for good; a castle it is for a time. <see cref="RoomKinds"/> says what it is now.</summary>
    public int Kind { get; set; } = 1;

    public DateTimeOffset? CastleUntil { get; set; }
    public bool CastleRenews { get; set; }

    /// <summary>What a visitor pays once to become a member.</summary>
    public int Fee { get; set; }

    /// <summary>Whether the feed shows it.</summary>
    public bool IsInFeed { get; set; } = true;

    public RoomRights AdminRights { get; set; } = RoomRights.All;

    /// <summary>Whether visitors may sit down too.</summary>
    public bool IsForAll { get; set; } = true;

    public int StartExperience { get; init; }

    /// <summary>How many of the server's own players are usually there.</summary>
    public int Regulars { get; init; } = 3;

    /// <summary>What is spoken in a room of the house; a person's room speaks his language.</summary>
    public int Language { get; init; } = 1;

    /// <summary>What its guests like to talk about, besides anything.</summary>
    public string Subject { get => field.Length > 0 ? field : Label switch { 2 => Phrases.Talk.Games, 3 => Phrases.Talk.Music, _ => "" }; init; } = "";

    /// <summary>What they like to do, and the moving pictures that they show.</summary>
    public Pastime Habit { get; init; } = Pastime.Rest;

    public IReadOnlyList<int> Faces { get; init; } = [1, 2, 3, 7, 8, 10, 11];

    public SortedSet<int> LockedSeats { get; init; } = [];

    /// <summary>Those who look in from the feed are not among them.</summary>
    public IEnumerable<RoomGuest> Guests => guests.Where(guest => !guest.LooksIn);

    /// <summary>Also those who look in.</summary>
    public IReadOnlyList<RoomGuest> Everybody => guests;

    public IEnumerable<RoomGuest> Seated => guests.Where(guest => guest.IsSeated);

    public int Count => Guests.Count();

    /// <summary>Whether somebody sees what happens here.</summary>
    public bool IsWatched => guests.Exists(guest => guest.Connection != null);

    public bool IsFree(int seat) => seat >= 0 && seat < SeatCount && SeatedAt(seat) == null;

    /// <summary>Where anybody may sit down. The stage comes last, since whoever sits there is seen.</summary>
    public IEnumerable<int> OpenSeats => Enumerable.Range(0, SeatCount).Where(seat => IsFree(seat) && !LockedSeats.Contains(seat)).OrderBy(IsOnStage);

    public RoomGuest? SeatedAt(int seat) => Seated.FirstOrDefault(guest => guest.Seat == seat);

    public RoomGuest? Find(long person) => Guests.FirstOrDefault(guest => guest.Person.Id == person);

    /// <summary>Whether somebody here wants to read nothing from him.</summary>
    public bool HasBlocked(int person) => guests.Exists(guest => guest.Blocked.Contains(person));

    public void Add(RoomGuest guest) => guests.Add(guest);

    public void Remove(RoomGuest guest) => guests.Remove(guest);

    /// <summary>Tells those who are to hear it, as <see cref="RoomNews"/> says.</summary>
    /// <param name="by">Who did what is told; null when he is not here.</param>
    public void Tell(object notice, RoomGuest? by)
    {
        var isForAll = RoomNews.AudienceOf(notice) == RoomNews.Audience.Everybody;
        var isSaid = by != null && RoomNews.IsSaid(notice);
        foreach (var guest in guests)
            if ((isForAll || guest != by) && !(isSaid && guest.Blocked.Contains(by!.Person.Id)))
                guest.Hear(notice);
    }
}
