using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What is wired wrongly says who did it.</summary>
public sealed class WiringTests
{
    [Fact]
    public void A_question_without_an_answer_names_the_lines_that_ask_it()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        var isRefused = false;
        VornaSwaggerClient.CreatePromise<object, object>(new { }, HttpHead.AccountUrl, "/VornaGame/Nobody/Answers", RequestType.Post).Catch(_ => isRefused = true);
        TestApp.Until(() => isRefused);
        Assert.Matches(@"Nobody/Answers has no answer.*\[tests/Hall.Tests/WiringTests.cs:\d+", Assert.Single(WiringCheckAttribute.Take()));
    }

    [Fact]
    public void A_window_without_a_node_names_it()
    {
        TestApp.Start();
        using var folder = new TemporaryFolder();
        folder.Write("Blueprints/styles.blueprint", File.ReadAllText(Path.Combine(Templates.Root, "Blueprints/styles.blueprint")));
        folder.Write("Blueprints/UI/Plaza/UIMain.blueprint", """<Window class="UIMain" at="stretch"/>""");
        Templates.Root = folder.Path;
        Assert.ThrowsAny<Exception>(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, null));
        Assert.Contains("UIMain.blueprint(1,", WiringCheckAttribute.Take().First());
    }

    [Fact]
    public void A_button_that_pays_and_does_not_say_for_what_is_named()
    {
        TestApp.Start();
        var buy = new Node("buy", UIManager.UIRoot).AddComponent<Button>();
        buy.Repeats = true;
        buy.onClick.Add(static () => PlayerData.Inst.CostMoney(MoneyType.GOLD, 1, LackCurrencyTip.None));
        buy.OnPointerClick(new PointerEvent());
        Assert.Contains("buy (Button) pays", Assert.Single(WiringCheckAttribute.Take()));
        buy.About = 500;
        buy.OnPointerClick(new PointerEvent());
        Assert.Empty(WiringCheckAttribute.Take());
    }
}
