using Vorna.Engine;

namespace Vorna;

/// <summary>The socket addresses that the servers hand out while the client runs.</summary>
public static class NetConfig
{
    static readonly AppStatic<(List<string> Hall, List<string> Game)> lists = new(static () => ([], []));

    public static IReadOnlyList<string> HallIp => lists.Value.Hall;

    public static IReadOnlyList<string> GameIp => lists.Value.Game;

    /// <summary>The hall's address for a turn through the list; never empty.</summary>
    public static string GetHallIp(int index)
    {
        if (GameConfigs.EnvType == ServerType.IP)
            return GameDefine.HallIpPort;
        return At(lists.Value.Hall, index) ?? DeploymentSettings.Current.HallSocket;
    }

    public static string GetGameIp(int index) => At(lists.Value.Game, index) ?? "";

    public static int GetHallIPCount() => HallIp.Count;

    public static int GetGameIPCount() => GameIp.Count;

    public static bool HallIpAvaliable() => GameConfigs.EnvType == ServerType.IP || HallIp.Count > 0;

    public static void SetHallIP(string ip) => Add(lists.Value.Hall, ip);

    public static void SettGameIP(string ip) => Add(lists.Value.Game, ip);

    public static void SetHallIPs(IEnumerable<string> ips)
    {
        foreach (var ip in ips)
            SetHallIP(ip);
    }

    public static void ClearHallIP()
    {
        HallNet.Inst?.Clear();
        lists.Value.Hall.Clear();
    }

    public static void ClearGameIP() => lists.Value.Game.Clear();

    public static void AddDefaultNetConfig()
    {
        ClearHallIP();
        if (GameConfigs.EnvType is < ServerType.Max and not ServerType.IP)
            SetHallIP(DeploymentSettings.Current.HallSocket);
    }

    static string? At(List<string> list, int index) => index < list.Count ? list[index] : list.FirstOrDefault();

    static void Add(List<string> list, string ip)
    {
        if (!string.IsNullOrEmpty(ip) && !list.Contains(ip))
            list.Add(ip);
    }
}
