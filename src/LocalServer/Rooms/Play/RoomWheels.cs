using Xclient;
using static Vorna.LocalServer.GuestTalk;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>The lucky spin in chat rooms: one wheel in a room at a time. The server's own players put their names on it too.</summary>
sealed class RoomWheels(GameTalk talk, ServerClock clock)
{
    /// <summary>Of ten of the server's own players so many join.</summary>
    const int Keen = 8;

    readonly FairChance chance = new();
    readonly Dictionary<Room, RoomWheel> wheels = [];

    /// <summary>Whom the last wheel of a room has drawn.</summary>
    readonly Dictionary<Room, RoomWheel> last = [];

    public bool IsOnIn(Room room) => wheels.ContainsKey(room);

    RoomWheel? Of(RoomGuest guest) => wheels.GetValueOrDefault(guest.Room);

    /// <summary>Its own opener alone turns it and ends it.</summary>
    (RoomWheel? Wheel, Code Refusal) OwnedBy(RoomGuest guest, string? id) =>
        Of(guest) is not { } wheel || wheel.Id != id ? (null, Code.TurntableNotExists) : wheel.Owner != guest.Person.Id ? (null, Code.TurntableNotOwner) : (wheel, Code.Succ);

    [RoomCommand(Pck.RoomTurntableView)]
    TurntableViewRes Tell(RoomGuest guest, TurntableViewReq request) => new() { Turntable = Of(guest)?.Describe() };

    [RoomCommand(Pck.RoomTurntableCreate)]
    Answer<TurntableCreateRes> Open(RoomGuest guest, TurntableCreateReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (!Enum.IsDefined(request.playType) || request.maxPlayers is < LuckySpin.FewestNames or > LuckySpin.MostNames || request.Duration is < LuckySpin.ShortestTime or > LuckySpin.LongestTime)
            return Code.ParamErrorFail;
        if (Of(guest) != null)
            return Code.TurntableExists;
        if (!guest.Manners.Calls.Take(clock.Elapsed))
            return Code.ServerBusy;
        var room = guest.Room;
        var wheel = wheels[room] = last[room] = new RoomWheel(guest, request.playType, request.maxPlayers, request.Duration, clock);
        (wheel.Over, wheel.Comment) = (() => wheels.Remove(room), (speaker, moment) => talk.Say(speaker, "spin", moment));
        wheel.Open();
        foreach (var other in room.Guests.Where(static other => other.Person.IsComputer && Random.Shared.Next(10) < Keen))
            clock.After(Seconds(3, 25), () =>
            {
                if (room.Guests.Contains(other))
                    wheel.SignUp(other);
            });
        return new TurntableCreateRes { Turntable = wheel.Describe() };
    }

    [RoomCommand(Pck.RoomTurntableSignUp)]
    Code SignUp(RoomGuest guest, TurntableSignUpReq request) =>
        Of(guest) is { } wheel && wheel.Id == request.turntableUuid ? wheel.SignUp(guest) : Code.TurntableNotExists;

    [RoomCommand(Pck.RoomTurntableLottery)]
    Answer<TurntableLotteryRes> Draw(RoomGuest guest, TurntableLotteryReq request)
    {
        var (wheel, refusal) = OwnedBy(guest, request.turntableUuid);
        if (wheel == null)
            return refusal;
        var (result, hasMore, code) = wheel.Draw(chance);
        return result == null ? code : new TurntableLotteryRes { serialNum = result.serialNum, User = result.User, More = hasMore };
    }

    [RoomCommand(Pck.RoomTurntableEnd)]
    Code Finish(RoomGuest guest, TurntableEndReq request)
    {
        var (wheel, refusal) = OwnedBy(guest, request.turntableUuid);
        wheel?.FinishByHand();
        return refusal;
    }

    [RoomCommand(Pck.RoomTurntableResults)]
    TurntableResultsRes TellDrawn(RoomGuest guest, TurntableResultsReq request)
    {
        var answer = new TurntableResultsRes();
        if (last.GetValueOrDefault(guest.Room) is not { } wheel)
            return answer;
        (answer.turntableUuid, answer.resultNum) = (wheel.Id, wheel.Drawn.Count);
        answer.Users.AddRange(wheel.Drawn.Reverse());
        return answer;
    }

    /// <summary>Nobody else can turn it, nor open another one beside it.</summary>
    [Hears]
    void Leave(LeftRoom happening)
    {
        if (Of(happening.Guest) is { } wheel && wheel.Owner == happening.Guest.Person.Id)
            wheel.FinishByHand();
    }

    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        foreach (var wheel in wheels.Values.ToArray())
            wheel.FinishIfLate();
    }

    [PageFacts("wheelRule.html")]
    static object Facts() => new { signUp = LuckySpin.SignUp, least = LuckySpin.FewestNames };
}
