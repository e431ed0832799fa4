using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A few words about a gift, beside it. They go after a while, with the next touch, or when the wheel moves it away.</summary>
public sealed class SelectGiftTips : Component
{
    const float time = 3;

    [Bind] readonly Node bubble = null!;
    [Bind] readonly Node arrow = null!;
    [Bind] readonly Text text = null!;

    protected override void OnEnabled()
    {
        Pointer.Pressed.Add(OnUse);
        Pointer.WheelTurned.Add(OnUse);
    }

    protected override void OnDisabled()
    {
        Pointer.Pressed.Remove(OnUse);
        Pointer.WheelTurned.Remove(OnUse);
        CancelScheduled();
        bubble.SetActive(false);
    }

    void OnUse(PointerEvent use) => Hide();

    public void RefreshTips(Node positonNode, string content)
    {
        const float Gap = 18, Edge = 24;
        text.Content = Text.Literal(content);
        WindowMotion.Show(bubble, true);
        var width = Math.Min(640, text.PreferredWidth + 56);
        bubble.SizeDelta = bubble.SizeDelta with { X = width };
        var place = Node.WorldToLocal(positonNode.LocalToWorld(positonNode.Rect.Centre));
        var room = Node.Size.X / 2 - width / 2 - Edge;
        // Below what lies in the upper half: above the first row are the tabs.
        var way = place.Y > positonNode.Size.Y / 2 ? -1 : 1;
        bubble.LocalPosition = new(Math.Clamp(place.X, -room, room), place.Y + way * (positonNode.Size.Y / 2 + Gap + bubble.Size.Y / 2));
        arrow.LocalPosition = new(place.X - bubble.LocalPosition.X, -way * (bubble.Size.Y / 2 - 4));
        CancelScheduled();
        After(time, Hide);
    }

    public void Hide()
    {
        CancelScheduled();
        WindowMotion.Show(bubble, false);
    }
}
