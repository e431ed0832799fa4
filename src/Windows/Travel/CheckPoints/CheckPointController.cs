namespace Vorna;

/// <summary>Lets the windows that want to open by themselves do so one after the other, never two at once.</summary>
public sealed class CheckPointController
{
    const int None = -1;

    readonly Dictionary<int, CheckPoint> _checkPoints = [];
    readonly List<int> _sequence = [];
    int _current = None, _triggerId;

    /// <summary>What happens when on the journey.</summary>
    public void AddAll()
    {
        Add(CheckPointGroup.FinishPvp).Add<TravelActivityCheckPoint>().Add<TravelActivityRewardCheckPoint>();
        Add(CheckPointGroup.FinishAttack).Add<TravelActivityCheckPoint>().Add<TravelActivityRewardCheckPoint>().Add<TravelInviteCheckPoint>();
        Add(CheckPointGroup.TurnSlotSuc);
        Add(CheckPointGroup.Login).Add<TravelPopPackCheckPoint>().Add<TravelActivityCheckPoint>().Add<TravelActivityRewardCheckPoint>();
        Add(CheckPointGroup.NotEnoughPower).Add<TravelNotEnoughPowerCheckPoint>().Add<TravelPopPackCheckPoint>().Add<TravelRateChangeCheckPoint>();
        Add(CheckPointGroup.ReceivePack).Add<TravelPopPackCheckPoint>();
        Add(CheckPointGroup.CheckIn).Add<TravelPopPackCheckPoint>();
    }

    CheckPoint Add(CheckPointGroup group)
    {
        var made = new CheckPoint((int)group);
        Add(made.Id, made);
        return made;
    }

    public void Add(int groupId, CheckPoint checkPoint) => _checkPoints[groupId] = checkPoint;

    public void Remove(int groupId) => _checkPoints.Remove(groupId);

    public int GetCurrentTriggerId() => _triggerId;

    public void AddToSequence(int groupId)
    {
        if (!_checkPoints.TryGetValue(groupId, out var group) || _sequence.Contains(groupId))
            return;
        _sequence.Add(groupId);
        group.Prepare();
    }

    public void StartSequence()
    {
        _triggerId++;
        if (!StartNext())
            _triggerId--;
    }

    bool StartNext()
    {
        if (_current >= 0 || _sequence.Count == 0)
            return false;
        var next = _sequence[0];
        _sequence.RemoveAt(0);
        if (!_checkPoints.TryGetValue(next, out var group))
            return false;
        _current = next;
        var trigger = _triggerId;
        UIManager.Inst.WhenNotFillingIn(() =>
        {
            if (_current != next || _triggerId != trigger)
                return;
            group.Start(trigger);
            MoveNext();
        });
        return true;
    }

    public void MoveNext()
    {
        if (_current < 0 || _checkPoints[_current].MoveNext())
            return;
        _current = None;
        StartNext();
    }

    /// <summary>What waits is given up. What is on the screen stays, and moves nothing when it closes; its moment goes on behind it the next time.</summary>
    public void FinishAll()
    {
        foreach (var waiting in _sequence)
            _checkPoints.GetValueOrDefault(waiting)?.FinishAll();
        _sequence.Clear();
        _current = None;
    }

    public void Clear()
    {
        foreach (var group in _checkPoints.Values)
            group.Clear();
        _checkPoints.Clear();
        _sequence.Clear();
        _current = None;
    }
}
