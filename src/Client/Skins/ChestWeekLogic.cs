namespace Vorna;

/// <summary>The chests of the week.</summary>
public sealed class ChestWeekLogic : SingletonTemplate<ChestWeekLogic>
{
    /// <summary>A reward can be taken.</summary>
    public bool HasChestCanOpen() => false;

    public void ClearData()
    {
    }
}
