using System.Globalization;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>The jackpot, which grows while somebody looks at it: from what it was to what it is, a minute behind.</summary>
public sealed class SpeedLimitGrowText : Component
{
    const float Duration = 0.033f;
    const int Behind = 60;

    long _targetNum;
    double _currentNum;
    float _speed, _time;

    Text Label => field ??= GetComponent<Text>()!;

    public void SetTarget(SlotMachinePool? pool)
    {
        if (pool is not { Origin: { } origin, Target: { } target } || IsDestroyed)
            return;
        var span = target.timeAt - origin.timeAt;
        var speed = span == 0 ? 0 : (target.Value - origin.Value) / span;
        (_speed, _targetNum, _time) = (Math.Max(0, speed), Math.Max(0, target.Value), 0);
        var start = Math.Max(0, origin.Value + Math.Max(0, TimeHelper.ServerSeconds - origin.timeAt - Behind) * speed);
        _currentNum = _targetNum <= start || speed == 0 ? _targetNum : start;
        SetNum((long)_currentNum);
    }

    public void SetNum(long num)
    {
        if (num >= 0)
            Label.Content = num.ToString("N0", CultureInfo.InvariantCulture);
    }

    protected override void OnUpdate()
    {
        if (_currentNum >= _targetNum || _speed == 0)
            return;
        _time += Clock.FrameTime;
        if (_time < Duration)
            return;
        _currentNum = Math.Min(_targetNum, _currentNum + (double)_time * _speed);
        _time = 0;
        SetNum((long)_currentNum);
    }
}
