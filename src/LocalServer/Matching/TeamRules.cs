using GameHallV2;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>In every kind of game partners let each other by; the client explains it once.</summary>
sealed class TeamRules
{
    [HallMessage(MessageTypeV2.NewTeamModeConfigCmd)]
    public static void TellNewRules(Connection from, NewTeamModeConfigRequest request)
    {
        var answer = new NewTeamModeConfigResponse();
        answer.Configs.AddRange(GameRules.Rooms.Select(static type => new NewTeamValveConfig { gameType = (int)type, Value = true }));
        from.Send(answer);
    }
}
