using GameHall;
using GameHallV2;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Tells a client what the hall offers: which parts are open, and the banners and entrances round the games.</summary>
sealed class HallModules(HallPlans plans, GamesOfDays games, Purse purse, DeploymentSettings settings, ServerClock clock)
{
    /// <summary>Without this message all modules are closed.</summary>
    public AccountAnimationConfigResponse Open() =>
        new() { accountAnimationConfigs = [.. plans.Current.Levels.Select(module => new AccountAnimationConfig { accountAnimationType = module.Key, needLevel = module.Value })] };

    public FunctionOpenConfigResponse Functions() =>
        new() { functionOpenStatus = [.. plans.Current.Functions.Select(function => new FunctionOpenStatus { functionOpenType = function, Open = true })] };

    public AutoPlayAgainConfigResponse NextGame() => new() { waitingTime = plans.Current.PlayAgain };

    /// <summary>The connections whose delays a client reports.</summary>
    public static PingLagConfigResponse MeasuredDelays() => new()
    {
        websocketDelayPostInterval = 15,
        pingLagHostTypes = { PingLagHostType.PingLagHostHall, PingLagHostType.PingLagHostLudo, PingLagHostType.PingLagHostGameGateway },
    };

    [HallMessage(MessageTypeV2.FunctionOpenConfig)]
    public void TellFunctions(Connection from, FunctionOpenConfigRequest request) => from.Send(Functions());

    [HallMessage(MessageTypeV2.GankGameConfigCmd)]
    public void TellRace(Connection from, GankGameConfigRequest request)
    {
        var (start, end) = PeriodOf(plans.Current.RaceDays);
        from.Send(new GankGameConfigResponse { gankGameConfig = new GankGameConfig { startTime = (int)start, endTime = (int)end } });
    }

    [Post(VornaSwaggerProtocal.BannerActivityModels)]
    public List<BannerActivityInfoModel> Banners(ApiCall call) => [.. plans.Current.Banners.Index().Where(entry => IsFor(call.PlayerId, entry.Item)).Select(entry =>
    {
        var (place, banner) = entry;
        var (start, end) = banner.Days > 0 ? PeriodOf(banner.Days) : (0, uint.MaxValue);
        return new BannerActivityInfoModel
        {
            id = place + 1,
            sort = place,
            bannerImgList = [.. Enumerable.Range(1, 4).Select(language => new BannerImageJsonConfig { languageId = language, imageUrl = AddressOf(banner.Picture) })],
            activeUrl = AddressOf(banner.Page),
            showLevel = banner.Level,
            minShowGold = banner.Coins,
            showStartTimeSpan = start,
            showEndTimeSpan = end,
        };
    })];

    bool IsFor(int player, HallPlan.Banner banner) => banner.Below == 0 || purse.BalanceOf(player).Coins < banner.Below;

    /// <summary>At a table for two, whoever brings a piece home laughs, and the other one cries.</summary>
    [Post(VornaSwaggerProtocal.ClientSwitch)]
    public static ClientSwitchModel Switches() => new() { emoji = true };

    [Get(VornaSwaggerProtocal.FacebookEnterConfig, BeforeLogin = true)]
    public FacebookEnterConfigModel FollowUs()
    {
        var address = plans.Current.FollowUs;
        return new() { isShow = address.Length > 0, settingIsShow = address.Length > 0, enterUrl = address };
    }

    /// <summary>Of one that is closed it is told when it opens again.</summary>
    [Post(VornaSwaggerProtocal.GetGameEntranceNew)]
    public List<GameEntranceModel> Games() => games.Periods.ConvertAll(static period =>
        new GameEntranceModel { type = period.Game, showStartTimeSpan = period.Begin.Start.ToUnixTimeSeconds(), showEndTimeSpan = period.End.Start.ToUnixTimeSeconds() });

    string AddressOf(string path) => path.StartsWith('/') ? settings.PageUrl + path : path;

    /// <summary>Periods follow on one another, so there is always one that runs. In seconds.</summary>
    (long Start, long End) PeriodOf(int days)
    {
        if (days <= 0)
            return (0, 0);
        var begin = clock.Today.AddDays(-(clock.Today.DayNumber % days)).Start;
        return (begin.ToUnixTimeSeconds(), begin.AddDays(days).ToUnixTimeSeconds());
    }
}
