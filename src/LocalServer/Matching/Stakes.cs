using ChessGame;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The stakes that a table can have, and the balance from which on each one is recommended, also at bingo.</summary>
sealed class Stakes(BingoPlan bingo)
{
    const int RecommendedShare = 100;

    /// <summary>From the smallest to the greatest.</summary>
    public static readonly int[] Ladder = [100, 200, 500, 1_000, 2_000, 5_000, 10_000, 20_000, 50_000, 100_000];

    public static bool Has(int stake) => Ladder.Contains(stake);

    [Get(VornaSwaggerProtocal.GameModeRecommendModels, BeforeLogin = true)]
    public IEnumerable<GameModelRecommendListModel> List() => Enum.GetValues<RoomType>().Where(GameRules.Has).Select(static room => Recommend(RunningGames.BoardGame, (int)room, Ladder))
        .Append(Recommend(RunningGames.Bingo, (int)GameHall.GameType.Bingo, [.. bingo.Rules.Stakes.Select(static stake => stake.Pay)]));

    static GameModelRecommendListModel Recommend(int game, int mode, int[] stakes) => new()
    {
        gameId = game,
        gameMode = mode,
        goldFloorsList = [.. stakes.Select(static stake => stake * RecommendedShare)],
        gameBet = [.. stakes],
        enterLimitList = [],
    };
}
