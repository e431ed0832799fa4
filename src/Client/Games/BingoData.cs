using GameHall;

namespace Vorna;

public sealed class BingoData
{
    public List<BingoPropConfig> PropConfigs = [];
}
