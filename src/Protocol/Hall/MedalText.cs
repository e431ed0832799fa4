namespace Vorna;

/// <summary>What a medal is called and tells in one language.</summary>
public sealed class MedalText
{
    public int LanguageId { get; set; }
    public string? Name { get; set; }
    public string? Propaganda { get; set; }
    public string? Remark { get; set; }
}
