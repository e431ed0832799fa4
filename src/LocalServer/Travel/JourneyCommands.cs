using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Lets players on the road, and answers them there: energy, the way, stops and cars.</summary>
sealed class JourneyCommands(Road road, Travellers travellers, Spins spins, JourneyNews news, GameEnergy games, Contests contests, Presents presents, HallPlans hall, Accounts accounts, Purse purse, GatewayPlayers gateway, Happenings happenings, ServerClock clock)
{
    /// <summary>When what clients keep of the journey no longer fits, this number grows.</summary>
    const int CacheVersion = 1;

    const int InvitationsADay = 1;

    TravelRules Rules => road.Rules;

    /// <summary>The envelope says what it is; the hall has checked who it is.</summary>
    [GatewayMessage(MessageTypeV2.LoginTravelFun)]
    public void LogIn(Connection from, LoginRequest request)
    {
        var player = from.PlayerId;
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
        from.Send(new PlayerInfoResponse { registerTime = accounts.Find(player)!.Registered.ToUnixTimeMilliseconds(), isCompleteBeginner = true, popUpTimes = InvitationsADay });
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

    TravelFunCarConfigResponse Cars(Traveller traveller)
    {
        var answer = new TravelFunCarConfigResponse { currentCarConfigId = traveller.Car, carFaultLevel = traveller.Fault };
        answer.travelFunCarConfigs.AddRange(Rules.Cars.Select((car, number) => new TravelFunCarConfig
        {
            carConfigId = number,
            needCrystalNum = car.Price,
            Speed = car.Speed,
            shieldNum = car.Shields,
            baseGold = car.Crystals,
            carResourceId = JourneyNews.FirstCarResource + number,
            smallImageUrl = road.AddressOf($"car-{number}"),
        }));
        answer.carFaulConfigs.AddRange(Rules.Faults.Select(static (fault, place) => new CarFaulConfig { Level = place + 1, speedPre = fault.Speed, costPre = fault.Cost }));
        return answer;
    }

    Traveller? Find(Connection from) => gateway.Has(from.PlayerId, GatewayGame.Travel) ? travellers.Find(from.PlayerId) : null;

    [GatewayMessage(MessageTypeV2.TurnSlotMachine)]
    public void Spin(Connection from, TurnSlotMachineRequest request)
    {
        if (Find(from) is not { } traveller)
            from.Send(new TurnSlotMachineResponse { Idx = from.PlayerId, powerInfo = new(), Result = OperateResult.Failed, Code = ErrorCode.TravelFunNeedLogin });
        else
            spins.Spin(traveller, request.Rate, request.outItemTypes ?? [], from.Send);
    }

    [GatewayMessage(MessageTypeV2.RestoreStrength)]
    public void TellEnergy(Connection from, RestoreStrengthRequest request) => from.Send(new RestoreStrengthResponse { Idx = from.PlayerId, powerInfo = travellers.Power(from.PlayerId) });

    [GatewayMessage(MessageTypeV2.FlushCurrentTravel)]
    public void TellJourney(Connection from, FlushCurrentTravelRequest request)
    {
        if (Find(from) != null)
            from.Send(news.Journey(from.PlayerId, FlushTravelType.ReqTf));
    }

    [GatewayMessage(MessageTypeV2.ClockIn)]
    public void CheckIn(Connection from, ClockInRequest request)
    {
        var traveller = Find(from);
        var refusal = traveller == null ? ErrorCode.TravelFunNeedLogin
            : traveller.Stop >= road.Last ? ErrorCode.ClockinMaxSpot
            : !traveller.HasArrived(clock.Milliseconds, Rules) ? ErrorCode.ClockInFailDistanceIsNotEnough : ErrorCode.NoneErroe;
        if (refusal != ErrorCode.NoneErroe)
        {
            from.Send(new ClockInResponse { Result = OperateResult.Failed, Code = refusal });
            return;
        }
        from.Send(CheckIn(travellers.Rest(traveller!)));
        // Otherwise the client doesn't know that he drives on.
        from.Send(news.Journey(from.PlayerId, FlushTravelType.Clockin));
        happenings.Tell(new ReachedStop(from.PlayerId, traveller!.Stop + 1));
    }

    ClockInResponse CheckIn(Traveller traveller)
    {
        var (player, stop) = (traveller.Player, traveller.Stop + 1);
        var before = news.Counts(player);
        var gifts = road.GiftsAt(stop);
        if (!presents.Give(player, $"stop {stop}", Reason.Journey, [.. gifts, new Gift { Kind = GoodsKind.TravelStars }], out _))
            throw new InvalidOperationException($"{player} was at stop {stop} before");
        travellers.GoOn(traveller);
        var answer = new ClockInResponse
        {
            clockInSpotId = traveller.Stop,
            nextSpotId = stop,
            powerInfo = travellers.Power(player),
            otherGamePower = games.Today(player),
            defaultGamePower = Rules.Energy.PerDay,
        };
        answer.Rewards.AddRange(gifts.Select(contests.Describe));
        answer.itemInfoes.AddRange(news.ChangesSince(before, player));
        return answer;
    }

    [GatewayMessage(MessageTypeV2.SpotSignedInTimeCmd)]
    public void TellVisit(Connection from, SpotSignedInTimeRequest request)
    {
        var visit = travellers.VisitOf(from.PlayerId, request.spotId);
        var answer = new SpotSignedInTimeResponse();
        // The photo reads one in any case.
        answer.spotSignedInTimes.Add(new() { spotId = request.spotId, signedInTime = visit?.Time ?? clock.Milliseconds, carLevel = visit?.Car ?? travellers.Find(from.PlayerId)?.Car ?? 0 });
        from.Send(answer);
    }

    // Cars

    [GatewayMessage(MessageTypeV2.UpdateCar)]
    public void Upgrade(Connection from, UpdateCarRequest request)
    {
        var traveller = Find(from);
        var refusal = traveller == null ? ErrorCode.TravelFunNeedLogin
            : traveller.Car + 1 >= Rules.Cars.Count ? ErrorCode.CarConfigErr
            : traveller.Fault > 0 ? ErrorCode.CarUndamagedErr : ErrorCode.NoneErroe;
        if (refusal == ErrorCode.NoneErroe)
        {
            var next = traveller!.Car + 1;
            var before = news.Counts(from.PlayerId);
            traveller = travellers.Rest(traveller);
            if (purse.Trade(from.PlayerId, $"car {next}", Reason.Journey, [Travellers.Crystals(Rules.Cars[next].Price)], Travellers.Stars(1), Travellers.Energy(Rules.Energy.Car)) == Payment.Done)
            {
                travellers.Keep(traveller.At(clock.Milliseconds, Rules) with { Car = next });
                Tell(from, next, before);
                return;
            }
            refusal = ErrorCode.GoldNotEnough;
        }
        from.Send(new UpdateCarResponse { Result = OperateResult.Failed, Code = refusal });
    }

    void Tell(Connection from, int car, IReadOnlyDictionary<SlotMachineItemType, long> before)
    {
        var (player, config) = (from.PlayerId, Rules.Cars[car]);
        var answer = new UpdateCarResponse
        {
            oldCarConfigId = car - 1,
            newCarConfigId = car,
            curGold = travellers.CountOf(player, SlotMachineItemType.Crystal),
            powerInfo = travellers.Power(player),
            curMaxShieldNum = config.Shields,
        };
        answer.itemInfoes.AddRange(news.ChangesSince(before, player));
        from.Send(answer);
        if (Rules.Rates.Any(rate => rate.Car == car))
            from.Send(news.Rates(travellers.Find(player)!));
        from.Send(news.Journey(player, FlushTravelType.CarUplevel));
        happenings.Tell(new GotCar(player, car));
    }

    [GatewayMessage(MessageTypeV2.RepairCarCmd)]
    public void Mend(Connection from, TravelFunRepairCarRequest request)
    {
        var traveller = Find(from);
        var refusal = traveller == null ? ErrorCode.TravelFunNeedLogin : traveller.Fault == 0 ? ErrorCode.CarUndamagedErr : ErrorCode.NoneErroe;
        if (refusal == ErrorCode.NoneErroe)
        {
            var before = news.Counts(from.PlayerId);
            if (purse.Take(from.PlayerId, Reason.Journey, Travellers.Crystals(Rules.MendingOf(traveller!.Car, traveller.Fault))) == Payment.Done)
            {
                travellers.Keep(traveller.At(clock.Milliseconds, Rules) with { Fault = 0 });
                var answer = new TravelFunRepairCarResponse { curCarId = traveller.Car, curStar = (int)travellers.CountOf(from.PlayerId, SlotMachineItemType.Star) };
                answer.itemInfoes.AddRange(news.ChangesSince(before, from.PlayerId));
                from.Send(answer);
                from.Send(news.Journey(from.PlayerId, FlushTravelType.CarRepair));
                return;
            }
            refusal = ErrorCode.GoldNotEnough;
        }
        from.Send(new TravelFunRepairCarResponse { Result = OperateResult.Failed, Code = refusal });
    }
}
