/*
 * Tests the loaders of configuration tables and pictures. Tests of tables write their own JSON
 * into a temporary folder and point Templates.Root there before they first touch a loader, because
 * a table is read once and then kept. The others use what TestApp.Start has set up.
 */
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
        // With the file gone, step 3 can come only from memory, and asking for the unknown step 4
        // must not lead to another reading.
        File.Delete(assets.File("Resources/Configs/TutorialStepConfigs16.json"));
        Assert.Null(TutorialStepConfigManager.Inst.GetItem(16, "4"));
        Assert.NotNull(TutorialStepConfigManager.Inst.GetItem(16, "3"));
        // Tutorial 17 has no step file at all, which gives null and no exception.
        Assert.Null(TutorialStepConfigManager.Inst.GetItem(17, "3"));
    }

    /// <summary>
    /// The cases are a file that is not there, JSON that breaks off, and valid JSON that is a list
    /// where an object is expected.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("{ \"maxLevel\": ")]
    [InlineData("[]")]
    public void A_table_that_is_missing_or_damaged_is_told_once_and_has_the_smallest_values(string? text)
    {
        using var assets = new TemporaryFolder();
        if (text != null)
            assets.Write("Resources/Txts/RoyalConfig.json", text);
        Templates.Root = assets.Path;
        var log = TestApp.ListenToLog();
        // Reading the value twice with one line in the log shows that the failure is remembered
        // too and the file is not tried again.
        Assert.Equal((1, 1), (RoyalConfigLoader.Inst.MaxLevel, RoyalConfigLoader.Inst.MaxLevel));
        Assert.Single(log);
    }

    [Fact]
    public void A_name_that_nothing_reads_is_told_with_its_file()
    {
        using var assets = new TemporaryFolder();
        assets.Write("Resources/Txts/RoyalConfig.json", """{ "maxLevel": 9, "privilegs": [] }""");
        Templates.Root = assets.Path;
        Assert.Equal(9, RoyalConfigLoader.Inst.MaxLevel);
        // The misspelt name is reported together with its table, while maxLevel from the same file
        // still counts.
        Assert.Matches("Txts/RoyalConfig.*privilegs", Assert.Single(WiringCheckAttribute.Take()));
    }

    [Fact]
    public void Privileges_that_were_not_seen_yet_come_first()
    {
        var old = new RoyalPrivilegeConfig { type = 1, unlockLevel = 1 };
        var later = new RoyalPrivilegeConfig { type = 2, unlockLevel = 1 };
        var fresh = new RoyalPrivilegeConfig { type = 3, unlockLevel = 5, isNew = true };
        // The new privilege leads despite its level 5. The other two share level 1, so the lower
        // type goes first.
        Assert.Equal([fresh, old, later], new[] { later, old, fresh }.Order());
        // The key ends in the privilege's type. Once it is marked as seen, isNew no longer counts
        // and level 5 puts it last.
        PlayerPrefsUtil.SetBoolWithID("royal_new_privilege_saw_3", true, "_");
        Assert.Equal([old, later, fresh], new[] { fresh, later, old }.Order());
    }

    [Fact]
    public void Features_find_their_pictures_by_name()
    {
        var watch = new Node("Watch", Scene.Current.Root);
        Assert.All(
            [
                AssetLoader.LoadAtlasSprite(AtlasName.Plaza, "icn_common_gold", watch),
                AssetLoader.LoadAtlasSprite(AtlasName.Country, "icon_country_sa", watch),
                AssetLoader.LoadBigRoyalIcon(0, watch),
                AssetLoader.LoadBigRoyalIcon(99, watch),
                OfflineIconLoader.LoadIcon(OfflineIconType.Currency, 1),
            ],
            Assert.NotNull);
        Assert.NotNull(AssetLoader.GetDefaultMedal(DefaultMedalType.Big));
        // A picture that doesn't exist gives null, and so does an unknown name in an atlas below.
        Assert.Null(OfflineIconLoader.LoadIcon(OfflineIconType.Gift, 1));
        Assert.Null(AssetLoader.LoadAtlasSprite(AtlasName.Plaza, "nothing", watch));
    }
}
