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
        Hear(Pointer.Pressed, _ => Hide());
        Hear(Pointer.WheelTurned, _ => Hide());
    }

    protected override void OnDisabled() => bubble.SetActive(false);

    public void RefreshTips(Node positonNode, string content)
    {
        const float Gap = 18, Edge = 24, Widest = 900;
        text.Content = Text.Literal(content);
        WindowMotion.ShowFor(time, bubble);
        var width = Math.Min(Widest, text.PreferredWidth + 56);
        bubble.SizeDelta = bubble.SizeDelta with { X = width };
        var place = Node.WorldToLocal(positonNode.LocalToWorld(positonNode.Rect.Centre));
        var room = Node.Size.X / 2 - width / 2 - Edge;
        // Below what lies in the upper half: above the first row are the tabs.
        var way = place.Y > positonNode.Size.Y / 2 ? -1 : 1;
        bubble.LocalPosition = new(Math.Clamp(place.X, -room, room), place.Y + way * (positonNode.Size.Y / 2 + Gap + bubble.Size.Y / 2));
        arrow.LocalPosition = new(place.X - bubble.LocalPosition.X, -way * (bubble.Size.Y / 2 - 4));
    }

    public void Hide() => WindowMotion.Show(bubble, false);
}
