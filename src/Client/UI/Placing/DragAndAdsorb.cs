using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Floats over the area in which it lies: a finger takes it anywhere, and released it glides to the nearer side. With a key its player finds it there again
/// the next time.
/// </summary>
public sealed class DragAndAdsorb : Component, IBeginDrag, IDrag, IEndDrag
{
    const float GlideTime = 0.3f;

    [Bind] readonly string saveKey = "";

    /// <summary>Stays free at the sides, and above and below.</summary>
    [Bind] readonly float side = 14;

    [Bind] readonly float ends = 100;

    /// <summary>How far it keeps from the other one.</summary>
    [Bind] readonly float offsetRange = 50;

    Vector2 grip;

    public enum Direction
    {
        None = 0,
        Left = 1,
        Right = 2,
    }

    /// <summary>The side at which it rests.</summary>
    public Direction direction { get; private set; }

    public Listeners<Direction> OnDirectionChanged { get; } = new();

    /// <summary>Where another floating thing stands that it must not cover, if there is one.</summary>
    public Func<Vector2?>? checkOtherPosition { get; set; }

    public bool IsGliding { get; private set; }

    /// <summary>Where a finger has taken it. It may have given way since.</summary>
    public Vector2? Chosen { get; private set; }

    public bool IsPlaced => Chosen != null;

    /// <summary>How far it can go from the middle.</summary>
    public Vector2 Reach => (Node.Parent!.Size - Node.Size) / 2 - new Vector2(side, ends);

    protected override void OnStarted()
    {
        if (PlaceOf(saveKey.Length == 0 ? "" : PlayerPrefsUtil.GetStringWithID(saveKey, "", "_")) is { } place)
        {
            Node.AnchoredPosition = Docked(place);
            Chosen = Node.AnchoredPosition;
        }
        TakeSide();
    }

    void Keep(Vector2 place)
    {
        if (saveKey.Length > 0)
            PlayerPrefsUtil.SetStringWithID(saveKey, string.Create(CultureInfo.InvariantCulture, $"({place.X}, {place.Y})"), "_");
    }

    static Vector2? PlaceOf(string text) =>
        text.Trim('(', ')').Split(',') is [var x, var y] && float.TryParse(x, CultureInfo.InvariantCulture, out var across) && float.TryParse(y, CultureInfo.InvariantCulture, out var up)
            ? new Vector2(across, up) : null;

    public void OnBeginDrag(PointerEvent pointer) => grip = Node.Position - pointer.PressPosition;

    public void OnDrag(PointerEvent pointer)
    {
        if (!Node.Parent!.Rect.Contains(Node.Parent.WorldToLocal(pointer.Position)))
            return;
        Node.KillTweens();
        Node.Position = pointer.Position + grip;
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        IsGliding = true;
        TakeSide();
        var place = Beside(Docked(Node.AnchoredPosition));
        Chosen = place;
        Keep(place);
        Node.MoveTo(place, GlideTime).Then(() => IsGliding = false);
    }

    /// <summary>Makes room by itself; meanwhile it can be tapped.</summary>
    public void GiveWay(Vector2 place)
    {
        if (Vector2.Distance(place, Node.AnchoredPosition) > 1)
            Node.MoveTo(place, GlideTime).Then(TakeSide);
    }

    /// <summary>It stands there when it is seen next.</summary>
    public void Put(Vector2 place)
    {
        Node.AnchoredPosition = place;
        TakeSide();
    }

    void TakeSide()
    {
        var next = Node.AnchoredPosition.X > 0 ? Direction.Right : Direction.Left;
        if (next == direction)
            return;
        direction = next;
        OnDirectionChanged.Invoke(next);
    }

    Vector2 Docked(Vector2 place) => new(place.X > 0 ? Reach.X : -Reach.X, Math.Clamp(place.Y, -Reach.Y, Reach.Y));

    /// <summary>Above or below what stands there already, where there is room.</summary>
    Vector2 Beside(Vector2 place)
    {
        if (checkOtherPosition?.Invoke() is not { } point)
            return place;
        var other = Node.Parent!.WorldToLocal(point) - Node.Parent.Rect.Centre;
        if (Node.IsMirrored)
            other.X = -other.X;
        if (Vector2.Distance(place, other) >= offsetRange)
            return place;
        var above = other.Y + offsetRange;
        var below = other.Y - offsetRange;
        return place with { Y = place.Y > other.Y && above <= Reach.Y || below < -Reach.Y ? above : below };
    }
}
