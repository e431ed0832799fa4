using Vorna.Engine;

namespace Vorna;

static class FirstEvening
{
    /// <summary>Somebody who has never played is led through his first game, and from there to a real table.</summary>
    [Way(IsNew = true)]
    public static async Task Learn(Walker me)
    {
        await me.Tap("btn_ok");
        await me.See(UIDataMgr.UIHallGameGuideTip);
        await me.Tap("Pelmar");
        await me.Until("the first step", static () => UIManager.Inst.ExistUI(UIDataMgr.UILudoGuide));
        for (var step = 0; step < 9; step++)
            await Follow(me, step, static () => { });
        await me.Until("the end", static () => Scene.Find("NewEnd") is { ActiveInHierarchy: true });
        await me.See("end");
        await me.Tap("confirm");
        await me.See(UIDataMgr.UIMatching);
        await me.Until("a real table", static () => LDGameManager.Inst is { isGuide: false, GameState: GameState.Playing });
        await me.See(UIDataMgr.UILudo);
    }

    /// <summary>Taps what a guided game shows next.</summary>
    /// <param name="meanwhile">What he does until then.</param>
    internal static async Task Follow(Walker me, int step, Action meanwhile)
    {
        await me.Until($"step {step}", () =>
        {
            meanwhile();
            return Guide is { IsWaiting: true };
        });
        await me.See($"step{step}");
        Pointer.Tap(Guide!.Thing);
        await me.Until($"the answer to step {step}", static () => Guide is not { IsWaiting: true });
    }

    static UILudoGuide? Guide => UIManager.Inst.GetUI<UILudoGuide>();
}
