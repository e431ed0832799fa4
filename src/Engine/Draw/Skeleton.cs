using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A figure with named animations: a template of pictures whose root has an <see cref="Animator"/>. It is scaled to fit into the node.</summary>
public class Skeleton : Graphic
{
    [Bind] string data = "";
    [Bind] string animation = "";
    [Bind] bool loop = true;
    [Bind] float speed = 1;
    [Bind] bool rests;

    /// <summary>The figure that stands here. A copy knows the one that was copied with it, and makes its own.</summary>
    [Bind] Node? puppet;

    readonly Queue<(string Name, bool Loop)> waiting = [];
    string made = "";
    Vector2 fitted;

    /// <summary>Path of the template with the figure.</summary>
    public string Data
    {
        get => data;
        set
        {
            Set(ref data, value ?? "");
            if (IsLive)
                Make();
        }
    }

    public string Animation { get => animation; set => Play(value, loop); }

    public bool Loop { get => loop; set => loop = value; }

    /// <summary>What loops only to please ends its round while nobody touches anything.</summary>
    public bool Rests
    {
        get => rests;
        set
        {
            rests = value;
            if (Animator is { } animator)
                animator.Rests = value;
        }
    }

    public float Speed
    {
        get => speed;
        set
        {
            speed = value;
            if (Animator is { } animator)
                animator.Speed = value;
        }
    }

    public bool IsPlaying => Animator is { IsPlaying: true };

    /// <summary>Where the animation stands, in seconds.</summary>
    public float Time => Animator?.Time ?? 0;

    /// <summary>An animation has run to its end; gives its name. Looping ones tell each time.</summary>
    public Listeners<string> onComplete { get; } = new();

    public Listeners<string> onEvent { get; } = new();

    /// <summary>While nobody sees it, the figure of before still stands there.</summary>
    Animator? Animator => made == data ? puppet.Alive()?.GetComponent<Animator>() : null;

    /// <summary>The animator of the figure, or of its sleeping prototype before the figure is shown.</summary>
    Animator? Known => Animator ?? Templates.Load(data)?.GetComponent<Animator>();

    public bool Has(string name) => Known?.HasState(name) == true;

    /// <summary>Seconds.</summary>
    public float Duration(string name) => Known?.Duration(name) ?? 0;

    /// <param name="from">Where in the animation it begins, in seconds.</param>
    public void Play(string name, bool loop = false, float from = 0)
    {
        waiting.Clear();
        Begin(name, loop, from);
    }

    /// <summary>Plays when the one before has ended.</summary>
    public void Queue(string name, bool loop = false)
    {
        if (IsPlaying)
            waiting.Enqueue((name, loop));
        else
            Begin(name, loop);
    }

    public void Stop()
    {
        waiting.Clear();
        Animator?.Stop();
    }

    void Begin(string name, bool loop, float from = 0)
    {
        (animation, this.loop) = (name, loop);
        if (name.Length > 0 && Animator is { } animator)
            animator.PlayAnew(name, from);
    }

    void Make()
    {
        if (made == data)
            return;
        var isOther = made.Length > 0;
        if (isOther && data.Length == 0)
            animation = "";
        made = data;
        puppet.Alive()?.Destroy();
        puppet = data.Length == 0 ? null : Templates.Create(data, Node);
        if (puppet == null)
        {
            if (data.Length > 0)
                Log.Warning($"{Describe()}: no figure \"{data}\"");
            return;
        }
        Fit();
        if (!Touchable)
            puppet.GetOrAddComponent<AlphaGroup>().BlocksTouches = false;
        if (Animator is not { } animator)
            return;
        (animator.Speed, animator.Rests) = (speed, rests);
        animator.onEvent.Add(onEvent.Invoke);
        animator.onComplete.Add(Ended);
        // What the former figure did the next one may not know; whoever changes it says what it does.
        if (animation.Length > 0 && (!isOther || animator.HasState(animation)))
            animator.Play(animation);
    }

    void Ended(string name)
    {
        onComplete.Invoke(name);
        if (name != animation)
            return;
        if (waiting.TryDequeue(out var next))
            Begin(next.Name, next.Loop);
        else if (loop && !IsPlaying)
            Animator?.Repeat();
    }

    void Fit()
    {
        fitted = Node.Size;
        var (own, shape) = (fitted, puppet!.Size);
        if (own.X > 0 && own.Y > 0 && shape.X > 0 && shape.Y > 0)
            puppet.Scale = new Vector2(Math.Min(own.X / shape.X, own.Y / shape.Y));
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Make();
    }

    /// <summary>The figure's pictures draw themselves; they take over how visible the skeleton is.</summary>
    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
    }

    protected internal override void OnLateUpdate()
    {
        if (puppet.Alive() != null && Node.Size != fitted)
            Fit();
        if (puppet.Alive() is { } shown && (Color.Alpha < 255 || shown.GetComponent<AlphaGroup>() != null))
            shown.GetOrAddComponent<AlphaGroup>().Alpha = Alpha;
    }
}
