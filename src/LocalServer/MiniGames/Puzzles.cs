using Common;
using MiniGame;
using ItemType = MiniGame.ItemType;

namespace Vorna.LocalServer.MiniGames;

/// <summary>
/// Blocks and fruits. The client plays them; here lie the saved games, the chances to go on, the helpers, and what counts as a result.
/// </summary>
sealed class Puzzles(RunningPuzzles running, PuzzleRanks ranks, MiniGamePlan plan, Purse purse, Claims claims, OnlinePlayers online, LateBookings late, ServerClock clock)
{
    const int LargestSave = 64 * 1024;
    const int Film = 1, Diamonds = 2, Share = 3;

    /// <summary>So long nobody knows whether the client has got a game: when the line breaks, and when it is so slow that he asks again.</summary>
    static readonly TimeSpan LostOnTheWay = TimeSpan.FromMinutes(1), StillOnTheWay = TimeSpan.FromSeconds(15);

    /// <summary>What each got last and has not saved again. Each saving is handed out once, or he could play the same board until it goes well; the next server does it anew.</summary>
    readonly Dictionary<(int Player, int Game), (RunningPuzzle Puzzle, CancellationTokenRegistration LineEnds)> handedOut = [];

    static bool IsGame(int game) => game is MiniGamePlan.Blocks or MiniGamePlan.Fruits;

    [HallMessage(MessageTypeV2.MiniGameConfig)]
    void TellPrices(Connection from, MiniGameConfigReq request)
    {
        var answer = new MiniGameConfigResp { operateResult = OperateResult.Success, Code = ErrorCode.NoneErroe, gameType = request.gameType };
        if (request.gameType == MiniGamePlan.Blocks)
            answer.colorBlockGameConfig = new() { shareMaxCount = plan.Shares, goldReviveCost = plan.Revive };
        else
            answer.fruitMergeGameConfig = new()
            {
                shareMaxCount = plan.Shares,
                goldReviveCost = plan.Revive,
                itemDiamondConfigs = [.. plan.Helpers.Select(helper => new ItemDiamondConfig { itemType = helper, diamondCosts = [.. plan.PricesOf(helper)] })],
            };
        from.Send(answer);
    }

    // A game

    [HallMessage(MessageTypeV2.MiniGameStart, IsPlay = true)]
    void Start(Connection from, StartMiniGameReq request)
    {
        var (player, game) = (from.PlayerId, request.gameType);
        if (!IsGame(game))
        {
            from.Send(new StartMiniGameResp { operateResult = OperateResult.Failed, Code = ErrorCode.ParamError, gameType = game });
            return;
        }
        if (handedOut.TryGetValue((player, game), out var before))
            TakeBack(before.Puzzle, StillOnTheWay);
        var (room, sign) = RunningPuzzles.NewSitting();
        var puzzle = !request.isForce && !handedOut.ContainsKey((player, game)) && running.Find(player, game) is { IsOver: false, Saved.Length: > 0 } begun
            ? begun with { Room = room, Sign = sign, Since = clock.Now, MayShare = SharesToday(player, game) < plan.Shares }
            : new(player, game, room, sign, TimeSpan.Zero, clock.Now, 0, 0, SharesToday(player, game) < plan.Shares, 0, null, null);
        running.KeepSoon(puzzle);
        Forget(player, game);
        if (puzzle.Saved != null && !from.Closed.IsCancellationRequested)
            handedOut[(player, game)] = (puzzle, from.Closed.Register(() => TakeBack(puzzle, LostOnTheWay)));
        if (puzzle.Saved == null && game == MiniGamePlan.Fruits)
            running.ForgetBought(player);
        from.Send(Answer(puzzle));
    }

    /// <summary>The client may never have got the game.</summary>
    void TakeBack(RunningPuzzle puzzle, TimeSpan onTheWay)
    {
        if (clock.Now - puzzle.Since < onTheWay && handedOut.GetValueOrDefault((puzzle.Player, puzzle.Game)).Puzzle == puzzle)
            Forget(puzzle.Player, puzzle.Game);
    }

    void Forget(int player, int game)
    {
        if (handedOut.Remove((player, game), out var last))
            last.LineEnds.Unregister();
    }

    StartMiniGameResp Answer(RunningPuzzle puzzle)
    {
        var answer = new StartMiniGameResp
        {
            operateResult = OperateResult.Success,
            Code = ErrorCode.NoneErroe,
            gameType = puzzle.Game,
            roomId = puzzle.Room,
            Sign = puzzle.Sign,
            Gold = purse.BalanceOf(puzzle.Player).Diamonds,
            gameContend = puzzle.Saved,
            reviveCount = puzzle.Revives,
            shareRoomCount = puzzle.Shares,
        };
        var (best, shares) = (ranks.RecordOf(puzzle.Player, puzzle.Game), SharesToday(puzzle.Player, puzzle.Game));
        if (puzzle.Game == MiniGamePlan.Blocks)
        {
            answer.colorBlockGameData = new() { maxScore = best, shareCount = shares };
            return answer;
        }
        answer.fruitMergeGameData = new() { maxScore = best, shareCount = shares };
        foreach (var helper in plan.Helpers)
        {
            answer.miniGameItems.Add(new() { itemType = helper, itemCount = FreeLeft(puzzle.Player, helper) });
            answer.fruitMergeGameData.itemDiamondDates.Add(new() { itemType = helper, useCount = running.BoughtBy(puzzle.Player, helper) });
        }
        return answer;
    }

    [HallMessage(MessageTypeV2.MiniGameSave, IsPlay = true)]
    void Save(Connection from, SaveMiniGameGameReq request)
    {
        var answer = new SaveMiniGameGameResp { gameType = request.gameType, Code = ErrorCode.NoneErroe };
        if (Sitting(from, request.gameType, request.roomId) is not { IsOver: false } puzzle)
            answer.Code = ErrorCode.OtherLogin;
        else if (request.gameContend is not { Length: > 0 and <= LargestSave } saved)
            answer.Code = ErrorCode.ParamError;
        else
        {
            running.KeepSoon(puzzle with { Saved = saved, Played = PlayedIn(puzzle), Since = clock.Now });
            Forget(from.PlayerId, request.gameType);
        }
        answer.operateResult = answer.Code == ErrorCode.NoneErroe ? OperateResult.Success : OperateResult.Failed;
        from.Send(answer);
    }

    [HallMessage(MessageTypeV2.MiniGameEnd, IsPlay = true)]
    void End(Connection from, EndMiniGameReq request)
    {
        var answer = new EndMiniGameResp { roomId = request.roomId, gameType = request.gameType, Score = request.Score, Code = ErrorCode.NoneErroe, operateResult = OperateResult.Success };
        if (Sitting(from, request.gameType, request.roomId) is not { } puzzle || !Counts(puzzle, request))
        {
            (answer.operateResult, answer.Code) = (OperateResult.Failed, ErrorCode.MiniGameScoreError);
        }
        else if (puzzle.Score is { } known)
        {
            answer.Score = known;
        }
        else
        {
            late.Book(() => ranks.Add(puzzle.Player, puzzle.Game, request.Score));
            running.KeepSoon(puzzle with { Score = request.Score, Saved = null });
        }
        from.Send(answer);
    }

    bool Counts(RunningPuzzle puzzle, EndMiniGameReq request) =>
        request.Sign == ScoreCheck.Sign(puzzle.Player, puzzle.Room, request.Score, puzzle.Sign)
        && (puzzle.IsOver || (puzzle.Game == MiniGamePlan.Blocks
            ? ScoreCheck.IsPossibleInBlocks(request.Score, request.colorNumber, PlayedIn(puzzle))
            : ScoreCheck.IsPossibleInFruits(request.Score, request.fruitTotals, puzzle.Grown, PlayedIn(puzzle))));

    /// <summary>Time stands still while a game is saved.</summary>
    TimeSpan PlayedIn(RunningPuzzle puzzle) => puzzle.Played + (clock.Now - puzzle.Since);

    /// <summary>The computer has slept, or its clock was set: nobody has played so much more, or less.</summary>
    [Hears]
    void GoOn(CalendarLeapt leapt) => running.Postpone(leapt.By);

    /// <summary>Null when another window goes on with the game, or none was begun.</summary>
    RunningPuzzle? Sitting(Connection from, int game, long room) => running.Find(from.PlayerId, game) is { } puzzle && puzzle.Room == room ? puzzle : null;

    // Going on

    static string SharesOf(int game, GameDay day) => $"puzzle {game} shared {day}";

    int SharesToday(int player, int game) => claims.CountOf(player, SharesOf(game, clock.Today));

    [HallMessage(MessageTypeV2.MiniGameRevive)]
    void GoOn(Connection from, ReviveMiniGameReq request)
    {
        var puzzle = Sitting(from, request.gameType, request.roomId);
        var fault = puzzle is not { IsOver: false } || puzzle.Revives >= puzzle.MostRevives ? ErrorCode.MaxLimit : request.reviveType switch
        {
            Share when !puzzle.MayShare || puzzle.Shares > 0 => ErrorCode.MaxLimit,
            Share => ErrorCode.NoneErroe,
            Diamonds when !puzzle.MayPay => ErrorCode.MaxLimit,
            Diamonds when purse.Take(puzzle.Player, Reason.Puzzle, Amount.Diamonds(plan.Revive)) != Payment.Done => ErrorCode.NoDiamond,
            Diamonds => ErrorCode.NoneErroe,
            _ => ErrorCode.ParamError,
        };
        if (fault == ErrorCode.NoneErroe)
            from.Send(Revive(puzzle!, request.reviveType));
        else if (puzzle != null)
            from.Send(Answer(puzzle, request.reviveType, fault));
        else
            from.Send(new ReviveMiniGameResp { operateResult = OperateResult.Failed, Code = fault, roomId = request.roomId, gameType = request.gameType, reviveType = request.reviveType });
    }

    /// <summary>A film was watched to its end for it.</summary>
    [Hears]
    void GoOn(FilmWatched film)
    {
        if (film.Type != AdType.MiniGame || !int.TryParse(ValueOf("GameType"), out var game) || !long.TryParse(ValueOf("RoomId"), out var room)
            || running.Find(film.Player, game) is not { MayPay: true } puzzle || puzzle.Room != room)
            return;
        online.Send(film.Player, Revive(puzzle, Film));

        string? ValueOf(string key) => film.Extends.FirstOrDefault(extend => extend.Key == key)?.Value;
    }

    ReviveMiniGameResp Revive(RunningPuzzle puzzle, int way)
    {
        if (way == Share)
            claims.Add(puzzle.Player, SharesOf(puzzle.Game, clock.Today));
        puzzle = puzzle with { Revives = puzzle.Revives + 1, Shares = puzzle.Shares + (way == Share ? 1 : 0) };
        running.Keep(puzzle);
        return Answer(puzzle, way, ErrorCode.NoneErroe);
    }

    /// <summary>Whoever is refused because he has had it already, and has missed the answer, sees that too.</summary>
    ReviveMiniGameResp Answer(RunningPuzzle puzzle, int way, ErrorCode fault) => new()
    {
        operateResult = fault == ErrorCode.NoneErroe ? OperateResult.Success : OperateResult.Failed,
        Code = fault,
        roomId = puzzle.Room,
        gameType = puzzle.Game,
        shareCount = SharesToday(puzzle.Player, puzzle.Game),
        Gold = purse.BalanceOf(puzzle.Player).Diamonds,
        reviveCount = puzzle.Revives,
        shareRoomCount = puzzle.Shares,
        reviveType = way,
    };

    // The helpers of the fruits

    static string FreeOf(ItemType helper, GameDay day) => $"fruit helper {(int)helper} {day}";

    int FreeLeft(int player, ItemType helper) => Math.Max(0, plan.FreeHelpers - claims.CountOf(player, FreeOf(helper, clock.Today)));

    [HallMessage(MessageTypeV2.MiniGameItemUse)]
    void Help(Connection from, ItemUseMiniGameReq request)
    {
        var (player, helper) = (from.PlayerId, request.itemType);
        var puzzle = Sitting(from, MiniGamePlan.Fruits, request.roomId);
        var bought = running.BoughtBy(player, helper);
        var prices = plan.PricesOf(helper);
        var fault = puzzle is not { IsOver: false } || request.itemCount != 1 || prices.Count == 0 ? ErrorCode.ParamError
            : !request.isDiamond ? FreeLeft(player, helper) > 0 ? ErrorCode.NoneErroe : ErrorCode.MaxLimit
            : bought >= prices.Count ? ErrorCode.MaxLimit
            : purse.Take(player, Reason.Puzzle, Amount.Diamonds(prices[bought])) == Payment.Done ? ErrorCode.NoneErroe : ErrorCode.NoDiamond;
        if (fault == ErrorCode.NoneErroe)
        {
            if (request.isDiamond)
                running.CountBought(player, helper);
            else
                claims.Add(player, FreeOf(helper, clock.Today));
            if (helper == ItemType.FruitLevelUp)
                running.Keep(puzzle! with { Grown = puzzle.Grown + 1 });
        }
        from.Send(new ItemUseMiniGameResp
        {
            operateResult = fault == ErrorCode.NoneErroe ? OperateResult.Success : OperateResult.Failed,
            Code = fault,
            itemType = helper,
            leftItemCount = FreeLeft(player, helper),
            useDiamondCount = running.BoughtBy(player, helper),
            Gold = purse.BalanceOf(player).Diamonds,
        });
    }
}
