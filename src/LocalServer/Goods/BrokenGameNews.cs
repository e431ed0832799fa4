namespace Vorna.LocalServer;

/// <summary>Whoever was in a game that ended with the server reads what has become of his stake when he is in the hall again.</summary>
[Service]
sealed class BrokenGameNews(Pots pots, LaidCoins laid, ReturnNews news)
{
    readonly List<(int Player, string Text, long Stake)> untold = [.. pots.Broken.Concat(laid.Broken).Select(static game => (game.Player, KeyOf(game), game.Stake))];

    /// <param name="text">One of assets/Mail/broken-games.json.</param>
    public void Add(int player, string text) => untold.Add((player, text, 0));

    /// <summary>Among friends there are no stakes.</summary>
    static string KeyOf(BrokenGame game) => (game.IsHis, game.Stake) switch
    {
        (true, 0) => "left for nothing",
        (true, _) => "left",
        (_, 0) => "broken",
        _ => "stake back",
    };

    [Hears]
    void Tell(CameOnline arrival)
    {
        foreach (var game in untold.FindAll(game => game.Player == arrival.Player))
            news.Tell(game.Player, game.Text, game.Stake, () => untold.Remove(game));
    }
}
