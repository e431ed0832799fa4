using Common;
using GameHall;
using GameHallV2;

namespace Vorna.LocalServer;

/// <summary>Which parts of the hall are open, and from which level on.</summary>
sealed class HallModules
{
    static readonly AccountAnimationType[] OpenFromTheStart =
        [AccountAnimationType.GlobalRankOpenAnimation, AccountAnimationType.LegendOpenAnimation, AccountAnimationType.ActivityOpenAnimation];

    static readonly FunctionOpenType[] OpenFunctions = [FunctionOpenType.GameQuickPhrases];

    /// <summary>A module that is not named is open; without this message all of them are closed.</summary>
    public static AccountAnimationConfigResponse Open()
    {
        var message = new AccountAnimationConfigResponse();
        message.accountAnimationConfigs.AddRange(
            OpenFromTheStart.Select(module => new AccountAnimationConfig { accountAnimationType = module, needLevel = 1 }));
        return message;
    }

    public static FunctionOpenConfigResponse Functions()
    {
        var message = new FunctionOpenConfigResponse();
        message.functionOpenStatus.AddRange(
            OpenFunctions.Select(function => new FunctionOpenStatus { functionOpenType = function, Open = true }));
        return message;
    }

    /// <summary>The connections whose delays a client reports.</summary>
    public static PingLagConfigResponse MeasuredDelays() => new()
    {
        websocketDelayPostInterval = 15,
        pingLagHostTypes = { PingLagHostType.PingLagHostHall, PingLagHostType.PingLagHostLudo, PingLagHostType.PingLagHostGameGateway },
    };

    [HallMessage(MessageTypeV2.FunctionOpenConfig)]
    public void TellFunctions(Connection from, FunctionOpenConfigRequest request) => from.Send(Functions());
}
