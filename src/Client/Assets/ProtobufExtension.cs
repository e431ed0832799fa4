using GameHall;

namespace Vorna;

public static class ProtobufExtension
{
    /// <summary>The text in the language of the player, null when there is none.</summary>
    public static string? GetLanguage(this List<MultiLanguageConfig>? langs) =>
        langs?.Find(text => (int)text.languageId == LanguageManager.Inst.LangID)?.Content;
}
