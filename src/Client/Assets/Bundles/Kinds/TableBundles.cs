using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Dice: one cube with six faces, and what it plays beside the throw.</summary>
public sealed class DiceBundle : BaseBundle
{
    const int Faces = 6;
    const float Shade = 110;

    /// <summary>Bright greys with a touch of blue, like the house's own used dice.</summary>
    static readonly float[] withoutColours =
    [
        0.16f, 0.32f, 0.06f, 0, 0.36f,
        0.16f, 0.32f, 0.06f, 0, 0.40f,
        0.16f, 0.32f, 0.06f, 0, 0.42f,
        0, 0, 0, 1, 0,
    ];

    SKColor edge;
    readonly Sprite[] faces = new Sprite[Faces];
    readonly Sprite?[] usedFaces = new Sprite?[Faces];

    /// <summary>An effect for doubles, with an animation for each place of the table.</summary>
    public string? vfxData { get; private set; }

    public DiceConfig1 diceConfig { get; private set; } = new();

    /// <summary>1 to 6.</summary>
    public Sprite Face(int number) => faces[number - 1];

    /// <summary>The same without its colours, for a die whose number has been walked.</summary>
    public Sprite UsedFace(int number) => usedFaces[number - 1] ??= Used(Face(number));

    static Sprite Used(Sprite face)
    {
        using var surface = SKSurface.Create(new SKImageInfo(face.Width, face.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var grey = new SKPaint { ColorFilter = SKColorFilter.CreateColorMatrix(withoutColours) };
        surface.Canvas.DrawImage(face.Texture.Image, face.Area, SKRect.Create(face.Width, face.Height), SKSamplingOptions.Default, grey);
        return new Sprite(new Texture(surface.Snapshot(), face.Name));
    }

    /// <summary>Paints a face of the cube in the air, round the middle; the drawings show the die from above, with its lower edge.</summary>
    /// <param name="shine">How much light falls on it, 0 to 1.</param>
    public void PaintFace(SKCanvas canvas, int number, float half, float shine, SKPaint paint)
    {
        const float Border = 4, Side = 152;
        var face = Face(number);
        var scale = half * 2 / Side;
        paint.Color = Shaded(edge, shine);
        canvas.DrawRoundRect(-half * 1.01f, -half * 1.01f, half * 2.02f, half * 2.02f, half * 0.22f, half * 0.22f, paint);
        paint.Color = SKColors.Black;
        canvas.Save();
        canvas.ClipRoundRect(new SKRoundRect(new SKRect(-half, -half, half, half), half * 0.5f), antialias: true);
        canvas.Scale(scale);
        var area = SKRect.Create(face.Area.Left + Border, face.Area.Top + Border, Side, Side);
        canvas.DrawImage(face.Texture.Image, area, SKRect.Create(-Side / 2, -Side / 2, Side, Side), new SKSamplingOptions(SKFilterMode.Linear), paint);
        paint.Color = SKColors.Black.WithAlpha((byte)(Shade * (1 - shine)));
        canvas.DrawRect(-Side / 2, -Side / 2, Side, Side, paint);
        canvas.Restore();
    }

    static SKColor Shaded(SKColor colour, float shine)
    {
        var part = 1 - Shade / 255f * (1 - shine);
        return new SKColor((byte)(colour.Red * part), (byte)(colour.Green * part), (byte)(colour.Blue * part));
    }

    public override void Unpack(AssetBundle bundle)
    {
        var atlas = Needed(bundle.Load<SpriteAtlas>("Atlas"), "Atlas");
        for (var number = 1; number <= Faces; number++)
            faces[number - 1] = Needed(atlas.GetSprite($"{number}"), $"the face {number}");
        vfxData = Figure(bundle, "effect_SkeletonData");
        if (Config(bundle, $"dice_{id}_u_config") is not { } config)
            return;
        diceConfig = new DiceConfig1(config);
        edge = ColorUtils.ToColor(config["edge"]?.ToString());
    }
}

/// <summary>The figures of the four sides.</summary>
public sealed class PieceBundle : BaseBundle
{
    const int Sides = 4;

    public readonly Sprite[] m_pieces = new Sprite[Sides];

    /// <summary>What the steps are written on, where the skin has pictures of its own for that.</summary>
    public readonly Sprite?[] m_links = new Sprite?[Sides];

    /// <summary>What moves about on top of the figures, where a skin has that.</summary>
    public readonly Sprite?[] m_tops = new Sprite?[Sides];

    public Vector2 headPos { get; private set; }

    public Vector2 headScale { get; private set; }

    public Vector2 headRect { get; private set; }

    public override void Unpack(AssetBundle bundle)
    {
        var atlas = Needed(First<SpriteAtlas>(bundle, "Atlas", $"{id}_Atlas"), "Atlas");
        var config = Config(bundle, $"chess_{id}_config");
        var (showStep, isHead) = (config?["showStep"]?.ToBoolean() == true, config?["isHead"]?.ToBoolean() == true);
        if (config?["headPos"]?.ToString().Split('|') is [var place, var scale, var size])
            (headPos, headScale, headRect) = (place.ToVector2(), scale.ToVector2(), size.ToVector2());
        for (var side = 0; side < Sides; side++)
        {
            m_pieces[side] = Needed(atlas.GetSprite($"{side}"), $"the figure {side}");
            m_links[side] = showStep ? atlas.GetSprite($"s{side}") : null;
            m_tops[side] = isHead ? atlas.GetSprite($"{side}1") : null;
        }
    }
}

/// <summary>A board, and the table under it.</summary>
public sealed class ThemeBundle : BaseBundle
{
    static readonly string[] names = ["board", "board-green", "board-yellow", "board-blue"];

    AssetBundle source = null!;

    public Sprite Table { get; private set; } = null!;

    /// <summary>What moves on the table, under the board.</summary>
    public string? spine { get; private set; }

    /// <summary>The board as the player of a side sees it, whose corner lies at the lower left.</summary>
    public Sprite Board(int side) => source.Load<Sprite>(names[side]) ?? source.Load<Sprite>(names[0])!;

    public override void Unpack(AssetBundle bundle)
    {
        source = bundle;
        Needed(bundle.Load<Sprite>(names[0]), names[0]);
        Table = new Sprite(Needed(bundle.Load<Texture>("bg"), "bg"));
        spine = Figure(bundle, FigureName);
    }
}

/// <summary>What is seen when pieces start, capture or arrive: a template of its own.</summary>
public abstract class PieceEffectBundle : BaseBundle
{
    public string vfxBlueprint { get; private set; } = "";

    public override void Unpack(AssetBundle bundle) => vfxBlueprint = Needed(Figure(bundle, "vfx"), "vfx");
}

public sealed class ChessBornBundle : PieceEffectBundle;

public sealed class ChessFightBundle : PieceEffectBundle;

public sealed class ChessEndBundle : PieceEffectBundle;

/// <summary>A bubble to speak in.</summary>
public sealed class BubbleBundle : BaseBundle
{
    public Sprite m_bg { get; private set; } = null!;

    /// <summary>The corner that points at the speaker.</summary>
    public Sprite? m_angle { get; private set; }

    public Sprite? m_crbg { get; private set; }

    /// <summary>What stands on its upper edge, and what hangs from the lower one; and both for bubbles that are turned round.</summary>
    public Sprite? m_top { get; private set; }

    public Sprite? m_btm { get; private set; }

    public Sprite? m_topReversal { get; private set; }

    public Sprite? m_btmReversal { get; private set; }

    /// <summary>The same, moving: a figure with the animations "top" and "bottom", or one of them.</summary>
    public string? skeData { get; private set; }

    /// <summary>Null for the usual one.</summary>
    public SKColor? TextColor { get; private set; }

    public override void Unpack(AssetBundle bundle)
    {
        var atlas = Needed(First<SpriteAtlas>(bundle, "Atlas", id), "Atlas");
        m_bg = Needed(atlas.GetSprite($"bubbles_{id}"), "the bubble");
        m_angle = atlas.GetSprite($"bubbles_angle_{id}");
        m_crbg = atlas.GetSprite("crbg");
        (m_top, m_topReversal) = (atlas.GetSprite($"material_top_bubbles_{id}"), atlas.GetSprite("material_bubbles_top_reversal"));
        (m_btm, m_btmReversal) = (atlas.GetSprite($"material_bubbles_{id}"), atlas.GetSprite($"material_bubbles_Reversal_{id}"));
        skeData = Figure(bundle, FigureName);
        if (Config(bundle)?["TextColor"] is { } colour)
            TextColor = ColorUtils.ToColor(colour.ToString());
    }
}
