using Vorna.Engine;

namespace Vorna;

/// <summary>The one plain object of its class, created when it is asked for the first time, from whatever thread.</summary>
public abstract class SingletonTemplate<T> where T : SingletonTemplate<T>, new()
{
    static readonly AppStatic<CreatedOnce<T>> instance = new(() => new CreatedOnce<T>(static item => item.Init()));

    public static T Inst => instance.Value.Value;

    protected virtual void Init()
    {
    }

    /// <summary>Does nothing; reaching the instance creates it.</summary>
    public void Dummy()
    {
    }
}
