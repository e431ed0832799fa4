namespace Vorna.LocalServer;

/// <summary>What a client asks before anybody has logged in.</summary>
internal sealed class StartServices(DeploymentSettings settings)
{
    private const string Account = "/VornaGame/AccountRelation/";
    private const string Sundry = "/VornaGame/SundryInfo/";

    [Get(Account + "GetGatewayModels", BeforeLogin = true)]
    public object Gateways() => new
    {
        ServerNode = new[] { new { Host = settings.HallSocket } },
        GameGateNode = new[] { new { Host = settings.GatewaySocket } },
        ServiceCurrentTime = Time(),
        PrivacySwitch = false,
        ElTrackSwitch = false
    };

    [Get(Account + "GetServiceCurrentTime", BeforeLogin = true)]
    public long Time() => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    [Post(Sundry + "CheckForceVersion", BeforeLogin = true)]
    public object ForcedVersion() => new { IsForce = false };

    /// <summary>The client shows the button for phone logins.</summary>
    [Post(Account + "CheckSmsWhiteList", BeforeLogin = true)]
    public object PhoneLogins() => new { IsShow = true, IsShowRelate = true };

    [Get(Sundry + "GetClientConfig", BeforeLogin = true)]
    public object ClientSettings() => new { PrivacyVersion = "1", ShuMeng = false, TidefinSwitch = false };

    [Get("/VornaGame/Activity/BackgroundImageConfig", BeforeLogin = true)]
    public object? Background() => null;

    [Post(Sundry + "FeedbackMsgHasNewByDeviceId", BeforeLogin = true)]
    public bool HasFeedback() => false;
}
