namespace Vorna;

/// <summary>The race, from its sign in the hall to its result.</summary>
static class Race
{
    [Way]
    public static async Task Run(Walker me)
    {
        await me.Go("hall");
        await me.Tap("m_btnGankEnter");
        await me.See(UIDataMgr.UIH5RulePopUp);
        await me.Tap("Close");
        await me.See(UIDataMgr.UISelectGank);
        await me.Tap("Start");
        await me.Until("the table", () => LDGameManager.Inst.GameState == GameState.Playing && UIManager.Inst.ExistUI(UIDataMgr.UILudo));
        await me.Pause(4);
        me.Keep("the first round");
        await me.Go("home");
    }
}
