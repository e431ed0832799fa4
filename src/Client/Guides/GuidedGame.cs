namespace Vorna;

/// <summary>
/// Whether somebody still has to be asked if he wants to learn the game. Until that is settled the hall holds back what pops up by itself.
/// </summary>
public static class GuidedGame
{
    /// <summary>He has played it, or doesn't want to. The server remembers it for his other computers.</summary>
    public static void Finish()
    {
        PlayerPrefsUtil.SetIntWithID(PPDefine.int_finishLudoGuidePre, 1, "");
        GameData.Inst.SkipGuideLudo = true;
        TutorialController.Inst.FinishTutorialDirectly(TutorialEnum.FirstGame);
        UIManager.Inst.CheckPopList();
    }

    /// <summary>The server has told that he learned it elsewhere.</summary>
    public static void CheckRecord()
    {
        if (GameData.Inst.SkipGuideLudo || !TutorialController.Inst.IsTutorialFinish(TutorialEnum.FirstGame))
            return;
        GameData.Inst.SkipGuideLudo = true;
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIHallGameGuideTip);
        UIManager.Inst.CheckPopList();
    }
}
