using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A small bubble with an arrow that points at something. It closes by itself.</summary>
public sealed class UIAnchoredToast : PopupUIBase, IOpensWith<AnchoredToast>
{
    const float MaxTextWidth = 320;
    const float padding = 20;

    [Bind] readonly Node body = null!;
    [Bind("body/Text")] readonly Text txtToast = null!;
    [Bind("body/Text")] readonly LayoutElement width = null!;
    [Bind("Background/arrow")] readonly Node arrow = null!;

    float timer;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Normal, UIFormLucenyType.None);

    /// <summary>The bubble grows by itself, once it has its place; until then nothing may be scaled.</summary>
    protected override void DisPlayTween()
    {
        m_canvas.Alpha = 1;
        m_panel.Scale = body.Scale = Vector2.One;
    }

    public void Display(AnchoredToast arg) => Anchored(arg);

    public void Anchored(AnchoredToast anchoredToast)
    {
        timer = anchoredToast.Duration > 0 ? ReadingTime.Of(anchoredToast.text, anchoredToast.Duration) : 0;
        txtToast.Content = anchoredToast.text;
        txtToast.FitWidth(width, MaxTextWidth);
        LayoutRebuilder.Now(body);

        var isBelow = anchoredToast.anchoredType == AnchoredToast.AnchoredType.Top;
        arrow.AnchorMin = arrow.AnchorMax = new Vector2(0, isBelow ? 1 : 0);
        arrow.Scale = new Vector2(1, isBelow ? -1 : 1);
        arrow.AnchoredPosition = new Vector2(-82, isBelow ? 6 : -8);

        // The bubble stays inside the window; the arrow goes on pointing at its target.
        var target = Node.WorldToLocal(anchoredToast.anchored);
        var half = anchoredToast.size.Y / 2;
        var wanted = target with { Y = target.Y - arrow.LocalPosition.Y + (isBelow ? -half : half) };
        var room = Vector2.Max(Vector2.Zero, (Node.Size - body.Size) / 2 - new Vector2(padding));
        body.LocalPosition = Vector2.Clamp(wanted, -room, room);
        arrow.Position = arrow.Position with { X = anchoredToast.anchored.X };
        WindowMotion.Enter(body, OnDisPlayFinish);
    }

    protected override void OnUpdate()
    {
        if (timer <= 0)
            return;
        timer -= Clock.FrameTime;
        if (timer <= 0)
            CloseUIForm();
    }
}
