namespace Vorna;

/// <summary>The daily gifts.</summary>
public sealed class SignLogic : SingletonTemplate<SignLogic>
{
    public void RequestSignInfos(bool forceUpdate, bool checkFirstToday)
    {
    }
}
