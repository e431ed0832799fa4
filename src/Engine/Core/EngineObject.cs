namespace Vorna.Engine;

/// <summary>A node or a component. Once destroyed it counts as missing everywhere: ask with <see cref="EngineObjectExtensions.Alive"/>.</summary>
public abstract class EngineObject
{
    static int lastId;

    public int Id { get; } = Interlocked.Increment(ref lastId);

    public bool IsDestroyed { get; internal set; }
}

public static class EngineObjectExtensions
{
    /// <summary>The object itself, or null when it is missing or destroyed.</summary>
    public static T? Alive<T>(this T? item) where T : EngineObject => item is { IsDestroyed: false } ? item : null;
}
