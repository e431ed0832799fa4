using System.Numerics;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A few words about a gift, beside it. They go after a while, with the next touch, or when it moves away.</summary>
public sealed class SelectGiftTips : Component
{
    const float time = 3, Noticeable = 4;

    [Bind] readonly Node bubble = null!;
    [Bind] readonly Node arrow = null!;
    [Bind] readonly Text text = null!;

    /// <summary>Whether they stand below what lies in the upper half, so that they cover nothing above it.</summary>
    [Bind] readonly bool below = false;

    Node? thing;
    Vector2 place;

    protected override void OnEnabled() => Pointer.Pressed.Add(OnPress);

    protected override void OnDisabled()
    {
        Pointer.Pressed.Remove(OnPress);
        Hide();
    }

    void OnPress(PointerEvent press) => Hide();

    /// <summary>The wheel brings another gift to where they stand.</summary>
    protected override void OnUpdate()
    {
        if (bubble.ActiveSelf && (thing.Alive() is not { ActiveInHierarchy: true } still || Vector2.Distance(PlaceOf(still), place) > Noticeable))
            Hide();
    }

    Vector2 PlaceOf(Node node) => Node.WorldToLocal(node.LocalToWorld(node.Rect.Centre));

    public void RefreshTips(Node positonNode, string content)
    {
        const float Gap = 18, Edge = 24;
        text.Content = Text.Literal(content);
        bubble.SetActive(true);
        var width = Math.Min(640, text.PreferredWidth + 56);
        bubble.SizeDelta = bubble.SizeDelta with { X = width };
        (thing, place) = (positonNode, PlaceOf(positonNode));
        var room = Node.Size.X / 2 - width / 2 - Edge;
        var way = below && place.Y > 0 ? -1 : 1;
        bubble.LocalPosition = new(Math.Clamp(place.X, -room, room), place.Y + way * (positonNode.Size.Y / 2 + Gap + bubble.Size.Y / 2));
        arrow.LocalPosition = new(place.X - bubble.LocalPosition.X, -way * (bubble.Size.Y / 2 - 4));
        CancelScheduled();
        After(time, Hide);
    }

    public void Hide()
    {
        CancelScheduled();
        bubble.SetActive(false);
    }
}
