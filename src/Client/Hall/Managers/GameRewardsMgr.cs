using Vorna;

namespace Game;

/// <summary>The pictures of rewards.</summary>
public sealed class GameRewardsMgr : SingletonTemplate<GameRewardsMgr>
{
    public new void Init()
    {
    }

    public void Uninit()
    {
    }
}
