using Vorna.Engine;

namespace Vorna;

/// <summary>Plain objects that are used again and again, at most twenty of a kind.</summary>
public static class ObjectPoolManager
{
    static readonly AppStatic<Dictionary<Type, ObjectPool>> pools = new(() => []);

    public static void RegistCreator<T>(Func<T> creater) where T : class, IDisposable => pools.Value.TryAdd(typeof(T), new ObjectPool(creater));

    public static T? New<T>() where T : class, IDisposable => pools.Value.GetValueOrDefault(typeof(T))?.Dequeue<T>();

    /// <summary>Disposes of an object and keeps it for its next use.</summary>
    public static void Recover<T>(T? obj) where T : class, IDisposable
    {
        if (obj == null || !pools.Value.TryGetValue(typeof(T), out var pool))
            return;
        obj.Dispose();
        pool.Enqueue(obj);
    }

    public static void ClearPool<T>() => pools.Value.GetValueOrDefault(typeof(T))?.ClearThisPool();

    public static void ClearPool()
    {
        foreach (var pool in pools.Value.Values)
            pool.ClearThisPool();
    }

    public sealed class ObjectPool(Func<object> Creater)
    {
        public const int MAX_SIZE = 20;

        readonly Queue<object> objQueue = [];

        public int Count => objQueue.Count;

        public bool Contains(object obj) => objQueue.Contains(obj);

        public void Enqueue(object obj)
        {
            if (Count < MAX_SIZE && !Contains(obj))
                objQueue.Enqueue(obj);
        }

        public T? Dequeue<T>() where T : class => (objQueue.TryDequeue(out var obj) ? obj : Creater()) as T;

        public void ClearThisPool() => objQueue.Clear();
    }
}
