using System.Text.Json;
using System.Text.RegularExpressions;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The texts as they are written: a folder for each table, in it a file for each feature, and there all languages of a text side by side.
/// What is published has one table per language instead, made from the same files.
/// </summary>
public static partial class TextSources
{
    /// <summary>Each language as tables name it and as the sources do.</summary>
    public static readonly IReadOnlyDictionary<string, string> Languages = new Dictionary<string, string>
    {
        ["english"] = "en",
        ["arabic"] = "ar",
        ["spanish"] = "es",
        ["portuguese"] = "pt",
    };

    public static readonly IReadOnlyList<string> Tables = ["localization", "toast", "error", "socketerror", "roomerror", "tutorials"];

    /// <summary>One table in one language: text ids with their texts. Null when there are no sources for it.</summary>
    public static Dictionary<string, string>? Read(string folder, string table, string language)
    {
        var files = Files(folder, table);
        if (files.Length == 0)
            return null;

        var code = Languages[language];
        var texts = new Dictionary<string, string>();
        foreach (var file in files)
            Guard.Run(file, () => ReadFile(file, code, texts));
        return texts;
    }

    static void ReadFile(string file, string code, Dictionary<string, string> texts)
    {
        using var source = JsonDocument.Parse(File.ReadAllBytes(file));
        foreach (var entry in source.RootElement.EnumerateObject())
        {
            if (entry.Value.TryGetProperty(code, out var text))
                texts[entry.Name] = text.GetString()!;
        }
    }

    static string[] Files(string folder, string table)
    {
        var tableFolder = Path.Combine(folder, table);
        return Directory.Exists(tableFolder) ? [.. Directory.GetFiles(tableFolder, "*.json").Order(StringComparer.Ordinal)] : [];
    }

    /// <summary>What is wrong with the texts: each missing language, differing placeholder, odd id or id that stands twice.</summary>
    public static IReadOnlyList<TextFault> Check(string folder)
    {
        var faults = new List<TextFault>();
        foreach (var table in Tables)
        {
            var seen = new Dictionary<string, string>();
            foreach (var file in Files(folder, table))
            {
                var name = $"{table}/{Path.GetFileName(file)}";
                faults.AddRange(CheckFile(file, table, seen, name).Select(fault => new TextFault(name, fault)));
            }
            if (table == "error" && !seen.ContainsKey("ids_error_-1"))
                faults.Add(new TextFault(table, "ids_error_-1 is missing, the text for unknown codes"));
        }
        return faults;
    }

    static IEnumerable<string> CheckFile(string file, string table, Dictionary<string, string> seen, string name)
    {
        if (Parse(file, out var broken) is not { } source)
        {
            yield return broken;
            yield break;
        }

        using (source)
        {
            foreach (var entry in source.RootElement.EnumerateObject())
            {
                if (!entry.Name.StartsWith(Prefix(table) + "_") || entry.Name != entry.Name.ToLowerInvariant())
                    yield return $"{entry.Name} must be in lower case and begin with {Prefix(table)}_";
                if (!seen.TryAdd(entry.Name, name))
                    yield return $"{entry.Name} stands in {seen[entry.Name]} too";
                foreach (var fault in CheckText(entry))
                    yield return $"{entry.Name} {fault}";
            }
        }
    }

    static JsonDocument? Parse(string file, out string broken)
    {
        broken = "";
        try
        {
            var source = JsonDocument.Parse(File.ReadAllBytes(file));
            if (source.RootElement.ValueKind == JsonValueKind.Object)
                return source;
            broken = "is no list of texts";
        }
        catch (JsonException x)
        {
            broken = x.Message;
        }
        return null;
    }

    static IEnumerable<string> CheckText(JsonProperty entry)
    {
        string? first = null;
        if (entry.Value.ValueKind == JsonValueKind.Object)
            foreach (var other in entry.Value.EnumerateObject().Where(static text => !Languages.Values.Contains(text.Name)))
                yield return $"has a text in \"{other.Name}\", which is none of our languages";
        foreach (var code in Languages.Values)
        {
            var text = entry.Value.ValueKind == JsonValueKind.Object && entry.Value.TryGetProperty(code, out var value) && value.ValueKind == JsonValueKind.String
                ? value.GetString()
                : null;
            if (string.IsNullOrWhiteSpace(text))
            {
                yield return $"has no text in \"{code}\"";
                continue;
            }
            var placeholders = string.Join(' ', Placeholder().Matches(text).Select(match => match.Groups[1].Value).Distinct().Order());
            if (Placeholder().Replace(text, "").AsSpan().IndexOfAny('{', '}') >= 0)
                yield return $"has a stray brace in \"{code}\"";
            else if (first != null && placeholders != first)
                yield return $"has other placeholders in \"{code}\" than in \"en\"";
            first ??= placeholders;
        }
    }

    /// <summary>What comes before the name of each text in a table.</summary>
    public static string Prefix(string table) => table switch
    {
        "localization" => "ids_ui",
        "toast" => "ids_toast",
        "error" or "socketerror" => "ids_error",
        "roomerror" => "ids_cr_error",
        _ => "ids",
    };

    [GeneratedRegex(@"\{(\d+)(?::[^{}]*)?\}")]
    private static partial Regex Placeholder();
}

/// <summary>A fault in a file of the texts.</summary>
public sealed record TextFault(string File, string Text);
