using Net.Message;

namespace Net.Message
{
    /// <summary>The sockets of the client.</summary>
    public enum NetMessageType
    {
        HALL_NET = 0,
        GAME_NET = 1,
        ROOM_NET = 2,
        GATE_NET = 3,
    }
}

namespace Vorna
{
    public static class MsgDefine
    {
        public const int Notice = 17;
    }

    public static class MessageFactory
    {
        /// <summary>Names a message of any socket, such as "HallResponse->10".</summary>
        public static string CreateMessageKey(NetMessageType messageType, int cmd) => messageType switch
        {
            NetMessageType.HALL_NET => $"HallResponse->{cmd}",
            NetMessageType.GAME_NET => $"GameResponse->{cmd}",
            NetMessageType.ROOM_NET => $"RoomResponse->{cmd}",
            NetMessageType.GATE_NET => $"GateResponse->{cmd}",
            _ => throw new ArgumentException("CreateMessageKey Error"),
        };
    }
}
