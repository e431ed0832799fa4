using Vorna;

namespace VornaSwagger;

public partial class AccountInfoModel
{
    GifAtlasInfo? gifAtlasInfo;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfo ??= GifAtlasInfo.Read(dynamicHeader);
}

public partial class PrizeQuizRankInfoModel
{
    GifAtlasInfo? gifAtlasInfo;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfo ??= GifAtlasInfo.Read(dynamicHeader);
}

public partial class RankChartAccountModel
{
    GifAtlasInfo? gifAtlasInfo;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfo ??= GifAtlasInfo.Read(dynamicHeader);
}
