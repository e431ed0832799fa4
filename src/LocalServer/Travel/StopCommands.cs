using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Whoever has arrived checks in, takes what lies there, and drives on.</summary>
sealed class StopCommands(
    Road road, Travellers travellers, JourneyNews news, GameEnergy games, Presents presents, Gifts gifts, Happenings happenings, ServerClock clock)
{
    [GatewayMessage(MessageTypeV2.ClockIn)]
    public void CheckIn(Connection from, ClockInRequest request)
    {
        var traveller = news.Here(from);
        var refusal = traveller == null ? ErrorCode.TravelFunNeedLogin
            : traveller.Stop >= road.Last ? ErrorCode.ClockinMaxSpot
            : !traveller.HasArrived(clock.Milliseconds, road.Rules) ? ErrorCode.ClockInFailDistanceIsNotEnough : ErrorCode.NoneErroe;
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
        var inside = gifts.For(player, road.GiftsAt(stop));
        if (!presents.Give(player, $"stop {stop}", Reason.Journey, [.. inside, new Gift { Kind = GoodsKind.TravelStars }], out _))
            throw new InvalidOperationException($"{player} was at stop {stop} before");
        travellers.GoOn(traveller);
        return new ClockInResponse
        {
            clockInSpotId = traveller.Stop,
            nextSpotId = stop,
            powerInfo = travellers.Power(player),
            otherGamePower = games.Today(player),
            defaultGamePower = road.Rules.Energy.PerDay,
            Rewards = [.. inside.Select(gifts.OnTheRoad)],
            itemInfoes = [.. news.ChangesSince(before, player)],
        };
    }

    [GatewayMessage(MessageTypeV2.SpotSignedInTimeCmd)]
    public void TellVisit(Connection from, SpotSignedInTimeRequest request)
    {
        var visit = travellers.VisitOf(from.PlayerId, request.spotId);
        from.Send(new SpotSignedInTimeResponse
        {
            // The photo reads one in any case.
            spotSignedInTimes = [new()
            {
                spotId = request.spotId,
                signedInTime = visit?.Time ?? clock.Milliseconds,
                carLevel = visit?.Car ?? travellers.Find(from.PlayerId)?.Car ?? 0,
            }],
        });
    }
}
