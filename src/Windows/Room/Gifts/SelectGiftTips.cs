using Vorna.Engine;

namespace ChatRoom;

/// <summary>A few words about a gift, beside it. They go after a while, or with the next touch.</summary>
public sealed class SelectGiftTips : Component
{
    const float time = 3;

    [Bind] readonly Node bubble = null!;
    [Bind] readonly Text text = null!;

    protected override void OnEnabled() => Pointer.Pressed.Add(OnPress);

    protected override void OnDisabled()
    {
        Pointer.Pressed.Remove(OnPress);
        Hide();
    }

    void OnPress(PointerEvent press) => Hide();

    public void RefreshTips(Node positonNode, string content)
    {
        const float Gap = 18, Edge = 24;
        text.Content = Text.Literal(content);
        bubble.SetActive(true);
        var width = Math.Min(640, text.PreferredWidth + 56);
        bubble.SizeDelta = bubble.SizeDelta with { X = width };
        var place = Node.WorldToLocal(positonNode.LocalToWorld(positonNode.Rect.Centre));
        var room = Node.Size.X / 2 - width / 2 - Edge;
        bubble.LocalPosition = new(Math.Clamp(place.X, -room, room), place.Y + positonNode.Size.Y / 2 + Gap + bubble.Size.Y / 2);
        CancelScheduled();
        After(time, Hide);
    }

    public void Hide()
    {
        CancelScheduled();
        bubble.SetActive(false);
    }
}
