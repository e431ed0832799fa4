using Vorna;

namespace ChatRoom;

/// <summary>Where the chat rooms are served.</summary>
public static class RoomDefine
{
    public static void Init()
    {
    }

    public static string AESIV => DeploymentSettings.Current.RoomApiIv;

    public static string RSAKey => DeploymentSettings.Current.RoomPublicKey;

    public static string RoomSocketUrl => DeploymentSettings.Current.RoomSocket;

    public static string RoomApiUrl => DeploymentSettings.Current.RoomApiUrl;

    public static string RoomApiVersion => "1";

    public static int SocketVersion => RoomFrameCodec.Version;
}
