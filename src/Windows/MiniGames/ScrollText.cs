using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A number that counts up to its new value.</summary>
public sealed class ScrollText : Component
{
    [Bind] readonly Text? growTarget = null;
    [Bind] readonly float growDuration = 1;

    long currentTarget, currentValue, shown;
    float time = float.MaxValue;

    float Duration => growDuration > 0 ? growDuration : 1;

    public void SetTargetDirectly(long n)
    {
        (currentTarget, currentValue, time) = (n, n, float.MaxValue);
        SetShowContent(n);
    }

    /// <param name="keepCurrent">Counts on from the number that is seen, not from 0.</param>
    public void SetTargetDynamic(long target, bool keepCurrent) => (currentValue, currentTarget, time) = (keepCurrent ? shown : 0, target, 0);

    protected override void OnUpdate()
    {
        if (time > Duration)
            return;
        time += Clock.FrameTime;
        if (time >= Duration)
            SetTargetDirectly(currentTarget);
        else
            SetShowContent((long)(currentValue + (currentTarget - currentValue) * (double)(time / Duration)));
    }

    void SetShowContent(long n)
    {
        shown = n;
        (growTarget ?? GetComponent<Text>()!).Content = n.ToString("N0", CultureInfo.InvariantCulture);
    }
}
