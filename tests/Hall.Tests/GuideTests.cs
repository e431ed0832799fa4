using System.Numerics;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class GuideTests
{
    static GuideManager Guides => GuideManager.Inst;

    static bool IsShown => UIManager.Inst.ExistUI(UIDataMgr.UIGuide);

    public GuideTests()
    {
        TestApp.Start();
        PlayerData.Inst.id = 4711;
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
    }

    [Fact]
    public void A_dialogue_goes_by_itself_and_comes_only_once()
    {
        Assert.True(Guides.StartLocalGuide(GuideType.MICRO_GUIDE, 1));
        TestApp.Run(1);
        Assert.True(Hand.Shows(UIDataMgr.UIGuide, "m_dialog"));
        Pointer.Tap(Hand.Part(UIDataMgr.UIMain, "m_2and4")!);
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UISelectLudoPublic));
        TestApp.Run(5);
        Assert.False(IsShown || Guides.HasGuide(GuideType.MICRO_GUIDE));
        Assert.False(Guides.StartLocalGuide(GuideType.MICRO_GUIDE, 1));
    }

    [Fact]
    public void The_back_key_leaves_the_guide()
    {
        Guides.StartGuide(GuideType.MICRO_GUIDE, 1);
        TestApp.Run(1);
        EventManager.Invoke(EventEnum.INPUT_ESC);
        TestApp.Run(0.5);
        Assert.True(!IsShown && Guides.IsLocalGuideFinish(GuideType.MICRO_GUIDE));
        Guides.NextGuide();
        Guides.StartGuide(GuideType.SHOP_GUIDE, 1);
        Assert.Null(Guides.guide);
    }

    [Fact]
    public void A_guide_ends_with_the_screen_on_which_it_was_and_comes_again()
    {
        Guides.StartLocalGuide(GuideType.MICRO_GUIDE, 1);
        SceneLoader.Inst.LoadPlaza();
        Assert.Null(Guides.CurrentStep);
        Assert.True(Guides.StartLocalGuide(GuideType.MICRO_GUIDE, 1));
    }

    [Fact]
    public void Touches_fall_through_the_holes_of_a_mask_of_which_it_has_five()
    {
        var mask = new Node("mask", Scene.Current.Root) { Size = new Vector2(1000) }.AddComponent<UIGuideMask>();
        for (var place = 0; place < 6; place++)
            mask.AddRect(new Node("thing", mask.Node) { Size = new Vector2(20), LocalPosition = new Vector2(place * 80, 0) });
        mask.SyncMask();
        Assert.Equal([false, false, false, false, false, true], Enumerable.Range(0, 6).Select(place => mask.Hits(new Vector2(place * 80, 0))));
        mask.ClearRect();
        mask.SyncMask();
        Assert.True(mask.Hits(Vector2.Zero));
    }
}
