namespace Vorna;

/// <summary>The services that are asked with GET.</summary>
public static class HttpGetFunc
{
    public static readonly IReadOnlyList<string> getFuncs =
    [
        "/VornaGame/AccountRelation/GetServiceCurrentTime",
        "/VornaGame/AccountRelation/GetServiceModel",
        "/VornaGame/AccountRelation/GetPrivateChatModel",
        "/VornaGame/SundryInfo/GetClientConfig",
        "VornaGame/Skin/SkinSubscribeConfigs",
        "/VornaGame/Vip/VipSubscribeConfigs",
        "/VornaGame/Vip/VipAdvanceSubscribeConfigs",
        "/VornaGame/Activity/ShareConfigModels",
        "/VornaGame/Activity/FacebookEnterConfig",
        "/VornaGame/SundryInfo/GetLevelList",
        "/VornaGame/SundryInfo/GetAvatarList",
        "/VornaGame/SundryInfo/NationalityList",
        "/VornaGame/SundryInfo/SettlementPercentInfo",
        "/VornaGame/SundryInfo/SegmentRewardList",
        "/VornaGame/SundryInfo/SegmentStartConfigList",
        "/VornaGame/SundryInfo/GameModeRecommendModels",
        "/VornaGame/SundryInfo/GetShuMeiSetting",
        "/VornaGame/SundryInfo/FaqList",
        "/VornaGame/SundryInfo/GetSensitiveWordsModels",
        "/VornaGame/Skin/SkinInfoModels",
        "/VornaGame/Skin/SkinVersionInfo",
        "/VornaGame/GoldPass/GoldPassShowRewardConfig",
        "/VornaGame/GoldPass/GoldPassNoticeConfig",
        "/VornaGame/AccountRelation/AccountDeleteReasonConfig",
        "/VornaGame/Activity/BackgroundImageConfig",
        "/VornaGame/PrizeWheel/PrizeWheelActivityConfig",
        "/VornaGame/PrizeWheel/PrizeWheelRewardConfig",
        "/VornaGame/BingoGame/MiniGameConfig",
        "/VornaGame/AccountRelation/GetGatewayModels",
        "/VornaGame/GiftPack/SkinGiftPackConfig",
        "/VornaGame/Skin/FragmentComposeConfig",
    ];

    /// <summary>Whether a request that does not say so itself goes out as GET.</summary>
    public static bool IsGet(string url) => getFuncs.Any(url.Contains);
}
