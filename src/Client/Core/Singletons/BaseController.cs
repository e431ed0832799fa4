namespace Vorna;

/// <summary>A singleton that subscribes to its events when it is created.</summary>
public abstract class BaseController<T> : SingletonTemplate<T> where T : BaseController<T>, new()
{
    protected override void Init() => RegisterEvents();

    protected virtual void RegisterEvents()
    {
    }
}
