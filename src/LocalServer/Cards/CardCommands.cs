using Common;
using GameHallV2;
using MiniBetGame;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer.Cards;

/// <summary>Answers whoever plays at the card table. Who he is says his line, whatever stands in a message.</summary>
sealed class CardCommands(
    CardRoom room, CardBookings bookings, CardPlan plan, Accounts accounts, Profiles profiles, PlayerCards cards, DayWinners winners, GameFunds funds, GoodsCatalogue goods, TableFaces faces, Mutes mutes, Purse purse,
    Claims claims, LateBookings late, Happenings happenings, GatewayPlayers gateway, ServerClock clock)
{
    const int LongestLine = 200;
    const long Table = 1;

    /// <summary>So many of a player's first chips are on the house.</summary>
    const int FreeChips = 3;

    const string ChipsOfHouse = "free card chips";

    [GatewayMessage(MessageTypeV2.MinibetLoginGame, IsPlay = true)]
    public void Enter(Connection from, MiniBetGame.LoginRequest request)
    {
        if (!room.IsOpen)
        {
            from.Send(new MiniBetGame.LoginResponse { Result = OperateResult.Failed, Code = ErrorCode.MinibetNotOpen });
            return;
        }
        gateway.Enter(from, GatewayGame.Cards);
        var player = profiles.AtTable(accounts.Find(from.PlayerId)!);
        var own = CardRoom.InfoOf(player);
        (own.Money, own.Gold) = purse.BalanceOf(player.Id);
        from.Send(new MiniBetGame.LoginResponse { playerInfo = own, freeMoney = FreeChipsOf(player.Id) });
        var table = room.Enter(new CardGuest(CardRoom.InfoOf(player)));
        from.Send(new MiniBetGame.QuickEnterRoomResponse { Roomid = Table, Data = table.Show(table.Find(player.Id)!), Config = Config() });
        if (table.Dealer?.Id == player.Id)
            table.TellDealer();
    }

    GameConfig Config()
    {
        var odds = plan.Odds;
        return new GameConfig
        {
            dealerMinMoney = odds.Dealer,
            dealerMinMoneyFor = odds.Dealer,
            personMaxMoney = odds.Most,
            isRankOpen = true,
            betConfigs = [.. odds.Chips.Select(static set => new BetConfig { minBet = set.From, betMoneys = [.. set.Values] })],
            Translates = [.. plan.Names],
        };
    }

    // Chips

    [GatewayMessage(MessageTypeV2.MinibetPlayerPersonBet, IsPlay = true)]
    public void Bet(Connection from, PlaceBetRequest request)
    {
        if (room.GuestOf(from, out var table) is not { } guest)
            return;
        var free = request.isFreeMoney ? FreeChipsOf(guest.Id) : null;
        if (free is { Count: 0 })
        {
            // He has tapped faster than he was answered, and knows by then that it was one too many: no code says why.
            from.Send(new PlaceBetResponse { Result = OperateResult.Failed, freeMoney = free, cucrrentMoney = purse.BalanceOf(guest.Id).Coins });
            return;
        }
        var isFirst = claims.CountOf(guest.Id, "card chips") == 0;
        var laid = new List<DetailBetMoney>();
        var code = table.Bet(guest, [new(request.Area, request.Money)], clock.Milliseconds, laid);
        var answer = new PlaceBetResponse { Result = ResultOf(code), Code = code, freeMoney = free };
        if (code == ErrorCode.NoneErroe)
        {
            (answer.detailBetMoney, answer.isFirstBet) = (laid[0], isFirst);
            answer.areaMoneys.Add(table.TotalsOf(request.Area, guest));
            if (isFirst)
                late.Book(() => claims.Add(guest.Id, "card chips"));
        }
        if (code == ErrorCode.NoneErroe && request.isFreeMoney)
            answer.freeMoney = LayForHim(guest, request.Money);
        answer.cucrrentMoney = purse.BalanceOf(guest.Id).Coins;
        from.Send(answer);
        room.Plan();
    }

    /// <summary>The smallest there is.</summary>
    FreeMoney FreeChipsOf(int player) => new() { Money = plan.Odds.Chips.Min(static set => set.Values.Min()), Count = Math.Max(0, FreeChips - claims.CountOf(player, ChipsOfHouse)) };

    FreeMoney LayForHim(CardGuest guest, long chip)
    {
        if (FreeChipsOf(guest.Id) is { Count: > 0 } free && free.Money == chip)
            late.Book(() =>
            {
                bookings.LayForHim(guest, chip);
                claims.Add(guest.Id, ChipsOfHouse);
            });
        return FreeChipsOf(guest.Id);
    }

    [GatewayMessage(MessageTypeV2.MinibetPlayerPersonBetAuto, IsPlay = true)]
    public void Bet(Connection from, BatchPlaceBetRequest request)
    {
        if (room.GuestOf(from, out var table) is not { } guest)
            return;
        var answer = new BatchPlaceBetResponse();
        var bets = request.batchBetInfoes.SelectMany(static field => (field.Moneys ?? []).Select(chip => new CardBet(field.Area, chip))).ToArray();
        answer.Code = table.Bet(guest, bets, clock.Milliseconds, answer.detailBetMoneys);
        answer.Result = ResultOf(answer.Code);
        if (answer.Code == ErrorCode.NoneErroe)
        {
            answer.areaMoneys.AddRange(bets.Select(static bet => bet.Field).Distinct().Select(field => table.TotalsOf(field, guest)));
            if (request.isFreeMoney)
                foreach (var bet in bets.OrderBy(static bet => bet.Chip).Take(FreeChips))
                    answer.freeMoney = LayForHim(guest, bet.Chip);
        }
        answer.cucrrentMoney = purse.BalanceOf(guest.Id).Coins;
        from.Send(answer);
        room.Plan();
    }

    static OperateResult ResultOf(ErrorCode code) => code == ErrorCode.NoneErroe ? OperateResult.Success : OperateResult.Failed;

    // Dealers

    [GatewayMessage(MessageTypeV2.MinibetBankUp)]
    public void BeDealer(Connection from, BankUpRequest request)
    {
        if (room.GuestOf(from, out var table) is { } guest)
            from.Send(table.Offer(guest, request.Money));
    }

    [GatewayMessage(MessageTypeV2.MinibetBankDown, IsPlay = true)]
    public void StepDown(Connection from, BankDownRequest request)
    {
        if (room.GuestOf(from, out var table) is { } guest)
            from.Send(table.StepDown(guest));
    }

    [GatewayMessage(MessageTypeV2.MinibetGameDealerHeart)]
    public void Beat(Connection from, MiniBetDealerHeartRequest request)
    {
        if (room.GuestOf(from, out _) is { } guest)
            guest.HeardAt = clock.Milliseconds;
    }

    // The others

    [GatewayMessage(MessageTypeV2.MinibetOnlinePlayers)]
    public void TellPeople(Connection from, OnlinePlayersRequest request)
    {
        if (room.GuestOf(from, out var table) != null)
            from.Send(table.ShowPeople());
    }

    [GatewayMessage(MessageTypeV2.MinibetGameChatAll)]
    public void Say(Connection from, GameRoomPlayerChatToAllRequestAndResponse line)
    {
        if (room.GuestOf(from, out var table) is not { } guest || RoomTalk.TextOf(line.Msg, mostLines: 1) is not { Length: <= LongestLine } text || line.emojiId != 0 && !faces.Owns(guest.Id, line.emojiId))
            return;
        if (mutes.Allows(guest.Id, text, static _ => { }))
            table.Say(guest, text, line.emojiId, clock.Milliseconds, line.lineId);
        else
            from.Send(new PlayerBanResponse { banExpireTime = mutes.EndFor(guest.Id), toastText = Mutes.Notice });
        room.Plan();
    }

    [GatewayMessage(MessageTypeV2.MinibetGameProp)]
    public void Throw(Connection from, GameRoomPlayerPropRequest request)
    {
        if (room.GuestOf(from, out var table) is not { } guest)
            return;
        var answer = new GameRoomPlayerPropResponse { sendId = guest.Id, roomId = request.roomId, propId = request.propId };
        var receivers = (request.receiveIds ?? []).Distinct().Where(id => table.Find(id) is { IsHere: true } && !table.Blocks(id, guest.Id)).ToArray();
        var thing = goods.Find(GoodsKind.Throws, request.propId);
        answer.Code = receivers.Length == 0 ? ErrorCode.GameoperateFaildSitNostool
            : thing == null || thing.Vip > guest.Info.Vip ? ErrorCode.ParamError
            : !purse.TakeThrown(guest.Id, thing, receivers.Length) ? thing.Diamonds > 0 ? ErrorCode.NoDiamond : ErrorCode.NoMoney
            : ErrorCode.NoneErroe;
        answer.Result = ResultOf(answer.Code);
        if (answer.Code != ErrorCode.NoneErroe)
        {
            from.Send(answer);
            return;
        }
        answer.receiveIds = receivers;
        answer.Seats = [.. receivers.Select(id => (int)table.SeatOf(id))];
        answer.propNum = (int)purse.CountOf(guest.Id, GoodsKind.Throws, request.propId);
        table.ShowThrow(answer, clock.Milliseconds);
        var balance = purse.BalanceOf(guest.Id);
        from.Send(new PlayerMoneyUpdate { Idx = guest.Id, Money = balance.Coins });
        from.Send(new PlayerDiamondUpdate { Idx = guest.Id, Diamond = balance.Diamonds });
        happenings.Tell(new ThrewAtTable(guest.Id, thing!, receivers));
        room.Plan();
    }

    // Who has won

    [HallMessage(MessageTypeV2.MinibetWinHistory)]
    public void TellHistory(Connection from, MiniBetGameHistoryRequest request)
    {
        var answer = new MiniBetGameHistroyResponse { Result = OperateResult.Success };
        foreach (var round in room.History)
        {
            answer.historyGameMsgs.Add(new HistoryGameMsg { seatMsgs = [.. round] });
        }
        from.Send(answer);
    }

    [Post(VornaSwaggerProtocal.GetMiniBetGameShowRankList)]
    public MiniBetGameShowRankListModel Ranking(ApiCall call)
    {
        var ranks = winners.Of(CardBookings.Game).Select((winner, place) => Describe(winner.Player, winner.Won, place)).ToList();
        return new()
        {
            ranks = ranks,
            myRank = ranks.Find(rank => rank.userInfo!.accountId == call.PlayerId)
                ?? new() { rank = DayWinners.Shares.Count + 1, totalScore = winners.WonBy(CardBookings.Game, call.PlayerId), userInfo = UserOf(call.PlayerId) },
            rewardPool = new() { poolRewardSum = funds.Of(CardBookings.Game).Prizes },
            updateRankTimeSpan = clock.Milliseconds,
            segmentTimeSpan = clock.Today.Start.ToUnixTimeMilliseconds(),
        };
    }

    MiniBetGameShowRankModel Describe(int player, long won, int place) => new()
    {
        rank = place + 1,
        totalScore = won,
        poolProportion = DayWinners.Shares[place],
        rewardSum = winners.PrizeOf(CardBookings.Game, place),
        userInfo = UserOf(player),
    };

    MiniBetGameShowRankUserModel UserOf(int player)
    {
        var card = cards.Of(player);
        return new()
        {
            accountId = player,
            prettyId = player,
            name = card?.nikeName ?? "",
            headUrl = card?.faceUrl ?? "",
            dynamicHeader = card?.dynamicHeaderUrl ?? "",
            avatarFrameId = card?.faceId ?? 0,
            colorfulNickName = card?.useSkinProto?.colorfulNickname ?? 0,
        };
    }
}
