using Microsoft.Extensions.Logging;
using Web;

namespace Vorna.LocalServer;

/// <summary>Writes down what people do in rooms, a line each, for whoever runs the server.</summary>
sealed class RoomActions(ServerClock clock, ILogger<RoomActions> log)
{
    const int Longest = 4000;

    readonly Dictionary<int, Allowance> talkers = [];

    [RoomApi(RoomApiProtocal.up_action)]
    public RespUpAction Write(int player, ReqUpAction request)
    {
        if (!talkers.TryGetValue(player, out var allowance))
            talkers[player] = allowance = new Allowance(atOnce: 30, perSecond: 2);
        if (request.Msg is { Length: > 0 and <= Longest } report && allowance.Take(clock.Elapsed))
            log.LogInformation("In a room, {Player}: {Report}", player, report.ReplaceLineEndings(" "));
        return new();
    }

    [Hears]
    void Forget(WentOffline gone) => talkers.Remove(gone.Player);
}
