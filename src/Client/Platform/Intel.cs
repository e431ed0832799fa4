using System.Net.NetworkInformation;
using Vorna.Engine;

namespace Vorna;

/// <summary>Watches whether the device has a network, and tells when that changes.</summary>
public sealed class Intel : Singleton<Intel>
{
    const float FirstLook = 1, Pause = 3;

    static readonly AppStatic<NetworkReachability> known = new(Look);

    public static NetworkReachability NetworkReachability => known.Value;

    protected override void OnEnabled() => Every(FirstLook, Pause, static () => Refresh(Look()));

    /// <summary>A server on this machine is reached without any network.</summary>
    static NetworkReachability Look() =>
        new Uri(DeploymentSettings.Current.AccountUrl).IsLoopback || NetworkInterface.GetIsNetworkAvailable() ? NetworkReachability.LocalArea : NetworkReachability.None;

    public static void Refresh(NetworkReachability now)
    {
        var before = known.Value;
        known.Value = now;
        var events = EventManager.Inst;
        if (now == before)
            return;
        if (now == NetworkReachability.None)
        {
            events.lostNet.Invoke();
            return;
        }
        events.haveNet.Invoke();
        if (before != NetworkReachability.None)
            events.changeNet.Invoke();
    }
}

public enum NetworkReachability
{
    None = 0,
    Carrier = 1,
    LocalArea = 2,
}
