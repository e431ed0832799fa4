namespace Vorna;

/// <summary>Names the texts of the rule window.</summary>
public sealed class LocalRuleInfo
{
    public string TextTitle = "rules";
    public string TextContent = "";
}
