using System.Globalization;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

public enum DeviceTypes
{
    IOS = 1,
    ANDROID = 2,
}

public enum DownloadChannel
{
    GOOGLE = 1,
    APPSTORE = 2,
    HUAWEI = 7,
}

public enum InviteType
{
    NORMAL = 0,
    VIP = 1,
    TEAM = 2,
    NewTeam = 3,
}

/// <summary>What the client knows of this installation and this run, and that is not the player's own.</summary>
public sealed partial class GameData : Singleton<GameData>
{
    static readonly AppStatic<Shared> shared = new(static () => new Shared());

    public static ref BuildConfig BuildConfig => ref shared.Value.BuildConfig;

    public static ref bool ElTrackSwitch => ref shared.Value.ElTrackSwitch;

    /// <summary>How the agreement's toggle stands before the player has touched it.</summary>
    public static ref bool DefaultPrivacyToggle => ref shared.Value.DefaultPrivacyToggle;

    public static ref bool IsFacebookLogin => ref shared.Value.IsFacebookLogin;

    // The device and what its services reported

    public string m_deviceId = "";
    public DeviceTypes m_deviceType;
    public DownloadChannel m_downloadChaneId;
    public string SMDeviceId = "";
    public string ShuzilmDeviceId = "";
    public string ShuzilmOAID = "";
    public string TidefinInfo = "";

    public string DeviceId => m_deviceId;

    public int DeviceType => (int)m_deviceType;

    public DownloadChannel Channel => m_downloadChaneId;

    public int DownloadChannelId => (int)m_downloadChaneId;

    // What the servers have configured

    public readonly ClientConfigCache ClientConfig = new();
    public ClientSwitchModel? ClientSwitch;
    public FacebookEnterConfigModel? FacebookConfig;
    public List<ShareConfigModel>? ShareConfigs;
    public bool CanLinkByMobile;
    public bool CanLoginByMobile;
    public bool LudoArriveMsgToggle;
    public IpInfo? IpInfo;
    public int AreaCode;

    /// <summary>Words that no name may hold.</summary>
    public List<string>? m_userSentiWords;

    public List<string>? m_chatSentiWords;

    // The game that is being played or prepared

    public readonly ChatDataMgr m_chatDataMgr = new();
    public readonly ChatDataMgr m_teamDataMgr = new();
    public readonly Dictionary<int, List<GameWinRate>> m_winRateCaches = [];

    /// <summary>The last news of the player's team, also for a window that was covered when they came.</summary>
    public GameHall.TeamResponse? Team { get; set; }

    /// <summary>Empty without a team.</summary>
    public string m_teamCode => Team?.teamCode ?? "";

    public MessageInviteGameResponse? inviteResponse;
    public GameHallV2.GankGameConfig? gameGankInfo;
    public bool EnterWatch;
    public bool SkipGuideLudo;

    public readonly BlackList BlackList = new();

    /// <summary>The offers after the login are asked for even if they were today.</summary>
    public bool ForceRequestPopInfo;

    public bool IsLoginSignPop;

    /// <summary>Prepares what every request needs; the start-up calls it once.</summary>
    public void InitParams()
    {
        m_deviceId = ReadDeviceId();
        Version = GameConfigs.InsideVersion;
        m_deviceType = DeviceTypes.ANDROID;
        m_downloadChaneId = DownloadChannel.GOOGLE;
        PlazaHttpRequest.Inst.SendNewPlayerLoginStep(LoginStatisticType.loginReport, NewPlayerLoginStep.AppStart);
        InitHeadInfos();
        GameDefine.buildVersion = AssetLoader.LoadText("Txts/buildVersion").Trim();
    }

    /// <summary>The identity lies outside the settings, so that clearing them does not change it.</summary>
    internal static string ReadDeviceId()
    {
        var id = Utils.ReadFileTextFromCache(PersistPathFile.DeviceId);
        if (!string.IsNullOrWhiteSpace(id))
            return id;
        id = Guid.NewGuid().ToString("N");
        Utils.WriteToCache(PersistPathFile.DeviceId, id);
        return id;
    }

    // Mutes and win rates

    /// <summary>
    /// Who is muted is not heard on this device. Who is blocked reaches the player no more at all, and the server sees to it: see <see cref="Block"/>.
    /// </summary>
    public void ChangeAndSaveMutes(bool isAdd, int playerId)
    {
        if (isAdd)
            BlackList.AddToBlack(playerId);
        else
        {
            BlackList.RemoveBlack(playerId);
            TellServer(playerId, isBlocked: false);
        }
    }

    public void Block(int playerId)
    {
        ChangeAndSaveMutes(true, playerId);
        TellServer(playerId, isBlocked: true);
    }

    /// <summary>He has asked somebody for friendship, or become his friend, and the server has taken his block back. Whom he has only muted stays muted.</summary>
    public void HearAgain(int playerId)
    {
        if (BlackList.IsBlocked(playerId))
            ChangeAndSaveMutes(false, playerId);
    }

    /// <summary>What it knows then is remembered, or somebody who is only muted later would be taken for blocked.</summary>
    void TellServer(int playerId, bool isBlocked) => VornaSwaggerApi.BlockPlayer(new() { playerId = playerId, isBlocked = isBlocked }).Then(_ => BlackList.Complete());

    public bool IsInMuteList(int playerId) => BlackList.IsInBlack(playerId);

    public List<GameWinRate>? GetWinRate(int idx) => m_winRateCaches.GetValueOrDefault(idx);

    /// <summary>The name of a way to play the board game; some have none.</summary>
    public string GameTypeToStr(GameType type) => type switch
    {
        GameType.Normal => LocalizationManager.GetLocalizationData("classic"),
        GameType.Master => LocalizationManager.GetLocalizationData("61"),
        GameType.Quick => LocalizationManager.GetLocalizationData("quick"),
        GameType.Prop => LocalizationManager.GetLocalizationData("magic"),
        GameType.Gank => LocalizationManager.GetLocalizationData("gank"),
        _ => "",
    };

    // Requests that are made once a day

    readonly Dictionary<string, string> ProtoRequestDate = [];

    static string Today => $"{TimeHelper.Today}";

    public void ProtoRequestStart(string proto) => ProtoRequestDate[DayKey(proto)] = Today;

    public bool IsProtoRequestedToday(string proto) => ProtoRequestDate.GetValueOrDefault(DayKey(proto)) == Today;

    static string DayKey(string proto) => string.Format(CultureInfo.InvariantCulture, PPDefine.PROTO_REQUEST_DATE, PlayerData.Inst.id, proto);

    sealed class Shared
    {
        public BuildConfig BuildConfig = new();
        public bool ElTrackSwitch, DefaultPrivacyToggle, IsFacebookLogin;
    }
}

public sealed class ClientConfigCache : TimelyData<ClientConfig>;
