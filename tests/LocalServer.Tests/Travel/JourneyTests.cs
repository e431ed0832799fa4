using Common;
using TravelFunGame;
using Vorna.LocalServer.Travel;

namespace Vorna.LocalServer.Tests.Travel;

public sealed class JourneyTests : ServerTests
{
    protected override ServerOptions Options => base.Options with { Speed = 0 };

    [Fact]
    public async Task A_clock_that_was_a_day_ahead_stops_neither_car_nor_energy()
    {
        using var ana = await TravelLine.Enter(host, "ana");
        var tomorrow = host.Play((ServerClock clock) => clock.Now).AddDays(1).ToUnixTimeMilliseconds();
        host.Play((Purse purse) => purse.Take(ana.Id, Reason.Journey, Travellers.Energy(20)));
        host.Play((Travellers travellers) => travellers.Keep(travellers.Find(ana.Id)! with { Since = tomorrow, RestedAt = tomorrow }));
        await ana.Connect(host);
        host.Advance(TimeSpan.FromMinutes(11));
        Assert.True((await ana.Ask<FlushCurrentTravelResponse>(new FlushCurrentTravelRequest())).Arriving);
        Assert.Equal(35, (await ana.Ask<RestoreStrengthResponse>(new RestoreStrengthRequest())).powerInfo.Power);
    }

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

    /// <summary>Otherwise lessons about bombs and shields would come after days, if at all.</summary>
    [Fact]
    public async Task A_newcomer_meets_everything_in_his_first_spins_and_knows_the_way_from_his_first_stop_on()
    {
        using var ana = await TravelLine.Enter(host, "ana");
        await ana.Connect(host, static async line => Assert.False((await line.Next<PlayerInfoResponse>()).isCompleteBeginner));
        var met = new List<SlotMachineItemType>();
        for (var spin = 0; spin < 7; spin++)
        {
            var reply = await ana.Ask<TurnSlotMachineResponse>(new TurnSlotMachineRequest { Rate = 1 });
            met.Add(reply.itemInfoes[0].slotMachineItemType);
            if (reply.travelSimpleAccountInfo is { } target)
                _ = met[^1] == SlotMachineItemType.Bomb ? (object)await ana.Ask<UseBombResponse>(new UseBombRequest { attackedIdx = target.simpleAccountInfo.Id })
                    : await ana.Ask<UseMascotResponse>(new UseMascotRequest { attackedIdx = target.simpleAccountInfo.Id });
            if (spin == 3)
                Assert.Equal(1, (await ana.Ask<UpdateCarResponse>(new UpdateCarRequest())).newCarConfigId);
        }
        SlotMachineItemType[] lessons = [SlotMachineItemType.Crystal, SlotMachineItemType.Shield, SlotMachineItemType.Bomb, SlotMachineItemType.Strength, SlotMachineItemType.Mascot];
        Assert.Equal(lessons.Order(), met.Distinct().Order());

        host.Advance(TimeSpan.FromMinutes(5));
        await ana.Ask<ClockInResponse>(new ClockInRequest { Idx = ana.Id });
        Assert.True((await ana.Next<PlayerInfoResponse>()).isCompleteBeginner);
    }

    [Fact]
    public async Task Whoever_sends_a_hundred_spins_at_once_gets_few_and_strangers_none()
    {
        using var ana = await TravelLine.Enter(host, "ana");
        Assert.Equal(ErrorCode.GoldNotEnough, (await ana.Ask<UpdateCarResponse>(new UpdateCarRequest { Idx = ana.Id })).Code);
        Assert.Equal(ErrorCode.CarUndamagedErr, (await ana.Ask<TravelFunRepairCarResponse>(new TravelFunRepairCarRequest())).Code);
        host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, Travellers.Energy(1000)));
        for (var spin = 0; spin < 100; spin++)
            ana.Send(new TurnSlotMachineRequest { Rate = 1 });
        await ana.Ask<RestoreStrengthResponse>(new RestoreStrengthRequest());
        Assert.InRange(host.Play((Purse purse) => purse.RecordsOf(ana.Id, GoodsKind.TravelEnergy, 200)).Count, 1, 30);

        // A rate is what the car allows.
        host.Advance(TimeSpan.FromMinutes(1));
        foreach (var rate in (int[])[0, -1, 2, 3, int.MaxValue])
            Assert.Equal(OperateResult.Failed, (await ana.Ask<TurnSlotMachineResponse>(new TurnSlotMachineRequest { Rate = rate })).Result);
    }

    [Fact]
    public async Task What_was_won_is_there_after_the_server_was_killed_and_a_second_window_ends_the_first()
    {
        using (var ana = await TravelLine.Enter(host, "ana"))
        {
            host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, Travellers.Crystals(1_000)));
            Assert.Equal(1, (await ana.Ask<UpdateCarResponse>(new UpdateCarRequest())).newCarConfigId);
            host.Play((RaidBook book) => book.Keep(new(ana.Id, AttackType.AttackTypeBomb, ComputerPlayers.FirstId, 1, 7, Waits: false)));
        }
        var energy = 0L;
        host.Play((Database database) => energy = database.Number($"SELECT count FROM goods WHERE kind = {GoodsKind.TravelEnergy}"));
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        using var first = await TravelLine.Enter(host, "ana");
        Assert.Equal(energy + 7, (await first.Ask<RestoreStrengthResponse>(new RestoreStrengthRequest())).powerInfo.Power);
        Assert.Equal(1, (await first.Ask<FlushCurrentTravelResponse>(new FlushCurrentTravelRequest())).currentCarConfigId);
        using var second = await TravelLine.Enter(host, "ana");
        Assert.True(await first.IsEnded());
        Assert.Equal(OperateResult.Success, (await second.Ask<TurnSlotMachineResponse>(new TurnSlotMachineRequest { Rate = 1 })).Result);
    }
}
