/*
 * Fixes the names under which data is kept on the device, so that code writing a cache and code
 * reading it agree on one spelling. The names carry no folder; the caller has to put one in front.
 * The skin configuration has two names, and SkinConfigFile picks between them by server
 * environment.
 */
namespace Vorna;

/// <summary>Names of the files in the cache folder.</summary>
public static class PersistPathFile
{
    public const string DeviceId = "device.txt";
    public const string BlackList = "blacklist.txt";
    public const string PlazaInfos = "gameCache.txt";
    /// <summary>
    /// A pattern for string.Format: with 12 it gives "HeadFrameCache_12.txt".
    /// </summary>
    public const string HeadFrameCache = "HeadFrameCache_{0}.txt";
    public const string R = "R.txt";
    public const string IP = "IP.txt";
    public const string Result = "Result.txt";
    public const string TeamStartMatch = "TeamStartMatch.txt";
    public const string SkinConfigTest = "skinConfigTest.txt";
    public const string SkinConfigRelease = "skinConfigRelease.txt";
    public const string SentiWords = "sentiWords.txt";
    public const string RecommendMode = "game_mode_recommend.txt";
    public const string BingoMatchGameConfig = "bingoMatchGameConfig.txt";
    public const string BingoVipRoomConfig = "bingoVipRoomConfig.txt";
    public const string LdGiftList = "LdGiftList.txt";
    public const string LostOrders = "LODS.txt";
    public const string CLog = "CLog.txt";
    public const string NetTestLog = "NetTestLog.txt";
    public const string NewModuleConfig = "NewModuleConfig.txt";

    /// <summary>
    /// RELEASE and Pre both count as product and share one file. It is worked out at each read,
    /// since GameConfigs.EnvType can change while running.
    /// </summary>
    public static string SkinConfigFile => GameConfigs.IsProductEnv ? SkinConfigRelease : SkinConfigTest;
}
