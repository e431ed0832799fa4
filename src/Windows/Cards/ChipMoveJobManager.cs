using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// All chips of the card table, those that lie and those that fly. Hundreds can be on their way at once, so they are no nodes but records in one list, and one
/// graphic that copies ready pictures.
/// </summary>
public sealed class ChipMoveJobManager : Graphic
{
    public const float Width = 62, Height = 65;

    const int Turns = 12;

    static readonly string[] faces = ["green", "ink", "blue", "saffron", "red", "plum"];

    static readonly AppStatic<Dictionary<(int Face, int Turn, float Scale), Drawn>> pictures = new(static () => []);

    readonly List<ChipMoveJobData> jobDatas = [];
    double now;

    /// <summary>A chip on its way. When it has arrived, it stays or is gone.</summary>
    struct ChipMoveJobData
    {
        public ChipObject chip;
        public Vector2 startPositions, endPositions;
        public double startTime;
        public float duration;
        public bool bIsPlaySFX, isStart, vanishes;
    }

    /// <summary>Whose chips are drawn, in this order.</summary>
    public IReadOnlyList<GamblingPlaceWidget> places { get; set; } = [];

    public int Flying => jobDatas.Count;

    /// <summary>Each value that is offered has a colour.</summary>
    public static int FaceOf(long value) => value switch { <= 100 => 0, <= 500 => 1, <= 1000 => 2, <= 5000 => 3, <= 10_000 => 4, <= 50_000 => 5, _ => 3 };

    public static string PictureOf(long value) => $"Textures/Look/chip-{faces[FaceOf(value)]}";

    /// <summary>Sends a chip from one place to another; both are seen from the middle of this node.</summary>
    public void AddJobSystem(ChipObject chip, Vector2 from, Vector2 to, float duration, float delay, bool withSound, bool vanishes)
    {
        jobDatas.Add(new() { chip = chip, startPositions = from, endPositions = to, startTime = now + delay, duration = duration, bIsPlaySFX = withSound, vanishes = vanishes });
        Node.Report(Changes.Look);
    }

    /// <summary>Ends all flights; completing puts the chips where they were to arrive.</summary>
    public void ClearJobSystem(bool complete)
    {
        foreach (var job in complete ? jobDatas : [])
            (job.chip.position, job.chip.isShown) = (job.endPositions, !job.vanishes);
        jobDatas.Clear();
        Node.Report(Changes.Look);
    }

    public void Redraw() => Node.Report(Changes.Look);

    protected override void OnUpdate()
    {
        now += Clock.FrameTime;
        if (jobDatas.Count == 0)
            return;
        for (var i = jobDatas.Count - 1; i >= 0; i--)
        {
            var job = jobDatas[i];
            if (job.startTime > now)
                continue;
            if (!job.isStart)
            {
                job.isStart = job.chip.isShown = true;
                if (job.bIsPlaySFX)
                    MusicManager.Inst.PlaySoundCleverly(SoundDefine.GamblingBet);
            }
            var part = job.duration <= 0 ? 1 : Math.Min(1, (float)((now - job.startTime) / job.duration));
            job.chip.position = Vector2.Lerp(job.startPositions, job.endPositions, part);
            jobDatas[i] = job;
            if (part < 1)
                continue;
            job.chip.isShown = !job.vanishes;
            jobDatas[i] = jobDatas[^1];
            jobDatas.RemoveAt(jobDatas.Count - 1);
        }
        Node.Report(Changes.Look);
    }

    protected override bool ShowsOnlyPictures => true;

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        var own = Node.Rect;
        foreach (var place in places)
        {
            foreach (var chip in place.chipLinkList)
            {
                if (chip.isShown)
                    Show(canvas, PictureOf(chip.face, chip.angle * Turns / 100, PictureScale), alpha, chip.position.X - own.X, own.Max.Y - chip.position.Y);
            }
        }
    }

    /// <summary>A chip lies turned by up to a quarter: the light comes from above.</summary>
    static Drawn PictureOf(int face, int turn, float scale)
    {
        if (pictures.Value.TryGetValue((face, turn, scale), out var known))
            return known;
        var side = (int)MathF.Ceiling((Width + Height) * 0.72f * scale);
        using var surface = SKSurface.Create(new SKImageInfo(side, side, SKColorType.Bgra8888, SKAlphaType.Premul));
        surface.Canvas.Translate(side / 2f, side / 2f);
        surface.Canvas.RotateDegrees(turn * 90f / Turns);
        surface.Canvas.Scale(scale);
        var sprite = Pictures.Load($"Textures/Look/chip-{faces[face]}")!;
        surface.Canvas.DrawImage(sprite.Texture.Image, sprite.Area, SKRect.Create(-Width / 2, -Height / 2, Width, Height), Texture.Smooth);
        var picture = surface.Snapshot(Seen(surface, side));
        return pictures.Value[(face, turn, scale)] = new Drawn(picture, -picture.Width / 2 / scale, -picture.Height / 2 / scale, scale);
    }

    /// <summary>What is round leaves corners empty, which would be copied with each chip: the smallest square round the middle that holds all of it.</summary>
    static SKRectI Seen(SKSurface surface, int side)
    {
        using var pixels = surface.PeekPixels();
        var all = pixels.GetPixelSpan<uint>();
        var empty = 0;
        while (empty < side / 2 - 1 && IsEmpty(all, empty))
            empty++;
        return new SKRectI(empty, empty, side - empty, side - empty);

        // The outermost pixels of what is left.
        bool IsEmpty(ReadOnlySpan<uint> pixels, int ring)
        {
            var (length, last) = (side - 2 * ring, side - 1 - ring);
            if (pixels.Slice(ring * side + ring, length).ContainsAnyExcept(0u) || pixels.Slice(last * side + ring, length).ContainsAnyExcept(0u))
                return false;
            for (var row = ring; row <= last; row++)
            {
                if ((pixels[row * side + ring] | pixels[row * side + last]) != 0)
                    return false;
            }
            return true;
        }
    }
}

/// <summary>A chip on the card table.</summary>
public sealed class ChipObject(int player, long value, int turn)
{
    public int playerIdx { get; } = player;

    public long bet { get; } = value;

    public int face { get; } = ChipMoveJobManager.FaceOf(value);

    /// <summary>In hundredths.</summary>
    public int angle { get; } = Math.Clamp(turn, 0, 99);

    public Vector2 position { get; set; }

    public bool isShown { get; set; }
}
