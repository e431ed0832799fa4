using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Tells whoever would leave something for an invitation whether anybody still waits there.</summary>
sealed class FreshInvitations(PrivateRooms rooms, Teams teams, HostedTables hosted)
{
    const int HostedTable = 4, Team = 5;

    [Post(VornaSwaggerProtocal.InvitationStands)]
    public bool Stands(ApiCall call, InvitationModel invitation) => invitation.isPrivate switch
    {
        Team => teams.Awaits(call.PlayerId, invitation.teamCode),
        HostedTable => hosted.Awaits(call.PlayerId, invitation.gameId, invitation.roomId),
        _ => rooms.Awaits(call.PlayerId, invitation.roomId),
    };
}
