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
        guest.Tell(new NoticeChangeMicVideo { micOrder = guest.Seat, userId = guest.Person.Id, Video = guest.HasCameraOn });
        return new ChangeMicVideoRes { Video = guest.HasCameraOn };
    }
}
