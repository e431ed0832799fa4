using VornaSwagger;

namespace Vorna.LocalServer.Ludo;

/// <summary>Tells how stakes are shared out, for the prizes that the client shows before a game.</summary>
sealed class PrizeShares
{
    [Get(VornaSwaggerProtocal.SettlementPercentInfo, BeforeLogin = true)]
    public static IEnumerable<SettlementPercentModel> ByPlace() =>
        Prizes.PercentByPlace.Select((percent, place) => new SettlementPercentModel { rankNum = place + 1, rankPercent = percent });

    [Post(VornaSwaggerProtocal.GetGameList)]
    public static IEnumerable<GameInfoModel> OfTheHouse() => [new GameInfoModel { id = (int)GameID.LUDO, isEnable = true, royalty = Prizes.RakePercent }];
}
