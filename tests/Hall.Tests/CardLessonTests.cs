using Pointer = Vorna.Engine.Pointer;

namespace Vorna.Tests;

public class CardLessonTests
{
    [Fact]
    public void The_chip_that_is_tapped_in_the_lesson_is_the_chosen_one()
    {
        using var client = new TestClient(isNew: true);
        TestClient.LogInAfterFirstGame();
        TestApp.Until(static () => !TutorialController.Inst.InTheTutorial);
        GamblingLogic.Inst.StartGame();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UITutorial, "txtContent") == LocalizationManager.GetTutorialsString("1701"));
        TestApp.Run(0.5);
        var light = UIManager.Inst.GetUI(UIDataMgr.UIGambling)!.Node.GetComponentsInChildren<GamblingBettingWidget>().Select(static chip => chip.Node.Find("light")!).First(static light => !light.ActiveSelf);
        Pointer.Tap(light.Parent!);
        Assert.True(light.ActiveSelf);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UITutorial, "txtContent") == LocalizationManager.GetTutorialsString("1702"));
    }
}
