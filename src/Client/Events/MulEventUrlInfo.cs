namespace Vorna;

/// <summary>The entry of an event in one language.</summary>
public sealed class MulEventUrlInfo
{
    public int LanguageId;

    /// <summary>A picture of the title, for whoever has one.</summary>
    public string? Content;

    public string? ImageUrl;

    /// <summary>That of the player's language; null without one.</summary>
    public static MulEventUrlInfo? Of(string? json) =>
        string.IsNullOrEmpty(json) ? null : JsonText.Read<List<MulEventUrlInfo>>(json)?.Find(static info => info.LanguageId == LanguageManager.Inst.LangID);
}
