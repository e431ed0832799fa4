using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What a client asks before anybody has logged in.</summary>
sealed class StartServices(DeploymentSettings settings, ServerClock clock, HallPlans plans)
{
    [Get(VornaSwaggerProtocal.GetGatewayModels, BeforeLogin = true)]
    public ServerNodeDataModel Gateways() => new()
    {
        serverNode = [new() { host = settings.HallSocket }],
        gameGateNode = [new() { host = settings.GatewaySocket }],
        serviceCurrentTime = Time(),
    };

    [Get(VornaSwaggerProtocal.GetServiceCurrentTime, BeforeLogin = true)]
    public long Time() => clock.Milliseconds;

    /// <summary>Whoever only knocks learns that somebody is here.</summary>
    [Get("/", BeforeLogin = true)]
    public string Here() => "Vorna";

    /// <summary>The client shows the button for phone logins.</summary>
    [Post(VornaSwaggerProtocal.CheckSmsWhiteList, BeforeLogin = true)]
    public SmsWhiteListResultModel PhoneLogins() => new() { isShow = true, isShowRelate = true };

    [Get(VornaSwaggerProtocal.GetClientConfig, BeforeLogin = true)]
    public ClientConfig ClientSettings() => new() { privacyVersion = "1" };

    [Get(VornaSwaggerProtocal.BackgroundImageConfig, BeforeLogin = true)]
    public BackgroundImageModel? Background() => plans.Current.Backgrounds
        .Select(background => background.Season.At(clock.Today) is var (_, end) ? Describe(background, end?.ToUnixTimeSeconds() ?? uint.MaxValue) : null)
        .FirstOrDefault(static season => season != null);

    static BackgroundImageModel Describe(HallPlan.Background season, long end) =>
        new() { backUrlImgId = season.Picture, endTimeSpan = end, iconId = season.Icon, iconEndTimeSpan = end };

    /// <summary>Nothing reaches a game that is closed, so no device has to be known for it.</summary>
    [Post(VornaSwaggerProtocal.FingerIdAdd, BeforeLogin = true)]
    [Post(VornaSwaggerProtocal.PushDevIdAdd, BeforeLogin = true)]
    public bool KnowDevice() => true;

    /// <summary>What is shared shows the client's own pictures.</summary>
    [Get(VornaSwaggerProtocal.ShareConfigModels, BeforeLogin = true)]
    public List<ShareConfigModel> SharedPictures() => [];
}
