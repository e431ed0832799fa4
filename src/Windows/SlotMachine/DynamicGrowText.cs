using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>Counts a sum up in a fixed time.</summary>
public sealed class DynamicGrowText : Component
{
    [Bind] float growDuration = 1;
    [Bind] readonly bool isOptimize;

    long _currentTarget, _currentValue;
    float _time = float.PositiveInfinity;

    Text Label => field ??= GetComponent<Text>()!;

    protected override void OnCreated() => growDuration = growDuration > 0 ? growDuration : 1;

    /// <param name="keepCurrent">Counts on from where it stands, not from nothing.</param>
    public void SetTargetDynamic(long target, bool keepCurrent)
    {
        if (!keepCurrent)
            _currentValue = 0;
        Show(_currentValue);
        if (target == _currentValue)
            return;
        MusicManager.Inst.PlayLoopSound(SoundDefine.SlotMachineGoldNum, Node);
        (_currentTarget, _time) = (target, 0);
    }

    public void SetTargetDirectly(long num)
    {
        (_currentTarget, _currentValue, _time) = (num, num, float.PositiveInfinity);
        Show(num);
    }

    protected override void OnUpdate()
    {
        if (_time > growDuration)
            return;
        _time += Clock.FrameTime;
        if (_time < growDuration)
        {
            Show(_currentValue + (long)((_currentTarget - _currentValue) * ((double)_time / growDuration)));
            return;
        }
        MusicManager.Inst.StopLoopSound(SoundDefine.SlotMachineGoldNum);
        SetTargetDirectly(_currentTarget);
    }

    protected override void OnDisabled() => MusicManager.Inst.StopLoopSound(SoundDefine.SlotMachineGoldNum);

    void Show(long num) => Label.Content = isOptimize ? KestroHelper.OptimizeMoney(num) : num.ToString("N0", CultureInfo.InvariantCulture);
}
