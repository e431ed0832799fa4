namespace Vorna;

/// <summary>States that are entered and left as a whole: moving between two of them leaves the group alone.</summary>
public class BaseStateMachineGroup
{
    public virtual int SelfGroup { get; protected set; }

    public void Enter() => OnEnter();

    public void Exit() => OnExit();

    public void Clear() => OnClear();

    public void Dispose()
    {
        OnClear();
        OnDispose();
    }

    protected virtual void OnEnter()
    {
    }

    protected virtual void OnExit()
    {
    }

    protected virtual void OnClear()
    {
    }

    protected virtual void OnDispose()
    {
    }

    public override string ToString() => $"Preview Group:{SelfGroup}";
}
