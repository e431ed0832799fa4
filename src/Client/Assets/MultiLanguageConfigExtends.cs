using Common;

namespace Vorna;

public static class MultiLanguageConfigExtends
{
    /// <summary>The text in the language of the player, empty when there is none.</summary>
    public static string GetLang(this List<MultiLanguageConfig>? texts) => texts?.InOwnLanguage() ?? "";
}
