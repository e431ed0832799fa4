using GameHall;

namespace Vorna;

public sealed class BingoData
{
    public List<BingoPropConfig> PropConfigs = [];

    /// <summary>The room as the server told it last.</summary>
    public BingoGame.QuickEnterRoomResponse? RoomData;
}
