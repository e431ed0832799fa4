using GameHall;

namespace Vorna.LocalServer;

/// <summary>A player's client has been let into the hall, for the first time or again, and can be told what it needs.</summary>
public sealed record LoggedIn(int Player);

/// <summary>Lets players into the hall and keeps their connection alive.</summary>
sealed class HallLogin(
    Accounts accounts, Tokens tokens, Profiles profiles, StoppedAccounts stopped, OnlinePlayers online, RunningGames games, BalanceNews balance, HallModules modules,
    SeenHints hints, Tutorials tutorials, Happenings happenings, LoginProof proof, GatewayPlayers gateway, Vips vips, PresentGuard guard, ServerClock clock, DeploymentSettings settings)
{
    /// <summary>The logins of lines that broke.</summary>
    readonly HashSet<string> broken = [];

    [HallCommand(Command.Login, BeforeLogin = true, IsPlay = true)]
    public void LogIn(Connection from, LoginRequest request)
    {
        if (!proof.IsSigned(request.Idx, request.Token, request.Time, request.Sign)
            || tokens.PlayerOf(request.Token) != request.Idx || accounts.Find(request.Idx) is not { } player || ComesTooLate(request))
        {
            from.Send(new LoginResponse { Result = OperateResult.Failed, Code = ErrorCode.LoginFaildPw });
            from.Close("the login is wrong");
            return;
        }
        if (stopped.Since(player.Id) != null)
        {
            from.Send(new LoginResponse { Result = OperateResult.Failed, Code = ErrorCode.LoginFaildForbidden });
            from.Close("the account waits for its deletion");
            return;
        }
        if (from.PlayerId != 0 && from.PlayerId != player.Id)
        {
            from.Close("it changed its player");
            return;
        }
        from.SignIn(player.Id);
        (from.Device, from.Token) = (request.Did, request.Token);
        from.Closed.Register(() =>
        {
            if (from.HasSaidGoodbye)
                broken.Remove(from.Token);
            else
                broken.Add(from.Token);
        });
        var replaced = online.Find(player.Id);
        if (online.Enter(from) is { } came)
            Tell(came);
        if (replaced != null && replaced != from)
        {
            replaced.Send(new OutGameResponse { Reason = OutReason.LoginOther, Idx = player.Id });
            replaced.Close("the same player logged in elsewhere");
            if (replaced.Device != from.Device)
                gateway.End(replaced);
        }
        from.Send(new LoginResponse
        {
            Info = profiles.SelfOf(player),
            matchInfo = games.FindBoardGame(player.Id),
            bingoMatchInfo = games.FindBingo(player.Id),
            subscribeExpireTime = (int)(vips.SubscriptionOf(player.Id)?.Until?.ToUnixTimeSeconds() ?? 0),
        });
        from.Send(modules.Open());
        from.Send(hints.Of(player.Id));
        from.Send(tutorials.Of(player.Id));
        from.Send(modules.Functions());
        from.Send(modules.NextGame());
        from.Send(HallModules.MeasuredDelays());
        from.Send(new GameGatewayHostResponse { Host = settings.GatewaySocket, hostBak = "" });
        Tell(new LoggedIn(player.Id));
    }

    /// <summary>A computer that wakes, or finds its network again, comes back by itself. It sends nobody out who plays on another one by now.</summary>
    bool ComesTooLate(LoginRequest request) =>
        broken.Remove(request.Token) && online.Find(request.Idx) is { } other && other.Device != request.Did;

    /// <summary>What others write down when he comes is kept together. On a full disk each does what he can by himself: he comes in all the same, and is told what he needs.</summary>
    void Tell(object happening)
    {
        try
        {
            // Many plan something for later when he comes, and would do so twice if the guard asked again.
            guard.Run(nameof(LogIn), givesAgain: happening is CameOnline, () => happenings.Tell(happening));
        }
        catch (DiskFullException)
        {
            happenings.Tell(happening);
        }
    }

    [HallCommand(Command.Heart, BeforeLogin = true)]
    public void Beat(Connection from, HeartRequestAndResponse beat) => from.Send(beat);

    [GatewayMessage(MessageTypeV2.GatewayHeart)]
    public void Beat(Connection from, Gateway.GatewayHeartRequest beat) => from.Send(new Gateway.GatewayHeartResponse());

    [HallMessage(MessageTypeV2.SyncTime, BeforeLogin = true)]
    public void TellTime(Connection from, SyncTimeRequest request) =>
        from.Send(new SyncTimeResponse { Time = clock.Milliseconds });

    [HallCommand(Command.FlushCurrency)]
    public void TellBalance(Connection from, FlushCurrencyRequest request) => balance.Tell(from);
}
