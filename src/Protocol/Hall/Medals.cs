using Common;
using Vorna;

namespace GameHall;

public partial class MedalConfig
{
    /// <summary>Stands in for a medal that the client does not know.</summary>
    public static readonly MedalConfig Default = new();

    List<MedalText>? medalTexts;

    /// <summary>The texts of the medal, one entry for each language.</summary>
    public IReadOnlyList<MedalText> MedalTexts => medalTexts ??= JsonText.Read<List<MedalText>>(medalJson) ?? [];

    /// <summary>The level at a position; the highest one for a position beyond the list.</summary>
    public MedalLevelConfig? Item(int index) =>
        index < 0 || MedalLevelConfigs.Count == 0 ? null : MedalLevelConfigs[Math.Min(index, MedalLevelConfigs.Count - 1)];
}

/// <summary>It tells no more of a player than his line in the ranking shows.</summary>
public partial class MedalRankItem : IPlayerInfo
{
    GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);

    public string? GetName() => nikeName;
    public int GetIdx() => accountId;
    public string? GetHeadUrl() => faceUrl;
    public GifAtlasInfo? GetGifInfo() => GifAtlasInfo;
    public long GetPrettyId() => 0;
    public int GetLevel() => 0;
    public int GetVipLevelInt() => vipLevel2;
    public int GetCountry() => nationalityID;
    public VIPLevel GetVipLevel() => VIPLevels.Shown(accountId, vipLevel2);
    public int GetNobleLevel() => nobleLevel;
    public int GetFrameId() => faceId;
    public UseSkinProto? GetSkinInfo() => useSkinProto;
}
