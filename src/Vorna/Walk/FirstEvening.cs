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
            await TapNext(me, step, static () => { });
        await me.Until("the end", static () => Scene.Find("NewEnd") is { ActiveInHierarchy: true });
        await me.See("end");
        await me.Tap("confirm");
        await me.See(UIDataMgr.UIMatching);
        await me.Until("a real table", static () => LDGameManager.Inst is { isGuide: false, GameState: GameState.Playing });
        await me.See(UIDataMgr.UILudo);
    }

    /// <summary>Taps what a guided game shows next.</summary>
    /// <param name="meanwhile">What he does until then.</param>
    internal static async Task TapNext(Walker me, int step, Action meanwhile)
    {
        await me.Until($"step {step}", () =>
        {
            if (Guide is { IsWaiting: true })
                return true;
            meanwhile();
            return false;
        });
        await me.See($"step{step}");
        Pointer.Tap(Guide!.Thing);
        await me.Until($"the answer to step {step}", static () => Guide is not { IsWaiting: true });
    }

    /// <summary>Somebody who knows the game is shown only what is new: the way to a table, and on his page how he gets a picture of his own.</summary>
    [Way(IsNew = true)]
    public static async Task LookRound(Walker me)
    {
        await me.Tap("btn_ok");
        await me.See(UIDataMgr.UIHallGameGuideTip);
        await me.Tap("Close");
        await Follow(me, "99100");
        Keys.Press("Escape");
        await me.Until("the hall", static () => !UIManager.Inst.ExistUI(UIDataMgr.UITutorial));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        await me.See(UIDataMgr.UIPlayerInfoPage);
        await Follow(me, "201");
        await me.Tap("btnHead");
        await me.See(UIDataMgr.UIHead);
        await Follow(me, "202");
    }

    /// <summary>Waits for what a lesson says.</summary>
    internal static Task Follow(Walker me, string step) => me.See(UIDataMgr.UITutorial, $"step {step}", () => Scene.Find("txtContent")?.GetComponent<Text>()?.Content == LocalizationManager.GetTutorialsString(step));

    static UILudoGuide? Guide => UIManager.Inst.GetUI<UILudoGuide>();
}
