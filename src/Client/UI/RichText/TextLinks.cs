using Vorna.Engine;

namespace Vorna;

/// <summary>Makes the links of the text on its node work. A link whose id names an agreement opens it by itself.</summary>
public sealed class TextLinks : Component, IPointerClick
{
    public Listeners<string> onLink { get; } = new();

    public void OnPointerClick(PointerEvent pointer)
    {
        if (GetComponent<Text>()?.LinkAt(Node.WorldToLocal(pointer.Position)) is not { } link)
            return;
        onLink.Invoke(link);
        if (Enum.TryParse<AgreementType>(link, out var type) && Enum.IsDefined(type))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreement, type);
    }
}
