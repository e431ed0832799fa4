using Common;
using MiniBetGame;

namespace Vorna.LocalServer.Cards;

// Everybody can be the dealer: he covers the table with a bank of his own.
public sealed partial class CardTable
{
    /// <summary>A dealer whose client says nothing for so long has gone.</summary>
    const int Silence = 10 * Second;

    readonly List<(CardGuest Guest, long Bank)> queue = [];

    int roundsLeft;

    public CardGuest? Dealer { get; private set; }

    public long Bank { get; private set; }

    /// <summary>Wants to be the next dealer, with so much.</summary>
    public BankUpResponse Offer(CardGuest guest, long bank)
    {
        if (guest == Dealer)
            return new() { Result = OperateResult.Failed, Code = ErrorCode.MinibetDealerNotUerOtherMoney };
        if (bank < odds.Dealer || bank > coins.Of(guest))
            return new() { Result = OperateResult.Failed, Code = ErrorCode.MinibetNotEnoughMoney };
        if (PlaceOf(guest) is > 0 and var place)
            queue[place - 1] = (guest, bank);
        else
            queue.Add((guest, bank));
        return new() { queueNum = PlaceOf(guest) };
    }

    /// <summary>From 1 on; 0 for whoever doesn't wait.</summary>
    int PlaceOf(CardGuest guest) => queue.FindIndex(next => next.Guest == guest) + 1;

    /// <summary>Doesn't want to be the dealer any more. The round that runs is still his, unless he still meant to wait no longer: nobody has staked against him yet.</summary>
    public BankDownResponse StepDown(CardGuest guest)
    {
        if (guest == Dealer && Status == GameStatus.GameCountDown && roundsLeft == odds.Rounds)
        {
            roundsLeft = 0;
            ChangeDealer(start);
            FindSeats();
            TellAll();
            TellDealer();
        }
        else if (guest == Dealer)
        {
            roundsLeft = Math.Min(roundsLeft, 1);
            return new() { isDealer = true, contiCount = roundsLeft };
        }
        if (queue.RemoveAll(next => next.Guest == guest) > 0)
            TellQueue();
        return new();
    }

    void ChangeDealer(long now)
    {
        if (Dealer is { } old && (--roundsLeft <= 0 || Bank < odds.Dealer || !old.IsHere || !old.IsComputer && now - old.HeardAt > Silence))
        {
            if (roundsLeft > 0 && Bank < odds.Dealer && old is { IsComputer: false, IsHere: true })
                tell(old.Id, new DealerChangeResponse { Code = ErrorCode.MinibetNotEnoughMoney });
            coins.Return(old, Bank);
            (Dealer, Bank) = (null, 0);
            TellBalance(old);
        }
        queue.RemoveAll(static next => !next.Guest.IsHere);
        while (Dealer == null && queue.Count > 0)
        {
            var (guest, bank) = queue[0];
            queue.RemoveAt(0);
            // He may have lost some of it since, for he plays on while he waits.
            if (!Take(guest, Math.Min(bank, coins.Of(guest)), now))
                tell(guest.Id, new DealerChangeResponse { Code = ErrorCode.MinibetNotEnoughMoney });
            TellQueue();
        }
        if (Dealer == null && guests.Where(static guest => guest.IsComputer).OrderByDescending(coins.Of).Take(3).ToArray() is { Length: > 0 } rich)
            foreach (var guest in rich.OrderBy(_ => chance.Next(100)))
                if (Dealer == null)
                    Take(guest, CardHabits.BankOf(coins.Of(guest), chance), now);
    }

    bool Take(CardGuest guest, long bank, long now)
    {
        if (bank < odds.Dealer || !coins.Lay(guest, bank))
            return false;
        (Dealer, Bank, roundsLeft, guest.HeardAt) = (guest, bank, odds.Rounds, now);
        TellBalance(guest);
        return true;
    }

    /// <summary>Closes the table: the bank goes back.</summary>
    public void Close()
    {
        if (Dealer != null)
            coins.Return(Dealer, Bank);
        (Dealer, Bank) = (null, 0);
    }

    void TellBalance(CardGuest guest)
    {
        if (guest is { IsComputer: false, IsHere: true })
            tell(guest.Id, new PlayerMoneyUpdate { Idx = guest.Id, Money = coins.Of(guest) });
    }

    /// <summary>How many rounds are still his.</summary>
    public void TellDealer()
    {
        if (Dealer is { IsComputer: false } dealer)
            tell(dealer.Id, new DealerLeftCountResponse { contiCount = roundsLeft });
    }

    void TellQueue()
    {
        foreach (var (place, (guest, _)) in queue.Index())
            if (!guest.IsComputer)
                tell(guest.Id, new DealerChangeResponse { queueNum = place + 1, dealerQueues = [.. queue.Select(static next => next.Guest.Id)] });
    }
}
