/*
 * Moves and paints a swarm of short-lived sprites or, without sprites, coloured paper rectangles.
 * Play only arms the sending; OnUpdate then ages and moves what flies, lets Send add newcomers and
 * reports the new look, while Paint and Overhang read the same list without changing it. Positions
 * are kept in the node's own coordinates with y upwards, and Paint turns them over for the canvas.
 * A run ends when sending is over and the list is empty; OnDisabled cuts it short and clears the
 * list.
 */
using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Many small pictures that fly out of the node: bursts, sparkles, confetti. Pairs of numbers are ends between which chance decides.</summary>
public class Particles : Graphic
{
    [Bind] Sprite[] sprites = [];
    [Bind] SKColor[] colours = [];

    // How many at once, and how many a second for how long.
    [Bind] int burst = 20;
    [Bind] float rate;
    [Bind] float duration = 1;
    [Bind] bool loop;

    [Bind] Vector2 life = new(0.6f, 1.2f);
    [Bind] Vector2 speed = new(300, 700);

    // Degrees; 90 is upwards.
    [Bind] Vector2 direction = new(0, 360);
    [Bind] Vector2 sizes = new(20, 40);
    [Bind] Vector2 spin = new(-360, 360);
    [Bind] float gravity = 900;
    /// <summary>
    /// Speed shrinks by a factor of e^-drag a second: with 1, about 37% is left after one second,
    /// gravity aside.
    /// </summary>
    [Bind] float drag = 1;
    [Bind] bool area;
    [Bind] bool autoPlay = true;

    /// <summary>How much of the way to the target a particle goes in a fiftieth of a second.</summary>
    const float Pull = 0.09f, PullTime = 0.02f;

    /// <summary>So many pictures are kept from one size to twice that.</summary>
    const int SizesOfDouble = 4;

    readonly List<Particle> flying = [];
    float time, owed;
    bool sends;

    /// <summary>What flies, when it isn't known before.</summary>
    public IReadOnlyList<Sprite> Sprites { get => sprites; set => sprites = [.. value]; }

    public bool AutoPlay { get => autoPlay; set => autoPlay = value; }

    public bool IsPlaying => sends || flying.Count > 0;

    /// <summary>Draws all particles towards the middle of this node, wherever it is.</summary>
    public Node? Target { get; set; }

    /// <summary>The last particle has gone.</summary>
    public Listeners onStopped { get; } = new();

    /// <summary>
    /// The burst is only noted as owed here; the next OnUpdate makes it. Particles that still fly
    /// are left alone.
    /// </summary>
    public void Play()
    {
        (time, owed, sends) = (0, burst, true);
        Node.Report(Changes.Look);
    }

    /// <summary>Sends no new particles out; those that fly live on.</summary>
    public void Stop() => sends = false;

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (autoPlay)
            Play();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        sends = false;
        flying.Clear();
    }

    protected internal override void OnUpdate()
    {
        if (!IsPlaying)
            return;
        Leisure.Disturb();
        var passed = Clock.FrameTime;
        var target = Target.Alive() is { } drawing ? Node.WorldToLocal(drawing.LocalToWorld(drawing.Rect.Centre)) : (Vector2?)null;
        // What remains of the way shrinks to 0.91 to the power of passed / 0.02, so the pull
        // doesn't depend on the frame rate: 0.02 s gives 0.09 and 0.04 s gives 0.172, the same as
        // two short steps.
        var pull = 1 - MathF.Pow(1 - Pull, passed / PullTime);
        // Backwards, because a dead particle's slot is filled with the last one, which has had its
        // step by then. Going forwards, the one moved in would miss its step.
        for (var i = flying.Count - 1; i >= 0; i--)
        {
            var particle = flying[i];
            particle.Age += passed;
            if (particle.Age >= particle.Life)
            {
                flying[i] = flying[^1];
                flying.RemoveAt(flying.Count - 1);
                continue;
            }
            particle.Way *= MathF.Exp(-drag * passed);
            particle.Way.Y -= gravity * passed;
            particle.Place += particle.Way * passed;
            if (target is { } end)
                particle.Place += (end - particle.Place) * pull;
            particle.Angle += particle.Spin * passed;
            // Particle is a struct, so the changed copy must be put back into the list.
            flying[i] = particle;
        }
        // Comes after the loop, so newcomers are first painted at their starting place with an age
        // of 0.
        Send(passed);
        Node.Report(Changes.Look);
        if (!IsPlaying)
            onStopped.Invoke();
    }

    void Send(float passed)
    {
        if (!sends)
            return;
        time += passed;
        // The fraction is carried over: at a rate of 30 and frames of 0.02 s, 0.6 is owed, then
        // 1.2, so one goes out and 0.2 stays.
        owed += rate * passed;
        for (; owed >= 1; owed--)
            flying.Add(New());
        // Without a rate there is no waiting for the duration: unless it loops, sending ends right
        // after the burst.
        if (time < duration && rate > 0)
            return;
        if (loop)
            (time, owed) = (0, owed + burst);
        else
            sends = false;
    }

    Particle New()
    {
        var own = Node.Rect;
        var way = Between(direction) * MathF.PI / 180;
        // Life has a floor because Paint divides by it. Without spin, pictures start upright. Look
        // is drawn once, so a particle keeps its colour and sprite.
        return new Particle
        {
            Place = area ? own.Min + new Vector2(Random.Shared.NextSingle(), Random.Shared.NextSingle()) * own.Size : own.Centre,
            Way = new Vector2(MathF.Cos(way), MathF.Sin(way)) * Between(speed),
            Life = Math.Max(0.01f, Between(life)),
            Size = Between(sizes),
            Spin = Between(spin),
            Angle = Between(new Vector2(0, spin == Vector2.Zero ? 0 : 360)),
            Look = Random.Shared.Next(1 << 20),
        };
    }

    static float Between(Vector2 ends) => ends.X + (ends.Y - ends.X) * Random.Shared.NextSingle();

    public override SKRect Overhang
    {
        get
        {
            var own = Node.Rect;
            var reach = SKRect.Empty;
            // They turn, and the corners of a tall picture are far from its middle.
            var corner = sprites.Aggregate(0.75f, static (most, sprite) => Math.Max(most, 0.53f * new Vector2(1, sprite.Height / (float)sprite.Width).Length()));
            foreach (var particle in flying)
            {
                // Size is the width, so half the diagonal of a 1:2 picture is 1.12 times it; the
                // factor 0.53 instead of 0.5 leaves a little room, giving 1.19. Sides that nothing
                // crosses stay 0.
                var half = particle.Size * corner;
                reach.Left = Math.Max(reach.Left, own.X - particle.Place.X + half);
                reach.Right = Math.Max(reach.Right, particle.Place.X - own.Max.X + half);
                reach.Top = Math.Max(reach.Top, particle.Place.Y - own.Max.Y + half);
                reach.Bottom = Math.Max(reach.Bottom, own.Y - particle.Place.Y + half);
            }
            return reach;
        }
    }

    protected internal override bool ShowsOnlyPictures => sprites.Length > 0;

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        var own = Node.Rect;
        var matrix = canvas.TotalMatrix;
        foreach (var particle in flying)
        {
            // They fade in the last third of their life.
            var left = Math.Min(1, (1 - particle.Age / particle.Life) * 3);
            var colour = colours.Length > 0 ? colours[particle.Look % colours.Length] : Color;
            var place = matrix.PreConcat(SKMatrix.CreateTranslation(particle.Place.X - own.X, own.Max.Y - particle.Place.Y)).PreConcat(SKMatrix.CreateRotationDegrees(-particle.Angle));
            if (sprites.Length > 0)
            {
                // Dividing by 7 first keeps sprite and colour from going in step when both lists
                // are equally long.
                var sprite = sprites[particle.Look / 7 % sprites.Length];
                // A few sizes serve all.
                var length = MathF.Pow(2, MathF.Ceiling(MathF.Log2(MathF.Max(1, particle.Size * PictureScale)) * SizesOfDouble) / SizesOfDouble);
                // Lengths are rounded up to quarter steps of a doubling, so 30 becomes 32 and 20
                // becomes about 22.6; the picture is then only scaled down slightly.
                var drawn = SmallPictures.Get(sprite, length, length * sprite.Height / sprite.Width);
                var picture = drawn.Image;
                var scale = particle.Size / picture.Width;
                // Read from the end: the picture is centred on its middle, scaled, turned, then
                // moved to its place.
                place = place.PreConcat(SKMatrix.CreateScale(scale, scale)).PreConcat(SKMatrix.CreateTranslation(-picture.Width / 2f, -picture.Height / 2f));
                if (!Turned.Show(canvas, drawn.Pixels, place, colour, alpha * left))
                {
                    canvas.SetMatrix(place);
                    canvas.DrawImage(picture, 0, 0, new SKSamplingOptions(SKFilterMode.Linear), PictureBrush(colour, alpha * left));
                }
            }
            else
            {
                // Paper that turns over while it falls.
                var width = particle.Size * MathF.Abs(MathF.Cos(particle.Angle * 0.05f));
                canvas.SetMatrix(place);
                // The width follows the angle: full at 0, nearly nothing at about 31 degrees, full
                // again at about 63.
                canvas.DrawRect(-width / 2, -particle.Size * 0.3f, width, particle.Size * 0.6f, Brush(colour, alpha * left));
            }
        }
        // SetMatrix replaces the whole matrix, so the caller's must be restored.
        canvas.SetMatrix(matrix);
    }

    struct Particle
    {
        public Vector2 Place, Way;
        public float Age, Life, Size, Angle, Spin;
        public int Look;
    }
}
