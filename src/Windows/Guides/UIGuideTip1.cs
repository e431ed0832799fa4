using Vorna.Engine;

namespace Vorna;

/// <summary>Asks whether somebody wants to learn a game. Opened with its <see cref="GuideGameMode"/>.</summary>
public sealed class UIGuideTip1 : PopupUIBase, IOpensWith<GuideGameMode?>
{
    [Bind] readonly Text m_txt = null!;
    [Bind("no")] readonly Button m_no = null!;

    GuideGameMode m_gameMode;

    bool IsBingo => m_gameMode == GuideGameMode.BINGO;

    protected override void InitComponent() => Bind(m_no, Learn);

    public void Display(GuideGameMode? arg)
    {
        m_gameMode = arg ?? GuideGameMode.PELMAR;
        m_txt.Content = LocalizationManager.GetLocalizationToastData(IsBingo ? "bingoguidetip" : "ludoguidetip");
    }

    void Learn()
    {
        Leave("new", IsBingo ? "100316" : "100300", IsBingo ? "100091" : "100090");
        if (!IsBingo)
        {
            LDGameManager.Inst.GuideGameInit();
            return;
        }
        ChatRoom.UIHelper.ExitChatRoom(false, true, true, false, ChatRoom.LeaveRoomReason.Other);
        UIManager.Inst.DestroyAll(false, true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGuideBingo);
        MusicManager.Inst.StopPlayMusic();
    }

    /// <summary>Whoever knows the game needn't be asked again.</summary>
    protected override void OnCloseBtnDown()
    {
        Leave("expert", IsBingo ? "100326" : "100311", IsBingo ? "100093" : "100092");
        if (IsBingo)
            BingoMatchLogic.Inst.SendBingoNoviceReward();
        else
            GuidedGame.Finish();
    }

    void Leave(string choice, string choiceId, string buttonId)
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIGuideTip1);
        var game = IsBingo ? "bingo" : "pelmar";
        TrackEventManager.PostGuideImmediately($"game_guide_{game}", "btn_name", $"btn_{game}_{choice}", "btn_id", choiceId);
        TrackEventManager.TagClick($"game_guide_{game}", choice == "new" ? $"btn_{game}_new" : $"btn_{game}_not_new", buttonId);
    }
}
