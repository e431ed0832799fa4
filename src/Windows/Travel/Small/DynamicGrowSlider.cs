using Vorna.Engine;

namespace Vorna;

/// <summary>A bar that grows to its value instead of jumping.</summary>
public sealed class DynamicGrowSlider : Component
{
    [Bind] readonly Slider growTarget = null!;
    [Bind] float growDuration = 1;

    float _dynamicSpeed, _currentTarget, _currentValue;

    protected override void OnCreated() => growDuration = growDuration <= 0 ? 1 : growDuration;

    /// <param name="percent">From 0 to 1, here and below.</param>
    public void SetTargetDirectly(float percent)
    {
        _dynamicSpeed = 0;
        _currentTarget = _currentValue = percent;
        SetShowContent(percent);
    }

    public void SetShowContent(float percent) => growTarget.Value = growTarget.Min + percent * (growTarget.Max - growTarget.Min);

    public void SetTargetDynamic(float target)
    {
        if (Math.Abs(target - _currentTarget) <= 1e-6f * Math.Max(Math.Abs(target), Math.Abs(_currentTarget)))
            return;
        (_dynamicSpeed, _currentTarget) = ((target - _currentValue) / growDuration, target);
    }

    protected override void OnUpdate()
    {
        if (_dynamicSpeed == 0)
            return;
        _currentValue += Clock.FrameTime * _dynamicSpeed;
        if (_dynamicSpeed > 0 ? _currentValue >= _currentTarget : _currentValue <= _currentTarget)
            (_currentValue, _dynamicSpeed) = (_currentTarget, 0);
        SetShowContent(_currentValue);
    }
}
