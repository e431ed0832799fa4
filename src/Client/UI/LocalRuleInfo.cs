namespace Vorna;

/// <summary>Names the texts of the rule window.</summary>
public sealed class LocalRuleInfo
{
    public string TextTitle = "rules";
    public string TextContent = "";

    /// <summary>What fills the gaps of the text.</summary>
    public object?[] Values = [];
}
