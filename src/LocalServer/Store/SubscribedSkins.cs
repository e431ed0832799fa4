using GameHall;

namespace Vorna.LocalServer;

/// <summary>Skins that are lent for a month at a time. None are on this server's shelves, so nothing runs out and nothing has to be renewed.</summary>
sealed class SubscribedSkins
{
    [HallCommand(Command.SubscribeSkin)]
    public static void Tell(Connection from, SubscribeSkinRequest request) => from.Send(new SubscribeSkinResponse());

    [HallCommand(Command.UpdateSubscribeSkin)]
    public static void Renew(Connection from, UpdateSubscribeSkinRequest request) => from.Send(new UpdateSubscribeSkinResponse { Result = OperateResult.Success });
}
