namespace Vorna;

/// <summary>What the banner of the hall tells of.</summary>
public sealed class TopScrollEntranceData : SingletonTemplate<TopScrollEntranceData>
{
    /// <summary>The player has an unfinished match.</summary>
    public bool HasMatch { get; private set; }

    public void SetHasMatch(bool hasMatch) => HasMatch = hasMatch;
}
