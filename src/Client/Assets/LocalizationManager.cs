using System.Diagnostics;
using System.Text.Json;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Every text that a player reads, by its id and in the language of the moment. Ids can be written in any case and without their prefix.
/// A missing text never fails: the id stands in for it.
/// </summary>
[StackTraceHidden]
public static class LocalizationManager
{
    public const string Empty = "Key is empty.";
    public const string AssetRoot = "Txts/Localization/Language/";
    const string UnknownError = "ids_error_-1";

    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>The language of the moment, as text tables name it. Another one turns the whole screen round while it is open.</summary>
    public static string Language
    {
        get => state.Value.Language;
        set
        {
            state.Value.Language = value;
            Text.Localise = static key => GetLocalizationData(key);
            Direction.RightToLeft = value == "arabic";
        }
    }

    /// <summary>The number that servers know the language by.</summary>
    public static int LanguageId => TextSources.Languages.Keys.TakeWhile(language => language != Language).Count() + 1;

    public static string GetLocalizationData(string? key) => Get(key, "localization");

    /// <summary>For who can do without the text.</summary>
    public static string GetLocalizationData(string? key, out bool exist) => Find(key, "localization", out exist);

    public static string GetLocalizationToastData(string? key) => Get(key, "toast");

    public static string GetTutorialsString(string? key) => Get(key, "tutorials");

    /// <summary>The text of a result code of the web services.</summary>
    public static string GetErrorData(string? key, out bool exist) => FindError(key, "error", out exist);

    /// <summary>The text of a result code of the hall and the board game.</summary>
    public static string GetSocketError(string? key, out bool exist) => FindError(key, "socketerror", out exist);

    /// <summary>The text of a result code of the chat rooms.</summary>
    public static string GetRoomSocketError(string? key, out bool exist) => FindError(key, "roomerror", out exist);

    /// <summary>Whoever asks shows what he gets, so a player would read the key.</summary>
    static string Get(string? key, string table)
    {
        var text = Find(key, table, out var exist);
        if (!exist && Wiring.IsWatched && Table(Language, table) != null)
            Wiring.FaultOfCaller($"There is no text \"{key}\" in the table {table}");
        return text;
    }

    static string FindError(string? key, string table, out bool exist)
    {
        var text = Find(key, table, out exist);
        if (exist)
            return text;
        var general = Find(UnknownError, "error", out var known);
        return known ? TextFormat.Fill(general, text) : text;
    }

    static string Find(string? key, string table, out bool exist)
    {
        exist = false;
        if (string.IsNullOrEmpty(key))
            return Empty;

        var prefix = TextSources.Prefix(table);
        var id = key.ToLowerInvariant();
        if (!id.StartsWith(prefix, StringComparison.Ordinal))
            id = $"{prefix}_{id}";

        if (Table(Language, table)?.GetValueOrDefault(id) is { Length: > 0 } text)
        {
            exist = true;
            return BeginsOtherwise(text) ? Direction.Sign + text : text;
        }
        if (state.Value.Missing.Add($"{table}/{id}"))
            Log.Warning($"There is no text {id} in the table {table}");
        return id.Replace(prefix + "_", "");
    }

    /// <summary>A Latin name at the beginning would turn a whole Arabic sentence round.</summary>
    static bool BeginsOtherwise(string text) =>
        Direction.RightToLeft && (text[0] == '{' || !Direction.IsFromRight(text)) && text.Any(static letter => letter is >= '\u0620' and <= '\u064A');

    static IReadOnlyDictionary<string, string>? Table(string language, string table)
    {
        var tables = state.Value.Tables;
        var name = language + table;
        if (tables.TryGetValue(name, out var texts))
            return texts;
        texts = ReadPacked(name) ?? TextSources.Read(Path.Combine(Templates.Root, "Texts"), table, language);
        if (texts != null)
            tables[name] = texts;
        return texts;
    }

    static Dictionary<string, string>? ReadPacked(string name)
    {
        var file = Path.Combine(Templates.Root, "Resources", $"{AssetRoot}{name}.json");
        return File.Exists(file) ? Parse(File.ReadAllText(file), name) : null;
    }

    static Dictionary<string, string>? Parse(string json, string name)
    {
        try
        {
            using var source = JsonDocument.Parse(json);
            return source.RootElement.EnumerateObject().ToDictionary(entry => entry.Name, entry => entry.Value.ToString());
        }
        catch (Exception x) when (x is JsonException or InvalidOperationException or ArgumentException)
        {
            Log.Warning($"The text table {name} can't be read: {x.Message}");
            return null;
        }
    }

    /// <summary>Takes over a newer copy of a table that was downloaded. One without texts, or as old as ours, is left aside.</summary>
    public static void UpdateHotFix(string table, string json, long version)
    {
        var language = TextSources.Languages.Keys.FirstOrDefault(table.StartsWith);
        if (language == null || Table(language, table[language.Length..]) is not { } current)
            return;
        if (long.TryParse(current.GetValueOrDefault("timestamp"), out var known) && known >= version)
            return;
        if (Parse(json, table) is { Count: > 0 } newer)
            state.Value.Tables[table] = newer;
    }

    sealed class State
    {
        public readonly Dictionary<string, IReadOnlyDictionary<string, string>> Tables = [];
        public readonly HashSet<string> Missing = [];
        public string Language = TextSources.Languages.FirstOrDefault(language => language.Value == Launch.Language).Key ?? "english";
    }
}
