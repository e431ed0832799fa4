using Vorna.Engine;

namespace Vorna;

/// <summary>Asks a newcomer whether he wants to learn the board game. Each answer settles it.</summary>
public sealed class UIHallGameGuideTip : PopupUIBase
{
    [Bind] readonly Text m_txt = null!;
    [Bind("Pelmar")] readonly Button _btnPelmar = null!;
    [Bind("MiniGame")] readonly Button _btnMiniGame = null!;

    protected override void InitComponent()
    {
        Bind(_btnPelmar, PlayPelmar);
        Bind(_btnMiniGame, PlayMiniGame);
    }

    public override void Display()
    {
        base.Display();
        m_txt.Content = LocalizationManager.GetLocalizationToastData("ludoguidetip");
    }

    void PlayPelmar()
    {
        Leave("btn_pelmar_new", "100300", "game_guide_pelmar", "btn_pelmar_new", "100090");
        LDGameManager.Inst.GuideGameInit();
    }

    void PlayMiniGame()
    {
        Leave("btn_pelmar_new", "100300", "game_guide_minigame", "btn_minigame_new", "100090");
        GuidedGame.Finish();
        EventManager.Invoke(EventEnum.HallScrollToBingo);
    }

    protected override void OnCloseBtnDown()
    {
        Leave("btn_pelmar_expert", "100311", "game_guide_pelmar", "btn_pelmar_not_new", "100092");
        GuidedGame.Finish();
    }

    static void Leave(string choice, string choiceId, string page, string button, string buttonId)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIHallGameGuideTip);
        TrackEventManager.PostGuideImmediately("game_guide_pelmar", "btn_name", choice, "btn_id", choiceId);
        TrackEventManager.TagClick(page, button, buttonId);
    }
}
