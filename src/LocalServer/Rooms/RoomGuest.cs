using Vorna.LocalServer.Ludo;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>Somebody in a room, what he does there, and the forms in which rooms speak of him.</summary>
sealed class RoomGuest(Room room, TablePlayer person)
{
    const int NoSeat = -1;
    const int NewUntilLevel = 3;

    public RoomManners Manners { get; init; } = new();

    public Room Room => room;
    public TablePlayer Person => person;

    /// <summary>What he wears, as rooms show it.</summary>
    public UserSkinInfo Skin => new()
    {
        entryAnimation = person.Look.Skins.entryAnimation,
        colorfulNickname = person.Look.Skins.colorfulNickname,
        chatStyle = person.Look.Skins.talkSkinId,
        cardTheme = person.Look.Skins.playerInfoTheme,
        cardDecoration = person.Look.Skins.Decoration,
        dynamicHeaderUrl = person.MovingFace,
    };

    public void Dress(TablePlayer changed) => person = changed;

    public RoomThings Things { get; set; } = new();

    /// <summary>From whom he wants to read nothing.</summary>
    public IReadOnlySet<int> Blocked { get; init; } = new HashSet<int>();

    /// <summary>Null for a computer player, and while the line of a person is broken.</summary>
    public Connection? Connection { get; set; }

    /// <summary>Hears when his line closes. It ends with his visit, or an evening's visits would stay in memory as long as the line.</summary>
    public CancellationTokenRegistration ClosedLine { get; set; }

    /// <summary>So often his line has broken.</summary>
    public int Losses { get; set; }

    public RoomRole Role { get; set; }

    /// <summary>Owner and admins keep the room in order.</summary>
    public bool IsInCharge => Role is RoomRole.Owner or RoomRole.Admin;

    public bool MayManage(RoomRole other) => Role.MayManage(other);

    public bool May(RoomRights right) => Role == RoomRole.Owner || Role == RoomRole.Admin && room.AdminRights.HasFlag(right);

    /// <summary>Who runs the room has asked him to become a member, so that he need not pay.</summary>
    public bool IsInvited { get; set; }

    /// <summary>Who runs the room has asked him to sit down there; −1 for any seat, null when nobody has.</summary>
    public int? CalledTo { get; set; }

    public int Seat
    {
        get;
        private set
        {
            field = value;
            if (IsSeated)
                LastSeat = value;
            SeatChanged?.Invoke(this);
        }
    } = NoSeat;

    public bool IsSeated => Seat != NoSeat;

    /// <summary>Where he sits, or sat until he stood up.</summary>
    public int LastSeat { get; private set; } = NoSeat;

    /// <summary>He sits elsewhere or stands, his microphone was switched off or on by an admin, or he has got something.</summary>
    public Action<RoomGuest>? SeatChanged { get; set; }

    /// <summary>He only sees the room in the feed: nobody sees him, and he can do nothing.</summary>
    public bool LooksIn { get; set; }

    /// <summary>He is looking at something else than the game.</summary>
    public bool IsAway { get; set; }

    /// <summary>He has said or given something since he came.</summary>
    bool hasActed;

    /// <summary>An admin has told him to be quiet.</summary>
    public bool IsSilenced { get; set; }

    /// <summary>He may be drawn at truth or dare.</summary>
    public bool TakesDares { get; set; }

    /// <summary>He has switched his microphone off.</summary>
    public bool IsMute { get; set; }

    /// <summary>An admin has switched it off, until he leaves his seat.</summary>
    public bool IsMuted
    {
        get;
        set
        {
            field = value;
            SeatChanged?.Invoke(this);
        }
    }

    /// <summary>What the gifts are worth that he has got here.</summary>
    public int GiftScore
    {
        get;
        set
        {
            field = value;
            SeatChanged?.Invoke(this);
        }
    }

    /// <summary>When he came, and when each of his free gifts grew last.</summary>
    public TimeSpan Came { get; init; }

    public Dictionary<int, TimeSpan> Grown { get; } = [];

    /// <summary>The gifts that he has just given one after the other.</summary>
    public GiftHeat.Round? Heat { get; set; }

    /// <summary>His level in the club of the room; 0 for visitors.</summary>
    public int ClubLevel => Role == RoomRole.Visitor ? 0 : EarnedLevel;

    /// <summary>It is his again when he leaves the club and comes back.</summary>
    public int EarnedLevel { get; set; } = 1;

    /// <summary>The owner's word for him, by its number; 0 for none.</summary>
    public int Label { get; set; }

    public bool IsNew => person.Level <= NewUntilLevel;

    public bool HasCameraOn { get; set; }

    /// <summary>Tells the room what he has done.</summary>
    public void Tell(object notice) => room.Tell(notice, by: this);

    /// <summary>Sends a notice to him alone.</summary>
    public void Hear(object notice) => Connection?.Send(RoomCommands.Table.CommandOf(notice.GetType()), notice, room.Id);

    public void SitDown(int seat)
    {
        Seat = seat;
        Tell(new NoticeUserMicUp { micUser = AsSeated() });
    }

    public void ChangeSeat(int seat)
    {
        var former = Seat;
        Seat = seat;
        Tell(new NoticeChangeMicOrder { oldMicOrder = former, newMicOrder = seat, User = AsTiny() });
    }

    /// <summary>Without a seat he already stands.</summary>
    /// <param name="exceptFor">Whoever made him stand up, and knows it from his answer.</param>
    public void StandUp(RoomGuest? exceptFor = null)
    {
        if (!IsSeated)
            return;
        var notice = new NoticeUserMicDown { micOrder = Seat, User = AsTiny() };
        LeaveSeatQuietly();
        foreach (var other in room.Everybody)
            if (other != this && other != exceptFor)
                other.Hear(notice);
    }

    /// <summary>When the others learn it from another notice.</summary>
    public void LeaveSeatQuietly() => (Seat, IsMute, IsMuted, HasCameraOn) = (NoSeat, false, false, false);

    /// <summary>When the others learn it from another notice.</summary>
    public void TakeSeatQuietly(int seat) => Seat = seat;

    public void Say(string text, params IReadOnlyCollection<RoomGuest> named) => Say(text, named.Select(static other => other.AsTiny()));

    public void Say(string text, IEnumerable<UserTinyModel> named)
    {
        Tell(new NotifySayText { Text = text, User = AsTiny(), atUsers = [.. named] });
        Introduce();
    }

    /// <summary>Somebody new can be greeted once he says or gives something.</summary>
    public void Introduce()
    {
        if (hasActed)
            return;
        hasActed = true;
        if (IsNew && !IsInCharge)
            Tell(new NotifyUserFirstAction { User = AsTiny() });
    }

    /// <summary>The owner stands first in the lists, then admins, members and visitors, each by their levels.</summary>
    long Priority
    {
        get
        {
            const int AboveAllLevels = 1000;
            var rank = Role == RoomRole.Visitor ? 0 : RoomRole.Member - Role + 1;
            return rank * AboveAllLevels + person.Level;
        }
    }

    public UserModel AsUser()
    {
        var told = Describe<UserModel>();
        told.hasMic = Seat;
        told.Silenced = IsSilenced;
        told.Priority = Priority;
        told.memberLevel = ClubLevel;
        told.deckLabel = Label;
        told.isNewbie = IsNew;
        told.truthDare = TakesDares;
        told.Car = Things.Car;
        told.Badge = Things.Badge;
        told.micWave = Things.Ripple;
        told.isWeeklyStar = Things.Entrance is (StarsOfTheWeek.Crown, _) or (_, StarsOfTheWeek.Crown);
        return told;
    }

    public UserMicModel AsSeated()
    {
        var told = Describe<UserMicModel>();
        told.micOrder = Seat;
        told.micVideo = HasCameraOn;
        told.Backend = IsAway;
        told.Mute = IsMute;
        told.micForbidden = IsMuted;
        told.Silenced = IsSilenced;
        told.Region = person.Country;
        told.giftScore = GiftScore;
        told.micWave = Things.Ripple;
        return told;
    }

    public UserTinyModel AsTiny()
    {
        var told = Describe<UserTinyModel>();
        (told.Region, told.memberLevel, told.Badge) = (person.Country, ClubLevel, Things.Badge);
        return told;
    }

    /// <summary>What all messages tell of him.</summary>
    T Describe<T>() where T : IRoomPerson, new() => new()
    {
        Userid = person.Id,
        Useridx = person.Id,
        Name = person.Name,
        Sex = person.Sex,
        Level = person.Level,
        headPhoto = person.FaceUrl,
        headStyle = person.Look.Frame,
        Skin = Skin,
        nobleLevel = person.VipLevel,
        royalLevel = person.RoyalLevel,
        userRole = (int)Role,
        charmNickEffect = Things.Entrance.Charm,
        spenderNickEffect = Things.Entrance.Giver,
        Medals = [.. Things.Medals],
    };
}
