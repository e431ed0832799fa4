using Vorna.Engine;

namespace Vorna;

/// <summary>Shows a sign while its view has more to read further down; a tap on it goes there.</summary>
public sealed class MoreBelow : Component
{
    const float Noticeable = 40, MoveTime = 0.4f;

    [Bind] readonly ScrollView view = null!;
    [Bind] readonly Button sign = null!;

    float Left => view.Content is { } content ? content.Size.Y - view.Viewport.Size.Y - view.Offset.Y : 0;

    protected override void OnCreated() => sign.onClick.Add(() =>
        view.Content?.MoveTo(view.Content.AnchoredPosition + new System.Numerics.Vector2(0, Math.Min(Left, view.Viewport.Size.Y * 0.8f)), MoveTime).With(Eases.InOutSine));

    protected override void OnUpdate() => WindowMotion.Show(sign.Node, Left > Noticeable, sign.Node);
}
