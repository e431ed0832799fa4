using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>How owner and admins keep a room in order.</summary>
sealed class RoomOrder(Rooms rooms, RoomBook book, ServerClock clock, RoomProgress progress, Happenings happenings, ForbiddenWords forbidden)
{
    const int LevelForMembersOnly = 4;

    /// <summary>So long newcomers are not called again.</summary>
    static readonly TimeSpan InvitationPause = TimeSpan.FromMinutes(1);

    [RoomCommand(Pck.RoomMicInvite)]
    Answer<InviteMicRes> CallToSeat(RoomGuest guest, InviteMicReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (guest.Room.Find(request.Invitee) is not { } invited)
            return Code.UserNotInroom;
        if (invited.IsSeated)
            return Code.MicInviteeHased;
        if (request.micOrder < 0 && !guest.Room.OpenSeats.Any())
            return Code.MicOver;
        if (invited.Blocked.Contains(guest.Person.Id))
            return Code.PchatNotAllow;
        if (!guest.Manners.Calls.Take(clock.Elapsed))
            return Code.ServerBusy;
        invited.CalledTo = request.micOrder;
        invited.Hear(new NoticeInviteMicUp { User = guest.AsTiny(), micOrder = request.micOrder });
        if (invited.IsNew)
            guest.Tell(new NoticeInviteNewbieMicUp { User = invited.AsTiny(), expiredAt = (clock.Now + InvitationPause).ToUnixTimeSeconds() });
        happenings.Tell(new CalledToSeat(invited, request.micOrder));
        return new InviteMicRes { Invitee = request.Invitee };
    }

    [RoomCommand(Pck.RoomMicKick)]
    static Answer<KickMicRes> TakeFromSeat(RoomGuest guest, KickMicReq request)
    {
        if (guest.Room.Find(request.Userid) is not { IsSeated: true } other)
            return Code.MicAlreadyoff;
        if (!guest.MayManage(other.Role))
            return Code.NoRights;
        var seat = other.Seat;
        other.Hear(new NoticeKickMic { Reason = KickDownReason.KickOpt, User = guest.AsTiny() });
        other.StandUp(exceptFor: guest);
        return new KickMicRes { Userid = request.Userid, micOrder = seat };
    }

    [RoomCommand(Pck.RoomMicFofbidden)]
    static Answer<UserMicForbiddenRes> SwitchOff(RoomGuest guest, UserMicForbiddenReq request)
    {
        if (guest.Room.Find(request.userId) is not { IsSeated: true } other)
            return Code.MicAlreadyoff;
        if (!guest.MayManage(other.Role))
            return Code.NoRights;
        other.IsMuted = request.Enable;
        guest.Tell(new NotifyUserMicForbidden { userId = request.userId, micOrder = other.Seat, Enable = request.Enable });
        return new UserMicForbiddenRes { userId = request.userId, micOrder = other.Seat, Enable = request.Enable };
    }

    /// <summary>Moves somebody to another seat, whom admins can move as long as he isn't the owner; whoever sits there gets his. The clients redraw all seats, since two single moves would mix them up.</summary>
    [RoomCommand(Pck.ROOMMICSwap)]
    static Code Swap(RoomGuest guest, SwapMicOrderReq request)
    {
        var (from, to) = (request.fromSeat?.micOrder ?? -1, request.toSeat?.micOrder ?? -1);
        var room = guest.Room;
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (room.SeatedAt(from) is not { } moved || to < 0 || to >= room.SeatCount || room.IsOnStage(from) || room.IsOnStage(to))
            return Code.MicInvalidOrder;
        if (room.LockedSeats.Contains(to))
            return Code.MicLocked;
        var other = room.SeatedAt(to);
        if (!IsAllowed(moved) || other != null && !IsAllowed(other))
            return Code.NoRights;
        other?.TakeSeatQuietly(from);
        moved.TakeSeatQuietly(to);
        guest.Tell(SeatsOf(room));
        guest.Tell(new NotifySwapMicOrder { fromOrder = from, toOrder = to, User = guest.AsTiny(), Target = moved.AsTiny() });
        return Code.Succ;

        bool IsAllowed(RoomGuest seated) => guest.Role == RoomRole.Owner || seated.Role != RoomRole.Owner;
    }

    static NotifyMicStat SeatsOf(Room room) =>
        new() { roomId = room.Id, micLockedLists = [.. room.LockedSeats], Mute = true, micLists = [.. room.Seated.Select(seated => seated.AsSeated())] };

    [RoomCommand(Pck.RoomMemberInvite)]
    Code InviteMember(RoomGuest guest, RoomMemberInviteReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (guest.Room.Find(request.userId) is not { } invited)
            return Code.UserNotInroom;
        if (invited.Blocked.Contains(guest.Person.Id))
            return Code.PchatNotAllow;
        if (!guest.Manners.Calls.Take(clock.Elapsed))
            return Code.ServerBusy;
        invited.IsInvited = true;
        invited.Hear(new NotifyRoomMemberInvite { User = guest.AsTiny() });
        happenings.Tell(new AskedToBelong(invited));
        return Code.Succ;
    }

    [RoomCommand(Pck.RoomSilence)]
    Answer<RoomUserSilenceRes> Silence(RoomGuest guest, RoomUserSilenceReq request)
    {
        if (guest.Room.Find(request.userId) is not { } other)
            return Code.UserNotInroom;
        if (!guest.MayManage(other.Role))
            return Code.NoRights;
        other.IsSilenced = request.Enable;
        book.Silence(other.Person.Id, guest.Room, request.Enable);
        guest.Tell(new NotifyRoomUserSilence { opUser = guest.AsTiny(), User = other.AsTiny(), Enable = request.Enable });
        if (request.Enable)
            other.LeaveSeatQuietly();
        happenings.Tell(new SilencedInRoom(other, request.Enable));
        return new RoomUserSilenceRes { userId = request.userId, Enable = request.Enable };
    }

    /// <summary>He can come back after a while, unless he is blocked. His client sends no farewell of its own.</summary>
    [RoomCommand(Pck.RoomKick)]
    Answer<RoomUserKickRes> SendOut(RoomGuest guest, RoomUserKickReq request)
    {
        if (guest.Room.Find(request.userId) is not { } other)
            return Code.UserNotInroom;
        if (!guest.MayManage(other.Role) || request.Ban && !guest.May(RoomRights.Blacklist))
            return Code.NoRights;
        guest.Tell(new NotifyRoomUserKick { opUser = guest.AsTiny(), User = other.AsTiny() });
        book.SendOut(other.Person.Id, guest.Room);
        rooms.SendOut(other, by: guest.Person.Id);
        var isFull = request.Ban && !book.TryBlock(other.Person.Id, guest.Room, by: guest.Person.Id);
        return new RoomUserKickRes { userId = request.userId, Ban = request.Ban, isLimit = isFull };
    }

    [RoomCommand(Pck.RoomMicAllow)]
    Answer<MicAllowAllLiveRes> LetAllSit(RoomGuest guest, MicAllowAllLiveReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (!request.Enable && progress.LevelOf(guest.Room) < LevelForMembersOnly)
            return Code.RoomLevelLimit;
        guest.Room.IsForAll = request.Enable;
        foreach (var called in guest.Room.Guests)
            called.CalledTo = null;
        book.Keep(guest.Room);
        guest.Tell(new NoticeMicAllowAllLive { Allow = request.Enable });
        return new MicAllowAllLiveRes { Allow = request.Enable };
    }

    [RoomCommand(Pck.RoomRoomNotice)]
    Answer<ChangeRoomNoticeRes> ChangeNotice(RoomGuest guest, ChangeRoomNoticeReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (OwnRooms.NoticeOf(request.Context, forbidden) is not { } notice)
            return Code.ParamErrorFail;
        guest.Room.Notice = notice;
        book.Keep(guest.Room);
        guest.Tell(new NotifyRoomNotice { Context = notice });
        return new ChangeRoomNoticeRes { Context = notice };
    }

    /// <summary>Whoever sits where there is no seat any more stands up, and learns why. The house's own guests leave the stage to people.</summary>
    [RoomCommand(Pck.RoomChangeMode)]
    Answer<ChangeRoomModeRes> ChangeLayout(RoomGuest guest, ChangeRoomModeReq request)
    {
        if (!guest.May(RoomRights.Layout))
            return Code.NoRights;
        if ((int)request.Mode is not (Room.Six or Room.Voice or Room.Stage or Room.Watch or Room.Recreation))
            return Code.ChangeModeLimit;
        guest.Room.Layout = (int)request.Mode;
        foreach (var other in guest.Room.Seated.Where(other => other.Seat >= guest.Room.SeatCount || other.Person.IsComputer && guest.Room.IsOnStage(other.Seat)).ToArray())
        {
            other.Hear(new NoticeKickMic { Reason = KickDownReason.RoomModeChanged, User = guest.AsTiny() });
            other.StandUp();
        }
        if (!guest.Room.HasCameras)
            RoomCameras.SwitchOff(guest.Room);
        book.Keep(guest.Room);
        guest.Tell(new NotifyChangeRoomMode { Mode = request.Mode });
        guest.Tell(SeatsOf(guest.Room));
        return new ChangeRoomModeRes { Mode = request.Mode };
    }
}

/// <summary>Somebody who runs the room has told a guest to be quiet, or to speak again.</summary>
sealed record SilencedInRoom(RoomGuest Guest, bool IsSilenced);

/// <summary>Somebody who runs the room has asked a guest to sit down.</summary>
/// <param name="Seat">−1 for any.</param>
sealed record CalledToSeat(RoomGuest Guest, int Seat);

/// <summary>Somebody who runs the room would like to have a guest as a member.</summary>
sealed record AskedToBelong(RoomGuest Guest);
