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

public partial class MedalRankItem
{
    GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(dynamicHeaderUrl);
}
