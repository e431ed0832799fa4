using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Everybody in a room hears its voices; those on the seats speak.</summary>
sealed class RoomVoices(VoiceRelay relay)
{
    static string ChannelOf(Room room) => $"room {room.Id}";

    public string KeyFor(RoomGuest guest) =>
        relay.KeyFor(guest.Person.Id, ChannelOf(guest.Room), () => guest is { IsSeated: true, IsMuted: false, IsSilenced: false });

    [RoomCommand(Pck.RoomRenewChannelToken, WhileLookingIn = true)]
    RenewChannelKeyRes Renew(RoomGuest guest, RenewChannelKeyReq request) => new() { channelKey = KeyFor(guest) };

    [Hears]
    void Leave(LostRoom lost) => relay.Leave(lost.Guest.Person.Id, ChannelOf(lost.Guest.Room));
}
