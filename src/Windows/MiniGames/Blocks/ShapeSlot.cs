using System.Numerics;
using Vorna.Engine;
using static MiniGame.BlockElimination.BlockEliminationDefine;

namespace Vorna;

/// <summary>
/// One of the three places beneath the board. A finger anywhere on it lifts the shape, which hangs above the finger, outruns it, and follows it in the same frame.
/// The mouse covers nothing, so there the shape stays at the pointer.
/// </summary>
public sealed class ShapeSlot : Component, IPointerDown, IPointerUp, IDrag
{
    const float Usual = 0.5f, Edge = 24, Lift = 0.08f, Return = 0.15f, Appear = 0.3f;

    /// <summary>From there a shape returns.</summary>
    static readonly Vector2 beside = new(0, -10_000);

    [Bind] readonly ShapeWidget widget = null!;

    double liftedAt;
    Vector2 pressed, from;
    bool isFinger;

    /// <summary>Whether the shape can be taken now.</summary>
    public Func<bool> MayDrag { get; set; } = static () => false;

    /// <summary>Where the shape's middle hangs, in canvas coordinates: lifted, moved, let go.</summary>
    public Action<Vector2>? BeginDrag { get; set; }

    public Action<Vector2>? Drag { get; set; }

    public Action<Vector2>? EndDrag { get; set; }

    public bool IsDragging { get; private set; }

    public ShapeWidget Widget => widget;

    /// <summary>How large the shape is in its place: the longest ones would reach over its edge.</summary>
    float InPlace => Math.Min(Usual, (Node.Size.X - 2 * Edge) / Math.Max(widget.Node.Size.X, widget.Node.Size.Y));

    Vector2 Place => isFinger ? pressed + (Pointer.Position - pressed) * DragScale + DragOffset : Pointer.Position;

    /// <summary>A new shape jumps in.</summary>
    public void Fill()
    {
        Rest();
        widget.Node.Scale = default;
        widget.Node.ScaleTo(InPlace, Appear).With(Eases.OutBack);
    }

    void Rest()
    {
        IsDragging = false;
        widget.Node.KillTweens();
        (widget.Node.AnchoredPosition, widget.Node.Scale) = (default, new Vector2(InPlace));
    }

    /// <summary>The shape goes back to its place.</summary>
    public void ResetWidget()
    {
        var place = widget.Node.AnchoredPosition;
        var scale = widget.Node.Scale;
        Rest();
        (widget.Node.AnchoredPosition, widget.Node.Scale) = (place, scale);
        widget.Node.MoveTo(default, Return);
        widget.Node.ScaleTo(InPlace, Return);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (IsDragging || widget.Shape == null || !MayDrag())
            return;
        widget.Node.KillTweens();
        (IsDragging, isFinger, pressed, from, liftedAt) = (true, pointer.Finger != 0, pointer.Position, widget.Node.Position, Clock.Time);
        Node.SetAsLastSibling();
        BeginDrag?.Invoke(Place);
        Follow();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsDragging)
            Follow();
    }

    /// <summary>Also when the system takes the finger away, or the window: then nobody has chosen a place.</summary>
    public void OnPointerUp(PointerEvent pointer)
    {
        if (!IsDragging)
            return;
        IsDragging = false;
        EndDrag?.Invoke(pointer.IsCancelled ? beside : Place);
    }

    protected override void OnUpdate()
    {
        if (IsDragging && (Clock.Time - liftedAt < Lift * 2 || Pointer.Position != pressed))
            Follow();
    }

    /// <summary>For the first moment it is on its way from its place to the finger.</summary>
    void Follow()
    {
        var part = Math.Clamp((float)(Clock.Time - liftedAt) / Lift, 0, 1);
        widget.Node.Position = Vector2.Lerp(from, Place, Eases.OutQuad(part));
        widget.Node.Scale = new Vector2(InPlace + (1 - InPlace) * part);
        Drag?.Invoke(Place);
    }

    protected override void OnDisabled()
    {
        if (IsDragging)
            EndDrag?.Invoke(beside);
        Rest();
    }
}
