using VornaSwagger;

namespace Vorna;

/// <summary>The logged-in player.</summary>
public sealed class PlayerData : SingletonTemplate<PlayerData>
{
    public int id { get; set; }

    public string token { get; set; } = "";

    public long m_prettyID { get; private set; }

    public NationalityModel? GetCountryData(int id, int defaultId) => null;

    public NationalityModel? GetCountryByDeviceInfo() => null;
}
