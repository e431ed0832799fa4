using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Whose camera is on. Pictures aren't passed on: the others see a sign.</summary>
sealed class RoomCameras
{
    [RoomCommand(Pck.RoomMicVideoChange)]
    static Answer<ChangeMicVideoRes> Switch(RoomGuest guest, ChangeMicVideoReq request)
    {
        if (!guest.IsSeated)
            return Code.MicAlreadyoff;
        if (request.Video && !guest.Room.HasCameras)
            return Code.NoRights;
        guest.HasCameraOn = request.Video;
        guest.Tell(StateOf(guest));
        return new ChangeMicVideoRes { Video = guest.HasCameraOn };
    }

    static NoticeChangeMicVideo StateOf(RoomGuest guest) => new() { micOrder = guest.Seat, userId = guest.Person.Id, Video = guest.HasCameraOn };

    /// <summary>The new arrangement of the seats has no pictures, and no button for them. Those who were seen learn it too.</summary>
    public static void SwitchOff(Room room)
    {
        foreach (var guest in room.Seated.Where(guest => guest.HasCameraOn))
        {
            guest.HasCameraOn = false;
            room.Tell(StateOf(guest), by: null);
        }
    }
}
