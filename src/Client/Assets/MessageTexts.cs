using Common;

namespace Vorna;

/// <summary>The texts that messages carry in several languages. No other language stands in for the player's.</summary>
public static class MessageTexts
{
    extension(CustomToast toast)
    {
        /// <summary>The text in the language of the player; null when the server sent none.</summary>
        public string? Content => toast.commonMultiLanguageConfigs.Find(text => (int)text.languageId == LocalizationManager.LanguageId)?.Content;
    }

    extension(List<MultiLanguageConfig> texts)
    {
        public string? InOwnLanguage() => texts.Find(text => (int)text.languageId == LocalizationManager.LanguageId)?.Content;
    }
}
