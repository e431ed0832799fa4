namespace Vorna.LocalServer.Ludo;

/// <summary>Whoever was away when his game at the board ended reads how when he is in the hall again.</summary>
sealed class MissedGames(ReturnNews news)
{
    [Hears]
    void Keep(GameEnded game)
    {
        if (!game.HasLeft)
            news.Keep(game.Player, game.IsThere, game.Prize > 0 ? "game won" : game.HasWon ? "game won for nothing" : "game lost", game.Prize);
    }
}
