using Vorna.Engine;

namespace Vorna;

/// <summary>A rule that the host of a table can switch off.</summary>
public sealed class HostedRule : Component
{
    [Bind] readonly Node on = null!;
    [Bind] readonly Node off = null!;
    [Bind] readonly Text text = null!;

    /// <param name="flag">As the server tells it: 0 when the rule holds.</param>
    public void Show(int flag)
    {
        on.SetActive(flag == 0);
        off.SetActive(flag != 0);
        text.Color = StyleSheet.TextColour(flag == 0 ? "ink" : "ink-faint")!.Value;
    }
}
