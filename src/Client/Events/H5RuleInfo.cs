namespace Vorna;

/// <summary>What the window of rule pages opens with.</summary>
public sealed class H5RuleInfo(H5RuleType ruleType)
{
    public H5RuleType RuleType = ruleType;

    /// <summary>Goes along with the page's address.</summary>
    public readonly Dictionary<string, string> ParamsDict = [];

    /// <summary>Shows a button that runs it and closes the window.</summary>
    public Action? ActionConfirm;

    public Action? ActionStart;
    public Action? ActionClose;
}
