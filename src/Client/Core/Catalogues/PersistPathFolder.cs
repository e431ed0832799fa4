/*
 * Builds storage paths below Device.PersistentDataPath, with separate asset roots for product and
 * other environments. The root constants are only suffixes, starting with a slash so they can be
 * appended directly.
 */
namespace Vorna;

/// <summary>Folders below the one where files live between runs.</summary>
public static class PersistPathFolder
{
    public const string CacheRoot = "/NoDelete/";
    public const string ProdAssetRoot = "/NoDelete/Updates/";
    public const string DevAssetRoot = "/NoDelete/Dev-Updates/";

    public static string AssetRoot => GameConfigs.IsProductEnv ? ProdAssetRoot : DevAssetRoot;

    public static string LogFolder => Device.PersistentDataPath + "/Log/";

    public static string TidefinFolder => Device.PersistentDataPath + "/Tidefin/";

    public static string AssetFolder => Device.PersistentDataPath + AssetRoot;

    /// <summary>
    /// Ends without a slash, unlike the folders above, so a file name needs a separator in front.
    /// </summary>
    public static string PatchFolder => Device.PersistentDataPath + "/NoDelete/Patch";
}
