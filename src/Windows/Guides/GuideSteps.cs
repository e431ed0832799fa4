namespace Vorna;

/// <summary>The steps of a guided game, shown one after the other by <see cref="UILudoGuide"/>.</summary>
sealed class GuideSteps(Queue<LudoGuideConfig> steps, GuideGameMode mode)
{
    LudoGuideConfig? current;

    /// <summary>Seconds between what the last tap did and the next step.</summary>
    public float Pause => current?.delayCall ?? 0;

    /// <returns>Whether there was another. After the last one the window says goodbye.</returns>
    public bool ShowNext()
    {
        if (!steps.TryDequeue(out current))
            UIDataMgr.UILudoGuide.Tell(LudoGuideOP.SHOW_END);
        else if (UIManager.Inst.ExistUI(UIDataMgr.UILudoGuide))
            UIDataMgr.UILudoGuide.Tell(LudoGuideOP.NEXT_GUIDE, current);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UILudoGuide, new LudoGuideData(current, mode));
        return current != null;
    }

    /// <summary>He has tapped what he was shown, and now looks at what comes of it. Where nothing does it stays dark until the next step, or the screen would flash.</summary>
    public static void Clear(bool hasResult = true)
    {
        UIDataMgr.UILudoGuide.Tell(LudoGuideOP.HIDE_BTN);
        UIDataMgr.UILudoGuide.Tell(LudoGuideOP.HIDE_FINGER);
        UIDataMgr.UILudoGuide.Tell(hasResult ? LudoGuideOP.HIDE_MASK : LudoGuideOP.HIDE_MSG);
    }
}
