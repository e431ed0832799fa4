using Microsoft.Extensions.Logging;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>The seats of a room: who sits there can speak.</summary>
sealed class RoomSeats(Database database, Happenings happenings, RoomBook book, RoomKinds kinds, ILogger<RoomSeats> log)
{
    /// <summary>Only castles can close themselves to everybody.</summary>
    const int LocksOfOthers = 4;

    const Code NeedsCastle = (Code)1113;

    [RoomCommand(Pck.RoomMicUp)]
    Answer<MicUpRes> SitDown(RoomGuest guest, MicUpReq request)
    {
        if (guest.IsSeated)
            return Code.MicHased;
        if (WhyNot(guest, request.micOrder) is { } reason)
            return reason;
        // The clients open a seat on which somebody sits down.
        if (guest.Room.LockedSeats.Remove(request.micOrder))
            book.Keep(guest.Room);
        guest.CalledTo = null;
        guest.SitDown(request.micOrder);
        database.Afterwards(() => happenings.Tell(new SatDownInRoom(guest)));
        return new MicUpRes { micOrder = guest.Seat };
    }

    [RoomCommand(Pck.RoomMicDown)]
    static Code StandUp(RoomGuest guest, MicDownReq request)
    {
        if (!guest.IsSeated)
            return Code.MicAlreadyoff;
        guest.StandUp();
        return Code.Succ;
    }

    [RoomCommand(Pck.RoomMicChangePos)]
    Answer<ChangeMicOrderRes> ChangeSeat(RoomGuest guest, ChangeMicOrderReq request)
    {
        if (!guest.IsSeated)
            return Code.MicAlreadyoff;
        if (WhyNot(guest, request.micOrder) is { } reason)
            return reason;
        var former = guest.Seat;
        if (guest.Room.LockedSeats.Remove(request.micOrder))
            book.Keep(guest.Room);
        guest.ChangeSeat(request.micOrder);
        return new ChangeMicOrderRes { oldOrder = former, newOrder = guest.Seat };
    }

    /// <summary>Null when he may sit there. Whoever was called to a seat may take it, whatever holds for others, and a lock holds back nobody who could call others there.</summary>
    static Code? WhyNot(RoomGuest guest, int seat) =>
        seat < 0 || seat >= guest.Room.SeatCount ? Code.MicInvalidOrder
        : guest.Room.LockedSeats.Contains(seat) && guest.CalledTo != seat && !guest.IsInCharge ? Code.MicLocked
        : !guest.Room.IsFree(seat) ? Code.MicHolded
        : !guest.Room.IsForAll && guest.Role == RoomRole.Visitor && guest.CalledTo == null ? Code.MicOnlyMember
        : guest.IsSilenced ? Code.Silenced : null;

    [RoomCommand(Pck.RoomMicMute)]
    static Answer<MicMuteRes> Mute(RoomGuest guest, MicMuteReq request)
    {
        guest.IsMute = request.Mute;
        guest.Tell(new NotifyMicMute { UserId = guest.Person.Id, Mute = guest.IsMute });
        return new MicMuteRes { Mute = guest.IsMute };
    }

    /// <summary>A client showed the seats otherwise than they are: news has been lost on the way.</summary>
    [RoomCommand(Pck.ROOMREPORTExceptMic)]
    Code TakeReport(RoomGuest guest, ReportExceptMicReq request)
    {
        log.LogWarning("Room {Room}: player {Player} had {Count} seats wrong", guest.Room.Id, guest.Person.Id, request.Mics.Count);
        return Code.Succ;
    }

    // Locked seats

    [RoomCommand(Pck.RoomMicLock)]
    Answer<MicLockRes> Lock(RoomGuest guest, MicLockReq request)
    {
        if (!guest.May(RoomRights.Seats))
            return Code.NoRights;
        if (request.micOrder < 0 || request.micOrder >= guest.Room.SeatCount)
            return Code.MicInvalidOrder;
        if (guest.Room.LockedSeats.Contains(request.micOrder))
            return Code.MicAlreadyLocked;
        if (guest.Room.LockedSeats.Count(seat => seat < guest.Room.SeatCount) >= LocksOfOthers && !kinds.IsCastle(guest.Room))
            return NeedsCastle;
        guest.Room.LockedSeats.Add(request.micOrder);
        foreach (var called in guest.Room.Guests.Where(other => other.CalledTo == request.micOrder))
            called.CalledTo = null;
        book.Keep(guest.Room);
        guest.Tell(new NoticeMicLocked { micOrder = request.micOrder, User = guest.AsTiny() });
        return new MicLockRes { micOrder = request.micOrder };
    }

    [RoomCommand(Pck.RoomMicUnlock)]
    Answer<MicUnLockRes> Unlock(RoomGuest guest, MicUnLockReq request)
    {
        if (!guest.May(RoomRights.Seats))
            return Code.NoRights;
        guest.Room.LockedSeats.Remove(request.micOrder);
        book.Keep(guest.Room);
        guest.Tell(new NoticeMicUnLocked { micOrder = request.micOrder, User = guest.AsTiny() });
        return new MicUnLockRes { micOrder = request.micOrder };
    }

    /// <summary>Sits down on a locked seat, which is open from then on.</summary>
    [RoomCommand(Pck.RoomMicUnlockUp)]
    Answer<MicUnlockAndUpRes> UnlockAndSitDown(RoomGuest guest, MicUnlockAndUpReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (guest.IsSeated)
            return Code.MicHased;
        if (WhyNot(guest, request.micOrder) is { } reason)
            return reason;
        guest.Room.LockedSeats.Remove(request.micOrder);
        book.Keep(guest.Room);
        guest.TakeSeatQuietly(request.micOrder);
        guest.Tell(new NotifyMicUnlockAndUp { micUser = guest.AsSeated() });
        database.Afterwards(() => happenings.Tell(new SatDownInRoom(guest)));
        return new MicUnlockAndUpRes { micOrder = request.micOrder };
    }
}

/// <summary>A player has taken a seat.</summary>
sealed record SatDownInRoom(RoomGuest Guest);
