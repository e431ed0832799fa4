using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Tests.Travel;

public sealed class JourneyTests : ServerTests
{
    protected override ServerOptions Options => base.Options with { Speed = 0 };

    [Fact]
    public async Task Somebody_spins_buys_a_car_and_checks_in_at_the_first_stop()
    {
        using var ana = await TravelLine.Enter(host, "ana");
        var spin = await ana.Ask<TurnSlotMachineResponse>(new TurnSlotMachineRequest { Idx = ana.Id, Rate = 1 });
        Assert.Equal((OperateResult.Success, 3), (spin.Result, spin.slotMachineOutputItems.Count));

        // A rate that only better cars have.
        Assert.Equal(ErrorCode.TravelFunPowerNotEnough, (await ana.Ask<TurnSlotMachineResponse>(new TurnSlotMachineRequest { Idx = ana.Id, Rate = 10 })).Code);

        var way = await ana.Ask<FlushCurrentTravelResponse>(new FlushCurrentTravelRequest { Idx = ana.Id });
        Assert.Equal((0, 1, false), (way.currentSpotId, way.nextSpotId, way.Arriving));
        Assert.Equal(ErrorCode.ClockInFailDistanceIsNotEnough, (await ana.Ask<ClockInResponse>(new ClockInRequest { Idx = ana.Id })).Code);
        host.Advance(TimeSpan.FromSeconds((way.endDistance - way.currentDistance) / way.currentSpeed + 1));
        var visit = await ana.Ask<ClockInResponse>(new ClockInRequest { Idx = ana.Id });
        Assert.Equal((OperateResult.Success, 0, 1), (visit.Result, visit.clockInSpotId, visit.nextSpotId));
        way = await ana.Next<FlushCurrentTravelResponse>();
        Assert.Equal((FlushTravelType.Clockin, 1, 0L), (way.flushType, way.currentSpotId, way.currentDistance));
        Assert.Equal(OperateResult.Failed, (await ana.Ask<ClockInResponse>(new ClockInRequest { Idx = ana.Id })).Result);
    }
}
