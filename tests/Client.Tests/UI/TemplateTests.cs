/*
 * Checks the program's templates as a whole: that they load without errors, that their text keys
 * have a translation entry, and that the windows in UIDataMgr have a template. Failures therefore
 * point to assets or to the catalogue more often than to code.
 */
using Vorna.Engine;

namespace Vorna.Tests;

public class TemplateTests
{
    public TemplateTests() => TestApp.Start();

    // The gallery's pages use samples of the program itself.
    static IEnumerable<string> All => Templates.All.Where(path => !path.StartsWith("Blueprints/Gallery/"));

    [Fact]
    public void Every_template_is_sound() => Assert.Empty(All.SelectMany(Templates.Errors));

    [Fact]
    public void Every_text_of_a_template_is_there()
    {
        // A template that can't be loaded counts as one without texts here; the test above reports
        // its errors.
        var keys = All.SelectMany(path => Templates.Load(path)?.GetComponentsInChildren<Text>(true) ?? []).Select(text => text.Key).Where(key => key.Length > 0);
        Assert.All(keys.Distinct(), key => Assert.True(IsKnown(key), key));

        static bool IsKnown(string key)
        {
            LocalizationManager.GetLocalizationData(key, out var exist);
            return exist;
        }
    }

    /// <summary>Windows whose feature is not built yet. The list only gets shorter.</summary>
    static readonly string[] notBuilt = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "UI", "NotBuiltWindows.txt"));

    [Fact]
    public void Every_window_of_the_catalogue_has_its_template()
    {
        var windows = typeof(UIDataMgr).GetFields().Where(field => field.FieldType == typeof(UIData)).ToDictionary(field => field.Name, field => (UIData)field.GetValue(null)!);
        var missing = windows.Where(window => Templates.Load(window.Value.path)?.Components.Any() != true).Select(window => window.Key);
        // The lists must match both ways, so a window that gets its template must also leave
        // NotBuiltWindows.txt. Sorting makes the file's own order irrelevant.
        Assert.Equal(notBuilt.Order(StringComparer.Ordinal), missing.Order(StringComparer.Ordinal));
    }
}
