using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Everybody in a room hears its voices; those on the seats speak.</summary>
sealed class RoomVoices(VoiceRelay relay, Rooms rooms, RoomBook book)
{
    static readonly TimeSpan Lately = TimeSpan.FromSeconds(12);

    static string ChannelOf(Room room) => $"room {room.Id}";

    public string KeyFor(RoomGuest guest) =>
        relay.KeyFor(guest.Person.Id, ChannelOf(guest.Room), () => guest is { IsSeated: true, IsMuted: false, IsSilenced: false });

    public bool HasMusic(Room room) => relay.HasMusic(ChannelOf(room));

    [RoomCommand(Pck.RoomRenewChannelToken, WhileLookingIn = true)]
    RenewChannelKeyRes Renew(RoomGuest guest, RenewChannelKeyReq request) => new() { channelKey = KeyFor(guest) };

    /// <summary>Who speaks without a seat. Nobody hears him here, but his client behaves as it should not.</summary>
    [RoomCommand(Pck.RoomGhostMicScan)]
    Answer<GhostMicScanRes> FindGhosts(RoomGuest guest, GhostMicScanReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        return new GhostMicScanRes
        {
            Users = [.. relay.RefusedIn(ChannelOf(guest.Room), Lately).Select(id => guest.Room.Find(id)).OfType<RoomGuest>()
                .Where(other => !other.IsSeated && guest.MayManage(other.Role)).Select(other => other.AsUser())],
        };
    }

    [RoomCommand(Pck.RoomGhostKick)]
    Answer<GhostKickRes> SendGhostsOut(RoomGuest guest, GhostKickReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        var answer = new GhostKickRes();
        foreach (var ghost in (request.userIds ?? []).Distinct().Select(id => guest.Room.Find(id)).OfType<RoomGuest>().Where(other => guest.MayManage(other.Role)).ToArray())
        {
            guest.Tell(new NotifyRoomUserKick { opUser = guest.AsTiny(), User = ghost.AsTiny() });
            book.SendOut(ghost.Person.Id, guest.Room);
            rooms.SendOut(ghost, by: guest.Person.Id);
            answer.Kicks.Add(new RoomUserKickRes { Code = (int)Code.Succ, userId = ghost.Person.Id });
        }
        return answer;
    }

    [Hears]
    void Leave(LostRoom lost) => relay.Leave(lost.Guest.Person.Id, ChannelOf(lost.Guest.Room));
}
