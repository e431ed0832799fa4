using GameHall;
using Vorna.LocalServer.Ludo;
using Vorna.LocalServer.Medals;
using VornaSwagger;
using Web;

namespace Vorna.LocalServer.Tests;

/// <summary>What somebody gets only so often a day he gets again when it becomes five in the morning UTC, and not at midnight or a day after he began.</summary>
public sealed class NewDayTests : TwoPlayersTests
{
    /// <summary>Midnight UTC has passed, and the next day of the game is ten minutes away.</summary>
    protected override ServerOptions Options => base.Options with { Speed = 0, Start = new DateTimeOffset(2026, 6, 4, 4, 50, 0, TimeSpan.Zero) };

    async Task IsCountedByDay(int times, Func<Task<bool>> take)
    {
        for (var time = 1; time <= times; time++)
            Assert.True(await take(), $"the {time}. time");
        Assert.False(await take(), "once too often");
        host.Advance(host.Play((ServerClock clock) => clock.Today.Next.Start - clock.Now) - TimeSpan.FromTicks(1));
        Assert.False(await take(), "a moment before the day ends");
        host.Advance(TimeSpan.FromTicks(1));
        Assert.True(await take(), "on the next day");
    }

    [Fact]
    public Task Free_coins() => IsCountedByDay(10, async () =>
    {
        host.Play((Purse purse) => purse.Take(ann.Id, Reason.Bought, Amount.Coins(purse.BalanceOf(ann.Id).Coins)));
        ann.Send(new ReceiveFreeRequest());
        return (await ann.Next<ReceiveFreeResponse>()).Result == OperateResult.Success;
    });

    [Fact]
    public Task Likes() => IsCountedByDay(3, async () =>
    {
        ann.Send(new LikesUpdateRequest { likedAccountId = ben.Id });
        return (await ann.Next<LikesUpdateResponse>()).Result == OperateResult.Success;
    });

    [Fact]
    public Task Help_for_a_friend_s_chests()
    {
        host.Play((Friendships friendships) => friendships.Join(ann.Id, ben.Id));
        return IsCountedByDay(1, async () => Code(await ann.Post(VornaSwaggerProtocal.AddSkinchestHelp, new() { ["friendId"] = ben.Id })) == ErrorCodeDefine.Success);
    }

    [Fact]
    public Task Rewards_for_films() => IsCountedByDay(6, async () =>
    {
        var film = (await ann.Post(VornaSwaggerProtocal.FilmBegin, new() { ["adType"] = (int)AdType.AdMall }))["data"]!["uuId"]!.GetValue<string>();
        if (host.Play((ServerClock clock) => clock.Today.Next.Start - clock.Now) > TimeSpan.FromSeconds(5))
            host.Advance(TimeSpan.FromSeconds(5));
        await ann.Post(VornaSwaggerProtocal.FilmEnd, new() { ["uuId"] = film });
        return Code(await ann.Post(VornaSwaggerProtocal.AdMobReceiveRewardV2, new() { ["uuId"] = film })) == ErrorCodeDefine.Success;
    });

    [Fact]
    public async Task Presents_in_a_room()
    {
        using var guest = new RoomClient(ann, host.Settings);
        await IsCountedByDay(1, async () =>
            (await guest.Ask<RespRoomGuideEnter>("/room/guide_enter_room", new ReqRoomGuideEnter { Type = RoomGuideType.GuideTypeGoods }))!.PropLists.Count > 0);
    }

    [Fact]
    public Task Gifts_of_a_week_card()
    {
        host.Play((Claims claims) => claims.Add(ann.Id, "week card"));
        return IsCountedByDay(1, async () => Code(await ann.Post(VornaSwaggerProtocal.WeekcardRewardReceived, [])) == ErrorCodeDefine.Success);
    }

    [Fact]
    public Task Gifts_of_a_welcome_pack()
    {
        host.Play((Claims claims) => claims.Add(ann.Id, "welcome pack 1"));
        var day = 1;
        return IsCountedByDay(1, async () =>
        {
            var isGiven = Code(await ann.Post(VornaSwaggerProtocal.AccountSigninGiftPackReceived, new() { ["packId"] = 1, ["dayNum"] = day })) == ErrorCodeDefine.Success;
            day += isGiven ? 1 : 0;
            return isGiven;
        });
    }

    [Fact]
    public async Task Purchases_of_lucky_draws()
    {
        // The first day of a season, so that it goes on tomorrow.
        while (IsOpen())
            host.Advance(TimeSpan.FromDays(1));
        while (!IsOpen())
            host.Advance(TimeSpan.FromDays(1));
        var product = host.Play((Offers offers) => offers.LuckyDraw!.Product);
        await IsCountedByDay(5, () => Buy(product));

        bool IsOpen() => host.Play((LuckyDraws draws) => draws.IsOpen);
    }

    [Fact]
    public Task Full_tanks_for_the_journey() => IsCountedByDay(1, () => Buy(521));

    [Fact]
    public Task A_first_game_that_brings_more_for_the_gold_pass() => IsCountedByDay(1, () =>
    {
        const int usual = 100;
        var before = Experience();
        host.Play((Happenings happenings) => happenings.Tell(new GameEnded(ann.Id, new TableRequest(ChessGame.RoomType.Normal, TableMode.Public, 100, []), 2, false, 0)));
        return Task.FromResult(Experience() - before > usual);

        long Experience() => host.Play((Database database) => database.Number($"SELECT sum(experience) FROM passes WHERE player = {ann.Id}"));
    });

    [Fact]
    public async Task What_is_done_today_finishes_no_task_of_yesterday()
    {
        var yesterday = (await Ask(1)).Tasks;
        host.Advance(TimeSpan.FromHours(1));
        var today = (await Ask(1)).Tasks;
        Assert.NotEqual(yesterday[0].taskId, today[0].taskId);
        host.Play((Deeds deeds) => Array.ForEach(Enum.GetValues<Deed>(), deed => deeds.Count(ann.Id, deed, 100)));
        foreach (var task in yesterday)
            Assert.Empty((await Ask(2, task.taskId)).Rewards);

        Task<DailyTaskResponse> Ask(int what, int task = 0)
        {
            ann.Send(new DailyTaskRequest { Op = what, taskId = task });
            return ann.Next<DailyTaskResponse>();
        }
    }

    /// <summary>The machine's clock was weeks ahead, and is put right.</summary>
    [Fact]
    public async Task What_was_collected_today_does_not_come_again_after_a_look_into_the_future()
    {
        var task = (await Ask(1)).Tasks[0].taskId;
        DoAll();
        Assert.NotEmpty((await Ask(2, task)).Rewards);
        foreach (var days in (int[])[33, -33])
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
            await Ask(1);
        }
        DoAll();
        Assert.Equal(2, (await Ask(1)).Tasks.Find(again => again.taskId == task)!.State);

        void DoAll() => host.Play((Deeds deeds) => Array.ForEach(Enum.GetValues<Deed>(), deed => deeds.Count(ann.Id, deed, 100)));

        Task<DailyTaskResponse> Ask(int what, int which = 0)
        {
            ann.Send(new DailyTaskRequest { Op = what, taskId = which });
            return ann.Next<DailyTaskResponse>();
        }
    }

    Task<bool> Buy(int number)
    {
        var product = host.Play((Products products) => products.Find(number))!;
        return Task.FromResult(host.Play((Happenings happenings) =>
        {
            var purchase = new Purchase(ann.Id, product, null, 0);
            happenings.Tell(purchase);
            if (purchase.Refusal == null)
                happenings.Tell(new Sale(ann.Id, product, null!, null));
            return purchase.Refusal == null;
        }));
    }

    static int Code(System.Text.Json.Nodes.JsonNode answer) => answer["resultCode"]!.GetValue<int>();
}
