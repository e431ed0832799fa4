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
        showStartTimeSpan = ServerClock.StartOf(clock.Week).ToUnixTimeSeconds(),
        showEndTimeSpan = ServerClock.StartOf(clock.Week.AddDays(7)).ToUnixTimeSeconds(),
    })];
}
