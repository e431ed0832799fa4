/*
 * Redraws a localized text each second with a growing tail of dots.
 */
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

    public void UpdateKey(string key)
    {
        this.key = key;
        desc = LocalizationManager.GetLocalizationToastData(key);
        UpdateText();
        Every(1, 1, () =>
        {
            timPass++;
            UpdateText();
        });
    }

    /// <summary>
    /// The remainder keeps the index within the array: a count of 3 gives three dots, 4 gives none,
    /// 5 gives one.
    /// </summary>
    void UpdateText() => text.Content = desc + descFix[timPass % descFix.Length];
}
