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
}
