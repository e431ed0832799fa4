using VornaSwagger;

namespace Vorna;

public sealed class StoreLogic : SingletonTemplate<StoreLogic>
{
    /// <summary>The player's royal level; nothing before it arrived.</summary>
    public AccountNobleModel? RoyalInfo { get; set; }
}
