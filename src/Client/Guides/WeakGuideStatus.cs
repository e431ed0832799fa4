namespace Vorna;

/// <summary>How far a hint at a control has come. What is finished never comes back.</summary>
public enum WeakGuideStatus
{
    INVALID = 0,
    VALID = 1,
    FINISH = 2,
}
