/*
 * Tests how MiniModeMgr answers after events that carry server replies: quick phrases, which stay
 * hidden until their function switch is open, and the question whether the player is muted. The
 * constructor starts the test app before Init, so the manager meets a fresh environment. A test
 * then raises events on EventManager or sends switches through Switch, and reads the result back
 * from the manager or from DynamicConfigFSMgr.
 */
using ChessGame;
using Common;
using Game;
using Game.Hall;
using GameHallV2;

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
        // The phrases have arrived, but null says that the feature is closed. An empty result, as
        // for the won end below, says that it is open and has no phrase for that side and action.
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
        // AutoPlayAgain appears twice, so the whole message is dropped and GameQuickPhrases stays
        // open from the message before.
        Switch((FunctionOpenType.AutoPlayAgain, true), (FunctionOpenType.AutoPlayAgain, true));
        Assert.True(DynamicConfigFSMgr.Inst.GetFunctionOpenType(FunctionOpenType.GameQuickPhrases));
        // An accepted message replaces the earlier switches instead of adding to them:
        // GameQuickPhrases is not named here and so reads as closed.
        Switch((FunctionOpenType.AutoPlayAgain, true));
        Assert.False(DynamicConfigFSMgr.Inst.GetFunctionOpenType(FunctionOpenType.GameQuickPhrases));
    }

    [Theory]
    [InlineData(1000, true, "be kind")]
    [InlineData(-1, false, null)]
    public void A_player_hears_whether_he_is_muted(int left, bool muted, string? text)
    {
        var answers = new List<(bool, string?)>();
        modes.CheckUserSilenced((_, _) => answers.Add((false, "too old")));
        // The second question takes the place of the first, whose callback is then never called.
        modes.CheckUserSilenced((isMuted, why) => answers.Add((isMuted, why)));
        // The ban ends relative to server time: 1000 ms ahead means muted with the text of the
        // current language, 1 ms ago means not muted and no text.
        var reply = new PlayerBanHallResponse { banExpireTime = TimeHelper.ServerMilliseconds + left };
        reply.toastMultiLanguages.Add(new MultiLanguageConfig { languageId = (LanguageIdPelmar)LanguageManager.Inst.LangID, Content = "be kind" });
        EventManager.Inst.UserSilencedEvent.Invoke(reply);
        // No callback is waiting any more, so a repeated reply must not add a second answer.
        EventManager.Inst.UserSilencedEvent.Invoke(reply);
        Assert.Equal([(muted, text)], answers);
    }
}
