using GameHall;
using GameHallV2;

namespace Vorna.LocalServer;

/// <summary>What the hall asks about a player in passing.</summary>
internal sealed class PlayerQuestions(Accounts accounts)
{
    [HallCommand(Command.WinrateList)]
    public void TellGames(Connection from, WinRateListRequest request)
    {
        var answer = new WinRateListResponse { Idx = request.Idx };
        if (accounts.Find(request.Idx) is { } player)
            answer.winRates.Add(new GameWinRate { gameId = RunningGames.BoardGame, winNum = player.Wins, totalNum = player.Games });
        from.Send(answer);
    }

    /// <summary>Nobody is muted on this server.</summary>
    [HallMessage(MessageTypeV2.PlayerBanHall)]
    public void TellBan(Connection from, PlayerBanHallRequest request) => from.Send(new PlayerBanHallResponse { Idx = from.PlayerId });
}
