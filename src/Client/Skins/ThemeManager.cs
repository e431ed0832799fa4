using ChatRoom;
using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>Everything that the client knows about skins.</summary>
public sealed class ThemeManager : SingletonTemplate<ThemeManager>
{
    static readonly string[] qualityFix = ["1", "1", "2", "3", "4"];

    public Dictionary<int, SkinInfoModel> SkinConfigs { get; } = [];

    /// <summary>The labels on skins, as the hall sent them with the player's skins.</summary>
    public List<SkinLable> skinLables { get; set; } = [];

    /// <summary>The ending of the pictures that belong to a quality.</summary>
    public static string QualityFix(int quality) => qualityFix.ElementAtOrDefault(quality) ?? qualityFix[0];

    public SkinInfoModel? GetSkinConfig(int id) => SkinConfigs.GetValueOrDefault(id);

    public SkinLable? GetSkinTag(int id) => skinLables.Find(label => label.Id == id);

    /// <summary>The subscribed skins have to be renewed.</summary>
    public bool m_SubscribeNeedUpdate;

    /// <summary>When the subscribed skins expire, in server seconds.</summary>
    public long m_CurrentPackExpireTime;

    public void InitSkinJsonCongfigs(bool init)
    {
    }

    /// <summary>The checksum of a skin's files, or "" for one that nobody knows.</summary>
    public string GetSkinMd5(string skinId) => "";

    public void ClearThemeData()
    {
    }

    public void PreloadInUse()
    {
    }

    public void ClearBanners()
    {
    }

    public void AddBanners(BannerData banner)
    {
    }

    public void ClearUnlocks()
    {
    }

    public void GetThemeData(int id)
    {
    }

    public void PreloadWatchSkins(SkinWatch skins)
    {
    }

    public List<BannerData> GetBannersWithDateCheck() => [];
}
