namespace Vorna;

/// <summary>Owns the states of a machine and switches between them: old state out, old group out, new group in, new state in.</summary>
public sealed class StateMachineController<T> where T : struct, Enum
{
    readonly Dictionary<T, BaseStateMachine<T>> _states = [];
    readonly Dictionary<int, BaseStateMachineGroup> _groups = [];
    BaseStateMachine<T>? _currentState;
    bool _isInit;

    public void AddState(BaseStateMachine<T> state)
    {
        _states.Add(state.SelfState, state);
        state.InitStateMachine(this);
    }

    public void AddGroup(BaseStateMachineGroup group) => _groups.Add(group.SelfGroup, group);

    /// <summary>Begins in the state whose value is 0.</summary>
    public void Init()
    {
        Switch(default);
        _isInit = true;
    }

    public BaseStateMachine<T>? GetCurrentState() => _currentState;

    public BaseStateMachineGroup? GetCurrentGroup() => _currentState == null ? null : _groups.GetValueOrDefault(_currentState.SelfGroup);

    public void SwitchTo(T state)
    {
        if (_currentState == null || !EqualityComparer<T>.Default.Equals(_currentState.SelfState, state))
            Switch(state);
    }

    public void SwitchDirectlyInner()
    {
        if (_currentState != null)
            Switch(_currentState.CurrentNextState);
    }

    public void OnUpdate(float deltaTime)
    {
        _currentState?.OnUpdate(deltaTime);
        if (_currentState?.GetFinished() == true)
            SwitchDirectlyInner();
    }

    void Switch(T state)
    {
        if (!_states.TryGetValue(state, out var target))
            return;
        var (previous, oldGroup) = (_currentState, GetCurrentGroup());
        _currentState = target;
        previous?.Exit(target);
        previous?.Clear();

        var newGroup = GetCurrentGroup();
        if (!_isInit || oldGroup?.SelfGroup != newGroup?.SelfGroup)
        {
            oldGroup?.Exit();
            newGroup?.Enter();
        }
        target.Enter(previous);
    }

    /// <summary>Leaves the current state; the states stay.</summary>
    public void Clear()
    {
        if (_currentState == null)
            return;
        var group = GetCurrentGroup();
        _currentState.Exit(null);
        _currentState.Clear();
        _currentState = null;
        group?.Exit();
        group?.Clear();
    }

    public void Dispose()
    {
        Clear();
        foreach (var state in _states.Values)
            state.Dispose();
        _states.Clear();
        foreach (var group in _groups.Values)
            group.Dispose();
        _groups.Clear();
    }
}
