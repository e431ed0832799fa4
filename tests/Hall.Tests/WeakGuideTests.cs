using Vorna.Engine;

namespace Vorna.Tests;

public class WeakGuideTests
{
    const GuideType FirstGame = GuideType.WEAK_GUIDE_1V1;

    static bool HasFinger => Scene.Current.Root.All().Any(static node => node.Name.StartsWith("finger"));

    [Fact]
    public void A_finger_shows_newcomers_the_first_game_until_they_have_found_it()
    {
        TestApp.Start();
        PlayerData.Inst.id = 4711;
        GuideManager.Inst.WeakGuideFinish(FirstGame);
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
        Assert.True(HasFinger);

        GuideManager.Inst.WeakGuideFinish(FirstGame);
        TestApp.Run(0.1);
        Assert.False(HasFinger);
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
        Assert.False(HasFinger);
    }
}
