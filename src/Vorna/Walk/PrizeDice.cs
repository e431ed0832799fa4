using Vorna.Engine;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

static class PrizeDice
{
    /// <summary>Somebody guesses what two dice will show, sees them fall, and looks at the last rounds and the ranking.</summary>
    [Way(InRealTime = true)]
    public static async Task Guess(Walker me)
    {
        await me.Go("hall");
        GuideManager.Inst.FinishGuide(GuideType.DIC_GAME_GUIDE);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuiz);
        await me.See(UIDataMgr.UIPrizeQuiz, "the fields", static () => Scene.FindComponent<StakeWidget>()?.m_wagerModel != null);
        await me.Until("a new round", () =>
        {
            me.Hurry();
            return PrizeQuizLogic.Inst.LogicData is { GetActivitySettleTime: <= 0, GetActivityStakeTime: > 12 };
        });
        foreach (var field in (int[])[4, 4, 3])
            await me.Tap($"field {field}", () => Scene.Find("m_nodeStake")?.Children[field]);
        me.Keep("stakes");
        await me.Tap("m_btnConfirm");
        await me.Until("his stake", static () => PrizeQuizLogic.Inst.LogicData.PrizeQuizModel?.isWager == true);
        me.Keep("placed");
        await me.Until("the end of the round", () =>
        {
            if (PrizeQuizLogic.Inst.LogicData.GetActivityStakeTime <= 3)
                return true;
            me.Hurry();
            return false;
        });
        await me.Until("the throw", static () => Scene.Find("moving") is { ActiveInHierarchy: true });
        await me.Pause(0.5f);
        me.Keep("dice fall");
        await me.Pause(2.6f);
        me.Keep("result");
        await me.Until("the next round", () =>
        {
            me.Hurry();
            return PrizeQuizLogic.Inst.LogicData.PrizeQuizModel?.isWager == false;
        });
        await me.Tap("m_btnRecord");
        await me.See(UIDataMgr.UITossResult);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITossResult);
        await me.Tap("m_btnRank");
        await me.See(UIDataMgr.UIPrizeQuizRank);
    }
}
