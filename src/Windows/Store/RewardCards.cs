using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The cards of all that the player has got. They come one after the other, and more than two rows are scrolled. It belongs to the template "Widgets/Prizes".</summary>
public sealed class RewardCards : Component
{
    const float Arrival = 0.5f, Apart = 0.08f;

    /// <summary>Seconds until coins that were collected are out of the way of the next cards.</summary>
    const double Leaving = 0.65;

    const int OneRow = 3, TwoRows = 6;

    /// <summary>How much lower a single row stands, so that it is in the middle.</summary>
    const float Lower = 182;

    [Bind] readonly Node itemsObject = null!;

    List<GetObjectItem> shown = [];
    Vector2 top;
    double collected = -1;

    static float UntilClear => (float)Math.Max(0, MoneyOnItsWay.Inst.Departure + Leaving - Clock.RealTime);

    protected override void OnCreated() => top = Node.AnchoredPosition;

    public void Show(List<GetObjectItem> items)
    {
        Leave();
        shown = items;
        Node.SetActive(items.Count > 0);
        if (IsLive)
            MoneyOnItsWay.Inst.Begin(items);
        if (collected != Clock.Time)
        {
            Deal();
            return;
        }
        // The last ones have just been collected, and are still seen.
        foreach (var card in itemsObject.Children)
            card.ScaleTo(0, WindowMotion.LeaveTime).With(Eases.InQuad);
        After(WindowMotion.LeaveTime, Deal);
    }

    void Deal()
    {
        CancelScheduled(nameof(Deal));
        Arrive(itemsObject, shown, UntilClear);
        Node.AnchoredPosition = shown.Count > OneRow ? top : top - new Vector2(0, Lower);
        var view = GetComponent<ScrollView>()!;
        view.VerticalPosition = 1;
        view.Vertical = shown.Count > TwoRows;
    }

    /// <summary>A card for each, one after the other.</summary>
    public static void Arrive(Node cards, List<GetObjectItem> items, float delay = 0)
    {
        var place = 0;
        cards.ShowRows(items, (card, item) =>
        {
            card.GetComponent<GetObjectItemWidget>()!.Load(item);
            Grow(card, delay + place++ * Apart);
        });
    }

    /// <summary>The one thing that is shown in the place of cards comes as they do.</summary>
    public static void Arrive(Node thing) => Grow(thing, UntilClear);

    static void Grow(Node thing, float delay)
    {
        thing.Scale = Vector2.Zero;
        thing.ScaleTo(1, Arrival).With(Eases.OutBack).After(delay);
    }

    /// <summary>Coins and diamonds go where the page shows how many there are.</summary>
    public void FlyToBalance()
    {
        foreach (var (card, item) in itemsObject.Children.Zip(shown))
        {
            if (MoneyOnItsWay.IsMoney(item))
                MoneyFlight.Start(card.LocalToWorld(card.Rect.Centre), item);
        }
        (shown, collected) = ([], Clock.Time);
    }

    protected override void OnDisabled() => Leave();

    /// <summary>What was not collected is in the balance all the same.</summary>
    void Leave()
    {
        foreach (var item in shown)
            MoneyOnItsWay.Inst.End(item);
    }
}
