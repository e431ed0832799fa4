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
    double collectedAt = double.NegativeInfinity;

    protected override void OnCreated() => top = Node.AnchoredPosition;

    public void Show(List<GetObjectItem> items)
    {
        shown = items;
        Node.SetActive(items.Count > 0);
        Arrive(itemsObject, items, (float)Math.Max(0, collectedAt + Leaving - Clock.RealTime));
        Node.AnchoredPosition = items.Count > OneRow ? top : top - new Vector2(0, Lower);
        var view = GetComponent<ScrollView>()!;
        view.VerticalPosition = 1;
        view.Vertical = items.Count > TwoRows;
    }

    /// <summary>A card for each, one after the other.</summary>
    public static void Arrive(Node cards, List<GetObjectItem> items, float delay = 0)
    {
        var place = 0;
        cards.ShowRows(items, (card, item) =>
        {
            card.GetComponent<GetObjectItemWidget>()!.Load(item);
            card.KillTweens();
            card.Scale = Vector2.Zero;
            card.ScaleTo(1, Arrival).With(Eases.OutBack).After(delay + place++ * Apart);
        });
    }

    /// <summary>Coins and diamonds go where the page shows how many there are.</summary>
    public void FlyToBalance()
    {
        foreach (var (card, item) in itemsObject.Children.Zip(shown))
        {
            if (item.assetType is not (LocalAssetType.Coin or LocalAssetType.Diamond))
                continue;
            collectedAt = Clock.RealTime;
            MoneyFlight.Start(card.LocalToWorld(card.Rect.Centre), item.assetType);
        }
    }
}
