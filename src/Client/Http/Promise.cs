using Vorna.Engine;

namespace Vorna.Promise;

/// <summary>
/// The outcome of one piece of work. It settles once; a callback attached afterwards never runs.
/// </summary>
public class Promise<ResolveType, RejectType>
{
    public enum State
    {
        Pending = 0,
        Fulfilled = 1,
        Rejected = 2,
    }

    readonly TaskCompletionSource<ResolveType> settled = new(TaskCreationOptions.RunContinuationsAsynchronously);
    Action<ResolveType>? onGenericResolveCallback;
    Action? onResolveCallback;
    Action<RejectType>? onGenericRejectedCallback;
    Action? onFinallyCallback;
    Func<bool>? isOver;
    ResolveType resolvedValue = default!;

    public Promise(Action<Action, Action<RejectType>> executor, bool async = false) =>
        Start(() => executor(ExecuteResolve, ExecuteReject), async);

    public Promise(Action<Action<ResolveType>, Action<RejectType>> executor, bool async = false) =>
        Start(() => executor(ExecuteResolve, ExecuteReject), async);

    public State state { get; private set; }

    public Promise<ResolveType, RejectType> Then(Action? callback)
    {
        onResolveCallback = callback;
        return this;
    }

    public Promise<ResolveType, RejectType> Then(Action<ResolveType>? callback)
    {
        onGenericResolveCallback = callback;
        return this;
    }

    public Promise<ResolveType, RejectType> Catch(Action<RejectType>? callback)
    {
        onGenericRejectedCallback = callback;
        return this;
    }

    public Promise<ResolveType, RejectType> Finally(Action? callback)
    {
        onFinallyCallback = callback;
        return this;
    }

    /// <summary>For a list that loads: it asks again when there was no answer.</summary>
    public Promise<ResolveType, RejectType> Finally(Action<int>? done) => Finally(() => done?.Invoke(state == State.Fulfilled ? 0 : ListTip.NoAnswer));

    /// <summary>Once this says that what it was asked for is over, only <see cref="Finally"/> is told of the outcome.</summary>
    public Promise<ResolveType, RejectType> Until(Func<bool>? isOver)
    {
        var former = this.isOver;
        this.isOver = former == null || isOver == null ? former ?? isOver : () => former() || isOver();
        return this;
    }

    /// <summary>For a window, or a part of one, as long as that shows what it shows now.</summary>
    public Promise<ResolveType, RejectType> For(Component asker) => Until(asker.EndOfOpening());

    /// <summary>Gives the value, or the default of its type when the work failed.</summary>
    public Task<ResolveType> Async() => settled.Task;

    static void Start(Action work, bool async)
    {
        if (async)
            StartLater(work);
        else
            work();
    }

    static async void StartLater(Action work)
    {
        await Task.Yield();
        work();
    }

    void ExecuteResolve() => Settle(State.Fulfilled, onResolveCallback);

    void ExecuteResolve(ResolveType value)
    {
        if (state == State.Pending)
            resolvedValue = value;
        Settle(State.Fulfilled, () => onGenericResolveCallback?.Invoke(value));
    }

    void ExecuteReject(RejectType error) => Settle(State.Rejected, () => onGenericRejectedCallback?.Invoke(error));

    void Settle(State outcome, Action? callback)
    {
        if (state != State.Pending)
            return;
        state = outcome;
        try
        {
            if (isOver?.Invoke() != true)
                callback?.Invoke();
            onFinallyCallback?.Invoke();
        }
        finally
        {
            settled.SetResult(resolvedValue);
        }
    }
}

public class Promise<ResolveType> : Promise<ResolveType, Exception>
{
    public Promise(Action<Action<ResolveType>, Action<Exception>> executor, bool async = false) : base(executor, async)
    {
    }
}

/// <summary>Work without a value.</summary>
public class Promise(Action<Action, Action<Exception>> executor) : Promise<Promise.Void, Exception>(executor)
{
    public sealed class Void;
}
