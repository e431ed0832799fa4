using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Vorna.Engine;

namespace Vorna;

/// <summary>The device's settings: a whole number, a number or a text under each key. Changes reach the file shortly afterwards.</summary>
public static class PlayerPrefs
{
    const string FileName = "settings.json";
    static readonly TimeSpan savingDelay = TimeSpan.FromSeconds(0.5);
    static readonly JsonSerializerOptions readable = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    static readonly AppStatic<Store> store = new(() => new Store(Path.Combine(Device.PersistentDataPath, FileName)));

    public static int GetInt(string key, int defaultValue = 0) => store.Value.Get(key) is int value ? value : defaultValue;

    public static void SetInt(string key, int value) => store.Value.Set(key, value);

    public static float GetFloat(string key, float defaultValue = 0) => store.Value.Get(key) is float value ? value : defaultValue;

    public static void SetFloat(string key, float value) => store.Value.Set(key, value);

    public static string GetString(string key, string defaultValue = "") => store.Value.Get(key) as string ?? defaultValue;

    public static void SetString(string key, string value) => store.Value.Set(key, value ?? "");

    public static bool HasKey(string key) => store.Value.Get(key) != null;

    public static void DeleteKey(string key) => store.Value.Set(key, null);

    public static void DeleteAll() => store.Value.Clear();

    /// <summary>False while another program keeps the file to itself. Until then nothing is written.</summary>
    public static bool IsRead => store.Value.IsRead;

    public static bool TryRead() => store.Value.TryRead();

    /// <summary>Writes what has changed now, as before the app is left, or when money is spent. It waits for the disk.</summary>
    public static void Save() => store.Value.Save();

    sealed class Store
    {
        readonly Lock gate = new();
        readonly Lock writing = new();
        readonly string path;
        readonly Dictionary<string, object> values = [];

        /// <summary>What this client has set or deleted since the file was written last.</summary>
        readonly Dictionary<string, object?> changes = [];
        bool waits, clears;
        volatile bool isRead;

        public bool IsRead => isRead;

        public Store(string path)
        {
            this.path = path;
            TryRead();
        }

        /// <summary>What the file has holds against what was set before it could be read.</summary>
        public bool TryRead()
        {
            if (!isRead)
                Guard.Run("reading the settings", () => Take(Read(path)));
            return isRead;
        }

        void Take(Dictionary<string, object> found)
        {
            lock (gate)
            {
                if (isRead)
                    return;
                foreach (var (key, value) in clears ? [] : found)
                {
                    values[key] = value;
                    changes.Remove(key);
                }
                isRead = true;
            }
        }

        public object? Get(string key)
        {
            lock (gate)
                return values.GetValueOrDefault(key);
        }

        public void Set(string key, object? value)
        {
            lock (gate)
            {
                if (Equals(values.GetValueOrDefault(key), value))
                    return;
                if (value == null)
                    values.Remove(key);
                else
                    values[key] = value;
                changes[key] = value;
                SaveSoon();
            }
        }

        public void Clear()
        {
            lock (gate)
            {
                values.Clear();
                changes.Clear();
                clears = true;
                SaveSoon();
            }
        }

        void SaveSoon()
        {
            if (waits)
                return;
            waits = true;
            Task.Delay(savingDelay).ContinueWith(_ => Save(), TaskScheduler.Default);
        }

        /// <summary>Another window of the same profile writes its own changes to the file, so only what was changed here is put into it.</summary>
        public void Save()
        {
            lock (writing)
            {
                KeyValuePair<string, object?>[] mine;
                bool isNew;
                TryRead();
                lock (gate)
                {
                    waits = false;
                    if (!isRead || changes.Count == 0 && !clears)
                        return;
                    (mine, isNew) = ([.. changes], clears);
                    changes.Clear();
                    clears = false;
                }
                var isWritten = false;
                Guard.Run("saving the settings", () =>
                {
                    using var alone = SafeFile.Alone(path);
                    Write(isNew ? [] : Read(path), mine);
                    isWritten = true;
                });
                if (!isWritten)
                    TakeBack(mine, isNew);
            }
        }

        void Write(Dictionary<string, object> current, KeyValuePair<string, object?>[] mine)
        {
            foreach (var (key, value) in mine)
            {
                if (value == null)
                    current.Remove(key);
                else
                    current[key] = value;
            }
            SafeFile.WriteAllText(path, ToJson(current).ToJsonString(readable), ownerOnly: true);
        }

        /// <summary>They are written the next time, unless they have been changed since.</summary>
        void TakeBack(KeyValuePair<string, object?>[] mine, bool isNew)
        {
            lock (gate)
            {
                foreach (var (key, value) in clears ? [] : mine)
                    changes.TryAdd(key, value);
                clears |= isNew;
            }
        }

        // A number keeps its kind: 5 is a whole number, {"float": 5} is not.
        static JsonObject ToJson(Dictionary<string, object> values) => new(values.OrderBy(pair => pair.Key, StringComparer.Ordinal).Select(pair => KeyValuePair.Create(pair.Key, (JsonNode?)(pair.Value switch
        {
            int value => JsonValue.Create(value),
            float value => new JsonObject { ["float"] = value },
            var text => JsonValue.Create((string)text),
        }))));

        /// <summary>Throws when another program keeps the file to itself: that is no damage, and what is in it still holds.</summary>
        static Dictionary<string, object> Read(string path)
        {
            var values = new Dictionary<string, object>();
            if (!File.Exists(path))
                return values;
            try
            {
                foreach (var (key, value) in JsonNode.Parse(FinishedFile.Read(path, File.ReadAllText))!.AsObject())
                {
                    values[key] = value switch
                    {
                        JsonObject number => (float)number["float"]!,
                        { } plain when plain.GetValueKind() == JsonValueKind.Number => (int)plain,
                        _ => (string)value!,
                    };
                }
            }
            catch (Exception x) when (!FinishedFile.IsHeld(x))
            {
                Engine.Log.Exception(x, "the settings do not parse and are set aside");
                Guard.Run("setting the settings aside", () => FinishedFile.Put(path, path + ".damaged"));
                values.Clear();
            }
            return values;
        }
    }
}
