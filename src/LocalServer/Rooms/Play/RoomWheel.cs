using Xclient;
using Code = Enums.Code;

namespace Vorna.LocalServer;

/// <summary>A lucky spin in a room: people put their names on the wheel, and whoever has opened it lets it draw one after the other.</summary>
sealed class RoomWheel(RoomGuest opener, TurntablePlayerType who, int mostPlayers, int minutes, ServerClock clock)
{
    /// <summary>So long the wheel turns.</summary>
    static readonly TimeSpan turn = TimeSpan.FromSeconds(LuckySpin.Turn);

    readonly List<RoomGuest> names = [];
    readonly List<TurntableResultsModel> drawn = [];
    readonly long begin = clock.Seconds;
    TimeSpan free;
    bool isOver;

    public string Id { get; } = $"{Guid.NewGuid():N}";
    public Room Room => opener.Room;
    public long Owner => opener.Person.Id;
    public IReadOnlyList<TurntableResultsModel> Drawn => drawn;

    /// <summary>It has ended.</summary>
    public Action? Over { get; set; }

    /// <summary>Something has happened that the server's own players talk about.</summary>
    public Action<RoomGuest, string>? Comment { get; set; }

    long SignUpEnd => begin + LuckySpin.SignUp;

    long End => begin + minutes * 60;

    bool IsSigningUp { get; set; } = true;

    /// <summary>Those who can still be drawn, as they are here now: also whoever has left the room and come back.</summary>
    RoomGuest[] Left => [.. names.Where(name => !drawn.Exists(result => result.User.Userid == name.Person.Id))
        .Select(name => Room.Guests.FirstOrDefault(guest => guest.Person.Id == name.Person.Id)).OfType<RoomGuest>()];

    IEnumerable<TurntableSignUpModel> Names => names.Select(static name => new TurntableSignUpModel { userId = name.Person.Id, userName = name.Person.Name });

    public TurntableModel Describe() => new()
    {
        Uuid = Id,
        roomId = Room.Id,
        ownerId = Owner,
        Owner = opener.AsTiny(),
        playType = who,
        maxPlayers = mostPlayers,
        Duration = minutes,
        signUpNum = names.Count,
        resultNum = drawn.Count,
        startAt = begin,
        signUpEndAt = SignUpEnd,
        endAt = End,
        State = IsSigningUp ? TurntableState.Signup : TurntableState.Start,
        signUpUsers = [.. Names],
    };

    public void Open()
    {
        Room.Tell(new TurntableNoticeCreate { Turntable = Describe() }, by: null);
        clock.After(TimeSpan.FromSeconds(LuckySpin.SignUp), Begin);
        clock.After(TimeSpan.FromMinutes(minutes), () => Finish(TurntableEndType.AutoEnd));
    }

    void Begin()
    {
        if (isOver)
            return;
        IsSigningUp = false;
        if (Left.Length < LuckySpin.FewestNames)
            Finish(TurntableEndType.AutoCancel);
        else
            Room.Tell(new NoticeTurntableStart { turntableUuid = Id, Turntable = Describe(), firstUser = names[0].AsTiny() }, by: null);
    }

    public Code SignUp(RoomGuest guest)
    {
        if (!IsSigningUp)
            return Code.TurntableSignupNotState;
        if (names.Exists(name => name.Person.Id == guest.Person.Id))
            return Code.TurntableSignupRepeat;
        if (who == TurntablePlayerType.Member && guest.Role == RoomRole.Visitor)
            return Code.TurntableSignupInvalidRole;
        if (names.Count >= mostPlayers)
            return Code.TurntableSignupOverlimit;
        names.Add(guest);
        TellNames();
        if (guest.Person.IsComputer)
            Comment?.Invoke(guest, "joins");
        return Code.Succ;
    }

    void TellNames()
    {
        Room.Tell(new NoticeTurntableSignUp { signUpAt = clock.Seconds, Users = [.. Names] }, by: null);
    }

    public (TurntableResultsModel? Result, bool HasMore, Code Refusal) Draw(Random chance)
    {
        if (IsSigningUp)
            return (null, false, Code.TurntableLotteryNotState);
        if (clock.Elapsed < free)
            return (null, true, Code.TurntableLotteryRepeat);
        var left = Left;
        if (left.Length == 0)
            return (null, false, Code.TurntableLotteryDone);
        free = clock.Elapsed + turn;
        var lucky = left[chance.Next(left.Length)];
        var result = new TurntableResultsModel { serialNum = drawn.Count + 1, resultAt = clock.Seconds, User = lucky.AsTiny() };
        drawn.Add(result);
        Room.Tell(new NoticeTurntableLottery { turntableUuid = Id, serialNum = result.serialNum, User = result.User, More = left.Length > 1, lotteryAt = result.resultAt, ownerId = Owner }, by: null);
        clock.After(turn, () =>
        {
            Comment?.Invoke(lucky, "drawn");
            if (left.Length > 1 && Array.Find(left, name => name != lucky && name.Person.IsComputer) is { } other)
                Comment?.Invoke(other, "escaped");
        });
        return (result, left.Length > 1, Code.Succ);
    }

    public void Finish(TurntableEndType how)
    {
        if (isOver)
            return;
        isOver = true;
        Room.Tell(new NoticeTurntableEnd
        {
            turntableUuid = Id,
            endType = how,
            resultNum = drawn.Count,
            endAt = clock.Seconds,
            ownerId = Owner,
            signUpUsers = [.. Names],
            resultUsers = [.. drawn],
        }, by: null);
        Over?.Invoke();
    }

    /// <summary>The computer has slept, and the clients, who know when it ends, have put it away.</summary>
    public void FinishIfLate()
    {
        if (clock.Seconds >= End)
            Finish(IsSigningUp ? TurntableEndType.AutoCancel : TurntableEndType.AutoEnd);
    }

    /// <summary>Before the first draw it is called off, later it has simply ended.</summary>
    public void FinishByHand() => Finish(IsSigningUp ? TurntableEndType.ManualCancel : TurntableEndType.ManualEnd);
}
