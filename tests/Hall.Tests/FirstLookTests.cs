using System.Numerics;
using Game.Hall;
using Game.Proto;
using GameHall;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Features that explain themselves to whoever sees them for the first time.</summary>
public sealed class FirstLookTests : IDisposable
{
    readonly TestClient client = new();

    static GuideManager Guides => GuideManager.Inst;

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData(GuideType.DIC_GAME_GUIDE, 3)]
    [InlineData(GuideType.SUPER_STAR_GUIDE, 2)]
    public void Each_step_is_seen_and_a_tap_leads_on_until_nothing_is_left(GuideType type, int steps)
    {
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => Game.GameHallMgr.Inst?.MiniModeMgr?.IsShowSupernovaGuide() == true);
        if (type == GuideType.DIC_GAME_GUIDE)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuiz);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRankSupernova, new RankPage(SuperStars, new List<RankItem> { new() { Player = PlayerData.Inst.m_playershowInfo!, Rank = 1 } }, IsWaiting: false));
        for (var step = 1; step <= steps; step++)
        {
            TestApp.Until(() => Guides.CurrentStep?.guideStep == step);
            // Whoever has opened the window, and taps on, hasn't read its lesson yet.
            if (step == 1)
            {
                TestApp.Until(static () => Hand.Shows(UIDataMgr.UIGuide, "m_dialog"));
                Assert.True(Surprise.IsAt(UIManager.Inst.GetUI(UIDataMgr.UIGuide)!.Node));
            }
            Hand.See(UIDataMgr.UIGuide, "m_dialog");
            var mask = Hand.Part(UIDataMgr.UIGuide, "m_mask")!;
            var corner = mask.LocalToWorld(new Vector2(mask.Rect.X + 20, mask.Rect.Y + 20));
            Pointer.Down(corner);
            Pointer.Up(corner);
        }
        Assert.True(Guides.guide == null && Guides.IsLocalGuideFinish(type));
    }

    static RankUIMode SuperStars => new(RankBoard.SuperStar, UIDataMgr.UIRankSupernova, "super_star1", "rank_experience", "Textures/Emoji/bolt", H5RuleType.SuperStar, GameProto.GET_UI_DATA_SUPERSTAR);
}
