using System.Globalization;
using Vorna;

namespace VornaSwagger;

public partial class SkinInfoModel
{
    List<SkinLang>? languages;

    public string? SkinName => OwnLanguage?.Name;

    public string? Desc => OwnLanguage?.Content;

    public MoneyType CostType => diamondPrice > 0 ? MoneyType.DIAMOND : MoneyType.GOLD;

    public int FragmentPrice => diamondPrice > 0 ? diamondPrice : currencyPrice;

    public int FragmentOrignalPrice => Math.Max(FragmentPrice, diamondShowPrice > 0 ? diamondShowPrice : currencyShowPrice);

    SkinLang? OwnLanguage => (languages ??= JsonText.Read<List<SkinLang>>(languageConfig) ?? [])
        .Find(text => text.LanguageId == LanguageManager.Inst.LangID.ToString(CultureInfo.InvariantCulture));
}
