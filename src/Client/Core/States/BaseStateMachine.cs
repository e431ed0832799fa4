namespace Vorna;

/// <summary>
/// One state of a machine whose states are the members of an enumeration. It leaves itself by setting <see cref="CurrentNextState"/>
/// and then either <see cref="IsFinished"/>, for the next update, or calling <see cref="SwitchToNext"/>.
/// </summary>
public abstract class BaseStateMachine<T> where T : struct, Enum
{
    StateMachineController<T>? _stateMachineController;

    /// <summary>The states that may come before, and after; only told, not enforced.</summary>
    public virtual T[] PreviewStates => [];

    public virtual T[] NextStates => [];

    public abstract T SelfState { get; }

    /// <summary>−1 for none.</summary>
    public virtual int SelfGroup => -1;

    public T CurrentPreviewState { get; protected set; }

    public T CurrentNextState { get; protected set; }

    public bool IsFinished { get; protected set; }

    public virtual bool GetFinished() => IsFinished;

    public void InitStateMachine(StateMachineController<T> controller) => _stateMachineController = controller;

    public void Enter(BaseStateMachine<T>? preState)
    {
        CurrentPreviewState = preState?.SelfState ?? default;
        IsFinished = false;
        CurrentNextState = default;
        OnEnter(preState);
    }

    public void Exit(BaseStateMachine<T>? nextState)
    {
        CurrentPreviewState = default;
        IsFinished = true;
        CurrentNextState = nextState?.SelfState ?? default;
        OnExit(nextState);
    }

    public void Clear()
    {
        CurrentNextState = default;
        OnClear();
    }

    public void Dispose()
    {
        Clear();
        _stateMachineController = null;
        OnDispose();
    }

    protected void SwitchToNext() => _stateMachineController?.SwitchDirectlyInner();

    protected virtual void OnEnter(BaseStateMachine<T>? preState)
    {
    }

    protected virtual void OnExit(BaseStateMachine<T>? nextState)
    {
    }

    public virtual void OnUpdate(float deltaTime)
    {
    }

    protected virtual void OnClear()
    {
    }

    protected virtual void OnDispose()
    {
    }

    public override string ToString() => $"Preview State:{CurrentPreviewState}, Next State:{CurrentNextState}";
}
