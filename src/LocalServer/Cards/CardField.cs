using MiniBetGame;

namespace Vorna.LocalServer.Cards;

/// <summary>One of the five places for cards; on four of them chips are laid.</summary>
sealed class CardField(AreaFlagEnum area)
{
    /// <summary>More chips than that are not seen one by one.</summary>
    const int MostShown = 200;

    public AreaFlagEnum Area => area;

    public List<DetailBetMoney> Chips { get; } = [];

    public long Total { get; private set; }

    public CardHand Hand { get; set; }

    /// <summary>1 when it has won, 2 when it has lost.</summary>
    public int Win { get; set; }

    public bool HasWon => Win == 1;

    public void Lay(DetailBetMoney chip)
    {
        Chips.Add(chip);
        Total += chip.Money;
    }

    public void Clear()
    {
        Chips.Clear();
        (Total, Win) = (0, 0);
    }

    public AreaMoney TotalsFor(CardGuest guest) => new() { Area = area, Money = Total, persionBetMoney = guest.StakedOn(area) };

    public CarTable Show(GameStatus status, CardGuest to, CardGuest? lucky)
    {
        var shown = new CarTable
        {
            Area = area,
            Money = Total,
            Win = Win,
            isLuckyBoyBet = lucky?.StakedOn(area) > 0,
            Pokers = status switch { GameStatus.GameResult => Hand.Show(), GameStatus.GameStart => CardHand.Hidden(), _ => new() },
        };
        for (var place = 0; place < Math.Min(MostShown, Chips.Count); place++)
            shown.detailBetMoneys.Add(Chips[place * Math.Max(MostShown, Chips.Count) / MostShown]);
        if (to.StakedOn(area) is > 0 and var own)
            shown.betMoneys.Add(new BetMoney { Idx = to.Id, Money = own });
        return shown;
    }
}
