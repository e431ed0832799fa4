using VornaSwagger;

namespace Vorna;

// What is asked of the web services. A request that fails leaves everything as it was.
public sealed partial class GameData
{
    /// <summary>Once in a run.</summary>
    public void SendClientSwitch()
    {
        if (ClientSwitch != null)
            return;
        VornaSwaggerApi.ClientSwitch(new ClientSwitchParamModel { deviceId = m_deviceId }).Then(reply =>
        {
            ClientSwitch = reply;
            if (reply is { crash: true })
                CrashSightManager.EnableCrashSight();
            LudoArriveMsgToggle = reply?.emoji ?? false;
        });
    }

    public void RequestCheckSmsWhiteList()
    {
        var device = new CheckSmsWhiteListParamModel { device = m_deviceId, deviceType = DeviceType, countryCode = OSUtils.GetSimCountryCode() };
        VornaSwaggerApi.CheckSmsWhiteList(device).Then(reply =>
        {
            CanLoginByMobile = reply?.isShow ?? false;
            CanLinkByMobile = reply?.isShowRelate ?? false;
        });
    }

    public void RequestFacebookConfig() => VornaSwaggerApi.FacebookEnterConfig().Then(reply => FacebookConfig = reply);

    public void RequestShareConfig() => VornaSwaggerApi.ShareConfigModels().Then(reply => ShareConfigs = reply);

    public void RequestLudoRolathy() => VornaSwaggerApi.GetGameList(new VersionV2ParamModel { version = GameConfigs.InsideVersion }).Then(UpdateRolathy);

    public void RequestLudoPercent() => VornaSwaggerApi.SettlementPercentInfo().Then(UpdateLudoPercent);
}
