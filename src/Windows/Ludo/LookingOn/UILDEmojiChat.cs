using Vorna.Engine;

namespace Vorna;

/// <summary>Faces for those who look on.</summary>
public sealed class UILDEmojiChat : FixedUIBase
{
    [Bind] readonly Button mask = null!;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent() => Bind(mask, OnCloseBtnDown);

    protected override void RegisterEvents() => Hear(FastItemBase.Sent, OnCloseBtnDown);

    protected override void RemoveEvents() => EventManager.Inst.OnFaceChat.Invoke(false);

    public override bool GoBack()
    {
        OnCloseBtnDown();
        return true;
    }

    protected override void DisPlayTween() => WindowMotion.Enter(m_panel, OnDisPlayFinish);
}
