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
            if (reply.crash)
                CrashSightManager.EnableCrashSight();
            LudoArriveMsgToggle = reply.emoji;
        });
    }

    public void RequestCheckSmsWhiteList()
    {
        var device = new CheckSmsWhiteListParamModel { device = m_deviceId, deviceType = DeviceType, countryCode = OSUtils.GetSimCountryCode() };
        VornaSwaggerApi.CheckSmsWhiteList(device).Then(reply =>
        {
            CanLoginByMobile = reply.isShow;
            CanLinkByMobile = reply.isShowRelate;
        });
    }

    public void RequestFacebookConfig() => VornaSwaggerApi.FacebookEnterConfig().Then(reply => FacebookConfig = reply);

    public void RequestShareConfig() => VornaSwaggerApi.ShareConfigModels().Then(reply => ShareConfigs = reply);

    public void RequestLudoRolathy() => VornaSwaggerApi.GetGameList().Then(UpdateRolathy);

    public void RequestLudoPercent() => VornaSwaggerApi.SettlementPercentInfo().Then(UpdateLudoPercent);
}
