using Gateway;
using Net.Message;

namespace Vorna;

/// <summary>The line to the gateway: every message travels in an envelope, and a gateway that fails gives way to the next.</summary>
sealed class GatewaySocketThread(string url, GatewayNet owner) : SocketThread(url)
{
    readonly byte[] m_pingPack = Messages.Encode(new GatewayHeartRequest());

    protected override int ReconnectMaxTimes => 1;

    public void SendMsg(MessageTypeV2 cmd, object data, GatewayOuterRequest.FromType from, int serverType, int gameId) => SendFrame((int)cmd, CreateRequest(new GatewayOuterRequest
    {
        messageTypeV2 = cmd,
        Idx = PlayerData.Inst.id,
        toInnerServerId = gameId,
        deviceId = GameData.Inst.m_deviceId,
        Uuid = Guid.NewGuid().ToString("N"),
        initTime = TimeHelper.ServerMilliseconds,
        messageData = Messages.Encode(data),
        fromType = from,
        clientVersion = GameConfigs.InsideVersion,
        serverType = serverType,
    }), null, null);

    static byte[] CreateRequest(GatewayOuterRequest request)
    {
        request.commandV2 = CommandV2.PackageOuterMessageGatewayReq;
        return FrameCodec.Frame((int)CommandV2.PackageOuterMessageGatewayReq, Messages.Encode(request));
    }

    protected override void SendHeart() => SendNow(CreateRequest(new GatewayOuterRequest
    {
        messageTypeV2 = MessageTypeV2.GatewayHeart,
        Idx = PlayerData.Inst.id,
        deviceId = GameData.Inst.m_deviceId,
        toInnerServerId = 0,
        messageData = m_pingPack,
    }));

    protected override void HandleBinary(byte[] bytes)
    {
        if (!FrameCodec.TryRead(bytes, out _, out var body) || !Messages.TryDecode<GatewayOuterResponse>(body, out var message))
            return;
        // First of all: whoever hears the answer can count on it that nobody waits for it any more.
        owner.OnReceived(message.messageTypeV2);
        if (message.messageTypeV2 == MessageTypeV2.GatewayHeart)
            HearHeart();
        else
            MessageManager.Inst.DispatchMessage<GatewayMessageBody>((int)message.messageTypeV2, message.messageData, out _, 0, 0, message.messageTypeV2.ToString(), TakeCause((int)message.messageTypeV2));
    }

    protected override void OnStartConnect() => owner.OnStartConnect(this);

    protected override void OnConnected() => owner.OnConnected(this);

    protected override void OnDisConnected() => owner.OnDisConnect(this);

    protected override void OnConnectError(Exception error) => owner.OnConnectError(this, error);

    protected override void OnReconnectMax()
    {
        Url = GatewayDefine.SocketUrlPolling();
        base.OnReconnectMax();
    }
}
