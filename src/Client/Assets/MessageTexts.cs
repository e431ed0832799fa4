namespace Vorna;

/// <summary>The texts that messages carry in several languages.</summary>
public static class MessageTexts
{
    extension(Common.CustomToast toast)
    {
        /// <summary>The text in the language of the player; null when the server sent none.</summary>
        public string? Content => toast.commonMultiLanguageConfigs.FirstOrDefault(text => (int)text.languageId == LocalizationManager.LanguageId)?.Content;
    }
}
