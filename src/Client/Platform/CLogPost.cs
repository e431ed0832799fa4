namespace Vorna;

/// <summary>Reports problems to the log server.</summary>
public sealed class CLogPost : SingletonTemplate<CLogPost>
{
    public void PostLog(HttpLogLevel level, string customInfo, LogTag tag, long errorCode = -1)
    {
    }

    public void PostLocalInfo()
    {
    }
}
