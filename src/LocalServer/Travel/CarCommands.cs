using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Sells travellers their next car, and mends the one they have.</summary>
sealed class CarCommands(Road road, Travellers travellers, JourneyNews news, Purse purse, Happenings happenings, ServerClock clock)
{
    TravelRules Rules => road.Rules;

    [GatewayMessage(MessageTypeV2.UpdateCar)]
    public void Upgrade(Connection from, UpdateCarRequest request)
    {
        var traveller = news.Here(from);
        var refusal = traveller == null ? ErrorCode.TravelFunNeedLogin
            : traveller.Car + 1 >= Rules.Cars.Count ? ErrorCode.CarConfigErr
            : traveller.Fault > 0 ? ErrorCode.CarUndamagedErr : ErrorCode.NoneErroe;
        if (refusal == ErrorCode.NoneErroe)
        {
            var next = traveller!.Car + 1;
            var before = news.Counts(from.PlayerId);
            traveller = travellers.Rest(traveller);
            var price = Travellers.Crystals(Rules.Cars[next].Price);
            if (purse.Trade(from.PlayerId, $"car {next}", Reason.Journey, [price], Travellers.Stars(1), Travellers.Energy(Rules.Energy.Car)) == Payment.Done)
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
        from.Send(new UpdateCarResponse
        {
            oldCarConfigId = car - 1,
            newCarConfigId = car,
            curGold = travellers.CountOf(player, SlotMachineItemType.Crystal),
            powerInfo = travellers.Power(player),
            curMaxShieldNum = config.Shields,
            itemInfoes = [.. news.ChangesSince(before, player)],
        });
        if (Rules.Rates.Any(rate => rate.Car == car))
            from.Send(news.Rates(travellers.Find(player)!));
        from.Send(news.Journey(player, FlushTravelType.CarUplevel));
        happenings.Tell(new GotCar(player, car));
    }

    [GatewayMessage(MessageTypeV2.RepairCarCmd)]
    public void Mend(Connection from, TravelFunRepairCarRequest request)
    {
        var traveller = news.Here(from);
        var refusal = traveller == null ? ErrorCode.TravelFunNeedLogin : traveller.Fault == 0 ? ErrorCode.CarUndamagedErr : ErrorCode.NoneErroe;
        if (refusal == ErrorCode.NoneErroe)
        {
            var before = news.Counts(from.PlayerId);
            if (purse.Take(from.PlayerId, Reason.Journey, Travellers.Crystals(Rules.MendingOf(traveller!.Car, traveller.Fault))) == Payment.Done)
            {
                travellers.Keep(traveller.At(clock.Milliseconds, Rules) with { Fault = 0 });
                from.Send(new TravelFunRepairCarResponse
                {
                    curCarId = traveller.Car,
                    curStar = (int)travellers.CountOf(from.PlayerId, SlotMachineItemType.Star),
                    itemInfoes = [.. news.ChangesSince(before, from.PlayerId)],
                });
                from.Send(news.Journey(from.PlayerId, FlushTravelType.CarRepair));
                return;
            }
            refusal = ErrorCode.GoldNotEnough;
        }
        from.Send(new TravelFunRepairCarResponse { Result = OperateResult.Failed, Code = refusal });
    }
}
