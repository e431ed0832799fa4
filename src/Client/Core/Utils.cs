using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.IO.Compression;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Messages, JSON, files of the cache folder, gzip and hex. A message or text that does not decode is logged and reads as empty.</summary>
public static partial class Utils
{
    const string CacheRoot = PersistPathFolder.CacheRoot;

    // One encoding or decoding at a time in the whole process.
    static readonly Lock serializeLock = new();

    static readonly JsonSerializerOptions camelCase = new() { IncludeFields = true, PropertyNamingPolicy = JsonNamingPolicy.CamelCase, Converters = { new JsonStringEnumConverter() } };

    public static JsonSerializerOptions JsonSerializerOptions => JsonText.Options;

    public static string persistentDataPath => Device.PersistentDataPath;

    /// <summary>The folder of the files that come with the client.</summary>
    public static string StreamingAssetsPath => Templates.Root;

    // Messages

    public static byte[] Serialize<T>(T data)
    {
        if (data == null)
            return [];
        try
        {
            lock (serializeLock)
                return Messages.Encode(data);
        }
        catch (Exception x)
        {
            Log.Error($"序列化失败: {x.Message}");
            return [];
        }
    }

    /// <summary>The message, or a new one with its presets when the body is empty or does not decode.</summary>
    public static object Deserialize(Type type, byte[]? buffer) => TryDeserialize(type, buffer, out var message) ? message : Messages.Create(type);

    public static TClass Deserialize<TClass>(byte[]? buffer) where TClass : class => (TClass)Deserialize(typeof(TClass), buffer);

    public static T DeserializeFromCache<T>(string fileName) where T : class => Deserialize<T>(ReadBytesFromCache(fileName));

    /// <summary>Tells a damaged body, which is logged, from an empty one, which is a valid message.</summary>
    public static bool TryDeserialize(Type type, byte[]? buffer, [NotNullWhen(true)] out object? message)
    {
        Exception? failure;
        lock (serializeLock)
        {
            if (Messages.TryDecode(type, buffer, out message, out failure))
                return true;
        }
        Debuger.LogException($"{type.Name} Deserialize Exception {failure}");
        return false;
    }

    // JSON

    public static JsonNode? ToJsonData(string? jsonString) => Read(jsonString, static text => JsonNode.Parse(text), nameof(ToJsonData));

    public static string? JSerializeObject(object? value)
    {
        try
        {
            return JsonSerializer.Serialize(value, JsonSerializerOptions);
        }
        catch (Exception x)
        {
            Debuger.LogException($"{value} JSerializeObject Exception:{x}");
            return null;
        }
    }

    public static T? JDeserializeObject<T>(string? json) => Read(json, static text => JsonSerializer.Deserialize<T>(text, JsonSerializerOptions), nameof(JDeserializeObject));

    static T? Read<T>(string? json, Func<string, T?> read, string what)
    {
        if (string.IsNullOrEmpty(json))
            return default;
        try
        {
            return read(json);
        }
        catch (Exception x)
        {
            Debuger.LogException($"{ForLog(json)} {what} Exception:{x}");
            return default;
        }
    }

    /// <summary>The beginning of a text, without what proves who somebody is.</summary>
    static string ForLog(string json) => Secrets.Mask(json.Length > 500 ? json[..500] + "…" : json);

    /// <summary>A member of a tree, or null when the tree is no object or has none of that name.</summary>
    public static JsonNode? TryGetMember(JsonNode? json, string name) => json is JsonObject members && members.TryGetPropertyValue(name, out var value) ? value : null;

    // Files. A write that fails is logged and leaves the old file.

    public static void CheckDirectory(string path) => Directory.CreateDirectory(path);

    public static string? ReadFileText(string path) => File.Exists(path) ? FinishedFile.Read(path, File.ReadAllText) : null;

    public static byte[]? ReadBytes(string path) => File.Exists(path) ? FinishedFile.Read(path, File.ReadAllBytes) : null;

    public static void WriteFile(string path, string fileName, string str) => SaveFile(path + fileName, Encoding.UTF8.GetBytes(str));

    public static void SaveFile(string savePath, byte[]? bytes)
    {
        if (bytes != null && savePath.Length > 0)
            Guard.Run($"writing {Path.GetFileName(savePath)}", () => SafeFile.WriteAllBytes(savePath, bytes));
    }

    public static void DeleteFile(string path) => File.Delete(path);

    public static string CombineCachePath(string fileName) => persistentDataPath + CacheRoot + fileName;

    public static string CombineCacheAssetPath(string fileName) => persistentDataPath + PersistPathFolder.AssetRoot + fileName;

    public static string? ReadFileTextFromCache(string fileName) => InCache(fileName) is { } path ? ReadFileText(path) : null;

    public static byte[]? ReadBytesFromCache(string fileName) => InCache(fileName) is { } path ? ReadBytes(path) : null;

    public static void WriteToCache(string fileName, string value) => WriteBytesToCache(fileName, Encoding.UTF8.GetBytes(value));

    public static void WriteBytesToCache(string fileName, byte[]? bytes)
    {
        if (InCache(fileName) is { } path)
            SaveFile(path, bytes);
    }

    /// <summary>Names can come from servers and pages: none leads out of the folder.</summary>
    static string? InCache(string fileName)
    {
        var path = SafeFile.Inside(persistentDataPath + CacheRoot, fileName);
        if (path == null)
            Log.Error($"{fileName} leads out of the cache folder");
        return path;
    }

    // Gzip

    public static byte[] ReadGzip(byte[] bytes)
    {
        using var result = new MemoryStream();
        using (var stream = new GZipStream(new MemoryStream(bytes), CompressionMode.Decompress))
            stream.CopyTo(result);
        return result.ToArray();
    }

    public static byte[] CompressToBytes(string? input, Encoding? encoding = null)
    {
        if (string.IsNullOrEmpty(input))
            return [];
        using var result = new MemoryStream();
        using (var stream = new GZipStream(result, CompressionLevel.Optimal))
            stream.Write((encoding ?? Encoding.UTF8).GetBytes(input));
        return result.ToArray();
    }

    public static string DecompressToString(byte[]? compressedBytes, Encoding? encoding = null) =>
        compressedBytes is { Length: > 0 } ? (encoding ?? Encoding.UTF8).GetString(ReadGzip(compressedBytes)) : "";

    /// <summary>Base64 of gzipped JSON with names in camel case.</summary>
    public static T? Decompress<T>(string data) => JsonSerializer.Deserialize<T>(DecompressToString(Convert.FromBase64String(data)), camelCase);

    // Hex

    /// <summary>An odd last digit is dropped.</summary>
    public static byte[] HexStringToBytes(string hexString) => Convert.FromHexString(hexString.AsSpan(0, hexString.Length & ~1));

    public static string BytesToHexString(byte[] bytes) => Convert.ToHexString(bytes);

    /// <summary>The tag of an inline picture in a text.</summary>
    public static string GetSlotIndexStr(int idx) => string.Create(CultureInfo.InvariantCulture, $"<slot index={idx}>");
}
