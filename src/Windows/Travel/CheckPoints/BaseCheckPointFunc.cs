namespace Vorna;

/// <summary>Moments at which windows may open by themselves.</summary>
public enum CheckPointGroup
{
    Login = 0,
    FinishPvp = 1,
    FinishAttack = 2,
    ReceivePack = 3,
    TurnSlotSuc = 4,
    NotEnoughPower = 5,
    CheckIn = 6,
}

public enum CheckPointStateEnum
{
    /// <summary>At rest.</summary>
    Finished = 0,

    /// <summary>Its turn will come.</summary>
    Idle = 1,

    Running = 2,
    Closed = 3,
}

public enum CheckPointPrepareState
{
    None = 0,
    Preparing = 1,
    Prepared = 2,
}

/// <summary>One window, or one thing to look after, at such a moment. It may fetch what it needs before its turn comes.</summary>
public abstract class BaseCheckPointFunc
{
    int _groupId, _triggerId;

    public CheckPointStateEnum runState { get; private set; }

    public CheckPointPrepareState prepareState { get; private set; }

    protected static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    /// <summary>Nobody waits for it any more.</summary>
    protected bool IsOver => runState is CheckPointStateEnum.Finished or CheckPointStateEnum.Closed;

    public int GetGroupId() => _groupId;

    public bool IsPrepare => prepareState != CheckPointPrepareState.None;

    /// <summary>Whether there is something to do now.</summary>
    public abstract bool Check();

    protected virtual void OnInit()
    {
    }

    protected virtual void OnPrepare() => SetPrepared();

    protected abstract void OnStart();

    protected virtual void OnFinish()
    {
    }

    protected virtual void OnDestroy()
    {
    }

    protected void SetPrepared() => prepareState = CheckPointPrepareState.Prepared;

    public void Init(int groupId)
    {
        _groupId = groupId;
        OnInit();
    }

    public void Prepare()
    {
        if (runState != CheckPointStateEnum.Finished)
            return;
        (runState, prepareState) = (CheckPointStateEnum.Idle, CheckPointPrepareState.Preparing);
        OnPrepare();
    }

    public void Start(int triggerId)
    {
        _triggerId = triggerId;
        if (runState != CheckPointStateEnum.Idle)
            return;
        runState = CheckPointStateEnum.Running;
        OnStart();
    }

    public void Finish()
    {
        if (runState == CheckPointStateEnum.Finished)
            return;
        OnFinish();
        (runState, prepareState) = (CheckPointStateEnum.Finished, CheckPointPrepareState.None);
    }

    public void Destroy()
    {
        runState = CheckPointStateEnum.Closed;
        OnDestroy();
    }

    /// <summary>It is done. What comes late from a run that was given up moves nothing.</summary>
    protected void MoveNext()
    {
        if (VornaTravelLogic.Inst.IsInTravel && UITravel.Current?.Controller.CheckPointController is { } all && all.GetCurrentTriggerId() == _triggerId)
            all.MoveNext();
    }
}
