/*
 * Events for zero to five arguments, each class holding one multicast delegate. AddListener and
 * RemoveListener replace that delegate with a new one, and Invoke calls the one it finds when it
 * starts. Nothing is caught here, so a handler that throws keeps the later ones from being called,
 * and the exception reaches whoever raised the event.
 */
using Vorna.Engine;

namespace Vorna;

public sealed partial class EventManager
{
    /// <summary>
    /// A typed event. Its handlers are called in the order in which they were added, one added twice is called twice.
    /// Who adds or removes handlers while it is raised changes only the next raise.
    /// </summary>
    public sealed class CustomAction : IEvent<Action>
    {
        /// <summary>
        /// Null while nobody listens, and again once the last handler is removed.
        /// </summary>
        Action? handlers;

        public void AddListener(Action? handler) => handlers += handler;

        /// <summary>
        /// Takes out the last match only: A, B, A without A leaves A, B. A null or unknown handler
        /// changes nothing.
        /// </summary>
        public void RemoveListener(Action? handler) => handlers -= handler;

        /// <summary>
        /// Delegates are immutable, so a change made by a handler gives the field a new list while
        /// this call goes on through the old one.
        /// </summary>
        public void Invoke() => handlers?.Invoke();
    }

    /// <inheritdoc cref="CustomAction"/>
    public sealed class CustomAction<T1> : IEvent<Action<T1>>
    {
        Action<T1>? handlers;

        public void AddListener(Action<T1>? handler) => handlers += handler;

        /// <summary>
        /// A lambda has to be kept in a variable to be removed, since writing the same lambda again
        /// gives a different delegate.
        /// </summary>
        public void RemoveListener(Action<T1>? handler) => handlers -= handler;

        public void Invoke(T1 arg1) => handlers?.Invoke(arg1);
    }

    /// <inheritdoc cref="CustomAction"/>
    public sealed class CustomAction<T1, T2> : IEvent<Action<T1, T2>>
    {
        Action<T1, T2>? handlers;

        /// <summary>
        /// Adding null leaves the list as it is.
        /// </summary>
        public void AddListener(Action<T1, T2>? handler) => handlers += handler;

        public void RemoveListener(Action<T1, T2>? handler) => handlers -= handler;

        public void Invoke(T1 arg1, T2 arg2) => handlers?.Invoke(arg1, arg2);
    }

    /// <inheritdoc cref="CustomAction"/>
    public sealed class CustomAction<T1, T2, T3> : IEvent<Action<T1, T2, T3>>
    {
        Action<T1, T2, T3>? handlers;

        public void AddListener(Action<T1, T2, T3>? handler) => handlers += handler;

        public void RemoveListener(Action<T1, T2, T3>? handler) => handlers -= handler;

        public void Invoke(T1 arg1, T2 arg2, T3 arg3) => handlers?.Invoke(arg1, arg2, arg3);
    }

    /// <inheritdoc cref="CustomAction"/>
    public sealed class CustomAction<T1, T2, T3, T4> : IEvent<Action<T1, T2, T3, T4>>
    {
        Action<T1, T2, T3, T4>? handlers;

        public void AddListener(Action<T1, T2, T3, T4>? handler) => handlers += handler;

        public void RemoveListener(Action<T1, T2, T3, T4>? handler) => handlers -= handler;

        /// <summary>
        /// With no handlers the call does nothing and reports nothing, unlike a named event, whose
        /// Invoke returns whether anybody was reached.
        /// </summary>
        public void Invoke(T1 arg1, T2 arg2, T3 arg3, T4 arg4) => handlers?.Invoke(arg1, arg2, arg3, arg4);
    }

    /// <inheritdoc cref="CustomAction"/>
    public sealed class CustomAction<T1, T2, T3, T4, T5> : IEvent<Action<T1, T2, T3, T4, T5>>
    {
        Action<T1, T2, T3, T4, T5>? handlers;

        public void AddListener(Action<T1, T2, T3, T4, T5>? handler) => handlers += handler;

        public void RemoveListener(Action<T1, T2, T3, T4, T5>? handler) => handlers -= handler;

        public void Invoke(T1 arg1, T2 arg2, T3 arg3, T4 arg4, T5 arg5) => handlers?.Invoke(arg1, arg2, arg3, arg4, arg5);
    }
}
