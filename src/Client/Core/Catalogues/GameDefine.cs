using Vorna.Engine;

namespace Vorna;

/// <summary>Fixed numbers and addresses that many features read; the developer console changes some of them.</summary>
public static class GameDefine
{
    public const string FileDefine = "file://";
    public const int targetFrame = 60;
    public const float OutFixTime = 20;
    public const int ConnectServerRetryCount = 3;
    public const bool UseCapability = true;
    public const int DefaultFrameRate = 10;
    public const float Eplison = 0.000001f;

    public const int release_ChestTime = 5400;
    public const int test_ChestTime = SharedPrices.CoinChestPause;

    public const string AssetPatchRoot = "AutoUploadRes";
    public const string patchManifest = "patchManifest.txt";
    public const string AssetPatchFolderRoot = AssetPatchRoot + "/patch/";

    static readonly AppStatic<State> state = new(static () => new State());

    // Limits and rewards

    public static ref int vip2FriendLimit => ref state.Value.Vip2FriendLimit;

    public static ref int noVipFriendLimit => ref state.Value.NoVipFriendLimit;

    /// <summary>Shown in the first purchase's reward.</summary>
    public static int firstCoinReward => SharedPrices.FirstCoins;

    public static int firstDiaReward => SharedPrices.FirstDiamonds;

    /// <summary>Diamonds for ten times what lay in the coin chest.</summary>
    public static int RaiseGold => SharedPrices.CoinChestRaise;

    public static int RaiseTimes => SharedPrices.CoinChestTimes;

    /// <summary>Seconds between two looks for new mail and answers.</summary>
    public static float SendMessageWaitTime => 300;

    /// <summary>Seconds between two free chests.</summary>
    public static int ChestTime => GameConfigs.EnvType switch
    {
        ServerType.RELEASE or ServerType.Pre => release_ChestTime,
        < ServerType.Max => test_ChestTime,
        _ => 0,
    };

    public static ref string buildVersion => ref state.Value.BuildVersion;

    // Switches of the developer console

    public static ref bool UseLoadURL => ref state.Value.UseLoadUrl;

    public static ref bool useGuest => ref state.Value.UseGuest;

    public static ref bool useShare => ref state.Value.UseShare;

    public static ref bool ShowVIP => ref state.Value.ShowVip;

    public static ref VIPLevel vipLevel => ref state.Value.VipLevel;

    public static ref bool isShowFPS => ref state.Value.ShowsFrameRate;

    // Addresses

    public static string HttpTokenSecurity => DeploymentSettings.Current.HttpProof;

    public static string WebTokenSecurity => DeploymentSettings.Current.SocketProof;

    public static string HallIpPort
    {
        get => state.Value.HallSocket ?? DeploymentSettings.Current.HallSocket;
        set => state.Value.HallSocket = value;
    }

    public static string GameIpPort
    {
        get => state.Value.GameSocket ?? DeploymentSettings.Current.GameSocket;
        set => state.Value.GameSocket = value;
    }

    public static string DeleteAgreementUrl => DeploymentSettings.Current.PageUrl + "/front/CancellationPolicy/mobile/index.html";

    public static string SkinJsonUrl => DeploymentSettings.Current.SkinUrl + (GameConfigs.EnvType == ServerType.RELEASE
        ? "/Skin/H5/kestro/release102/skinConfigRelease.txt"
        : "/Skin/H5/dev/kestro/test102/skinConfigTest.txt");

    public static string AssetPatchFolderRootV => AssetPatchFolderRoot + GameConfigs.AssetVersion;

    public static string AssetPatchRootUrl => $"{DeploymentSettings.Current.FileUrl}/{AssetPatchFolderRootV}/";

    public static string AssetPatchUrl => AssetPatchRootUrl + patchManifest;

    /// <summary>The database of private chats.</summary>
    public static string SQLFilepath => Device.PersistentDataPath + "/vorna_pelmar_game.db";

    public static class TableName
    {
        public const string ChatMsgRecord = "ChatMsgRecord";
        public const string ChatSessionRecord = "ChatSessionRecord";
        public const string FriendRequest = "FriendRequest";
    }

    sealed class State
    {
        public int Vip2FriendLimit = 250;
        public int NoVipFriendLimit = 200;
        public string BuildVersion = "";
        public bool UseLoadUrl;
        public bool UseGuest = true;
        public bool UseShare;
        public bool ShowVip;
        public VIPLevel VipLevel = VIPLevel.VIP2;
        public bool ShowsFrameRate;
        public string? HallSocket;
        public string? GameSocket;
    }
}
