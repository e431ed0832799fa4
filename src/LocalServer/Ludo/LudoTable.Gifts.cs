using ChessGame;

namespace Vorna.LocalServer.Ludo;

// What people throw at each other. Whoever looks on can throw too.
public sealed partial class LudoTable
{
    /// <summary>So many other requests a throw counts for: fewer than two in a second.</summary>
    const int WeightOfThrow = 5;

    /// <summary>A coin is one.</summary>
    const int PointsOfDiamond = 30;

    static readonly TimeSpan shortestSurprise = TimeSpan.FromSeconds(2.5), longestSurprise = TimeSpan.FromSeconds(5);

    /// <summary>So long a computer player lets further gifts go without an answer.</summary>
    static readonly TimeSpan pauseBetweenAnswers = TimeSpan.FromSeconds(25);

    static readonly string[] thanks = ["Thank you", "icon_emoji_love", "icon_emoji_hug"], complaints = ["icon_emoji_angry", "icon_emoji_cry", "Oh my God"];

    /// <summary>Takes what it costs and tells everybody; only that starts the flight. Who has left in the meantime gets nothing, and costs nothing.</summary>
    public void Throw(int playerId, Good? gift, IEnumerable<int> at)
    {
        if (SpeakerOf(playerId) is not { Send: { } send } thrower || !thrower.Allows(WeightOfThrow, clock.Elapsed))
            return;
        var receivers = at.Distinct().Where(player => IsThere(player) && !HasBlocked(player, playerId)).ToArray();
        var fault = receivers.Length == 0 ? ErrorCode.GameoperateFaildSitNostool
            : gift == null ? ErrorCode.ParamError
            : gift.Vip > thrower.Person.VipLevel ? ErrorCode.VipExpire
            : Pay(thrower, gift, receivers.Length);
        if (fault is not ErrorCode.NoneErroe)
        {
            send(TableMessages.NotThrown(RoomId, playerId, gift?.Id ?? 0, fault));
            return;
        }
        if (!thrower.Person.IsComputer)
        {
            TellBalance(thrower);
            Threw?.Invoke(new ThrewAtTable(playerId, gift!, receivers, receivers.Length * (gift!.Coins + (long)gift.Diamonds * PointsOfDiamond)));
        }
        ShowThrow(thrower, gift!, receivers);
    }

    ErrorCode Pay(TableGuest thrower, Good gift, int count)
    {
        if (thrower.Person.IsComputer)
            return ErrorCode.NoneErroe;
        return purse.TakeThrown(thrower.Id, gift, count) ? ErrorCode.NoneErroe
            : gift is { Coins: 0, Diamonds: 0 } ? ErrorCode.ItemNumNotEnough
            : gift.Diamonds > 0 ? ErrorCode.NoDiamond : ErrorCode.NoMoney;
    }

    void ShowThrow(TableGuest thrower, Good gift, int[] receivers)
    {
        foreach (var seat in seats.Where(seat => receivers.Contains(seat.Id)))
        {
            seat.LastGift = gift.Id;
            if (!seat.IsPerson && thrower.Id != seat.Id)
                Answer(seat, thrower, gift);
        }
        SendAll(new GameRoomPlayerPropResponse
        {
            Result = OperateResult.Success,
            sendId = thrower.Id,
            receiveIds = receivers,
            roomId = RoomId,
            propId = gift.Id,
            propNum = (int)purse.CountOf(thrower.Id, GoodsKind.Throws, gift.Id),
        });
    }

    bool IsThere(int player) => IsSeated(player) || WatcherOf(player) is { IsHere: true };

    /// <summary>A computer player thanks, or pays back in the same coin.</summary>
    void Answer(Seat seat, TableGuest thrower, Good gift)
    {
        if (seat.AnswersAgainAt > clock.Elapsed || thrower.Person.IsComputer)
            return;
        seat.AnswersAgainAt = clock.Elapsed + pauseBetweenAnswers;
        clock.After(dice.Between(shortestSurprise, longestSurprise), () =>
        {
            if (IsOver || seat.Player.HasLeft)
                return;
            var isRude = gift.Config?["rude"] != null;
            if (dice.Between(0, 1) < 0.5 && IsThere(thrower.Id) && gift.Diamonds == 0)
                ShowThrow(seat, gift, [thrower.Id]);
            else
                SendAll(TableMessages.Said(RoomId, seat.Id, dice.Pick(isRude ? complaints : thanks)));
        });
    }
}
