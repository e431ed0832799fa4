/*
 * Reuses objects: Get takes one from the stack and makes a new one only when it is empty, and
 * Release puts it back. ListPool holds such a pool for its T and clears each list on release, so
 * the next user gets it empty.
 */
namespace EmojiText;

/// <summary>Objects that are used again and again. Each is released once.</summary>
public sealed class ObjectPool<T>(Action<T>? m_ActionOnGet = null, Action<T>? m_ActionOnRelease = null) where T : new()
{
    readonly Stack<T> m_Stack = [];

    public int countAll { get; private set; }

    /// <summary>
    /// After three Gets on a new pool and one Release, 3 made less 1 waiting gives 2.
    /// </summary>
    public int countActive => countAll - countInactive;

    public int countInactive => m_Stack.Count;

    public T Get()
    {
        if (!m_Stack.TryPop(out var element))
        {
            element = new T();
            countAll++;
        }
        m_ActionOnGet?.Invoke(element);
        return element;
    }

    public void Release(T element)
    {
        m_ActionOnRelease?.Invoke(element);
        m_Stack.Push(element);
    }
}

/// <summary>Lists for a short use.</summary>
public static class ListPool<T>
{
    static readonly Vorna.Engine.AppStatic<ObjectPool<List<T>>> s_ListPool = new(() => new ObjectPool<List<T>>(null, list => list.Clear()));

    public static List<T> Get() => s_ListPool.Value.Get();

    public static void Release(List<T> toRelease) => s_ListPool.Value.Release(toRelease);
}
