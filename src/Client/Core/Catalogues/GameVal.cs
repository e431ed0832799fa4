using SkiaSharp;

namespace Vorna;

public enum NameEffectEnum
{
    None = 0,
    Vip3 = 2300001,
    Royal3 = 2300002,
    Royal4 = 2300003,
}

/// <summary>A name's colours: a gradient from top to bottom, with an outline.</summary>
public sealed record NameEffectInfo(SKColor OutlineColor, SKColor TopColor, SKColor BottomColor);

public static class GameVal
{
    public static readonly SKColor GiftGoldColor = new(255, 224, 115);
    public static readonly SKColor GiftDiamondColor = new(103, 164, 255);
    public static readonly SKColor ImageGreyColor = new(173, 153, 179);
    public static readonly SKColor ImageNormalColor = SKColors.White;
    public static readonly SKColor VipGreyColor = new(173, 153, 181);

    public static readonly IReadOnlyDictionary<NameEffectEnum, NameEffectInfo> NameEffectInfos = new Dictionary<NameEffectEnum, NameEffectInfo>
    {
        [NameEffectEnum.Vip3] = new(SKColors.White, new SKColor(255, 114, 0), new SKColor(164, 62, 244)),
        [NameEffectEnum.Royal3] = new(SKColors.White, new SKColor(238, 97, 255), new SKColor(73, 65, 255)),
        [NameEffectEnum.Royal4] = new(SKColors.White, new SKColor(255, 160, 206), new SKColor(255, 69, 157)),
    };
}
