using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>The stopwatch and the countdown of a room. Whoever runs it brings them out, and everybody sees them run.</summary>
sealed class RoomTimers(ServerClock clock)
{
    const Code AlreadyOpen = (Code)1106, NotRunning = (Code)1108;

    /// <summary>In milliseconds.</summary>
    const int LongestCountdown = 60 * 60 * 1000;

    readonly Dictionary<Room, List<TimerModel>> watches = [];

    List<TimerModel> Of(Room room) => watches.TryGetValue(room, out var found) ? found : watches[room] = [];

    TimerModel? Find(Room room, string? uuid) => Of(room).Find(watch => watch.Uuid == uuid);

    /// <summary>Whoever comes later sees them too, and whoever comes back no more those that have been put away meanwhile.</summary>
    [Hears]
    void Show(SeesRoom happening)
    {
        foreach (var kind in Enum.GetValues<TimerType>())
            happening.Guest.Hear(new NotifyShowTimer { M = Of(happening.Guest.Room).Find(watch => watch.T == kind) ?? new TimerModel { T = kind, State = TimerState.TimerDestroy } });
    }

    /// <summary>One of each kind.</summary>
    [RoomCommand(Pck.RoomTimerUse)]
    Code BringOut(RoomGuest guest, UseTimerReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (!Enum.IsDefined(request.T))
            return Code.ParamErrorFail;
        if (Of(guest.Room).Find(watch => watch.T == request.T) is { } open)
        {
            if (guest.Room.Find(open.Owner.Userid) is { IsInCharge: true })
                return AlreadyOpen;
            // Nobody else has its buttons, and of his only the one that puts it away still works.
            Of(guest.Room).Remove(open);
            open.State = TimerState.TimerDestroy;
        }
        var watch = new TimerModel { Uuid = $"{Guid.NewGuid():N}", Owner = guest.AsTiny(), T = request.T };
        Of(guest.Room).Add(watch);
        guest.Tell(new NotifyShowTimer { M = watch });
        return Code.Succ;
    }

    [RoomCommand(Pck.RoomTimerStart)]
    Code Start(RoomGuest guest, StartTimerReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (Find(guest.Room, request.Uuid) is not { State: TimerState.TimerInit } watch)
            return NotRunning;
        var isCountdown = watch.T == TimerType.TimerCountdown;
        if (isCountdown && request.Duration is (< 1 or > LongestCountdown))
            return Code.ParamErrorFail;
        (watch.State, watch.beginAt, watch.Duration) = (TimerState.TimerRunning, clock.Milliseconds, isCountdown ? request.Duration : 0);
        guest.Tell(new NotifyStartTimer { M = watch });
        if (isCountdown)
            StopInTime(guest.Room, watch);
        return Code.Succ;
    }

    void StopInTime(Room room, TimerModel watch)
    {
        var begin = watch.beginAt;
        clock.After(TimeSpan.FromMilliseconds(begin + watch.Duration - clock.Milliseconds), () =>
        {
            if (watch.State == TimerState.TimerRunning && watch.beginAt == begin)
                Stop(room, watch);
        });
    }

    /// <summary>They have stood still too while the computer slept.</summary>
    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        foreach (var (room, all) in watches)
            foreach (var watch in all.Where(static watch => watch.State == TimerState.TimerRunning))
            {
                watch.beginAt += (long)leapt.By.TotalMilliseconds;
                room.Tell(new NotifyShowTimer { M = watch }, by: null);
                if (watch.T == TimerType.TimerCountdown)
                    StopInTime(room, watch);
            }
    }

    [RoomCommand(Pck.RoomTimerStop)]
    Code Stop(RoomGuest guest, StopTimerReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (Find(guest.Room, request.Uuid) is not { State: TimerState.TimerRunning } watch)
            return NotRunning;
        Stop(guest.Room, watch);
        return Code.Succ;
    }

    void Stop(Room room, TimerModel watch)
    {
        watch.State = TimerState.TimerInit;
        room.Tell(new NotifyStopTimer { Uuid = watch.Uuid, Elapsed = ElapsedOf(watch), Duration = watch.Duration }, by: null);
    }

    int ElapsedOf(TimerModel watch) => (int)Math.Min(int.MaxValue, clock.Milliseconds - watch.beginAt);

    /// <summary>Without a number it is the countdown. Whoever has brought one out can put it away when he no longer runs the room, too.</summary>
    [RoomCommand(Pck.RoomTimerEnd)]
    Code PutAway(RoomGuest guest, EndTimerReq request)
    {
        var watch = Of(guest.Room).Find(watch => string.IsNullOrEmpty(request.Uuid) ? watch.T == TimerType.TimerCountdown : watch.Uuid == request.Uuid);
        if (!guest.IsInCharge && watch?.Owner.Userid != guest.Person.Id)
            return Code.NoRights;
        if (watch == null)
            return Code.Succ;
        var elapsed = watch.State == TimerState.TimerRunning ? ElapsedOf(watch) : 0;
        Of(guest.Room).Remove(watch);
        watch.State = TimerState.TimerDestroy;
        guest.Tell(new NotifyEndTimer { Uuid = watch.Uuid, Elapsed = elapsed, Duration = watch.Duration });
        return Code.Succ;
    }
}
