using System.Text.RegularExpressions;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Whoever names a text that isn't there shows players its key.</summary>
public sealed partial class NamedTextTests
{
    public NamedTextTests() => TestApp.Start();

    /// <summary>Callers read from one of two tables; message boxes say from which.</summary>
    [GeneratedRegex("""\b(?:Toast|ToastByID|ToastWithReason|MakeSpecifyToast|GetLocalizationToastData)\("(?<toast>\w+)"|\bGetLocalizationData\("(?<text>\w+)"|\bShowUI(?:Normal|Confirm)Select\("(?<either>\w+)"|\bMsgValueFrom\.\w+, "(?<either>\w+)"(?:, "(?<either>\w+)")?""")]
    private static partial Regex Names();

    [Fact]
    public void Every_text_that_the_code_names_is_in_the_table_where_it_is_looked_for()
    {
        var code = Path.Combine(Templates.Root, "..", "src");
        var named = from part in new[] { "Client", "Windows" }
                    from file in Directory.EnumerateFiles(Path.Combine(code, part), "*.cs", SearchOption.AllDirectories)
                    from match in Names().Matches(File.ReadAllText(file))
                    from table in match.Groups.Values.Skip(1)
                    from name in table.Captures
                    select (Table: table.Name, Name: name.Value);
        var names = named.Distinct().ToList();
        Assert.NotEmpty(names);
        Assert.DoesNotContain(names, static name => name.Table switch
        {
            "toast" => !IsToast(name.Name),
            "text" => !IsText(name.Name),
            _ => !IsToast(name.Name) && !IsText(name.Name),
        });
    }

    /// <summary>Else he reads that something went wrong, and a number.</summary>
    [Fact]
    public void Whoever_is_refused_reads_why()
    {
        var refusals = typeof(Refusal).GetFields().Where(static field => field.IsStatic).Select(static field => ((Refusal)field.GetValue(null)!).ResultCode);
        Assert.All(refusals.Except(UIManager.silentErrors), static code => Assert.True(LocalizationManager.GetErrorData($"{code}", out var isThere) != "" && isThere, $"{code}"));
        var inRooms = Enum.GetValues<RoomRefusal>().Select(static refusal => (int)refusal);
        Assert.All(inRooms.Except(ChatRoom.RoomToast.silentPages), static code => Assert.True(LocalizationManager.GetRoomSocketError($"{code}", out var isThere) != "" && isThere, $"{code}"));
    }

    static bool IsText(string name)
    {
        LocalizationManager.GetLocalizationData(name, out var isThere);
        return isThere;
    }

    static readonly Lazy<HashSet<string>> toasts = new(static () => [.. TextSources.Read(Path.Combine(Templates.Root, "Texts"), "toast", "english")!.Keys]);

    static bool IsToast(string name) => toasts.Value.Contains($"ids_toast_{name.ToLowerInvariant().Replace("ids_toast_", "", StringComparison.Ordinal)}");
}
