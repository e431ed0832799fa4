using ChatRoom;
using Vorna.Engine;

namespace Vorna;

/// <summary>A price with the sign of its currency. It belongs to the template "Widgets/Price".</summary>
public sealed class MoneyComponent : Component
{
    [Bind] readonly Text old_text_number = null!;
    [Bind] readonly Image img_icon = null!;
    [Bind] readonly Text text_number = null!;

    /// <param name="type">Without a known one there is no sign.</param>
    /// <param name="before">What it was before a discount, struck through.</param>
    public void Show(SampleCurrencyBalanceType type, string price, string before = "")
    {
        old_text_number.Node.SetActive(before.Length > 0);
        old_text_number.Content = before;
        img_icon.Node.SetActive(type != SampleCurrencyBalanceType.Unknown);
        img_icon.Sprite = Pictures.Load(type == SampleCurrencyBalanceType.Coin ? "Textures/Look/coin" : "Textures/Look/gem");
        text_number.Content = price;
    }
}
