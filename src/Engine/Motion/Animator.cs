using System.Globalization;
using System.Numerics;

namespace Vorna.Engine;

/// <summary>Named states of motion that the template describes; parameters switch between them.</summary>
public class Animator : Component
{
    [Bind] float speed = 1;
    [Bind] string start = "";
    [Bind] bool rests;
    [Bind] Clip[] clips = [];
    [Bind] Change[] changes = [];

    readonly Dictionary<string, int> values = [];
    readonly HashSet<string> triggers = [];
    readonly Dictionary<Node, Rest> still = [];

    /// <summary>What states have shown or hidden, and whether it is there at rest.</summary>
    readonly Dictionary<Node, bool> turned = [];

    Clip? clip;
    float time, length;
    bool waits;

    public float Speed { get => speed; set => speed = value; }

    /// <summary>What moves only to please ends its round and begins no other while nobody touches anything.</summary>
    public bool Rests { get => rests; set => rests = value; }

    /// <summary>The name of the state that plays or has played last.</summary>
    public string State => clip?.name ?? "";

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since the state began, or its last round.</summary>
    public float Time => time;

    /// <summary>A mark in a clip was passed; gives its name.</summary>
    public Listeners<string> onEvent { get; } = new();

    /// <summary>A clip has run to its end, or once round; gives its name.</summary>
    public Listeners<string> onComplete { get; } = new();

    public IEnumerable<string> States => clips.Select(clip => clip.name);

    public bool HasState(string name) => Find(name) != null;

    /// <summary>Seconds of a state, 0 when there is none.</summary>
    public float Duration(string name) => Find(name)?.Length ?? 0;

    Clip? Find(string name) => Array.Find(clips, clip => clip.name == name);

    /// <param name="from">Where in the state it begins, in seconds.</param>
    public void Play(string state, float from = 0)
    {
        if (Find(state) is not { } found)
        {
            Log.Warning($"{Describe()}: no state \"{state}\"");
            return;
        }
        Settle();
        (clip, time, length, IsPlaying, waits) = (found, from, found.Length, true, false);
        Show();
    }

    /// <summary>For a figure, whose states don't build on each other: what the one before has shown or hidden is as it was, unless this one says so itself.</summary>
    internal void PlayAnew(string state, float from)
    {
        foreach (var (node, isThere) in turned)
            if (!node.IsDestroyed && Find(state)?.tracks.Any(track => track.move == Value.Active && track.node == node) != true)
                node.SetActive(isThere);
        Play(state, from);
    }

    /// <summary>Begins another round of what has ended, when it isn't time to rest.</summary>
    internal void Repeat()
    {
        Play(State);
        waits = rests && Pointer.IsAtRest;
    }

    public void Stop() => IsPlaying = false;

    public void SetBool(string name, bool value) => SetInteger(name, value ? 1 : 0);

    public bool GetBool(string name) => GetInteger(name) != 0;

    public void SetInteger(string name, int value)
    {
        values[name] = value;
        FollowChanges();
    }

    public int GetInteger(string name) => values.GetValueOrDefault(name);

    /// <summary>Holds until a change takes it. The state in which it is already begins anew.</summary>
    public void SetTrigger(string name)
    {
        triggers.Add(name);
        FollowChanges();
    }

    protected internal override void OnEnabled()
    {
        if (start.Length > 0 && clip == null)
            Play(start);
    }

    protected internal override void OnDisabled()
    {
        Settle();
        clip = null;
    }

    protected internal override void OnUpdate()
    {
        if (!IsPlaying || clip is not { } playing || (waits &= Pointer.IsAtRest))
            return;

        if (!playing.loop)
            Leisure.Disturb();
        var before = time;
        time += Clock.FrameTime * speed;
        var ends = time >= length;
        Tell(playing, before, time);
        if (ends && playing.loop && rests && Pointer.IsAtRest)
        {
            (time, waits) = (0, true);
        }
        else if (ends && playing.loop && length > 0)
        {
            time %= length;
            Tell(playing, -1, time);
        }
        if (clip != playing)
            return;
        time = Math.Min(time, length);
        Show();
        if (!ends)
            return;

        IsPlaying = playing.loop && length > 0;
        onComplete.Invoke(playing.name);
        if (clip == playing && !IsPlaying && playing.next.Length > 0)
            Play(playing.next);
        FollowChanges();
    }

    void Tell(Clip playing, float from, float to)
    {
        foreach (var mark in playing.marks)
        {
            if (mark.time > from && mark.time <= to || from == 0 && mark.time == 0)
                onEvent.Invoke(mark.name);
        }
    }

    void FollowChanges()
    {
        if (!IsLive)
            return;
        foreach (var change in changes)
        {
            if ((change.from.Length > 0 && change.from != State) || (change.to == State && !triggers.Contains(change.when)) || !Holds(change.when))
                continue;
            triggers.Remove(change.when);
            Play(change.to);
            return;
        }
    }

    bool Holds(string condition)
    {
        if (condition.StartsWith('!'))
            return !GetBool(condition[1..]);
        return condition.Split('=') is [var name, var value]
            ? int.TryParse(value, CultureInfo.InvariantCulture, out var number) && GetInteger(name) == number
            : triggers.Contains(condition) || GetBool(condition);
    }

    // Moving the nodes

    void Show()
    {
        foreach (var track in clip!.tracks)
        {
            var node = track.node ?? Node;
            if (node.IsDestroyed)
                continue;
            if (!still.TryGetValue(node, out var rest))
                still[node] = rest = new Rest(node.AnchoredPosition, node.Scale, node.Angle, AlphaOf(node));
            if (track.move == Value.Active)
                turned.TryAdd(node, node.ActiveSelf);
            Apply(node, track.move, track.ValueAt(time), rest);
        }
    }

    static void Apply(Node node, Value move, float value, in Rest rest)
    {
        switch (move)
        {
            case Value.X:
                node.AnchoredPosition = node.AnchoredPosition with { X = rest.Place.X + value };
                break;
            case Value.Y:
                node.AnchoredPosition = node.AnchoredPosition with { Y = rest.Place.Y + value };
                break;
            case Value.Angle:
                node.Angle = rest.Angle + value;
                break;
            case Value.Scale:
                node.Scale = rest.Scale * value;
                break;
            case Value.ScaleX:
                node.Scale = node.Scale with { X = rest.Scale.X * value };
                break;
            case Value.ScaleY:
                node.Scale = node.Scale with { Y = rest.Scale.Y * value };
                break;
            case Value.Alpha:
                SetAlpha(node, rest.Alpha * value);
                break;
            case Value.Fill when node.GetComponent<Image>() is { } image:
                image.FillAmount = value;
                break;
            case Value.Active:
                node.SetActive(value >= 0.5f);
                break;
        }
    }

    static float AlphaOf(Node node) => node.GetComponent<AlphaGroup>()?.Alpha ?? node.GetComponent<Graphic>()?.Alpha ?? 1;

    static void SetAlpha(Node node, float alpha)
    {
        if (node.GetComponent<AlphaGroup>() is { } group)
            group.Alpha = alpha;
        else if (node.GetComponent<Graphic>() is { } graphic)
            graphic.Alpha = alpha;
    }

    /// <summary>Puts everything back to where it was at rest.</summary>
    void Settle()
    {
        foreach (var (node, rest) in still)
        {
            if (node.IsDestroyed)
                continue;
            (node.AnchoredPosition, node.Scale, node.Angle) = (rest.Place, rest.Scale, rest.Angle);
            // What fades by itself meanwhile, like a sign of waiting, stays as it is.
            if (clip?.tracks.Any(track => track.move == Value.Alpha && (track.node ?? Node) == node) == true)
                SetAlpha(node, rest.Alpha);
        }
        still.Clear();
    }

    readonly record struct Rest(Vector2 Place, Vector2 Scale, float Angle, float Alpha);

    // What the template says

    /// <summary>What a track of a clip moves. Places, angles and sizes are seen from those that the node has at rest.</summary>
    public enum Value
    {
        X,
        Y,
        Angle,
        Scale,
        ScaleX,
        ScaleY,
        Alpha,

        /// <summary>The part that a filled image shows.</summary>
        Fill,

        /// <summary>Shown from half on.</summary>
        Active,
    }

    /// <summary>Written "0 0; 0.3 40 back; 0.6 0".</summary>
    public sealed record Keys(Key[] List)
    {
        public static Keys Parse(string text) => new([.. text.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(Key.Parse)]);
    }

    /// <summary>A value at a time, and how it is reached; written "0.3 40 back".</summary>
    public sealed record Key(float Time, float Value, Ease Ease)
    {
        public static Key Parse(string text)
        {
            var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length is not (2 or 3) || !float.TryParse(parts[0], CultureInfo.InvariantCulture, out var time) || !float.TryParse(parts[1], CultureInfo.InvariantCulture, out var value))
                throw new FormatException($"\"{text}\": expected time, value and perhaps an ease, like \"0.3 40 back\"");
            return new Key(time, value, parts.Length == 2 ? Eases.InOutSine : EaseOf(parts[2]));
        }

        static Ease EaseOf(string name) => name switch
        {
            "linear" => Eases.Linear,
            "in" => Eases.InQuad,
            "out" => Eases.OutCubic,
            "in-out" => Eases.InOutSine,
            "back" => Eases.OutBack,
            "bounce" => Eases.OutBounce,
            "step" => static part => part >= 1 ? 1 : 0,
            _ => throw new FormatException($"no ease \"{name}\": linear, in, out, in-out, back, bounce or step"),
        };
    }

    /// <summary>How one value of a node runs: keys="0 0; 0.3 40 back; 0.6 0".</summary>
    public sealed class Track
    {
        public Node? node = null;
        public Value move;
        public Keys keys = new([]);

        internal float ValueAt(float time)
        {
            var list = keys.List;
            if (list.Length == 0)
                return 0;
            var next = 0;
            while (next < list.Length && list[next].Time <= time)
                next++;
            if (next == 0)
                return list[0].Value;
            if (next == list.Length)
                return list[^1].Value;
            var (from, to) = (list[next - 1], list[next]);
            return from.Value + (to.Value - from.Value) * to.Ease((time - from.Time) / (to.Time - from.Time));
        }
    }

    /// <summary>A moment of a clip that code wants to hear of.</summary>
    public sealed class Mark
    {
        public float time = 0;
        public string name = "";
    }

    /// <summary>A state of an animator: what moves while it lasts, and which state comes after it.</summary>
    public sealed class Clip
    {
        public string name = "";

        /// <summary>Seconds; 0 ends with the last key.</summary>
        public float time = 0;
        public bool loop = false;
        public string next = "";
        public Track[] tracks = [];
        public Mark[] marks = [];

        internal float Length => time > 0 ? time : tracks.SelectMany(track => track.keys.List).Select(key => key.Time).Concat(marks.Select(mark => mark.time)).DefaultIfEmpty().Max();
    }

    /// <summary>A way from one state to another, taken when its condition holds: "isOpen", "!isOpen", "level=3", or a trigger's name.</summary>
    public sealed class Change
    {
        /// <summary>Empty for any state.</summary>
        public string from = "";
        public string to = "";
        public string when = "";
    }
}
