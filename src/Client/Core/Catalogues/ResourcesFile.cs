/*
 * Lists the packaged texts by resource path, written without a file extension, and chooses between
 * release and test variants where both exist. The choice follows GameConfigs.IsProductEnv, so the
 * Pre environment gets the release texts too.
 */
namespace Vorna;

/// <summary>Packaged texts.</summary>
public static class ResourcesFile
{
    public const string TxtsFolder = "Txts/";
    public const string ObsoluteTxtsFolder = "Resources/Txts/";
    /// <summary>
    /// The bare name; BuildInfoPath is the same name with TxtsFolder already in front, so the two
    /// must change together.
    /// </summary>
    public const string BuildInfo = "buildInfo";
    public const string BuildInfoPath = "Txts/buildInfo";
    public const string Ludo4pPercent = "Txts/ludo4p";
    public const string RecommendMode = "Txts/Recommend";
    public const string BingoMactchCofig = "Txts/BingoMactchCofig";
    public const string BingoVipRoomCofig = "Txts/BingoVipRoomCofig";
    public const string Roalthy = "Txts/roalthy";
    public const string Avatar = "Txts/defaultAvatar";
    public const string AvatarRelease = "Txts/defaultAvatarRelease";
    public const string LevelList = "Txts/LevelList";
    public const string SkinConfigTest = "Txts/skinConfigTest";
    public const string SkinConfigRelease = "Txts/skinConfigRelease";
    public const string SentiWords = "Txts/sentiWords";
    public const string FrameConfig = "Txts/frameConfig";

    public static string SkinConfigFile => GameConfigs.IsProductEnv ? SkinConfigRelease : SkinConfigTest;

    /// <summary>
    /// Chosen afresh at each call, so a result kept by the caller does not follow a later change of
    /// environment.
    /// </summary>
    public static string GetAvatarInfo() => GameConfigs.IsProductEnv ? AvatarRelease : Avatar;
}
