using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Dynamics;
using static SyntheticFruits.SynthetisFruitsDefine;
using Point = nkast.Aether.Physics2D.Common.Vector2;
using Vector2 = System.Numerics.Vector2;

namespace SyntheticFruits;

/// <summary>
/// The jar: fruits fall, push each other, and two alike become a bigger one. Time goes in steps of one length, whatever the frames do, so the same drops give the
/// same jar in every run. Places are seen from the middle of its bottom, y up.
/// </summary>
public sealed class FruitJar
{
    public const float Width = 9.8f, StepTime = 0.02f;

    /// <summary>Where the red line runs, and how high the top of the next fruit hangs.</summary>
    public const float Line = 8.52f, Hanging = 10.52f;

    internal const int GrowSteps = 4;

    const float Wall = 2, Height = 30, Gravity = -24, Push = -5.2f, Sideways = 0.1f, Seed = 0.001f;
    const int SecondsAbove = 1;

    readonly List<Fruit> fruits = [];
    readonly List<(Fruit One, Fruit Other)> touching = [];
    readonly List<(int Step, Action Act)> plans = [];

    World world = Make();
    int steps;

    /// <summary>All that have fallen.</summary>
    public IReadOnlyList<Fruit> Fruits => fruits;

    /// <summary>The one over the jar.</summary>
    public Fruit? Held { get; private set; }

    /// <summary>Grows with every fruit that comes or goes.</summary>
    public int Version { get; private set; }

    /// <summary>How high the fruits lie.</summary>
    public float StackTop => fruits.Where(static fruit => fruit.IsLanded).Select(static fruit => fruit.Place.Y + fruit.Radius).DefaultIfEmpty(0).Max();

    public Action<Fruit>? Landed { get; set; }

    /// <summary>Two alike have become this one.</summary>
    public Action<Fruit>? Merged { get; set; }

    /// <summary>Until then, those that touch wait for each other.</summary>
    public Func<bool> MayMerge { get; set; } = static () => true;

    /// <summary>A fruit has lain above the line for too long.</summary>
    public Action? Full { get; set; }

    static World Make()
    {
        var world = new World(new Point(0, Gravity));
        foreach (var side in (int[])[-1, 1])
            world.CreateRectangle(Wall, Height, 1, new Point(side * (Width + Wall) / 2, Height / 2 - Wall));
        world.CreateRectangle(Width + 2 * Wall, Wall, 1, new Point(0, -Wall / 2));
        foreach (var body in world.BodyList)
            Smooth(body);
        return world;
    }

    static void Smooth(Body body)
    {
        foreach (var fixture in body.FixtureList)
            (fixture.Friction, fixture.Restitution) = (0.25f, 0.12f);
    }

    // Time

    public void Step()
    {
        steps++;
        foreach (var fruit in fruits)
        {
            fruit.Remember();
            Grow(fruit);
        }
        if (Held is { } held)
        {
            held.Remember();
            Grow(held);
        }
        for (var i = 0; i < plans.Count; i++)
        {
            if (plans[i].Step > steps)
                continue;
            var act = plans[i].Act;
            plans.RemoveAt(i--);
            act();
        }
        world.Step(StepTime);
        MergeTouching();
        WatchLine();
    }

    /// <summary>Does something so many seconds of the jar later, unless it is emptied before.</summary>
    public void After(float seconds, Action act) => plans.Add((steps + Math.Max(1, (int)MathF.Round(seconds / StepTime)), act));

    static void Grow(Fruit fruit)
    {
        if (fruit.Age >= GrowSteps)
            return;
        var part = (float)++fruit.Age / GrowSteps;
        SetRadius(fruit, Radii[fruit.Level] * part * part * (3 - 2 * part));
    }

    static void SetRadius(Fruit fruit, float radius)
    {
        fruit.Radius = radius;
        ((CircleShape)fruit.Body.FixtureList[0].Shape).Radius = Math.Max(radius, Seed);
        fruit.Body.ResetMassData();
        fruit.Body.Awake = true;
    }

    void WatchLine()
    {
        var second = (int)(steps * StepTime);
        var isFull = false;
        foreach (var fruit in fruits)
        {
            if (fruit.Place.Y <= Line)
                fruit.AboveSince = null;
            else if (fruit.AboveSince is not { } since)
                fruit.AboveSince = second;
            else
                isFull |= second - since > SecondsAbove;
        }
        if (isFull)
            Full?.Invoke();
    }

    // Fruits

    Fruit Create(int level, Vector2 place, bool grows)
    {
        var body = world.CreateCircle(grows ? Seed : Radii[level], 1, new Point(place.X, place.Y), BodyType.Dynamic);
        Smooth(body);
        body.AngularDamping = 0.6f;
        var fruit = new Fruit(level, body) { Age = grows ? 0 : GrowSteps, Radius = grows ? 0 : Radii[level] };
        body.Tag = fruit;
        body.OnCollision += (_, other, _) =>
        {
            Touch(fruit, other.Body.Tag as Fruit);
            return true;
        };
        Version++;
        return fruit;
    }

    void Touch(Fruit fruit, Fruit? other)
    {
        if (!fruit.IsLanded)
        {
            fruit.IsLanded = true;
            Landed?.Invoke(fruit);
        }
        if (other == null || other.Level != fruit.Level || fruit.Level == Watermelon || !fruit.IsActive || !other.IsActive)
            return;
        // The world can't be changed now; the other's report of the same contact finds nothing to do.
        (fruit.IsActive, other.IsActive) = (false, false);
        touching.Add((fruit, other));
    }

    void MergeTouching()
    {
        if (!MayMerge())
            return;
        for (var i = 0; i < touching.Count; i++)
        {
            var (one, other) = touching[i];
            // A helper may have taken one of them meanwhile.
            if (!one.IsThere || !other.IsThere)
            {
                (one.IsActive, other.IsActive) = (true, true);
                continue;
            }
            var middle = (one.Place + other.Place) / 2;
            Remove(one);
            Remove(other);
            var bigger = Put(one.Level + 1, middle, grows: true);
            Merged?.Invoke(bigger);
        }
        touching.Clear();
    }

    Fruit Put(int level, Vector2 place, bool grows)
    {
        var fruit = Create(level, place, grows);
        fruit.IsLanded = true;
        fruits.Add(fruit);
        return fruit;
    }

    /// <summary>Those that will be removed soon. They merge no more, and nobody finds them in a saved game.</summary>
    public Queue<Fruit> LetGo(Func<Fruit, bool> which)
    {
        var going = new Queue<Fruit>(fruits.Where(which));
        foreach (var fruit in going)
            (fruit.IsGoing, fruit.IsActive) = (true, false);
        return going;
    }

    public void Remove(Fruit fruit)
    {
        if (!fruit.IsThere)
            return;
        (fruit.IsThere, fruit.IsActive) = (false, false);
        fruits.Remove(fruit);
        world.Remove(fruit.Body);
        Version++;
    }

    /// <summary>Makes a fruit one size bigger, where it lies.</summary>
    public Fruit? Upgrade(Fruit fruit)
    {
        if (!fruit.IsThere || fruit.Level == Watermelon)
            return null;
        Remove(fruit);
        return Put(fruit.Level + 1, fruit.Place, grows: true);
    }

    // Over the jar

    static float Inside(float x, int level) => Math.Clamp(x, Radii[level] - Width / 2, Width / 2 - Radii[level]);

    public void Hold(int level, float x)
    {
        Held = Create(level, new Vector2(Inside(x, level), Hanging - Radii[level]), grows: true);
        Held.Body.Enabled = false;
    }

    public void Aim(float x)
    {
        if (Held is { } held)
            held.Body.Position = new Point(Inside(x, held.Level), Hanging - Radii[held.Level]);
    }

    /// <summary>Lets the fruit fall, a little to one side.</summary>
    public void Release(Random luck)
    {
        if (Held is not { } held)
            return;
        SetRadius(held, Radii[held.Level]);
        held.Age = GrowSteps;
        held.Body.Position = new Point(Inside(held.Place.X + (luck.NextSingle() * 2 - 1) * Sideways, held.Level), held.Place.Y);
        held.Body.Enabled = true;
        held.Body.LinearVelocity = new Point(0, Push);
        fruits.Add(held);
        Held = null;
    }

    // All of it

    public void Clear()
    {
        fruits.ForEach(static fruit => fruit.IsThere = false);
        Held?.IsThere = false;
        fruits.Clear();
        touching.Clear();
        plans.Clear();
        (world, Held, steps) = (Make(), null, 0);
        Version++;
    }

    const float Exact = 100_000;

    /// <summary>A saved fruit that whoever goes on is rid of.</summary>
    internal static bool IsInTheWay(PoolFruitInfo fruit) => fruit.posY / Exact > Line * ReviveLine;

    internal void Save(SyntheticFruitsSaveData save)
    {
        save.listRecrodPoolFruit = [.. fruits.Where(static fruit => !fruit.IsGoing)
            .Select(static fruit => new PoolFruitInfo { fruitType = fruit.Level, posX = (long)(fruit.Place.X * Exact), posY = (long)(fruit.Place.Y * Exact) })];
        (save.waitFallPosX, save.waitFallPosY) = ((long)((Held?.Place.X ?? 0) * Exact), (long)((Held?.Place.Y ?? 0) * Exact));
    }

    internal void Restore(SyntheticFruitsSaveData save)
    {
        foreach (var fruit in save.listRecrodPoolFruit)
            Put(fruit.fruitType, new Vector2(Inside(fruit.posX / Exact, fruit.fruitType), Math.Clamp(fruit.posY / Exact, 0, Hanging)), grows: false);
        Hold(save.currentFriutIndex, save.waitFallPosX / Exact);
    }
}
