using Vorna;

namespace Game;

/// <summary>Matches the newer requests to the hall with their answers.</summary>
public sealed class GameProtoUtilsMgr : SingletonTemplate<GameProtoUtilsMgr>
{
    public new void Init()
    {
    }

    public void Uninit()
    {
    }
}
