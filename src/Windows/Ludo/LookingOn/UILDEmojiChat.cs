using Vorna.Engine;

namespace Vorna;

/// <summary>Faces for those who look on.</summary>
public sealed class UILDEmojiChat : PanelUIBase
{
    [Bind] readonly Button mask = null!;

    protected override void InitComponent() => Bind(mask, OnCloseBtnDown);

    protected override void RegisterEvents() => Hear(FastItemBase.Sent, OnCloseBtnDown);

    protected override void RemoveEvents() => EventManager.Inst.OnFaceChat.Invoke(false);

    public override bool GoBack()
    {
        OnCloseBtnDown();
        return true;
    }
}
