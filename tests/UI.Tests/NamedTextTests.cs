using System.Text.RegularExpressions;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Whoever names a text that isn't there shows players its key.</summary>
public sealed partial class NamedTextTests
{
    public NamedTextTests() => TestApp.Start();

    [GeneratedRegex("""\b(?:Toast|ToastByID|GetLocalizationToastData|(?:ShowUI(?:Normal|Confirm)Select))\("(\w+)"|(?:\bGetLocalizationData\(|MsgValueFrom\.\w+, )"(\w+)"(?:, "(\w+)")?""")]
    private static partial Regex Names();

    [Fact]
    public void Every_text_that_the_code_names_is_there()
    {
        var code = Path.Combine(Templates.Root, "..", "src");
        var named = from part in new[] { "Client", "Windows" }
                    from file in Directory.EnumerateFiles(Path.Combine(code, part), "*.cs", SearchOption.AllDirectories)
                    from match in Names().Matches(File.ReadAllText(file))
                    from name in match.Groups.Values.Skip(1)
                    where name.Success
                    select name.Value;
        var names = named.Distinct().ToList();
        Assert.NotEmpty(names);
        Assert.DoesNotContain(names, IsMissing);
    }

    static bool IsMissing(string name)
    {
        LocalizationManager.GetLocalizationData(name, out var isThere);
        return !isThere && LocalizationManager.GetLocalizationToastData(name) == name.ToLowerInvariant().Replace("ids_toast_", "", StringComparison.Ordinal);
    }
}
