using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Whoever puts something on while he is in a room is seen so by everybody there.</summary>
sealed class RoomLooks(Accounts accounts, Profiles profiles, RoomWardrobe things)
{
    [RoomCommand(Pck.ROOMModifyUserSkin)]
    Code ShowNewLook(RoomGuest guest, ModifyRoomUserSkinReq request)
    {
        guest.Dress(profiles.AtTable(accounts.Find(guest.Person.Id)!));
        guest.Things = things.Of(guest.Person.Id);
        guest.Tell(new NotifyModifyRoomUserSkin { userId = guest.Person.Id, Skin = guest.Skin });
        return Code.Succ;
    }
}
