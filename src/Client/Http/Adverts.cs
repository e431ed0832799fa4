using Vorna;

namespace VornaSwagger;

public partial class AdConfigModel
{
    const int ThisPlatform = 1;

    AdIdConfigModel? idConfig;

    public AdIdConfigModel? IdConfig => idConfig ??= adIdConfig?.Find(config => config.type == ThisPlatform);
}

public partial class AdIdConfigModel
{
    public string? GetAdUnitId(AdType type) => type switch
    {
        AdType.AdMall => shop,
        AdType.Resign => signIn,
        AdType.Chest => skinFragment,
        AdType.Undo => undo,
        AdType.ChestBoxSpeed => chestSpeed,
        AdType.BingoGift => giftPack,
        AdType.ChatRoom => chatRoom,
        _ => "",
    };

    public string?[] GetAdUnitIds() => [shop, skinFragment, signIn];
}

public partial class AdConfigNewModel
{
    const int ThisPlatform = 1;

    public string? GetAdUnitId(AdType type) =>
        adIdConfig?.Find(config => config.type == ThisPlatform && config.adType == (int)type)?.adId;
}
