using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>What is announced over the shelves of skins.</summary>
sealed class SkinBanners(ServerClock clock)
{
    const int Vip = 2016, Market = 2017, Kiln = 2019;

    [Post(VornaSwaggerProtocal.SkinMallActivityModels)]
    public List<SkinMallActivityInfoModel> List() => [.. new[] { Kiln, Market, Vip }.Select((type, place) => new SkinMallActivityInfoModel
    {
        id = type,
        type = type,
        isLocal = true,
        sort = place,
        showStartTimeSpan = clock.Today.Week.Start.ToUnixTimeSeconds(),
        showEndTimeSpan = clock.Today.Week.AddDays(7).Start.ToUnixTimeSeconds(),
    })];
}
