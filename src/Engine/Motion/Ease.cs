namespace Vorna.Engine;

/// <summary>How a motion runs: from the part of the time that has passed to the part of the way.</summary>
public delegate float Ease(float part);

public static class Eases
{
    /// <summary>How far "back" curves shoot beyond their end.</summary>
    const float Overshoot = 1.70158f;

    public static readonly Ease Linear = static t => t;
    public static readonly Ease InSine = static t => 1 - MathF.Cos(t * MathF.PI / 2);
    public static readonly Ease OutSine = static t => MathF.Sin(t * MathF.PI / 2);
    public static readonly Ease InOutSine = static t => (1 - MathF.Cos(t * MathF.PI)) / 2;
    public static readonly Ease InQuad = static t => t * t;
    public static readonly Ease OutQuad = Reverse(InQuad);
    public static readonly Ease InOutQuad = Both(InQuad);
    public static readonly Ease InCubic = static t => t * t * t;
    public static readonly Ease OutCubic = Reverse(InCubic);
    public static readonly Ease InOutCubic = Both(InCubic);
    public static readonly Ease InExpo = static t => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));
    public static readonly Ease OutExpo = Reverse(InExpo);
    public static readonly Ease InOutExpo = Both(InExpo);
    public static readonly Ease InBack = static t => t * t * ((Overshoot + 1) * t - Overshoot);
    public static readonly Ease OutBack = Reverse(InBack);
    public static readonly Ease InOutBack = Both(InBack);
    public static readonly Ease OutBounce = Bounce;
    public static readonly Ease InBounce = Reverse(Bounce);
    public static readonly Ease OutElastic = static t =>
        t is <= 0 or >= 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t - 0.075f) * 2 * MathF.PI / 0.3f) + 1;

    static Ease Reverse(Ease ease) => t => 1 - ease(1 - t);

    static Ease Both(Ease ease) => t => t < 0.5f ? ease(t * 2) / 2 : 1 - ease(2 - t * 2) / 2;

    static float Bounce(float t)
    {
        const float Strength = 7.5625f, Part = 2.75f;
        return t switch
        {
            < 1 / Part => Strength * t * t,
            < 2 / Part => Strength * (t -= 1.5f / Part) * t + 0.75f,
            < 2.5f / Part => Strength * (t -= 2.25f / Part) * t + 0.9375f,
            _ => Strength * (t -= 2.625f / Part) * t + 0.984375f,
        };
    }
}
