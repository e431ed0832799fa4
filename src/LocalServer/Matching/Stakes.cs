using ChessGame;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The stakes that a table can have, and the balance from which on each one is recommended.</summary>
sealed class Stakes
{
    const int RecommendedShare = 100;

    /// <summary>From the smallest to the greatest.</summary>
    public static readonly int[] Ladder = [100, 200, 500, 1_000, 2_000, 5_000, 10_000, 20_000, 50_000, 100_000];

    public static bool Has(int stake) => Ladder.Contains(stake);

    [Get(VornaSwaggerProtocal.GameModeRecommendModels, BeforeLogin = true)]
    public static IEnumerable<GameModelRecommendListModel> List() => Enum.GetValues<RoomType>().Where(GameRules.Has).Select(room => new GameModelRecommendListModel
    {
        gameId = RunningGames.BoardGame,
        gameMode = (int)room,
        goldFloorsList = [.. Ladder.Select(stake => stake * RecommendedShare)],
        gameBet = [.. Ladder],
        enterLimitList = [],
    });
}
