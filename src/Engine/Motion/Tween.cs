using System.Numerics;

namespace Vorna.Engine;

/// <summary>
/// A value on its way. It lives until it has arrived, is killed, or its node is destroyed; killing a finished one does no harm.
/// <code>node.MoveTo(target, 0.3f).With(Eases.OutBack).After(0.1f).Then(Land);</code>
/// </summary>
public class Tween
{
    /// <summary>The step of what only waits.</summary>
    internal static readonly Action<float> Nothing = static _ => { };

    readonly Action<float> set;
    Ease ease = Eases.OutQuad;
    float delay;
    int rounds = 1;
    bool backAndForth, rests;
    Action? then;
    double time;
    bool hasBegun;
    internal bool InSequence;

    internal Tween(float seconds, Action<float> set)
    {
        Seconds = seconds;
        this.set = set;
    }

    public float Seconds { get; protected set; }

    public object? Id { get; private set; }

    internal Node? Owner { get; private set; }

    /// <summary>Whether it goes on when the motions of its node are stopped.</summary>
    internal bool IsIndependent;

    public virtual bool IsOver { get; private protected set; }

    public bool IsPaused { get; set; }

    /// <summary>Runs on real time, also while the game's clock is scaled.</summary>
    public bool IsUnscaled { get; set; }

    internal float TotalSeconds => rounds < 0 ? float.PositiveInfinity : delay + Seconds * rounds;

    public Tween With(Ease curve)
    {
        ease = curve;
        return this;
    }

    public Tween After(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Runs several times, −1 for ever; back and forth or always from the start.</summary>
    public Tween Repeat(int times = -1, bool backAndForth = false)
    {
        rounds = times;
        this.backAndForth = backAndForth;
        return this;
    }

    /// <summary>Goes back and forth only to please: while nobody touches anything, it rests where it began.</summary>
    public Tween Pulse()
    {
        rests = true;
        return Repeat(-1, backAndForth: true);
    }

    public Tween Then(Action action)
    {
        then += action;
        return this;
    }

    /// <summary>A name or object by which <see cref="Tweens.Kill(object, bool)"/> finds it.</summary>
    public Tween Named(object id)
    {
        Id = id;
        return this;
    }

    /// <summary>Ends with the node, without completing.</summary>
    public Tween On(Node node)
    {
        Owner = node;
        return this;
    }

    /// <summary>Stops it; completing sets the end value and runs the end step at once.</summary>
    public void Kill(bool complete = false)
    {
        if (IsOver)
            return;
        if (complete)
            Finish();
        IsOver = true;
    }

    internal void Advance(float seconds)
    {
        if (IsOver || IsPaused)
            return;
        if (Owner is { IsDestroyed: true })
        {
            IsOver = true;
            return;
        }
        if (rests && Pointer.IsAtRest && time + seconds >= delay)
        {
            var pulse = 2 * Seconds;
            var start = delay + Math.Floor((time + seconds - delay) / pulse) * pulse;
            if (time == start)
                return;
            // It has just come back, or goes on until it has.
            time = start > time ? start : time + seconds;
        }
        else
        {
            time += seconds;
        }
        Guard.Run("tween", static tween => tween.Show(), this);
    }

    void Show()
    {
        var running = time - delay;
        if (running < 0)
            return;
        if (!hasBegun)
            Begin();
        hasBegun = true;
        if (rounds >= 0 && set != Nothing)
            Leisure.Disturb();
        if (rounds >= 0 && running >= Seconds * rounds)
        {
            Finish();
            return;
        }
        var round = Seconds <= 0 ? 0 : (int)Math.Min(running / Seconds, int.MaxValue);
        Apply(round, Seconds <= 0 ? 1 : (float)(running - (double)round * Seconds) / Seconds);
    }

    void Finish()
    {
        IsOver = true;
        try
        {
            Apply(Math.Max(0, rounds - 1), 1);
        }
        finally
        {
            then?.Invoke();
        }
    }

    void Apply(int round, float part) => Set(ease(backAndForth && round % 2 == 1 ? 1 - part : part));

    /// <summary>Its time has come.</summary>
    protected virtual void Begin()
    {
    }

    protected virtual void Set(float part) => set(part);
}

/// <summary>
/// Brings a node to another place, size or angle, in the place of what still did so. What is planned in the same moment, one after the other, belongs together.
/// A step of a sequence waits for its turn, and ends nothing.
/// </summary>
sealed class Motion : Tween
{
    readonly Node node;
    readonly Way way;
    readonly Vector2 to;
    readonly long asked = Clock.Frame;
    Vector2? from;
    Motion? successor;

    public Motion(Node node, Way way, Vector2 to, float seconds) : base(seconds, static _ => { })
    {
        (this.node, this.way, this.to) = (node, way, to);
        On(node);
        Tweens.End(this, static (former, next) => former.IsLike(next) && former.asked < next.asked);
    }

    public override bool IsOver => base.IsOver || successor is { InSequence: false };

    internal void MakeWayFor(Motion next) => successor = next;

    protected override void Begin()
    {
        if (!InSequence)
            Tweens.End(this, static (former, next) => former.IsLike(next) && former.from != null);
    }

    bool IsLike(Motion other) => node == other.node && (way == other.way || way <= Way.WorldPlace && other.way <= Way.WorldPlace);

    // The start is read when the motion begins, so that steps of a sequence go on from where the last one ended.
    protected override void Set(float part) => Current = Vector2.Lerp(from ??= Current, to, part);

    Vector2 Current
    {
        get => way switch { Way.Place => node.AnchoredPosition, Way.WorldPlace => node.Position, Way.Size => node.Scale, _ => new Vector2(node.Angle, 0) };
        set
        {
            switch (way)
            {
                case Way.Place: node.AnchoredPosition = value; break;
                case Way.WorldPlace: node.Position = value; break;
                case Way.Size: node.Scale = value; break;
                default: node.Angle = value.X; break;
            }
        }
    }
}

enum Way
{
    Place,
    WorldPlace,
    Size,
    Angle,
}

/// <summary>Tweens, calls and pauses one after another, or beside each other.</summary>
public sealed class Sequence : Tween
{
    readonly List<(float At, Tween Step)> steps = [];
    float end, last, shown;

    internal Sequence() : base(0, Nothing)
    {
        With(Eases.Linear);
    }

    /// <summary>Begins when all before it has ended.</summary>
    public Sequence Append(Tween step) => Insert(end, step);

    /// <summary>Begins together with the last appended step.</summary>
    public Sequence Join(Tween step) => Insert(last, step);

    public Sequence Pause(float seconds)
    {
        end += seconds;
        Seconds = end;
        return this;
    }

    public Sequence Call(Action action) => Insert(end, new Tween(0, Nothing).Then(action));

    public Sequence Insert(float at, Tween step)
    {
        if (float.IsInfinity(step.TotalSeconds))
            throw new ArgumentException("An endless step would never let the sequence end.", nameof(step));
        step.InSequence = true;
        last = at;
        end = Math.Max(end, at + step.TotalSeconds);
        Seconds = end;
        steps.Add((at, step));
        return this;
    }

    protected override void Set(float part)
    {
        var now = part * Seconds;
        for (var i = 0; i < steps.Count; i++)
        {
            var (at, step) = steps[i];
            if (now >= at && !step.IsOver)
                step.Advance(part >= 1 ? step.TotalSeconds + 1 : now - Math.Max(at, shown));
        }
        shown = now;
    }
}

/// <summary>All running tweens, and how to start them.</summary>
public static class Tweens
{
    static readonly AppStatic<List<Tween>> running = new(() => []);

    /// <summary>Whether anything moves.</summary>
    public static bool Any => running.Value.Count > 0;

    public static Tween Value(float from, float to, float seconds, Action<float> set) =>
        Start(new Tween(seconds, part => set(from + (to - from) * part)));

    public static Tween Value(Vector2 from, Vector2 to, float seconds, Action<Vector2> set) =>
        Start(new Tween(seconds, part => set(from + (to - from) * part)));

    public static Tween Delay(float seconds, Action action) => Start(new Tween(seconds, Tween.Nothing)).Then(action);

    public static Sequence Sequence() => (Sequence)Start(new Sequence());

    static Tween Start(Tween tween)
    {
        running.Value.Add(tween);
        return tween;
    }

    public static Tween MoveTo(this Node node, Vector2 to, float seconds) => Start(new Motion(node, Way.Place, to, seconds));

    public static Tween MoveWorldTo(this Node node, Vector2 to, float seconds) => Start(new Motion(node, Way.WorldPlace, to, seconds));

    public static Tween ScaleTo(this Node node, float to, float seconds) => ScaleTo(node, new Vector2(to), seconds);

    public static Tween ScaleTo(this Node node, Vector2 to, float seconds) => Start(new Motion(node, Way.Size, to, seconds));

    public static Tween TurnTo(this Node node, float angle, float seconds) => Start(new Motion(node, Way.Angle, new Vector2(angle, 0), seconds));

    internal static void End(Motion next, Func<Motion, Motion, bool> isOver)
    {
        foreach (var tween in running.Value)
        {
            if (tween is Motion { IsOver: false, InSequence: false } former && former != next && isOver(former, next))
                former.MakeWayFor(next);
        }
    }

    /// <summary>Stops all tweens of a name, an object or a node. Its fade goes on, or it would be left half there, unless all is brought to its end.</summary>
    public static void Kill(object id, bool complete = false)
    {
        foreach (var tween in running.Value.ToArray())
        {
            if (Equals(tween.Id, id) || tween.Owner == id && (complete || !tween.IsIndependent))
                tween.Kill(complete);
        }
    }

    public static void KillTweens(this Node node, bool complete = false) => Kill(node, complete);

    internal static void Run()
    {
        var tweens = running.Value;
        var count = tweens.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = tweens[i];
            if (!tween.InSequence)
                tween.Advance(tween.IsUnscaled ? Clock.UnscaledFrameTime : Clock.FrameTime);
        }
        tweens.RemoveAll(static tween => tween.IsOver || tween.InSequence);
    }
}
