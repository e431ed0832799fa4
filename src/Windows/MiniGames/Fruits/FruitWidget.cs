using System.Numerics;
using SkiaSharp;
using SyntheticFruits;
using Vorna.Engine;

namespace Vorna;

/// <summary>A fruit as it is seen: it follows its body, blinks, and turns red while it lies too high.</summary>
public sealed class FruitWidget : Component
{
    /// <summary>Window units for one of the jar.</summary>
    public const float Scale = 100;

    const double Flash = 0.5;
    const float Tremble = 0.4f;

    static readonly Vector2 pictureSize = new(264, 280);
    static readonly SKColor warning = new(242, 92, 92);

    /// <summary>How long a face stays: eyes shut, eyes open.</summary>
    static readonly (float Shortest, float Longest)[] faces = [(0.2f, 0.8f), (4.5f, 6)];

    [Bind] readonly Node mark = null!;

    Image picture = null!;
    Fruit? fruit;
    bool isDrawnAtRest;
    double nextFace;

    protected override void OnCreated() => picture = GetComponent<Image>()!;

    public Fruit? Fruit => fruit;

    public void Load(Fruit shown)
    {
        (fruit, isDrawnAtRest) = (shown, false);
        Node.SizeDelta = SizeOf(shown.Level);
        mark.SetActive(false);
        ShowFace(1);
    }

    public void Mark(bool isOn) => mark.SetActive(isOn);

    void ShowFace(int face)
    {
        picture.Sprite = PictureOf(fruit!.Level, face == 0);
        nextFace = Clock.Time + faces[face].Shortest + Random.Shared.NextSingle() * (faces[face].Longest - faces[face].Shortest);
    }

    static readonly string[] pictures = [.. Enumerable.Range(0, SynthetisFruitsDefine.FruitTypeCount).SelectMany(static level => new[] { $"Textures/Look/fruit-{level}", $"Textures/Look/fruit-{level}-blink" })];

    /// <summary>With its leaves.</summary>
    public static Vector2 SizeOf(int level) => pictureSize * SynthetisFruitsDefine.Radii[level];

    public static Sprite? PictureOf(int level, bool blinks = false) => Pictures.Load(pictures[level * 2 + (blinks ? 1 : 0)]);

    /// <param name="part">How far it is from the last step of the jar to the next.</param>
    public void Follow(float part)
    {
        if (fruit is not { } shown)
            return;
        if (Clock.Time >= nextFace && !Pointer.IsAtRest)
            ShowFace(Random.Shared.Next(faces.Length));
        var color = shown.IsWarning && Clock.Time / Flash % 2 < 1 ? warning : SKColors.White;
        if (picture.Color != color)
            picture.Color = color;
        if (shown.Rests && isDrawnAtRest)
            return;
        var place = Vector2.Lerp(shown.PlaceBefore, shown.Place, part) * Scale;
        var angle = (shown.AngleBefore + (shown.Angle - shown.AngleBefore) * part) * 180 / MathF.PI;
        var scale = new Vector2((shown.RadiusBefore + (shown.Radius - shown.RadiusBefore) * part) / SynthetisFruitsDefine.Radii[shown.Level]);
        // What only trembles under its neighbours need not be drawn anew.
        if (!shown.Rests && scale == Node.Scale && Vector2.DistanceSquared(place, Node.AnchoredPosition) < Tremble && MathF.Abs(angle - Node.Angle) < Tremble)
            return;
        isDrawnAtRest = shown.Rests;
        (Node.AnchoredPosition, Node.Angle, Node.Scale) = (place, angle, scale);
    }
}
