/*
 * Packs folders of assets into bundles, saves them under their checksums and writes a manifest
 * that tells for each feature which files it needs. Write builds every distinct folder once, then
 * two lists over all folders: Paths gives the assets in each, Needs the other folders whose
 * pictures its templates show. Save writes the files while the manifest is being put together.
 * Bundles, lists and manifest refer to each other by the names that NameOf forms, so these have to
 * stay the same throughout.
 */
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Vorna.AssetPack;

/// <summary>
/// Assets that a program fetches when it needs them: each folder becomes a bundle, with the lists that say what lies where and what needs what.
/// All files have their checksums for names, and one list tells which features need which of them.
/// </summary>
public static partial class PatchPack
{
    /// <summary>
    /// Files with one of these endings are drawn and packed as PNG; all others are read as text.
    /// The endings are compared with their case.
    /// </summary>
    static readonly string[] pictures = [".svg", ".png", ".webp", ".jpg"];

    /// <param name="features">The folders of each, below the assets. Folders in them are left out.</param>
    public static void Write(string assets, string target, IReadOnlyDictionary<AssetBundleTag, string[]> features)
    {
        // Features can share a folder, which is then packed only once.
        var folders = features.Values.SelectMany(list => list).Distinct().ToArray();
        // Folders must differ after NameOf as well: "A/B" and "a_b" both become "a_b", and
        // ToDictionary would throw.
        var bundles = folders.ToDictionary(NameOf, folder => Bundle(Path.Combine(assets, folder)));
        Dictionary<string, byte[]> lists = new()
        {
            [AssetBundleLoader.Manifest] = List(AssetBundleLoader.ManifestAsset, folders.ToDictionary(NameOf, folder => Needs(assets, folder, folders))),
            [AssetBundleLoader.PathList.ToLowerInvariant() + GameConfigs.ExtName] = List(AssetBundleLoader.PathList, folders.ToDictionary(NameOf, folder => Paths(assets, folder))),
        };
        Directory.CreateDirectory(target);
        // Each feature gets both lists besides its own bundles. What features share is saved again
        // under the same name with the same bytes. ToList runs the saving at once, so the files
        // are in place before the manifest is written.
        var manifest = new NewAssetBundleManifest
        {
            files = features.ToDictionary(feature => feature.Key.ToString(),
                feature => lists.Concat(feature.Value.Select(folder => KeyValuePair.Create(NameOf(folder), bundles[NameOf(folder)]))).Select(file => Save(target, file.Key, file.Value)).ToList()),
        };
        File.WriteAllText(Path.Combine(target, GameDefine.patchManifest), JsonSerializer.Serialize(manifest, Utils.JsonSerializerOptions));
    }

    /// <summary>
    /// "Textures/Look" becomes "textures_look".
    /// </summary>
    static string NameOf(string folder) => folder.Replace('/', '_').ToLowerInvariant();

    static AssetBundleHashInfo Save(string target, string name, byte[] content)
    {
        var file = new AssetBundleHashInfo { asset = name, md5 = FileIntegrityChecker.CalculateMD5(content), size = content.Length };
        // The name on disk is the checksum and the ending of the asset's name; "textures_look" has
        // no ending, so its file is the bare checksum. Files with equal content and ending fall
        // together.
        File.WriteAllBytes(Path.Combine(target, file.md5 + Path.GetExtension(name)), content);
        return file;
    }

    /// <summary>
    /// A list travels as a bundle too, one that holds a single text asset.
    /// </summary>
    static byte[] List(string name, Dictionary<string, string[]> list)
    {
        var bundle = new BundleWriter();
        bundle.AddText(name, JsonSerializer.Serialize(list, Utils.JsonSerializerOptions));
        return bundle.ToBytes();
    }

    static byte[] Bundle(string folder)
    {
        var bundle = new BundleWriter();
        foreach (var file in FilesOf(folder))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            if (pictures.Contains(Path.GetExtension(file)))
                bundle.AddPicture(name, "sprite", Drawing.Draw(file));
            else
                bundle.AddText(name, File.ReadAllText(file), Path.GetExtension(file) == ".blueprint" ? "template" : "text");
        }
        return bundle.ToBytes();
    }

    /// <summary>
    /// GetFiles promises no order; sorting keeps the lists, and the checksums that name their
    /// files, the same on each machine.
    /// </summary>
    static IEnumerable<string> FilesOf(string folder) => Directory.GetFiles(folder).Order(StringComparer.Ordinal);

    /// <summary>As loaders ask for them.</summary>
    static string[] Paths(string assets, string folder) =>
    [
        .. FilesOf(Path.Combine(assets, folder)).Select(file => $"{folder}/{Path.GetFileNameWithoutExtension(file)}.{Path.GetExtension(file) switch
        {
            ".blueprint" => AssetType.blueprint,
            var ending when pictures.Contains(ending) => AssetType.png,
            _ => AssetType.txt,
        }}".ToLowerInvariant()),
    ];

    /// <summary>Templates name the pictures that they show.</summary>
    static string[] Needs(string assets, string folder, string[] folders) =>
    [
        .. FilesOf(Path.Combine(assets, folder)).Where(file => Path.GetExtension(file) == ".blueprint")
            .SelectMany(file => PicturePath().Matches(File.ReadAllText(file)).Select(static path => path.Groups[1].Value))
            .Distinct().Where(needed => needed != folder && folders.Contains(needed)).Select(NameOf),
    ];

    /// <summary>
    /// The group takes all up to the last slash: "Textures/Look/cover" in quotes gives
    /// Textures/Look. Text with other characters, such as a dot or a brace, doesn't match. Needs
    /// then keeps only folders that are packed here and are not the template's own.
    /// </summary>
    [GeneratedRegex("\"([A-Za-z0-9_/]+)/[A-Za-z0-9_-]+\"")]
    private static partial Regex PicturePath();
}
