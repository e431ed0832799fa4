using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Where the gateway of the smaller games is.</summary>
public static class GatewayDefine
{
    static readonly AppStatic<ServerNodeDataModel?> model = new(() => null);

    static readonly AppStatic<int> hostIndex = new(() => 0);

    static readonly AppStatic<string?> ipUrl = new(static () => null);

    /// <summary>The deployment's own address, or that of a server in the own network.</summary>
    public static string IpUrl
    {
        get => ipUrl.Value ?? DeploymentSettings.Current.GatewaySocket;
        set => ipUrl.Value = value;
    }

    public static ServerNodeDataModel? gatewayModel
    {
        get => model.Value;
        set => model.Value = value;
    }

    public static void ReplaceUrl(List<NodeDataModel> datas) => (gatewayModel ??= new ServerNodeDataModel()).gameGateNode = datas;

    /// <summary>The deployment's own address, or in a public environment the one of the server list whose turn it is.</summary>
    public static string GatewayUrl =>
        GameConfigs.EnvType != ServerType.IP && gatewayModel?.gameGateNode is { Count: > 0 } nodes
            ? nodes[hostIndex.Value % nodes.Count].host ?? ""
            : IpUrl;

    /// <summary>Moves on to the next address of the list.</summary>
    public static string SocketUrlPolling()
    {
        hostIndex.Value++;
        return GatewayUrl;
    }
}
