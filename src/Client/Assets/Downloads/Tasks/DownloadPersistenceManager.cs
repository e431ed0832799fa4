using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;
using Vorna.Engine;

namespace Vorna;

/// <summary>Keeps the list of downloads over a restart. Another version of the app begins with an empty one.</summary>
public static partial class DownloadPersistenceManager
{
    public const string Folder = "DownloadNew";

    static readonly JsonSerializerOptions format = new() { IncludeFields = true, WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public sealed class PersistenceData
    {
        public List<DownloadTask>? tasks;
        public long lastSaveTime;
        public string appVersion = "";
    }

    static string StatePath => Path.Combine(Device.PersistentDataPath, Folder, "persistence.json");

    static string BackupPath => StatePath + ".bak";

    public static string TempFolder => Path.Combine(Device.PersistentDataPath, "Cache", "Downloads");

    public static void Save(IEnumerable<DownloadTask> tasks) => Try("save download state fail", Log.Error, () =>
    {
        var text = JsonSerializer.Serialize(new PersistenceData { tasks = [.. tasks], lastSaveTime = TimeHelper.ServerSeconds, appVersion = GameConfigs.Version }, format);
        Log.Info($"save download state: {Question().Replace(text, "")}");
        SafeFile.WriteAllText(StatePath, text);
        SafeFile.WriteAllText(BackupPath, text);
    });

    /// <summary>What an address asks for can open an account, and stays out of the log.</summary>
    [GeneratedRegex("""\?[^"\s]*""")]
    private static partial Regex Question();

    public static List<DownloadTask> Load()
    {
        List<DownloadTask> tasks = [];
        Try("load download state fail", Log.Error, () =>
        {
            var path = StatePath;
            if (!File.Exists(path))
            {
                if (!File.Exists(BackupPath))
                    return;
                Log.Warning("use backup download state file.");
                path = BackupPath;
            }
            var saved = JsonSerializer.Deserialize<PersistenceData>(File.ReadAllText(path), format);
            if (saved?.appVersion == GameConfigs.Version)
                tasks = saved.tasks ?? [];
            else
                Log.Warning($"version change, clean download state. old: {saved?.appVersion}, new: {GameConfigs.Version}");
        });
        return tasks;
    }

    /// <summary>Halves of files that nobody asks for any more go.</summary>
    public static void CleanUseless(IEnumerable<DownloadTask> tasks) => Try("clean useless temp file fail", Log.Warning, () =>
    {
        if (!Directory.Exists(TempFolder))
            return;
        var kept = tasks.Select(static task => task.TempSavePath).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(TempFolder, "*.tmp").Where(file => !kept.Contains(file)).ToArray())
            File.Delete(file);
    });

    /// <summary>A file that can't be read or written is told and stops nobody.</summary>
    public static bool Try(string what, Action<string> tell, Action act)
    {
        try
        {
            act();
            return true;
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException or JsonException)
        {
            tell($"{what}: {x.Message}");
            return false;
        }
    }
}
