using Vorna;

namespace MiniGame;

public partial class RankInfo : BasicShowUserModel
{
    protected override string GetDynamicHeaderUrl() => dynamicHeaderUrl;
}
