namespace Game.Hall;

/// <summary>Starts the next game by itself after a while.</summary>
public sealed class AutoPlayAgain
{
    public void Init()
    {
    }

    public void UnInit()
    {
    }

    public int GetCountTime() => 0;

    public void CheckAutoPlayAgain()
    {
    }
}
