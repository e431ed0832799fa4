namespace Vorna;

/// <summary>Something that the main screen offers an entrance to while it runs.</summary>
public interface ICollectEntrance
{
    int GetPriority();
    bool CheckIsActive();
    int GetSecondPriority();
}
