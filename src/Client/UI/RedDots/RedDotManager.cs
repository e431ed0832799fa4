namespace Vorna;

/// <summary>The marks that show where something new waits.</summary>
public sealed class RedDotManager : SingletonTemplate<RedDotManager>
{
    public static RedDotManager Instance => Inst;

    public void Initilize()
    {
    }

    public void NotifyAll(RedDotType type, object?[]? objs = null, int count = 0)
    {
    }
}
