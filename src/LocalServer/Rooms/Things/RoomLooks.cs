using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Whoever puts something on while he is in a room, or changes his name or his face, is seen so by everybody there.</summary>
sealed class RoomLooks(Rooms rooms, Accounts accounts, Profiles profiles, RoomWardrobe things)
{
    [RoomCommand(Pck.ROOMModifyUserSkin)]
    Code ShowNewLook(RoomGuest guest, ModifyRoomUserSkinReq request)
    {
        guest.Things = things.Of(guest.Person.Id);
        Show(guest);
        return Code.Succ;
    }

    [Hears]
    void Show(ChangedProfile change)
    {
        if (rooms.GuestOf(change.Player) is { } guest)
            Show(guest);
    }

    void Show(RoomGuest guest)
    {
        guest.Dress(profiles.AtTable(accounts.Find(guest.Person.Id)!));
        guest.Tell(new NotifyModifyRoomUserSkin { userId = guest.Person.Id, Skin = guest.Skin, User = guest.AsTiny() });
    }
}
