using ChessGame;
using Common;
using Game;
using Game.Hall;
using GameHallV2;
using VornaSwagger;

namespace Vorna.Tests;

public class MiniModeTests
{
    readonly MiniModeMgr modes = new();

    public MiniModeTests()
    {
        TestApp.Start();
        modes.Init();
    }

    static void Switch(params (FunctionOpenType Type, bool Open)[] switches)
    {
        var message = new FunctionOpenConfigResponse();
        message.functionOpenStatus.AddRange(switches.Select(entry => new FunctionOpenStatus { functionOpenType = entry.Type, Open = entry.Open }));
        GameProtoUtilsMgr.Inst.ResponseConfig(DynamicConfigFSMgr.OpenFunctions, 1, message);
    }

    static QuickMsg Phrase(int id, RoundWinOrFail side, RoundActionType action, QuickPhrasesType type = QuickPhrasesType.QuickEmojiType) =>
        new() { quickMsgId = id, roundWinOrFail = side, roundActionType = action, quickPhrasesType = type };

    [Fact]
    public void Quick_phrases_are_sorted_by_side_and_action_and_need_their_switch()
    {
        var message = new QuickPhrasesResponse();
        message.quickMsgs.AddRange([
            Phrase(7, RoundWinOrFail.RoundWin, RoundActionType.RoundEat), Phrase(9, RoundWinOrFail.RoundWin, RoundActionType.RoundEat),
            Phrase(3, RoundWinOrFail.RoundFail, RoundActionType.RoundToEnd, QuickPhrasesType.QuickPropType)]);
        EventManager.Inst.QuickPhrasesEvent.Invoke(message);
        Assert.Null(modes.GetEventEatQuickPhrases(true));

        Switch((FunctionOpenType.GameQuickPhrases, true));
        Assert.Equal([7, 9], modes.GetEventEatQuickPhrases(true)![QuickPhrasesType.QuickEmojiType]);
        Assert.Equal([3], modes.GetEventEndQuickPhrases(false)![QuickPhrasesType.QuickPropType]);
        Assert.Empty(modes.GetEventEndQuickPhrases(true)!);

        // The list is newer than the last login: it outlives the next one, but not the one after.
        modes.Init();
        Assert.NotEmpty(modes.GetEventEatQuickPhrases(true)!);
        modes.Init();
        Assert.Null(modes.GetEventEatQuickPhrases(true));
    }

    [Fact]
    public void Switches_that_name_one_feature_twice_are_refused()
    {
        Switch((FunctionOpenType.GameQuickPhrases, true), (FunctionOpenType.AutoPlayAgain, false));
        Switch((FunctionOpenType.AutoPlayAgain, true), (FunctionOpenType.AutoPlayAgain, true));
        Assert.True(DynamicConfigFSMgr.Inst.GetFunctionOpenType(FunctionOpenType.GameQuickPhrases));
        Switch((FunctionOpenType.AutoPlayAgain, true));
        Assert.False(DynamicConfigFSMgr.Inst.GetFunctionOpenType(FunctionOpenType.GameQuickPhrases));
    }

    [Theory]
    [InlineData(1000, true, "be kind")]
    [InlineData(-1, false, null)]
    public void A_player_hears_whether_he_is_muted(int left, bool muted, string? text)
    {
        using var client = new TestClient();
        TestClient.LogIn();
        modes.Init();
        var answers = new List<(bool, string?)>();
        modes.CheckUserSilenced((_, _) => answers.Add((false, "too old")));
        modes.CheckUserSilenced((isMuted, why) => answers.Add((isMuted, why)));
        var reply = new PlayerBanHallResponse { banExpireTime = TimeHelper.ServerMilliseconds + left };
        reply.toastMultiLanguages.Add(new MultiLanguageConfig { languageId = (LanguageIdPelmar)LanguageManager.Inst.LangID, Content = "be kind" });
        EventManager.Inst.UserSilencedEvent.Invoke(reply);
        EventManager.Inst.UserSilencedEvent.Invoke(reply);
        Assert.Equal([(muted, text)], answers);
    }

    [Fact]
    public void What_was_said_without_a_line_is_not_said_again_when_the_answer_comes_on_the_next_one()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        modes.Init();
        var said = 0;
        modes.CheckUserSilenced((_, _) => said++);
        HallNet.Inst.WebSocket.DisConnect();
        modes.CheckUserSilenced((_, _) => said++);
        EventManager.Inst.UserSilencedEvent.Invoke(new PlayerBanHallResponse());
        Assert.Equal(1, said);
    }

    [Theory]
    [InlineData(new[] { 60, 39, 1 }, new[] { 60, 39, 1 })]
    [InlineData(new[] { 3, 996, 1 }, new[] { 1, 98, 1 })]
    [InlineData(new[] { 0, 0 }, new int[0])]
    public void Chances_of_chests_are_whole_percents(int[] weights, int[] percents)
    {
        EventManager.Inst.SkinChestWeightConfig.Invoke([new() { goldCoin = 0, weightModels = [.. weights.Select((weight, type) => new SkinChestWeightModel { type = type, weight = weight })] }]);
        Assert.Equal(percents, modes.GetSkinChest((int)GameID.LUDO, 500, false)!.Select(chest => chest.weight));
    }

    [Fact]
    public void Places_of_bingo_pay_a_part_of_the_stake_and_old_tables_are_forgotten()
    {
        EventManager.Inst.BingoGameRewardConfig.Invoke([new() { gameMode = 2, degreeModels = [new() { degree = 3, goldModels = [new() { oddsNum = 0 }, new() { oddsNum = 20 }, new() { oddsNum = 150 }] }] }]);
        Assert.Equal([300L, 40L], modes.GetCoins((int)GameID.BINGO, 200, 3, true));
        Assert.Null(modes.GetCoins((int)GameID.BINGO, 200, 3, false));
        modes.Init();
        Assert.NotNull(modes.GetCoins((int)GameID.BINGO, 200, 3, true));
        modes.Init();
        Assert.Null(modes.GetCoins((int)GameID.BINGO, 200, 3, true));
    }

    [Fact]
    public void The_next_game_starts_by_itself_only_when_the_server_wants_that()
    {
        EventManager.Inst.PlayAgainCountEvent.Invoke(new AutoPlayAgainConfigResponse { waitingTime = 8 });
        Assert.Equal(0, modes.GetCountTime());
        Switch((FunctionOpenType.AutoPlayAgain, true));
        Assert.Equal(8, modes.GetCountTime());
    }
}
