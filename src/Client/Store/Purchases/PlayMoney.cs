using VornaSwagger;

namespace Vorna;

/// <summary>Play money comes all the time, and what isn't spent stays: whoever hasn't enough for something today has it some day.</summary>
public static class PlayMoney
{
    const double DaysOfWeek = 7;

    /// <summary>Keeps the dollar sign before the number in Arabic.</summary>
    const char FromLeft = '\u200E';

    public static string Write(int cents) => FromLeft + StorePrice.Write(StorePrice.OfCents(cents));

    /// <summary>Says what he has and when it will do; null when it does now.</summary>
    /// <param name="price">In cents.</param>
    public static string? WhyNot(CashierMoneyModel money, int price) => money.left >= price ? null
        : TextFormat.Fill(LocalizationManager.GetLocalizationData("cashier_not_yet"), Write(money.left), (int)Math.Ceiling((price - money.left) * DaysOfWeek / Math.Max(1, money.perWeek)));
}
