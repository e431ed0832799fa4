using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Floats over the area in which it lies: a finger takes it anywhere, and released it glides to the nearer side. With a key it is found there again the next
/// time.
/// </summary>
public sealed class DragAndAdsorb : Component, IBeginDrag, IDrag, IEndDrag
{
    const float GlideTime = 0.3f;

    [Bind] readonly string saveKey = "";

    /// <summary>Stays free at the sides, and above and below.</summary>
    [Bind] readonly float side = 14;

    [Bind] readonly float ends = 100;

    Vector2 grip;

    public bool IsGliding { get; private set; }

    Vector2 Reach => (Node.Parent!.Size - Node.Size) / 2 - new Vector2(side, ends);

    protected override void OnStarted()
    {
        if (PlaceOf(saveKey.Length == 0 ? "" : PlayerPrefs.GetString(saveKey, "")) is { } place)
            Node.AnchoredPosition = Docked(place);
    }

    protected override void OnDestroyed()
    {
        if (saveKey.Length > 0)
            PlayerPrefs.SetString(saveKey, string.Create(CultureInfo.InvariantCulture, $"({Node.AnchoredPosition.X}, {Node.AnchoredPosition.Y})"));
    }

    static Vector2? PlaceOf(string text) =>
        text.Trim('(', ')').Split(',') is [var x, var y] && float.TryParse(x, CultureInfo.InvariantCulture, out var across) && float.TryParse(y, CultureInfo.InvariantCulture, out var up)
            ? new Vector2(across, up) : null;

    public void OnBeginDrag(PointerEvent pointer) => grip = Node.Position - pointer.PressPosition;

    public void OnDrag(PointerEvent pointer)
    {
        Node.KillTweens();
        Node.Position = pointer.Position + grip;
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        IsGliding = true;
        Node.MoveTo(Docked(Node.AnchoredPosition), GlideTime).Then(() => IsGliding = false);
    }

    Vector2 Docked(Vector2 place) => new(place.X < 0 ? -Reach.X : Reach.X, Math.Clamp(place.Y, -Reach.Y, Reach.Y));
}
