using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What a client asks before anybody has logged in.</summary>
sealed class StartServices(DeploymentSettings settings, ServerClock clock)
{
    [Get(VornaSwaggerProtocal.GetGatewayModels, BeforeLogin = true)]
    public object Gateways() => new
    {
        ServerNode = new[] { new { Host = settings.HallSocket } },
        GameGateNode = new[] { new { Host = settings.GatewaySocket } },
        ServiceCurrentTime = Time(),
        PrivacySwitch = false,
        ElTrackSwitch = false,
    };

    [Get(VornaSwaggerProtocal.GetServiceCurrentTime, BeforeLogin = true)]
    public long Time() => clock.Milliseconds;

    [Post(VornaSwaggerProtocal.CheckForceVersion, BeforeLogin = true)]
    public object ForcedVersion() => new { IsForce = false };

    /// <summary>The client shows the button for phone logins.</summary>
    [Post(VornaSwaggerProtocal.CheckSmsWhiteList, BeforeLogin = true)]
    public object PhoneLogins() => new { IsShow = true, IsShowRelate = true };

    [Get(VornaSwaggerProtocal.GetClientConfig, BeforeLogin = true)]
    public object ClientSettings() => new { PrivacyVersion = "1", ShuMeng = false, TidefinSwitch = false };

    [Get(VornaSwaggerProtocal.BackgroundImageConfig, BeforeLogin = true)]
    public object? Background() => null;

    [Post(VornaSwaggerProtocal.FeedbackMsgHasNewByDeviceId, BeforeLogin = true)]
    public bool HasFeedback() => false;
}
