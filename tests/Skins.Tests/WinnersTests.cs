using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>Winners of the prize quiz run through a window.</summary>
public sealed class WinnersTests
{
    [Theory]
    [InlineData(123, "123")]
    [InlineData(1234, "1234")]
    [InlineData(1234567, "12***67")]
    public void Only_the_ends_of_a_number_are_told(long id, string told) => Assert.Equal(told, HorseRaceLamp.Masked(id));

    [Fact]
    public void News_of_winners_run_through_once()
    {
        TestApp.Start();
        var lamp = Templates.Create("Blueprints/Widgets/HorseRaceLamp", Scene.Current.Root)!;
        TestApp.Run(0.1);
        EventManager.Inst.BroadcastInfoCallBackByGame.Invoke([new PrizeQuizBroadcastModel { prettyId = 1234567, name = "Omar", rewardType = 2, rewardCount = 50 }]);
        var race = lamp.FindBelow("nodeRace")!;
        Assert.True(race.ActiveSelf);
        Assert.Contains("Omar (12***67)", lamp.FindBelow("txtMsg")!.GetComponent<Text>()!.Content);
        TestApp.Until(() => !race.ActiveSelf);
    }
}
