using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Lets players on the road, and answers them there: spins, energy and the way.</summary>
sealed class JourneyCommands(
    Road road, Travellers travellers, Spins spins, JourneyNews news, GameEnergy games, Contests contests, HallPlans hall, Newcomers newcomers, LoginProof proof, GatewayPlayers gateway,
    Happenings happenings)
{
    /// <summary>When what clients keep of the journey no longer fits, this number grows.</summary>
    const int CacheVersion = 1;

    /// <summary>The envelope says what it is. The signature in it says who comes.</summary>
    [GatewayMessage(MessageTypeV2.LoginTravelFun)]
    public void LogIn(Connection from, LoginRequest request)
    {
        var player = from.PlayerId;
        if (request.Idx != player || !proof.IsFromHall(player, request.Time, request.Sign))
        {
            from.Send(new LoginResponse { Result = OperateResult.Failed, Code = ErrorCode.TravelFunNeedLogin });
            return;
        }
        if (hall.Current.TravelDays == 0)
        {
            from.Send(new LoginResponse { Result = OperateResult.Failed, Code = ErrorCode.SystemServerClosed });
            return;
        }
        happenings.Tell(new ComesToTheRoad(player));
        var traveller = travellers.Rest(travellers.Welcome(player));
        gateway.Enter(from, GatewayGame.Travel);
        from.Send(new LoginResponse { Result = OperateResult.Success, Code = ErrorCode.NoneErroe, travelFunCacheId = CacheVersion });
        from.Send(road.Describe());
        from.Send(newcomers.Describe(traveller));
        from.Send(spins.Signs());
        from.Send(news.Rates(traveller));
        from.Send(Cars(traveller));
        from.Send(news.Journey(player, FlushTravelType.LoginTf));
        if (games.Tell(player) is { } told)
            from.Send(told);
        from.Send(contests.Describe(player));
        happenings.Tell(new CameOnTheRoad(player));
        // The client waits for this one, so it is the last.
        from.Send(news.Property(player));
    }

    TravelFunCarConfigResponse Cars(Traveller traveller) => new()
    {
        currentCarConfigId = traveller.Car,
        carFaultLevel = traveller.Fault,
        travelFunCarConfigs = [.. road.Rules.Cars.Select((car, number) => new TravelFunCarConfig
        {
            carConfigId = number,
            needCrystalNum = car.Price,
            Speed = car.Speed,
            shieldNum = car.Shields,
            baseGold = car.Crystals,
            carResourceId = JourneyNews.FirstCarResource + number,
            smallImageUrl = road.AddressOf($"car-{number}"),
        })],
        carFaulConfigs = [.. road.Rules.Faults.Select(static (fault, place) => new CarFaulConfig { Level = place + 1, speedPre = fault.Speed, costPre = fault.Cost })],
    };

    [GatewayMessage(MessageTypeV2.TurnSlotMachine)]
    public void Spin(Connection from, TurnSlotMachineRequest request)
    {
        if (news.Here(from) is not { } traveller)
            from.Send(new TurnSlotMachineResponse { Idx = from.PlayerId, powerInfo = new(), Result = OperateResult.Failed, Code = ErrorCode.TravelFunNeedLogin });
        else
            spins.Spin(traveller, request.Rate, request.outItemTypes ?? [], from.Send);
    }

    [GatewayMessage(MessageTypeV2.RestoreStrength)]
    public void TellEnergy(Connection from, RestoreStrengthRequest request) =>
        from.Send(new RestoreStrengthResponse { Idx = from.PlayerId, powerInfo = travellers.Power(from.PlayerId) });

    [GatewayMessage(MessageTypeV2.FlushCurrentTravel)]
    public void TellJourney(Connection from, FlushCurrentTravelRequest request)
    {
        if (news.Here(from) != null)
            from.Send(news.Journey(from.PlayerId, FlushTravelType.ReqTf));
    }
}
