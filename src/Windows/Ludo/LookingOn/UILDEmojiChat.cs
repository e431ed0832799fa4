using Vorna.Engine;

namespace Vorna;

/// <summary>Faces for those who look on.</summary>
public sealed class UILDEmojiChat : PanelUIBase
{
    protected override void RegisterEvents() => Hear(FastItemBase.Sent, OnCloseBtnDown);

    protected override void RemoveEvents() => EventManager.Inst.OnFaceChat.Invoke(false);
}
