using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Where the gateway of the smaller games is.</summary>
public static class GatewayDefine
{
    static readonly AppStatic<ServerNodeDataModel?> model = new(() => null);

    public static ServerNodeDataModel? gatewayModel
    {
        get => model.Value;
        set => model.Value = value;
    }

    public static void ReplaceUrl(List<NodeDataModel> datas) => (gatewayModel ??= new ServerNodeDataModel()).gameGateNode = datas;
}
