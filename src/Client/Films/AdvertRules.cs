using VornaSwagger;

namespace Vorna;

/// <summary>The numbers under which the adverts of this platform are asked for.</summary>
public static class AdvertRules
{
    const int ThisPlatform = 1;

    extension(AdConfigModel config)
    {
        public AdIdConfigModel? IdConfig => config.adIdConfig?.Find(ids => ids.type == ThisPlatform);
    }

    extension(AdIdConfigModel ids)
    {
        public string? GetAdUnitId(AdType type) => type switch
        {
            AdType.AdMall => ids.shop,
            AdType.Resign => ids.signIn,
            AdType.Chest => ids.skinFragment,
            AdType.Undo => ids.undo,
            AdType.ChestBoxSpeed => ids.chestSpeed,
            AdType.BingoGift => ids.giftPack,
            AdType.ChatRoom => ids.chatRoom,
            _ => "",
        };

        public string?[] GetAdUnitIds() => [ids.shop, ids.skinFragment, ids.signIn];
    }

    extension(AdConfigNewModel config)
    {
        public string? GetAdUnitId(AdType type) =>
            config.adIdConfig?.Find(ids => ids.type == ThisPlatform && ids.adType == (int)type)?.adId;
    }
}
