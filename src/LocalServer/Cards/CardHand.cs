using MiniBetGame;

namespace Vorna.LocalServer.Cards;

/// <summary>Three cards of one deck. They are numbered from 0: ace to king of spades, hearts, clubs and diamonds. No two hands of a deck are equally good.</summary>
public readonly struct CardHand
{
    public const int Size = 3, Deck = 52;

    const int Suit = 13, Ace = 14, King = 13;

    readonly int first, second, third;

    public CardHand(int one, int two, int three)
    {
        if (Height(one) < Height(two))
            (one, two) = (two, one);
        if (Height(two) < Height(three))
            (two, three) = (three, two);
        if (Height(one) < Height(two))
            (one, two) = (two, one);
        var (high, middle, low) = (Rank(one), Rank(two), Rank(three));
        // Ace, two and three are the lowest row: there the ace counts as one.
        var isLowRow = (high, middle, low) == (Ace, 3, 2);
        if (isLowRow)
            (one, two, three, high, middle, low) = (two, three, one, middle, low, 1);
        var isRow = high == middle + 1 && middle == low + 1;
        var isSuit = one / Suit == two / Suit && two / Suit == three / Suit;
        // A pair goes before the third card.
        if (middle == low && high != middle)
            (one, two, three, high, low) = (two, three, one, middle, high);
        (first, second, third) = (one, two, three);
        Style = isRow && isSuit ? high == Ace && middle == King ? PokerStyle.RoyalFlush : PokerStyle.StraightFlush
            : high == low ? PokerStyle.ThreeOfAKind
            : isRow ? PokerStyle.Straight
            : isSuit ? PokerStyle.Flush
            : high == middle ? PokerStyle.OnePair
            : PokerStyle.HighCard;
        Strength = ((((PokerStyle.HighCard - Style) * 16 + high) * 16 + middle) * 16 + low) * 4 + Height(one) % 4;
    }

    public PokerStyle Style { get; }

    /// <summary>By kind, then by height, then by the suit of the card that leads it.</summary>
    int Strength { get; }

    public bool Beats(CardHand other) => Strength > other.Strength;

    static int Rank(int card) => card % Suit == 0 ? Ace : card % Suit + 1;

    /// <summary>Of two cards of one rank the one that comes first in the deck is higher.</summary>
    static int Height(int card) => Rank(card) * 4 + 3 - card / Suit;

    /// <summary>The cards that make the hand what it is are lit.</summary>
    public Pokers Show()
    {
        var shown = new Pokers { Style = Style };
        var lit = Style switch { PokerStyle.HighCard => 1, PokerStyle.OnePair => 2, _ => Size };
        foreach (var (place, card) in ((int[])[first, second, third]).Index())
            shown.pokers.Add(new Poker { pokerSuitType = (PokerSuitType)(card / Suit + 1), pokerType = (PokerType)(card % Suit + 1), isLight = place < lit });
        return shown;
    }

    /// <summary>Cards of which only the backs are seen.</summary>
    public static Pokers Hidden() => new() { pokers = [.. Enumerable.Range(0, Size).Select(static _ => new Poker())] };
}

/// <summary>A deck that is mixed for each round. It knows nobody at the table.</summary>
public sealed class CardDeck(Random chance)
{
    readonly int[] cards = [.. Enumerable.Range(0, CardHand.Deck)];

    /// <summary>Fills all hands from one deck.</summary>
    public void Deal(Span<CardHand> hands)
    {
        for (var drawn = 0; drawn < hands.Length * CardHand.Size; drawn++)
        {
            var next = drawn + chance.Next(CardHand.Deck - drawn);
            (cards[drawn], cards[next]) = (cards[next], cards[drawn]);
        }
        for (var hand = 0; hand < hands.Length; hand++)
            hands[hand] = new(cards[hand * CardHand.Size], cards[hand * CardHand.Size + 1], cards[hand * CardHand.Size + 2]);
    }
}
