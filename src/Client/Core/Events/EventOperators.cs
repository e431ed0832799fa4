namespace Vorna.Lasting;

/// <summary>For whatever lives as long as the program. Windows and widgets hear by <c>Hear</c>, which ends by itself; their project does not import this.</summary>
public static class EventOperators
{
    extension(EventManager.CustomAction told)
    {
        public void operator +=(Action? handler) => told.AddListener(handler);

        public void operator -=(Action? handler) => told.RemoveListener(handler);
    }

    extension<T1>(EventManager.CustomAction<T1> told)
    {
        public void operator +=(Action<T1>? handler) => told.AddListener(handler);

        public void operator -=(Action<T1>? handler) => told.RemoveListener(handler);
    }

    extension<T1, T2>(EventManager.CustomAction<T1, T2> told)
    {
        public void operator +=(Action<T1, T2>? handler) => told.AddListener(handler);

        public void operator -=(Action<T1, T2>? handler) => told.RemoveListener(handler);
    }

    extension<T1, T2, T3>(EventManager.CustomAction<T1, T2, T3> told)
    {
        public void operator +=(Action<T1, T2, T3>? handler) => told.AddListener(handler);

        public void operator -=(Action<T1, T2, T3>? handler) => told.RemoveListener(handler);
    }

    extension<T1, T2, T3, T4>(EventManager.CustomAction<T1, T2, T3, T4> told)
    {
        public void operator +=(Action<T1, T2, T3, T4>? handler) => told.AddListener(handler);

        public void operator -=(Action<T1, T2, T3, T4>? handler) => told.RemoveListener(handler);
    }

    extension<T1, T2, T3, T4, T5>(EventManager.CustomAction<T1, T2, T3, T4, T5> told)
    {
        public void operator +=(Action<T1, T2, T3, T4, T5>? handler) => told.AddListener(handler);

        public void operator -=(Action<T1, T2, T3, T4, T5>? handler) => told.RemoveListener(handler);
    }
}
