using Vorna.Promise;

namespace VornaSwagger;

/// <summary>The web services.</summary>
public static class VornaSwaggerApi
{
    public static Promise<ClientSwitchModel, string> ClientSwitch(ClientSwitchParamModel data) => Ask<ClientSwitchModel>();

    public static Promise<SmsWhiteListResultModel, string> CheckSmsWhiteList(CheckSmsWhiteListParamModel data) => Ask<SmsWhiteListResultModel>();

    public static Promise<FacebookEnterConfigModel, string> FacebookEnterConfig() => Ask<FacebookEnterConfigModel>();

    public static Promise<List<ShareConfigModel>, string> ShareConfigModels() => Ask<List<ShareConfigModel>>();

    public static Promise<List<GameInfoModel>, string> GetGameList() => Ask<List<GameInfoModel>>();

    public static Promise<List<SettlementPercentModel>, string> SettlementPercentInfo() => Ask<List<SettlementPercentModel>>();

    static Promise<T, string> Ask<T>() => new((Action<T> _, Action<string> _) => { });
}
