using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A die in the air: a cube that turns, and comes to rest with the wanted face towards the player.</summary>
public sealed class TumblingDie : Graphic
{
    /// <summary>The cube's edge in the air and the height of its hops, in parts of the width.</summary>
    const float Edge = 0.74f, Hop = 0.34f;

    /// <summary>At rest its face is as large, and as far above the middle, as on the die that lies there; the house's own has a dark rim.</summary>
    const float EdgeAtRest = 0.95f, EdgeWithRim = 1, AboveMiddle = 0.0375f;

    const float HopTime = 0.3f;

    /// <summary>So long it takes to leave the table.</summary>
    const float RiseTime = 0.12f;
    const float TurnSpeed = 13;
    const float PipAt = 0.5f, PipSize = 0.2f;

    static readonly SKColor pipRed = SKColor.Parse("#F0564F"), pip = SKColor.Parse("#0F5F80");
    static readonly (SKColor Light, SKColor Dark) ivory = (SKColor.Parse("#FFFDF6"), SKColor.Parse("#D9B27A")), gold = (SKColor.Parse("#FFE27C"), SKColor.Parse("#C9700A"));

    /// <summary>How the cube must be turned to show a face; opposite faces add up to seven.</summary>
    static readonly Quaternion[] facing =
    [
        Quaternion.Identity,
        Quaternion.CreateFromAxisAngle(Vector3.UnitY, -MathF.PI / 2),
        Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2),
        Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2),
        Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2),
        Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI),
    ];

    Quaternion turn = Quaternion.Identity, from, to;
    Vector3 axis = Vector3.UnitX;
    float time, restTime, restsFor;

    public bool IsGold { get; set; }

    /// <summary>The faces of a skin; null for the house's own.</summary>
    public DiceBundle? Skin { get; set; }

    /// <summary>Throws it up from the face that lies on top.</summary>
    public void Toss(int face)
    {
        turn = facing[face - 1];
        var way = Random.Shared.NextSingle() * MathF.Tau;
        axis = Vector3.Normalize(new Vector3(MathF.Cos(way), MathF.Sin(way), 0.35f));
        (time, restsFor) = (0, 0);
    }

    public void ComeToRest(int face, float seconds) => (from, to, restTime, restsFor) = (turn, facing[face - 1], 0, Math.Max(seconds, 0.01f));

    protected override void OnUpdate()
    {
        var passed = Clock.FrameTime;
        time += passed;
        if (restsFor > 0)
        {
            restTime = Math.Min(restsFor, restTime + passed);
            turn = Quaternion.Slerp(from, to, Eases.OutQuad(restTime / restsFor));
        }
        else
        {
            turn = Quaternion.Normalize(Quaternion.CreateFromAxisAngle(axis, TurnSpeed * passed) * turn);
        }
        Node.Report(Changes.Look);
    }

    /// <summary>From its middle to a corner, however it is turned.</summary>
    public override SKRect Overhang
    {
        get
        {
            var size = Node.Size;
            var (half, lift) = In(size.X);
            var reach = half * 1.01f * MathF.Sqrt(3);
            return new SKRect(reach - size.X / 2, reach + lift - size.Y / 2, reach - size.X / 2, reach - lift - size.Y / 2);
        }
    }

    /// <summary>Half of the cube's edge now, and how high it is.</summary>
    (float Half, float Lift) In(float width)
    {
        var falls = restsFor > 0 ? 1 - restTime / restsFor : 1;
        var flies = Math.Min(falls, time / RiseTime);
        var atRest = Skin == null ? EdgeWithRim : EdgeAtRest;
        var hop = MathF.Abs(MathF.Sin(time / HopTime * MathF.PI / 2)) * Hop * falls;
        return (width * (atRest + (Edge - atRest) * flies) / 2, width * (hop + AboveMiddle * (1 - flies)));
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        var (half, lift) = In(size.Width);
        canvas.Translate(size.Width / 2, size.Height / 2 - lift);
        using var paint = new SKPaint { IsAntialias = true };
        for (var face = 1; face <= facing.Length; face++)
            PaintFace(canvas, face, half, alpha, paint);
    }

    void PaintFace(SKCanvas canvas, int face, float half, float alpha, SKPaint paint)
    {
        // A face looks along z before the cube is turned to it.
        var place = turn * Quaternion.Inverse(facing[face - 1]);
        var normal = Vector3.Transform(Vector3.UnitZ, place);
        if (normal.Z <= 0.01f)
            return;
        var across = Vector3.Transform(Vector3.UnitX, place);
        var up = Vector3.Transform(Vector3.UnitY, place);
        canvas.Save();
        canvas.Concat(new SKMatrix(across.X, -up.X, normal.X * half, -across.Y, up.Y, -normal.Y * half, 0, 0, 1));

        // The face that looks at the player is as light as on the die that lies there.
        var shine = Math.Clamp(0.35f + 0.65f * normal.Z + 0.3f * normal.Y, 0, 1);
        if (Skin != null)
        {
            Skin.PaintFace(canvas, face, half, shine, paint);
            canvas.Restore();
            return;
        }
        var (light, dark) = IsGold ? gold : ivory;
        Fill(half * 1.01f, half * 0.22f, dark);
        Fill(half * 0.95f, half * 0.5f, Mix(dark, light, shine));
        paint.Color = WithAlpha(face == 1 && !IsGold ? pipRed : pip);
        PaintPips(canvas, face, half, paint);
        canvas.Restore();

        void Fill(float half, float corner, SKColor colour)
        {
            paint.Color = WithAlpha(colour);
            canvas.DrawRoundRect(-half, -half, half * 2, half * 2, corner, corner, paint);
        }

        SKColor WithAlpha(SKColor colour) => colour.WithAlpha((byte)(255 * alpha));
    }

    /// <summary>As on the die that lies there afterwards.</summary>
    void PaintPips(SKCanvas canvas, int face, float half, SKPaint brush)
    {
        var (at, size) = (half * PipAt, half * PipSize);
        if (face == 1 && !IsGold)
        {
            // The one is a blossom.
            canvas.DrawRect(-size, -size, size * 2, size * 2, brush);
            Pair(size, 0);
            Pair(0, size);
            return;
        }
        if (face % 2 == 1)
            canvas.DrawCircle(0, 0, size, brush);
        if (face > 1)
            Pair(-at, -at);
        if (face > 3)
            Pair(at, -at);
        if (face == 6)
            Pair(-at, 0);

        void Pair(float x, float y)
        {
            canvas.DrawCircle(x, y, size, brush);
            canvas.DrawCircle(-x, -y, size, brush);
        }
    }

    static SKColor Mix(SKColor a, SKColor b, float part) => new(
        (byte)(a.Red + (b.Red - a.Red) * part), (byte)(a.Green + (b.Green - a.Green) * part), (byte)(a.Blue + (b.Blue - a.Blue) * part));
}
