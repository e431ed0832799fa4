using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Makes the links of the text on its node work. A link whose id names an agreement opens it by itself. The words between them belong to the row, and to a tick on it.
/// </summary>
public sealed class TextLinks : Component, IPointerDown, IPointerClick, ITouchFilter
{
    public Listeners<string> onLink { get; } = new();

    public bool Accepts(Vector2 localPoint) => GetComponent<Text>()?.LinkAt(localPoint) != null;

    /// <summary>The press is the link's too, and not the row's on which it stands.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (GetComponent<Text>()?.LinkAt(Node.WorldToLocal(pointer.Position)) is not { } link)
            return;
        onLink.Invoke(link);
        if (Enum.TryParse<AgreementType>(link, out var type) && Enum.IsDefined(type))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreement, type);
    }
}
