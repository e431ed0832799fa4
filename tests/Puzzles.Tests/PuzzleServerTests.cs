using Common;
using MiniGame;
using Vorna.LocalServer;
using Vorna.LocalServer.MiniGames;
using ItemType = MiniGame.ItemType;

namespace Vorna.Tests;

/// <summary>What the server keeps of both puzzle games, asked as any client could.</summary>
public sealed class PuzzleServerTests : IDisposable
{
    const int Blocks = 1, Fruits = 2;

    readonly TestClient client = new();

    public PuzzleServerTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    static TReply Ask<TReply>(MessageTypeV2 command, object request) where TReply : class
    {
        TReply? reply = null;
        HallNet.Inst.SendMsgV2<object, TReply>(command, request, answer => reply = answer);
        TestApp.Until(() => reply != null, TestApp.Standstill);
        return reply!;
    }

    static StartMiniGameResp Start(int game, bool isForce = false) => Ask<StartMiniGameResp>(MessageTypeV2.MiniGameStart, new StartMiniGameReq { gameType = game, isForce = isForce });

    static SaveMiniGameGameResp Save(int game, long room, params byte[] saved) =>
        Ask<SaveMiniGameGameResp>(MessageTypeV2.MiniGameSave, new SaveMiniGameGameReq { gameType = game, roomId = room, gameContend = saved });

    static ReviveMiniGameResp GoOn(int game, long room, ReviveType way) =>
        Ask<ReviveMiniGameResp>(MessageTypeV2.MiniGameRevive, new ReviveMiniGameReq { gameType = game, roomId = room, reviveType = (int)way });

    /// <summary>Ten shapes were placed, or ten cherries dropped, of which two became a tomato.</summary>
    static EndMiniGameResp End(StartMiniGameResp start, long score, string? sign = null)
    {
        var request = new EndMiniGameReq { gameType = start.gameType, roomId = start.roomId, Score = score, Sign = sign ?? ScoreCheck.Sign(PlayerData.Inst.id, start.roomId, score, start.Sign), colorNumber = 10 };
        request.fruitTotals.Add(new() { Type = FruitType.Cherry, Count = 10 });
        request.fruitTotals.Add(new() { Type = FruitType.Tomato, Combo = 1 });
        return Ask<EndMiniGameResp>(MessageTypeV2.MiniGameEnd, request);
    }

    [Theory]
    [InlineData(Blocks)]
    [InlineData(Fruits)]
    public void A_saved_game_goes_on_where_it_lay_and_its_score_counts_once(int game)
    {
        var first = Start(game);
        Assert.Null(first.gameContend);
        client.Server.Advance(TimeSpan.FromSeconds(20));
        Assert.Equal(OperateResult.Success, Save(game, first.roomId, 1, 2, 3).operateResult);
        client.Server.Advance(TimeSpan.FromDays(1));

        var second = Start(game);
        Assert.Equal([1, 2, 3], second.gameContend);

        // It was not saved since, so nobody plays it a second time; the window before has nothing more to say.
        client.Server.Advance(TimeSpan.FromSeconds(20));
        var third = Start(game);
        Assert.Null(third.gameContend);
        client.Server.Advance(TimeSpan.FromSeconds(20));
        Assert.Equal(ErrorCode.OtherLogin, Save(game, second.roomId, 4).Code);
        Assert.Equal(ErrorCode.ParamError, Save(game, third.roomId, new byte[64 * 1024 + 1]).Code);

        Assert.Equal(ErrorCode.MiniGameScoreError, End(third, 12, "a guess").Code);
        Assert.Equal(12, End(third, 12).Score);
        Assert.Equal(OperateResult.Success, End(third, 12).operateResult);
        var after = Start(game);
        Assert.Null(after.gameContend);
        Assert.Equal(12, game == Blocks ? after.colorBlockGameData.maxScore : after.fruitMergeGameData.maxScore);
    }

    [Theory]
    [InlineData(Blocks)]
    [InlineData(Fruits)]
    public void Whoever_asks_twice_for_his_saved_game_on_a_slow_line_goes_on_with_it_and_its_score_counts(int game)
    {
        var first = Start(game);
        client.Server.Advance(TimeSpan.FromSeconds(20));
        Save(game, first.roomId, 1, 2, 3);
        Start(game);
        client.Server.Advance(TimeSpan.FromSeconds(1));
        var again = Start(game);
        Assert.Equal([1, 2, 3], again.gameContend);
        Assert.Equal(OperateResult.Success, End(again, 12).operateResult);
    }

    [Fact]
    public void A_saved_game_is_still_there_when_the_server_dies_before_his_next_move()
    {
        var first = Start(Blocks);
        client.Server.Advance(TimeSpan.FromSeconds(20));
        Save(Blocks, first.roomId, 1, 2, 3);
        Assert.Equal([1, 2, 3], Start(Blocks).gameContend);
        client.Server.Advance(TimeSpan.FromMinutes(5));
        client.KillServer();
        client.StartServer();
        TestApp.Until(() => client.Server.Play((OnlinePlayers online) => online.Has(PlayerData.Inst.id)));
        Assert.Equal([1, 2, 3], Start(Blocks).gameContend);
    }

    [Theory]
    [InlineData(Blocks)]
    [InlineData(Fruits)]
    public void On_a_full_disk_he_plays_all_the_same_and_his_score_counts_when_there_is_room(int game)
    {
        client.Server.Play(static (Database database) => database.Execute($"PRAGMA query_only = 1"));
        var first = Start(game);
        client.Server.Advance(TimeSpan.FromSeconds(20));
        Assert.Equal(OperateResult.Success, Save(game, first.roomId, 1, 2, 3).operateResult);
        var next = Start(game);
        Assert.Equal([1, 2, 3], next.gameContend);
        Assert.Equal(OperateResult.Success, End(next, 12).operateResult);
        client.Server.Play(static (Database database) => database.Execute($"PRAGMA query_only = 0"));
        client.Server.Advance(TimeSpan.FromMinutes(1));
        var after = Start(game);
        Assert.Equal((null, 12), (after.gameContend, game == Blocks ? after.colorBlockGameData.maxScore : after.fruitMergeGameData.maxScore));
    }

    [Fact]
    public void Saving_again_and_again_does_not_fill_the_memory()
    {
        var before = GC.GetTotalMemory(forceFullCollection: true);
        for (var time = 0; time < 400; time++)
        {
            Save(Blocks, Start(Blocks).roomId, new byte[64 * 1024]);
            client.Server.Advance(TimeSpan.FromSeconds(1));
        }
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 12_000_000);
    }

    [Theory]
    [InlineData(Blocks, 100_000, 600)]
    [InlineData(Blocks, 12, 1)]
    [InlineData(Fruits, 13, 600)]
    [InlineData(Fruits, 12, 1)]
    public void A_score_that_cannot_be_does_not_count(int game, long score, int seconds)
    {
        var start = Start(game);
        client.Server.Advance(TimeSpan.FromSeconds(seconds));
        Assert.Equal(ErrorCode.MiniGameScoreError, End(start, score).Code);
        Assert.Equal(0, Ask<GetMiniGamePersonRankScoreResp>(MessageTypeV2.MiniGameGetPersonMaxscore, new GetMiniGamePersonRankScoreReq { gameType = game }).rankScore);
    }

    [Theory]
    [InlineData(Blocks)]
    [InlineData(Fruits)]
    public void He_goes_on_once_and_once_more_when_he_tells_a_friend(int game)
    {
        var start = Start(game);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Diamonds(100)));
        var before = client.Server.Play((Purse purse) => purse.BalanceOf(PlayerData.Inst.id).Diamonds);
        var paid = GoOn(game, start.roomId, ReviveType.Diamond);
        Assert.Equal((1, before - 20), (paid.reviveCount, paid.Gold));
        Assert.Equal(ErrorCode.MaxLimit, GoOn(game, start.roomId, ReviveType.Diamond).Code);
        Assert.Equal((2, 1), (GoOn(game, start.roomId, ReviveType.Share).reviveCount, Start(game, isForce: false).shareRoomCount + 1));
        Assert.Equal(ErrorCode.MaxLimit, GoOn(game, start.roomId, ReviveType.Diamond).Code);

        // What was watched for this game comes by itself.
        start = Start(game, isForce: true);
        ReviveMiniGameResp? granted = null;
        EventManager.AddEventBasic(nameof(MessageTypeV2.MiniGameRevive), this, (Action<ReviveMiniGameResp>)(reply => granted = reply), "", 0);
        client.Server.Play((Happenings happenings) =>
        {
            happenings.Tell(new FilmWatched(PlayerData.Inst.id, AdType.MiniGame, [new() { Key = "RoomId", Value = $"{start.roomId}" }, new() { Key = "GameType", Value = $"{game}" }]));
            return true;
        });
        TestApp.Until(() => granted != null);
        Assert.Equal((int)ReviveType.AD, granted!.reviveType);
    }

    [Fact]
    public void One_of_each_helper_is_free_a_day_and_the_others_cost_diamonds()
    {
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Amount.Diamonds(100)));
        var start = Start(Fruits);
        Assert.All(start.miniGameItems, item => Assert.Equal(1, item.itemCount));
        ItemUseMiniGameResp Use(bool isDiamond) =>
            Ask<ItemUseMiniGameResp>(MessageTypeV2.MiniGameItemUse, new ItemUseMiniGameReq { itemType = ItemType.FruitBomb, itemCount = 1, isDiamond = isDiamond, roomId = start.roomId });
        Assert.Equal(OperateResult.Success, Use(false).operateResult);
        Assert.Equal(ErrorCode.MaxLimit, Use(false).Code);
        Assert.Equal([1, 2, 3], Enumerable.Range(0, 3).Select(_ => Use(true).useDiamondCount));
        Assert.Equal(ErrorCode.MaxLimit, Use(true).Code);
        client.Server.Advance(TimeSpan.FromDays(1));
        Assert.Equal(OperateResult.Success, Use(false).operateResult);
    }

    [Theory]
    [InlineData(Blocks)]
    [InlineData(Fruits)]
    public void There_is_somebody_to_beat_and_the_best_of_the_week_get_a_letter(int game)
    {
        RankMiniGameResp Rank() => Ask<RankMiniGameResp>(MessageTypeV2.MiniGameRankingList, new RankMiniGameReq { gameType = game });
        List<RankItem> List() => Messages.Decode<RankItems>(Utils.ReadGzip(Rank().zipRankData)).rankItems;
        var before = List();
        client.Server.Advance(TimeSpan.FromDays(2));
        var after = List();
        Assert.True(before.Count > 10 && after.Sum(static item => item.maxScore) > before.Sum(static item => item.maxScore), "they play on");
        Assert.Equal(0, Rank().myRank);

        client.Server.Play((Database database) => database.Execute($"INSERT INTO puzzle_results VALUES ({PlayerData.Inst.id}, {game}, {GameDay.On(2026, 6, 1).DayNumber}, 1000000)"));
        Assert.Equal(1, Rank().myRank);
        client.Server.Advance(TimeSpan.FromDays(7));
        Assert.Equal(0, Rank().myRank);
        Assert.True(client.Server.Play((Mailbox mail) => mail.TimeOf(PlayerData.Inst.id, $"week of {(game == Blocks ? "blocks" : "fruits")}#{GameDay.On(2026, 6, 1).DayNumber}")) > 0);
    }
}
