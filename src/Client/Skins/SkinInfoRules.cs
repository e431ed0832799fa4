/*
 * Extends a skin's configuration with the name and text of the first Languages entry whose id
 * equals the current language, or null when none matches.
 */
using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>What the player reads of a skin.</summary>
public static class SkinInfoRules
{
    extension(SkinInfoModel skin)
    {
        public string? SkinName => skin.OwnLanguage?.Name;

        public string? Desc => skin.OwnLanguage?.Content;

        // Diamonds win whenever their price is above 0; anything else counts as gold.
        public MoneyType CostType => skin.diamondPrice > 0 ? MoneyType.DIAMOND : MoneyType.GOLD;

        SkinLang? OwnLanguage =>
            skin.Languages.Find(text => text.LanguageId == LanguageManager.Inst.LangID.ToString(CultureInfo.InvariantCulture));
    }
}
