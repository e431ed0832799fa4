using Common;

namespace Vorna;

/// <summary>The running board game.</summary>
public sealed class LDGameManager : Singleton<LDGameManager>
{
    /// <summary>How the player watches, if he does not play.</summary>
    public WatchGameType WatchType;
}
