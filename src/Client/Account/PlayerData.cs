using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>The logged-in player.</summary>
public sealed class PlayerData : SingletonTemplate<PlayerData>
{
    public int id { get; set; }

    public string IDStr => id.ToString(CultureInfo.InvariantCulture);

    public string token { get; set; } = "";

    public string name { get; set; } = "";

    public string avatarUrl { get; set; } = "";

    public int level { get; set; }

    /// <summary>Coins.</summary>
    public long gold { get; set; }

    public long diamond { get; set; }

    /// <summary>Has played before.</summary>
    public bool BattleFlag { get; set; }

    public int leagueRank { get; set; }

    public int m_segSeasonState { get; set; }

    public long m_prettyID { get; private set; }

    public GameHall.PlayerShowInfo? m_playershowInfo { get; private set; }

    public int faceId { get; set; } = -1;

    /// <summary>The own avatar.</summary>
    public Head? head { get; set; }

    public int seId { get; private set; }

    public int segStar { get; private set; }

    public bool CheckVip(VIPLevel checkVipLevel, VIPCompareType type) => m_playershowInfo?.CheckVip(checkVipLevel, type) == true;

    public NationalityModel? GetCountryData(int id, int defaultId) => null;

    public NationalityModel? GetCountryByDeviceInfo() => null;
}
