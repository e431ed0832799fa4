namespace Vorna;

/// <summary>What there is to do at one moment, in its order.</summary>
public sealed class CheckPoint(int id)
{
    public enum ProcessState
    {
        Idle = 0,
        Prepare = 1,
        Running = 2,
    }

    readonly List<BaseCheckPointFunc> _funcList = [];
    int _startIdx = -1, _triggerId;
    ProcessState _processState;

    public int Id => id;

    public CheckPoint Add<T>() where T : BaseCheckPointFunc, new()
    {
        var func = new T();
        func.Init(id);
        _funcList.Add(func);
        return this;
    }

    public void Remove(BaseCheckPointFunc func)
    {
        if (func.GetGroupId() != id || !_funcList.Remove(func))
            return;
        func.Destroy();
    }

    public void Remove<T>() where T : BaseCheckPointFunc
    {
        foreach (var func in Enumerable.Reverse(_funcList).OfType<T>().ToArray())
            Remove(func);
    }

    public void Clear()
    {
        for (var last = _funcList.Count - 1; last >= 0; last--)
            _funcList[last].Destroy();
        _funcList.Clear();
    }

    public void FinishAll()
    {
        if (_processState == ProcessState.Idle)
            return;
        for (var last = _funcList.Count - 1; last >= 0; last--)
            _funcList[last].Finish();
        _processState = ProcessState.Idle;
    }

    /// <summary>What has to be fetched is fetched together.</summary>
    public void Prepare()
    {
        if (_processState != ProcessState.Idle)
            return;
        _processState = ProcessState.Prepare;
        for (var last = _funcList.Count - 1; last >= 0; last--)
        {
            if (_funcList[last].Check())
                _funcList[last].Prepare();
        }
    }

    public void Start(int triggerId)
    {
        _triggerId = triggerId;
        if (_processState == ProcessState.Prepare)
            (_startIdx, _processState) = (-1, ProcessState.Running);
    }

    /// <returns>Whether something runs.</returns>
    public bool MoveNext()
    {
        if (_processState != ProcessState.Running)
            return false;
        if (_startIdx >= 0 && _startIdx < _funcList.Count)
            _funcList[_startIdx].Finish();
        while (++_startIdx < _funcList.Count)
        {
            var next = _funcList[_startIdx];
            if (next.Check())
            {
                if (!next.IsPrepare)
                    next.Prepare();
                next.Start(_triggerId);
                return true;
            }
            next.Finish();
        }
        _processState = ProcessState.Idle;
        return false;
    }
}
