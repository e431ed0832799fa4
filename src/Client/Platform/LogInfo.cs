using System.Globalization;
using System.Runtime.InteropServices;
using VornaSwagger;

namespace Vorna;

/// <summary>A problem that waits to be reported, with what was known of the device at that moment.</summary>
public sealed class LogInfo(int level, string customInfo)
{
    public int level = level;
    public LogTag tag;
    public DetailMsg detailMsg = new(customInfo);
    public long ErrorCode = -1;
}

/// <summary>The device, its network and its connections at one moment.</summary>
public sealed class DetailMsg(string customInfo)
{
    public int uerId = PlayerData.Inst.id;
    public ServerNodeDataModel? ip = GatewayDefine.gatewayModel;
    public string reportTime = Device.Clock.GetUtcNow().UtcDateTime.ToString(CultureInfo.InvariantCulture);
    public string phoneModel = Device.Model;
    public string phoneManufacturer = Device.Model;
    public string SystemVersion = Device.OperatingSystem;
    public string appVersion = GameConfigs.InsideVersion;

    public string netType = Intel.NetworkReachability switch
    {
        NetworkReachability.None => "NotReachable",
        NetworkReachability.Carrier => "ReachableViaCarrierDataNetwork",
        _ => "ReachableViaLocalAreaNetwork",
    };

    public string? pageName;
    public string customInfo = customInfo;
    public string netState = $"HallNetIsConnected : {HallNet.Inst.IsOpen()}";
    public string graphicsDeviceName = "";
    public string graphicsDeviceType = "";
    public string graphicsDeviceVersion = "";
    public string deviceType = "Desktop";
    public string operatingSystemFamily = OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "MacOSX" : "Linux";
    public string processorType = RuntimeInformation.ProcessArchitecture.ToString();
    public LogIpInfo? IpInfo = GameData.Inst.IpInfo;
    public string? gameNetIP = GameNet.Inst.WebSocket.URL;
    public string? hallNetIP = HallNet.Inst.WebSocket.URL;
    public string deviceID = GameData.Inst.m_deviceId;
}
