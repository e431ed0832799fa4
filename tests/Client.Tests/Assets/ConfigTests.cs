using Vorna.Engine;

namespace Vorna.Tests;

public class ConfigTests
{
    public ConfigTests() => TestApp.Start();

    [Fact]
    public void Steps_of_a_tutorial_are_read_once()
    {
        using var assets = new TemporaryFolder();
        assets.Write("Resources/Configs/TutorialConfigs.json", """{ "Values": [ { "ID": 16, "Steps": [3], "PreTutoiral": 1 } ] }""");
        assets.Write("Resources/Configs/TutorialStepConfigs16.json", """{ "Values": [ { "Id": 3, "NextCondition": "Click", "HighLightObject": ["UIRoot/Spin"] } ] }""");
        Templates.Root = assets.Path;

        Assert.Equal(TutorialEnum.League, TutorialConfigManager.Inst.GetItem("16")!.PreTutoiral);
        Assert.Equal("Click", TutorialStepConfigManager.Inst.GetItem(16, "3")!.NextCondition);
        File.Delete(assets.File("Resources/Configs/TutorialStepConfigs16.json"));
        Assert.Null(TutorialStepConfigManager.Inst.GetItem(16, "4"));
        Assert.NotNull(TutorialStepConfigManager.Inst.GetItem(16, "3"));
        Assert.Null(TutorialStepConfigManager.Inst.GetItem(17, "3"));
    }
}
