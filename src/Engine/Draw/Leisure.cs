namespace Vorna.Engine;

/// <summary>
/// What goes on for ever at an even pace, like a road past a car, is drawn in fewer pictures while nobody touches anything. In each of them everything
/// stands where it would have stood anyway, and as soon as something else moves, all are drawn again.
/// </summary>
public static class Leisure
{
    /// <summary>One frame in so many is drawn.</summary>
    const int Frames = 3;

    static readonly AppStatic<long> known = new(static () => -1), disturbed = new(static () => -1);

    internal static bool SkipsFrame =>
        known.Value == Clock.Frame && disturbed.Value != Clock.Frame && Pointer.IsAtRest && Clock.Frame % Frames != 0;

    /// <summary>A screen says in each frame that nothing goes on but what always does.</summary>
    public static void Note() => known.Value = Clock.Frame;

    /// <summary>Something moves that will come to an end.</summary>
    internal static void Disturb() => disturbed.Value = Clock.Frame;
}
