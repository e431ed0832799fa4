using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>The games inside a room, of which these rooms have none yet.</summary>
sealed class RoomGames
{
    [RoomCommand(Pck.RoomHotPlayConfig)]
    static HotPlayConfigRes TellHeat(Connection from, HotPlayConfigReq request) => new();

    [RoomCommand(Pck.RoomTurntableView)]
    static TurntableViewRes TellTurntable(Connection from, TurntableViewReq request) => new();
}
