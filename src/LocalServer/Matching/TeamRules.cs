using GameHallV2;

namespace Vorna.LocalServer;

/// <summary>Teams play by the classic rules here, whatever their game.</summary>
sealed class TeamRules
{
    [HallMessage(MessageTypeV2.NewTeamModeConfigCmd)]
    public static void TellNewRules(Connection from, NewTeamModeConfigRequest request) => from.Send(new NewTeamModeConfigResponse());
}
