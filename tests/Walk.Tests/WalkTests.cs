using Vorna.Engine;

namespace Vorna.Tests;

public sealed class WalkTests
{
    [Fact]
    public void A_newcomer_finds_the_way_from_the_first_start_through_a_game_and_back()
    {
        using var client = new TestClient();
        client.Open("newcomer", withStart: true);
        var newcomer = new Node("Newcomer", Scene.Current.Root).AddComponent<Newcomer>();
        var (before, isWon) = (0L, false);
        newcomer.onSeen.Add(screen =>
        {
            if (screen == "stake")
                before = PlayerData.Inst.gold;
        });
        EventManager.AddEvent<GameResults>("pelmar_game_result", this, results => isWon = results.isWin);

        TestApp.Until(() => newcomer.IsHomeAgain, TestApp.GameSpeed);

        Assert.Equal(Newcomer.Way, newcomer.Seen);
        Assert.Equal(20_000, before);
        TestApp.Until(() => PlayerData.Inst.gold != before);
        Assert.Equal(isWon, PlayerData.Inst.gold > before);
        client.AssertNothingFailed();
    }
}
