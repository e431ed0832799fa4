using GameHall;

namespace Vorna.LocalServer;

/// <summary>The friend lists. The client holds every change of a relation back until it has them.</summary>
sealed class Friends
{
    [HallCommand(Command.FriendList)]
    public void TellFriends(Connection from, FriendListRequest request) => from.Send(new FriendListResponse());

    [HallCommand(Command.FriendAddmsgList)]
    public void TellRequests(Connection from, FriendAddListRequest request) => from.Send(new FriendAddListResponse());
}
