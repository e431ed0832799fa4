using Common;
using TravelFunGame;
using Vorna.LocalServer.Travel;
using VornaSwagger;

namespace Vorna.LocalServer.Tests.Travel;

public sealed class RaidTests : ServerTests
{
    TravelLine ana = null!;
    TravelLine ben = null!;

    protected override ServerOptions Options => base.Options with { Speed = 0, ForcedReels = true };

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        ana = await TravelLine.Enter(host, "ana");
        ben = await TravelLine.Enter(host, "ben");
        foreach (var player in (int[])[ana.Id, ben.Id])
        {
            host.Play((Travellers travellers) => travellers.Keep(travellers.Find(player)! with { Stop = 20, Car = 8, Begun = 0 }));
            host.Play((Purse purse) => purse.Give(player, "test", Reason.Welcome, Travellers.Crystals(10_000), Travellers.Energy(500)));
        }
        host.Play((Friendships friendships) => friendships.Join(ana.Id, ben.Id));
    }

    public override async ValueTask DisposeAsync()
    {
        ana.Dispose();
        ben.Dispose();
        await base.DisposeAsync();
    }

    long CountOf(TravelLine player, GoodsKind kind) => host.Play((Purse purse) => purse.CountOf(player.Id, kind));

    void Arm(TravelLine player, AttackType kind, int target, int rate = 1) =>
        host.Play((RaidBook book) => book.Keep(new(player.Id, kind, target, rate, rate, Waits: false)));

    [Fact]
    public async Task A_bomb_on_a_friend_meets_his_shield_and_then_his_car()
    {
        Assert.Equal(ErrorCode.BomormascotReqRejectedForNoInfo, (await ana.Ask<UseBombResponse>(new UseBombRequest { attackedIdx = ben.Id, bombType = BombType.Friend })).Code);

        Arm(ana, AttackType.AttackTypeBomb, ComputerPlayers.FirstId, rate: 3);
        var stopped = await ana.Ask<UseBombResponse>(new UseBombRequest { attackIdx = ana.Id, attackedIdx = ben.Id, bombType = BombType.Friend });
        Assert.Equal((OperateResult.Success, true, 0L), (stopped.Result, stopped.shieldResist, stopped.itemInfo.Add));
        Assert.Equal((0, 10_000), (CountOf(ben, GoodsKind.TravelShields), CountOf(ben, GoodsKind.TravelCrystals)));
        Assert.False((await ben.Next<BombAndMascotInfoResponse>()).Perfect);

        Arm(ana, AttackType.AttackTypeBomb, ComputerPlayers.FirstId, rate: 3);
        var hit = await ana.Ask<UseBombResponse>(new UseBombRequest { attackIdx = ana.Id, attackedIdx = ben.Id, bombType = BombType.Friend });
        Assert.Equal((3, 0L), (hit.Rate, hit.itemInfo.Add % 3));
        Assert.InRange(hit.itemInfo.Add, 1, 1000);
        Assert.Equal(10_000 - hit.itemInfo.Add, CountOf(ben, GoodsKind.TravelCrystals));
        var told = await ben.Next<BombAndMascotInfoResponse>();
        Assert.Equal((ana.Id, hit.itemInfo.Add, true), (told.accountInfo.Idx, told.itemInfoes[0].Add, told.Perfect));
        Assert.Equal(1, (await ben.Next<FlushCurrentTravelResponse>()).carFaultLevel);

        // He mends his car and pays it back; then they are even.
        Assert.Equal(OperateResult.Success, (await ben.Ask<TravelFunRepairCarResponse>(new TravelFunRepairCarRequest())).Result);
        Assert.Equal(ana.Id, Assert.Single((await ben.Ask<RevengeListResponse>(new RevengeListRequest())).travelSimpleAccountInfoes).simpleAccountInfo.Id);
        Arm(ben, AttackType.AttackTypeBomb, ComputerPlayers.FirstId);
        Assert.Equal(OperateResult.Success, (await ben.Ask<UseBombResponse>(new UseBombRequest { attackedIdx = ana.Id, bombType = BombType.Revenge })).Result);
        Assert.Empty((await ben.Ask<RevengeListResponse>(new RevengeListRequest())).travelSimpleAccountInfoes);
    }

    [Fact]
    public async Task A_thief_takes_at_most_a_tenth_and_the_sum_is_what_the_other_loses()
    {
        Arm(ana, AttackType.AttackTypeMascot, ben.Id, rate: 10);
        var theft = await ana.Ask<UseMascotResponse>(new UseMascotRequest { attackedIdx = ben.Id });
        Assert.Equal((3, theft.itemInfo.Add), (theft.onceMascotOutputs.Count, theft.onceMascotOutputs.Sum(output => output.addCrystal) * theft.Rate));
        Assert.InRange(theft.itemInfo.Add, 1, 1000);
        Assert.Equal((10_000 + theft.itemInfo.Add, 10_000 - theft.itemInfo.Add), (CountOf(ana, GoodsKind.TravelCrystals), CountOf(ben, GoodsKind.TravelCrystals)));
        Assert.Equal(OperateResult.Failed, (await ana.Ask<UseMascotResponse>(new UseMascotRequest { attackedIdx = ben.Id })).Result);
    }

    [Fact]
    public async Task Whoever_has_spent_everything_is_robbed_by_nobody()
    {
        foreach (var player in (TravelLine[])[ana, ben])
            host.Play((Purse purse) => purse.Take(player.Id, Reason.Journey, Travellers.Crystals(9_990)));
        for (var spin = 0; spin < 60; spin++)
            Assert.NotEqual(ben.Id, host.Play((Raids raids) => raids.Begin(ana.Id, AttackType.AttackTypeMascot, rate: 1, energy: 0)).simpleAccountInfo.Id);
        for (var week = 0; week < 4; week++)
        {
            await Leave();
            host.Advance(TimeSpan.FromDays(7));
            await ana.Connect(host);
        }
        Assert.All(host.Play((RaidBook book) => book.On(ana.Id)), static raid => Assert.Equal(AttackType.AttackTypeBomb, raid.Kind));
    }

    [Fact]
    public async Task A_raid_that_was_not_carried_out_gives_its_energy_back_and_one_on_somebody_protected_comes_again()
    {
        var energy = CountOf(ana, GoodsKind.TravelEnergy);
        Arm(ana, AttackType.AttackTypeBomb, ben.Id, rate: 5);
        Assert.Equal(5, (await ana.Ask<CancelMascotOrBombResponse>(new CancelMascotOrBombRequest())).Power);
        Assert.Equal(0, (await ana.Ask<CancelMascotOrBombResponse>(new CancelMascotOrBombRequest())).Power);
        Arm(ana, AttackType.AttackTypeMascot, ben.Id, rate: 5);
        await ana.Connect(host);
        Assert.Equal(energy + 10, CountOf(ana, GoodsKind.TravelEnergy));

        Arm(ana, AttackType.AttackTypeBomb, ben.Id, rate: 5);
        host.Play((StoppedAccounts stopped) => stopped.Stop(ben.Id));
        Assert.Equal(ErrorCode.PlayerAreProtected, (await ana.Ask<UseBombResponse>(new UseBombRequest { attackedIdx = ben.Id })).Code);
        var again = await ana.Ask<TurnSlotMachineResponse>(new TurnSlotMachineRequest { Rate = 1 });
        Assert.Equal(SlotMachineItemType.Bomb, again.itemInfoes[0].slotMachineItemType);
        Assert.Equal(energy + 10, CountOf(ana, GoodsKind.TravelEnergy));
        var target = again.travelSimpleAccountInfo.simpleAccountInfo.Id;
        Assert.Equal((OperateResult.Success, 5), (await ana.Ask<UseBombResponse>(new UseBombRequest { attackedIdx = target })) is var thrown ? (thrown.Result, thrown.Rate) : default);
    }

    [Fact]
    public async Task Whoever_aims_at_a_protected_friend_gets_no_new_victim_for_it()
    {
        Arm(ana, AttackType.AttackTypeBomb, ComputerPlayers.FirstId, rate: 5);
        host.Play((Travellers travellers) => travellers.Keep(travellers.Find(ben.Id)! with { Car = 0 }));
        Assert.True(Assert.Single((await ana.Ask<AttackFriendListResponse>(new AttackFriendListRequest())).travelSimpleAccountInfoes).isNewPlayer);
        for (var time = 0; time < 4; time++)
        {
            Assert.Equal(ErrorCode.PlayerAreProtected, (await ana.Ask<UseBombResponse>(new UseBombRequest { attackedIdx = ben.Id, bombType = BombType.Friend })).Code);
            Assert.Equal(ComputerPlayers.FirstId, (await ana.Ask<TurnSlotMachineResponse>(new TurnSlotMachineRequest { Rate = 1 })).travelSimpleAccountInfo.simpleAccountInfo.Id);
        }
    }

    [Fact]
    public async Task Of_a_hundred_spins_at_once_only_so_many_count_as_reels_can_turn()
    {
        foreach (var forged in (int[])[0, -1_000, 2, int.MaxValue])
            Assert.Equal(ErrorCode.TravelFunPowerNotEnough, (await ana.Ask<TurnSlotMachineResponse>(new TurnSlotMachineRequest { Rate = forged })).Code);
        host.Advance(TimeSpan.FromMinutes(1));
        var energy = CountOf(ana, GoodsKind.TravelEnergy);
        for (var spin = 0; spin < 100; spin++)
            ana.Send(new TurnSlotMachineRequest { Rate = 1, outItemTypes = { SlotMachineItemType.Crystal } });
        Assert.Equal(energy - 20, (await ana.Ask<RestoreStrengthResponse>(new RestoreStrengthRequest())).powerInfo.Power);
    }

    [Fact]
    public async Task The_same_envelope_twice_is_one_spin()
    {
        var energy = CountOf(ana, GoodsKind.TravelEnergy);
        ana.Send(new TurnSlotMachineRequest { Rate = 1 }, "envelope 1");
        var first = await ana.Next<TurnSlotMachineResponse>();
        ana.Send(new TurnSlotMachineRequest { Rate = 1 }, "envelope 1");
        var second = await ana.Next<TurnSlotMachineResponse>();
        Assert.Equal(Messages.Encode(first), Messages.Encode(second));
        Assert.InRange(CountOf(ana, GoodsKind.TravelEnergy), energy - 1, energy + 4);
    }

    [Fact]
    public async Task Two_who_raid_each_other_at_once_make_and_lose_no_crystal()
    {
        Arm(ana, AttackType.AttackTypeMascot, ben.Id, rate: 5);
        Arm(ben, AttackType.AttackTypeMascot, ana.Id, rate: 3);
        ana.Send(new UseMascotRequest { attackedIdx = ben.Id });
        ben.Send(new UseMascotRequest { attackedIdx = ana.Id });
        Assert.Equal((OperateResult.Success, OperateResult.Success), ((await ana.Next<UseMascotResponse>()).Result, (await ben.Next<UseMascotResponse>()).Result));
        Assert.Equal(20_000, CountOf(ana, GoodsKind.TravelCrystals) + CountOf(ben, GoodsKind.TravelCrystals));
    }

    async Task Leave()
    {
        ana.HangUp();
        while (host.Play((GatewayPlayers gateway) => gateway.Has(ana.Id, GatewayGame.Travel)))
            await Task.Delay(5, TestContext.Current.CancellationToken);
    }

    [Fact]
    public async Task After_a_month_away_little_is_lost_and_nothing_is_played_again()
    {
        var hurried = await ana.Ask<FlushCurrentTravelResponse>(new FlushCurrentTravelRequest());
        await Leave();
        host.Advance(TimeSpan.FromDays(30));
        await ana.Connect(host, static line => line.Next<FlushCurrentTravelResponse, BombAndMascotInfoResponse>());
        var way = await ana.Ask<FlushCurrentTravelResponse>(new FlushCurrentTravelRequest());
        Assert.Equal((hurried.currentSpotId, true), (way.currentSpotId, way.Arriving));
        var raids = (await ana.Ask<BombAndMascotListResponse>(new BombAndMascotListRequest())).bombAndMascotInfoes;
        Assert.InRange(raids.Count, 0, 14);
        Assert.Equal(10_000 - raids.Sum(static raid => raid.itemInfoes[0].Add), CountOf(ana, GoodsKind.TravelCrystals));
        Assert.InRange(CountOf(ana, GoodsKind.TravelCrystals), 4_500, 10_000);
    }

    [Fact]
    public async Task Whoever_drives_through_the_nights_hears_of_no_raid_that_he_would_have_seen()
    {
        var begin = host.Play((ServerClock clock) => clock.Today.Next.Start);
        host.Advance(begin - host.Play((ServerClock clock) => clock.Now));
        for (var night = 0; night < 12; night++)
        {
            host.Advance(TimeSpan.FromHours(7));
            await ana.Connect(host);
            host.Advance(TimeSpan.FromHours(17));
            await Leave();
        }
        await ana.Connect(host);
        // At noon somebody can meet him on the road; he sees that.
        Assert.DoesNotContain(host.Play((RaidBook book) => book.On(ana.Id)), raid => DateTimeOffset.FromUnixTimeMilliseconds(raid.Time) is { Hour: 23 or < 5 } time && time > begin);
    }

    [Fact]
    public async Task Whom_he_has_blocked_he_does_not_meet_in_the_nights_either()
    {
        var blocked = host.Play((GuestTravellers guests) => guests.Near(8).Take(40).ToList());
        foreach (var guest in blocked)
            await ana.Hall.Post(VornaSwaggerProtocal.BlockPlayer, new() { ["playerId"] = guest, ["isBlocked"] = true });
        // One of them has something to pay back.
        host.Play((RaidBook book) => book.Write(blocked[0], ana.Id, AttackType.AttackTypeBomb, 10, host.Play((ServerClock clock) => clock.Milliseconds)));
        for (var week = 0; week < 3; week++)
        {
            await Leave();
            host.Advance(TimeSpan.FromDays(7));
            await ana.Connect(host);
        }
        var raids = host.Play((RaidBook book) => book.On(ana.Id));
        Assert.NotEmpty(raids);
        Assert.DoesNotContain(raids, raid => blocked.Contains(raid.Raider));
    }

    async Task<TurnSlotMachineResponse> Spin(SlotMachineItemType wished, int rate = 1)
    {
        var request = new TurnSlotMachineRequest { Rate = rate };
        request.outItemTypes.Add(wished);
        return await ana.Ask<TurnSlotMachineResponse>(request);
    }

    /// <summary>The client lowers a rate only when the energy no longer pays for it.</summary>
    [Fact]
    public async Task A_rate_goes_on_below_the_energy_that_opened_it()
    {
        var energy = CountOf(ana, GoodsKind.TravelEnergy);
        host.Play((Purse purse) => purse.Take(ana.Id, Reason.Journey, Travellers.Energy(energy - 15)));
        Assert.Equal(OperateResult.Success, (await Spin(SlotMachineItemType.Crystal, rate: 10)).Result);
        var refused = await Spin(SlotMachineItemType.Crystal, rate: 10);
        Assert.Equal((ErrorCode.TravelFunPowerNotEnough, 5L), (refused.Code, refused.powerInfo.Power));
    }

    [Fact]
    public async Task A_spin_names_whom_its_bomb_is_for_and_shields_without_room_become_energy()
    {
        var bomb = await Spin(SlotMachineItemType.Bomb, rate: 5);
        Assert.Equal(SlotMachineItemType.Bomb, Assert.Single(bomb.itemInfoes).slotMachineItemType);
        var hit = await ana.Ask<UseBombResponse>(new UseBombRequest { attackedIdx = bomb.travelSimpleAccountInfo.simpleAccountInfo.Id });
        Assert.Equal((OperateResult.Success, 5), (hit.Result, hit.Rate));

        Assert.Equal(4, Assert.Single((await Spin(SlotMachineItemType.Shield, rate: 5)).itemInfoes).newNum);
        var energy = CountOf(ana, GoodsKind.TravelEnergy);
        var full = await Spin(SlotMachineItemType.Shield);
        Assert.Equal([SlotMachineItemType.Strength, SlotMachineItemType.Shield], full.itemInfoes.Select(static item => item.slotMachineItemType));
        Assert.Equal((energy + 4, energy + 4), (CountOf(ana, GoodsKind.TravelEnergy), full.powerInfo.Power));
    }
}
