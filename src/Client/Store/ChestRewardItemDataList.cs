namespace Vorna;

public sealed class ChestRewardItemDataList
{
}
