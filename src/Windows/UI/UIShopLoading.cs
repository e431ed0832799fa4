namespace Vorna;

/// <summary>Covers the screen while a purchase is on its way.</summary>
public sealed class UIShopLoading : PopupUIBase
{
    public UIShopLoading() => IsStatic = true;
}
