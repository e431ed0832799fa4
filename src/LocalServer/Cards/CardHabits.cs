using MiniBetGame;

namespace Vorna.LocalServer.Cards;

/// <summary>How the server's own players play: careful ones stake little of what they have, careless ones more, and each has a suit that he likes.</summary>
static class CardHabits
{
    const int Fields = 4, MostChips = 7;

    /// <summary>Of a hundred rounds so many are only watched.</summary>
    const int Watches = 20;

    /// <summary>Of a hundred chips so many go to the suit that he likes.</summary>
    const int Loyal = 60;

    /// <summary>Parts of the purse for one round.</summary>
    const double Careful = 0.002, Careless = 0.02;

    /// <summary>He leaves room for people: so much of what a field can take, in per cent.</summary>
    public const int Room = 40;

    public static IEnumerable<CardBet> Choose(CardGuest guest, long coins, CardOdds odds, Random chance)
    {
        if (chance.Next(100) < Watches)
            yield break;
        var count = 1 + chance.Next(MostChips);
        var part = Careless - (Careless - Careful) * guest.Skill;
        var each = (long)(coins * part * (0.5 + chance.NextDouble()) / count);
        var chip = odds.Chips.Last(set => coins >= set.From).Values.Where(value => value <= each).DefaultIfEmpty(odds.Chips[0].Values[0]).Max();
        for (; count > 0 && coins >= chip; count--, coins -= chip)
            yield return new(AreaFlagEnum.LeftOne + (chance.Next(100) < Loyal ? guest.Id % Fields : chance.Next(Fields)), chip);
    }

    /// <summary>What he brings as dealer.</summary>
    public static long BankOf(long coins, Random chance) => coins * chance.Next(50, 90) / 100 / 1000 * 1000;
}
