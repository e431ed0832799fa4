using GameHall;
using Vorna.Engine;

namespace Vorna.Tests.Ranks;

public class MedalRulesTests
{
    const int Medal = 4;

    public MedalRulesTests()
    {
        App.Restart();
        var config = new MedalConfig
        {
            medalConfigId = Medal,
            canBeWearLevel = 2,
            unlockImageUrl = "locked",
            medalJson = """[{"LanguageId":1,"Name":"Champion"}]""",
        };
        config.MedalLevelConfigs.AddRange(Enumerable.Range(1, 3).Select(level => new MedalLevelConfig { imageUrl = $"big{level}", smallImageUrl = $"small{level}" }));
        MedalLogic.Inst.LogicData.MedalConfigDic[Medal] = config;
    }

    [Theory]
    [InlineData(2, 100, true, "big2", "small2")]
    [InlineData(9, 100, true, "big3", "small3")]
    [InlineData(2, -100, false, "locked", "small2")]
    [InlineData(1, 100, false, "big1", "small1")]
    [InlineData(0, 100, false, "locked", "")]
    public void ShowsItsLevelWhileItLasts(int level, int secondsLeft, bool wearable, string image, string small)
    {
        var medal = new MedalCurrentValue
        {
            medalConfigId = Medal,
            medalLevel = level,
            expireTime = (TimeHelper.ServerSeconds + secondsLeft) * 1000,
        };
        Assert.Equal((wearable, image, small), (medal.canBeWeared, medal.imageUrl, medal.samllUrl));
    }

    [Fact]
    public void UnknownMedalIsEmpty()
    {
        Assert.Equal("", new MedalCurrentValue { medalConfigId = 5 }.imageUrl);
        Assert.Null(new WearedMedalInfo { medalConfigId = 5, medalLevel = 1 }.imageUrl);
        Assert.Null(new WearedMedalInfo { medalConfigId = Medal }.imageUrl);
    }

    [Fact]
    public void SpeaksTheLanguageOfTheApp() =>
        Assert.Equal("Champion", new MedalCurrentValue { medalConfigId = Medal }.MedalText?.Name);
}
