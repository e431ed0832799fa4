using GameHallV2;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>In every kind of game partners let each other by; the client explains it once. The picture is for teams in a race.</summary>
sealed class TeamRules(Races races)
{
    [HallMessage(MessageTypeV2.NewTeamModeConfigCmd)]
    public void TellNewRules(Connection from, NewTeamModeConfigRequest request)
    {
        var sign = races.Sign;
        from.Send(new NewTeamModeConfigResponse
        {
            newTeamBigUrlEN = sign,
            newTeamBigUrlES = sign,
            newTeamInViteUrlEN = sign,
            newTeamInViteUrlES = sign,
            newTeamPrivateInViteUrlEN = sign,
            newTeamPrivateInViteUrlES = sign,
            Configs = [.. GameRules.Rooms.Select(static type => new NewTeamValveConfig { gameType = (int)type, Value = true })],
        });
    }
}
