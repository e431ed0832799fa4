namespace Vorna;

/// <summary>The daily gifts.</summary>
public sealed class SignLogic : SingletonLogic<SignLogic, SignData>
{
    public void RequestSignInfos(bool forceUpdate, bool checkFirstToday)
    {
    }
}
