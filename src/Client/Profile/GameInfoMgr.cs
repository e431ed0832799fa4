namespace Game.Hall;

/// <summary>The open page of a player.</summary>
public sealed class GameInfoMgr
{
    public void Init()
    {
    }

    public void Uninit()
    {
    }
}
