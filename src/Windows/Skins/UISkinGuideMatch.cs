using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Leads a beginner into a game, in which he sees his new skin.</summary>
public sealed class UISkinGuideMatch : PopupUIBase
{
    const int Stake = 500, Players = 2;

    [Bind] readonly Image skin = null!;
    [Bind] readonly Button btnGoGame = null!;

    protected override void InitComponent() => Bind(btnGoGame, GoGame);

    public override void Display()
    {
        base.Display();
        skin.LoadUrl(ThemeManager.Inst.GetSkinData(NewAccountSkinChestModel.Skin)?.SkinConfig?.imageUrl);
    }

    protected override void OnCloseBtnDown()
    {
        SkinGuide.Leave();
        base.OnCloseBtnDown();
    }

    static void GoGame()
    {
        if (!MatchLogic.IsHallThere())
            return;
        var request = MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, Stake, Players, (int)GameType.Master, 0, 1);
        LDGameManager.Inst.isMatchGuide = true;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMatching);
        UIDataMgr.UIMatching.Tell(MatchOP.SET_INFO, Stake, request);
        MatchLogic.Inst.SendMatchGame(request);
        GuideManager.Inst.NextGuide(GuideType.SKIN_GUIDE);
        TrackEventManager.TagClick("battle_skinshop_pelmar_dice", "guidance_treasure_match_click", "100498");
    }
}
