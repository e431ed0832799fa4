using System.Security.Cryptography;
using Vorna.Engine;

namespace Vorna;

/// <summary>The features whose assets can come later.</summary>
public enum AssetBundleTag
{
    None = 0,
    Travel = 1,
    Turntable = 2,
    Prize = 3,
    LuckyDraw = 4,
    LimitPack = 5,
    Gambling = 6,
    Slot = 7,
    Max = 8,
}

/// <summary>A file of a feature, by the name that loaders ask for.</summary>
public sealed class AssetBundleHashInfo
{
    public string asset = "";
    public string md5 = "";
    public long size;
}

/// <summary>Which files of which features are newer on the server.</summary>
public sealed class NewAssetBundleManifest
{
    public string version = "";
    public Dictionary<string, List<AssetBundleHashInfo>>? files;
    public Dictionary<string, string> filesHashMap = [];

    public void Init()
    {
        foreach (var file in files?.Values.SelectMany(list => list) ?? [])
            filesHashMap[file.asset] = file.md5;
    }

    public List<AssetBundleHashInfo>? GetFiles(AssetBundleTag tag) => files?.GetValueOrDefault(tag.ToString());

    public string? GetFileHash(string asset) => filesHashMap.GetValueOrDefault(asset);
}

// Patched copies of packaged files.
public static partial class AssetLoader
{
    static readonly AppStatic<NewAssetBundleManifest?> manifest = new(static () => null);

    public static NewAssetBundleManifest? patchManifest
    {
        get => manifest.Value;
        set => manifest.Value = value;
    }

    /// <summary>Where the patched copy of a file lies, or null when there is none.</summary>
    public static string? GetPatchSaveUrlByFileName(string fileName) =>
        patchManifest?.GetFileHash(fileName) is { Length: > 0 } md5 ? ConcatPatchSaveUrl(fileName, md5) : null;

    /// <summary>Null for a checksum that is none, or an ending that could lead elsewhere: both come from the server.</summary>
    public static string? ConcatPatchSaveUrl(string fileName, string md5)
    {
        var ending = Path.GetExtension(fileName);
        var isSafe = SafeName.IsChecksum(md5) && ending.Length <= 12 && ending.Skip(1).All(char.IsAsciiLetterOrDigit);
        return isSafe ? Path.Combine(PersistPathFolder.PatchFolder, md5 + ending) : null;
    }
}

/// <summary>Whether a file on disk is the one that was meant. It never throws.</summary>
public static class FileIntegrityChecker
{
    public static string CalculateMD5(string filePath)
    {
        using var file = File.OpenRead(filePath);
        return Convert.ToHexStringLower(MD5.HashData(file));
    }

    public static string CalculateMD5(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    /// <summary>Without a checksum to compare with, any file counts.</summary>
    public static bool VerifyFileIntegrity(string filePath, string? expectedMD5) =>
        Check(filePath, "file check fail", () => string.IsNullOrEmpty(expectedMD5) || CalculateMD5(filePath).Equals(expectedMD5, StringComparison.OrdinalIgnoreCase));

    public static bool VerifyFileSize(string filePath, long expectedSize) =>
        Check(filePath, "file size check fail", () => new FileInfo(filePath).Length == expectedSize);

    static bool Check(string filePath, string what, Func<bool> holds)
    {
        try
        {
            return File.Exists(filePath) && holds();
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{what}: {x.Message}");
            return false;
        }
    }
}
