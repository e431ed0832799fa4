namespace Vorna;

static class FirstGame
{
    /// <summary>A newcomer's way from the first start through a game and back to the hall, where he has won or lost his stake.</summary>
    [Way]
    public static async Task Play(Walker me)
    {
        await me.Go("stake");
        var (coins, isWon) = (PlayerData.Inst.gold, false);
        EventManager.AddEvent<GameResults>("pelmar_game_result", me, results => isWon = results.isWin);
        await me.Go("home");
        await me.Until(isWon ? "the prize" : "the loss", () => isWon ? PlayerData.Inst.gold > coins : PlayerData.Inst.gold < coins);
        if (!me.Seen.SequenceEqual(Newcomer.Way))
            throw new InvalidOperationException($"seen were {string.Join(", ", me.Seen)} instead of {string.Join(", ", Newcomer.Way)}");
    }
}
