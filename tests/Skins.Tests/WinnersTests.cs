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

    [Fact]
    public void A_long_name_ends_before_a_large_amount()
    {
        TestApp.Start();
        var row = Templates.Create("Blueprints/UI/Plaza/Prize/RankRow", Scene.Current.Root)!;
        row.GetComponent<PrizeQuizRankItem>()!.Init(new() { accountId = 900_000_001, name = new string('W', 20), prizeNum = 888_888_888, rank = 1 });
        TestApp.Run(0.1);
        var name = row.FindBelow("m_name")!;
        var coin = row.FindBelow("m_coinText")!.Parent!.Children[0];
        var room = Math.Abs(Centre(coin) - Centre(name)) + name.Size.X / 2 - coin.Size.X / 2;
        var label = name.GetComponent<EmojiText.EmojiText>()!;
        Assert.InRange(label.GetTextWidth(label.Content), 1, room);

        static float Centre(Node node) => node.LocalToWorld(node.Rect.Centre).X;
    }
}
