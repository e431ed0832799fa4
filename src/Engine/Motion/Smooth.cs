namespace Vorna.Engine;

public static class Smooth
{
    /// <summary>A step towards a target like a damped spring: fast at first, without overshoot, there after about the given time.</summary>
    public static float Damp(float current, float target, ref float velocity, float time, float step)
    {
        if (step <= 0)
            return current;
        var omega = 2 / Math.Max(0.0001f, time);
        var x = omega * step;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var way = current - target;
        var pull = (velocity + omega * way) * step;
        velocity = (velocity - omega * pull) * decay;
        var next = target + (way + pull) * decay;
        if (target - current > 0 != next > target)
            return next;
        velocity = 0;
        return target;
    }
}
