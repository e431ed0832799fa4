using System.Numerics;
using nkast.Aether.Physics2D.Dynamics;

namespace SyntheticFruits;

/// <summary>One fruit in the jar or over it.</summary>
public sealed class Fruit
{
    internal Fruit(int level, Body body)
    {
        (Level, Body) = (level, body);
        Remember();
    }

    public int Level { get; }

    internal Body Body { get; }

    /// <summary>It may still merge.</summary>
    public bool IsActive { get; internal set; } = true;

    /// <summary>It has touched something since it fell.</summary>
    public bool IsLanded { get; internal set; }

    /// <summary>It is removed soon.</summary>
    internal bool IsGoing { get; set; }

    /// <summary>It is still in play.</summary>
    public bool IsThere { get; internal set; } = true;

    /// <summary>Steps for which it has grown.</summary>
    internal int Age { get; set; }

    /// <summary>The second in which it was found above the red line.</summary>
    internal int? AboveSince { get; set; }

    /// <summary>It lies too high, and the game ends soon.</summary>
    public bool IsWarning => AboveSince != null && IsLanded;

    /// <summary>How large it is now.</summary>
    public float Radius { get; internal set; }

    public Vector2 Place => new(Body.Position.X, Body.Position.Y);

    /// <summary>It lies still.</summary>
    public bool Rests => !Body.Awake && Age >= FruitJar.GrowSteps;

    // As it was one step before, so that what is drawn between two steps runs smoothly.

    public Vector2 PlaceBefore { get; private set; }

    public float AngleBefore { get; private set; }

    public float RadiusBefore { get; private set; }

    /// <summary>In radians.</summary>
    public float Angle => Body.Rotation;

    internal void Remember() => (PlaceBefore, AngleBefore, RadiusBefore) = (Place, Angle, Radius);
}
