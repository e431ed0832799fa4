using System.Numerics;

namespace Vorna;

/// <summary>Comes with the figure of a car, and says where on it everything sits. Points are written as [x, y].</summary>
public sealed class TravelCarConfig
{
    public string? name;

    /// <summary>The bundle of the rider who drives this car.</summary>
    public int carType;

    /// <summary>Where the rider stands among the parts: in front of the car or behind it.</summary>
    public int vornaIndex;

    /// <summary>Of the rider, and of the car.</summary>
    public float[][] offset = [];

    /// <summary>The animations of the damaged car, by fault.</summary>
    public string[] destoryLvRuns = [], destoryLvIdles = [];

    public float[] upgradeOffset = [], talkPos = [], bombCrosshairPos = [];
    public float[][] stealCrosshairPos = [];

    /// <summary>Of the figure on foot: whoever has a higher one drives.</summary>
    public int maxCarId;

    public static Vector2 Point(float[]? point) => point is { Length: >= 2 } ? new(point[0], point[1]) : Vector2.Zero;

    public static Vector2 Point(float[][] points, int index) => Point(points.ElementAtOrDefault(index));
}
