using Vorna.Engine;

namespace Vorna;

/// <summary>A text with dots that come and go.</summary>
public sealed class DotText : Component
{
    static readonly string[] descFix = ["", ".", "..", "..."];

    [Bind] readonly Text text = null!;
    [Bind] string key = "";

    string desc = "";
    int timPass;

    protected override void OnEnabled() => UpdateKey(key);

    protected override void OnDisabled() => CancelScheduled();

    public void UpdateKey(string key)
    {
        this.key = key;
        desc = LocalizationManager.GetLocalizationToastData(key);
        UpdateText();
        CancelScheduled();
        Every(1, 1, () =>
        {
            timPass++;
            UpdateText();
        });
    }

    void UpdateText() => text.Content = desc + descFix[timPass % descFix.Length];
}
