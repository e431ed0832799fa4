using GameHall;
using GameHallV2;

namespace Vorna.LocalServer;

/// <summary>What the hall asks about a player in passing.</summary>
sealed class PlayerQuestions(Accounts accounts, PlayerCards cards, ComputerPlayers computers, Ludo.Mutes mutes, Bingo.BingoRecords bingo)
{
    /// <summary>Somebody's profile. Whom the server does not know it can't describe.</summary>
    [HallCommand(Command.PlayerInfo)]
    public void TellPlayer(Connection from, PlayerInfoRequest request)
    {
        if (cards.Of(request.Idx) is { } card)
            from.Send(new PlayerInfoResponse { Player = card });
    }

    /// <summary>Nobody has debts here.</summary>
    [HallCommand(Command.AccountStatus)]
    public void TellStatus(Connection from, AccountStatusRequest request) =>
        from.Send(new AccountStatusResponse { accountStatusType = AccountStatusType.NormalStatus });

    [HallCommand(Command.WinrateList)]
    public void TellGames(Connection from, WinRateListRequest request)
    {
        from.Send(new WinRateListResponse
        {
            Idx = request.Idx,
            winRates = accounts.Find(request.Idx) is { } player ? [new GameWinRate { gameId = RunningGames.BoardGame, winNum = player.Wins, totalNum = player.Games }, bingo.Of(player.Id)]
                : computers.Find(request.Idx) is { } computer ? Profiles.Of(computer).winRates
                : [],
        });
    }

    [HallMessage(MessageTypeV2.PlayerBanHall)]
    public void TellBan(Connection from, PlayerBanHallRequest request)
    {
        var end = mutes.EndFor(from.PlayerId);
        from.Send(new PlayerBanHallResponse { Idx = from.PlayerId, banExpireTime = end, toastMultiLanguages = end > 0 ? [.. Ludo.Mutes.InAllLanguages] : [] });
    }

    /// <summary>And no device is shut out.</summary>
    [HallMessage(MessageTypeV2.IsDeviceInBlackList)]
    public void TellDevice(Connection from, IsDeviceInBlackListRequest request) => from.Send(new IsDeviceInBlackListResponse { Device = request.Device });
}
