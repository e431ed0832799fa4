using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>The seats of a room: who sits there can speak.</summary>
sealed class RoomSeats
{
    [RoomCommand(Pck.RoomMicUp)]
    static Answer<MicUpRes> SitDown(RoomGuest guest, MicUpReq request)
    {
        if (guest.IsSeated)
            return Code.MicHased;
        if (!guest.Room.IsFree(request.micOrder))
            return request.micOrder is >= 0 and < Room.Seats ? Code.MicHolded : Code.MicInvalidOrder;
        guest.Seat = request.micOrder;
        guest.TellOthers(new NoticeUserMicUp { micUser = guest.AsSeated() });
        return new MicUpRes { micOrder = guest.Seat };
    }

    [RoomCommand(Pck.RoomMicDown)]
    static Code StandUp(RoomGuest guest, MicDownReq request)
    {
        if (!guest.IsSeated)
            return Code.MicAlreadyoff;
        guest.TellOthers(new NoticeUserMicDown { micOrder = guest.Seat, User = guest.AsTiny() });
        guest.StandUp();
        return Code.Succ;
    }

    [RoomCommand(Pck.RoomMicChangePos)]
    static Answer<ChangeMicOrderRes> ChangeSeat(RoomGuest guest, ChangeMicOrderReq request)
    {
        if (!guest.IsSeated)
            return Code.MicAlreadyoff;
        if (!guest.Room.IsFree(request.micOrder))
            return Code.MicHolded;
        var former = guest.Seat;
        guest.Seat = request.micOrder;
        guest.TellOthers(new NoticeChangeMicOrder { oldMicOrder = former, newMicOrder = guest.Seat, User = guest.AsTiny() });
        return new ChangeMicOrderRes { oldOrder = former, newOrder = guest.Seat };
    }
}
