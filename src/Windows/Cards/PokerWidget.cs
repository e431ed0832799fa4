using System.Numerics;
using MiniBetGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Three cards of the card party: they are dealt, turned, and those that make the hand are lit.</summary>
public sealed class PokerWidget : Component
{
    const float PokerSpace = 58, leadDuration = 0.15f, Tilt = 3, Pause = 0.1f;

    [Bind] readonly Node node = null!;
    [Bind] readonly Node nodeResult = null!;
    [Bind("nodeResult/txtStyle")] readonly Text txtStyle = null!;

    static Vector2 PlaceOf(int card) => new((card - 1) * PokerSpace, 0);

    static string FaceOf(Poker? card) =>
        card is { pokerSuitType: not PokerSuitType.PokerSuittypeNone } ? $"Textures/Look/card-{((int)card.pokerSuitType - 1) * 13 + (int)card.pokerType}" : "Textures/Look/card-0";

    IEnumerable<(int Index, Node Card)> Cards => node.Children.Index();

    static void Put(Node card, Vector2 place, int index, Poker? face)
    {
        card.KillTweens();
        (card.AnchoredPosition, card.Angle) = (place, (1 - index) * Tilt);
        var picture = card.GetComponent<Image>()!;
        picture.Sprite = Pictures.Load(FaceOf(face));
        picture.Alpha = 1;
        card.Find("green")!.SetActive(false);
    }

    /// <summary>Shows a hand at once, or none.</summary>
    /// <param name="fades">The cards that lay there are taken away in sight.</param>
    public void UpdatePoker(Pokers? hand, bool fades = false)
    {
        StopMoving();
        ShowStyle(hand);
        if (hand is not { pokers.Count: > 0 })
        {
            if (fades)
                WindowMotion.Show(node, false);
            else
                node.SetActive(false);
            return;
        }
        WindowMotion.Show(node, true);
        foreach (var (index, card) in Cards)
        {
            var face = hand.pokers.ElementAtOrDefault(index);
            card.SetActive(face != null);
            Put(card, PlaceOf(index), index, face);
            card.Find("green")!.SetActive(face?.isLight == true);
        }
    }

    void ShowStyle(Pokers? hand)
    {
        var isNamed = hand is { Style: not PokerStyle.PokerStyleNone };
        WindowMotion.Show(nodeResult, isNamed);
        if (isNamed)
            txtStyle.Content = GamblingLogic.Inst.GetPokerText(hand!.Style);
    }

    /// <summary>Deals the hand face down; the dealer's cards go first.</summary>
    public void DealerPoker(Vector2 dealer, CarTable place)
    {
        StopMoving();
        nodeResult.SetActive(false);
        WindowMotion.Show(node, true);
        var (time, turn) = (place.Area == AreaFlagEnum.Dealer ? 0.2f : 0.3f, ((int)place.Area - 1) * 0.2f);
        foreach (var (index, card) in Cards)
        {
            card.SetActive(place.Pokers?.pokers.Count > index);
            Put(card, node.WorldToLocal(dealer), index, null);
            var picture = card.GetComponent<Image>()!;
            picture.Alpha = 0;
            var delay = turn + index * 0.08f;
            Tweens.Value(0, 1, time, alpha => picture.Alpha = alpha).After(delay).On(card);
            card.MoveTo(PlaceOf(index), time).With(Eases.OutQuad).After(delay);
            if (index == 0)
                Tweens.Delay(0, static () => MusicManager.Inst.PlaySoundCleverly(SoundDefine.GamblingDealCard)).After(delay).On(card);
        }
    }

    /// <summary>The cards gather, and lie open when they part again.</summary>
    public void LeadPoker(CarTable place)
    {
        if (place.Pokers is not { } hand)
            return;
        StopMoving();
        WindowMotion.Show(node, true);
        foreach (var (index, card) in Cards)
        {
            card.SetActive(true);
            Put(card, PlaceOf(index), index, null);
            card.MoveTo(PlaceOf(0), leadDuration);
            Tweens.Delay(0, () =>
            {
                card.GetComponent<Image>()!.Sprite = Pictures.Load(FaceOf(hand.pokers.ElementAtOrDefault(index)));
                card.MoveTo(PlaceOf(index), leadDuration);
            }).After(leadDuration + Pause).On(card);
        }
        Tweens.Delay(0, () => ShowStyle(hand)).After(2 * leadDuration + Pause).On(Node);
    }

    public void SetHightlight(CarTable place)
    {
        foreach (var (index, card) in Cards)
            card.Find("green")!.SetActive(place.Pokers?.pokers.ElementAtOrDefault(index)?.isLight == true);
    }

    void StopMoving()
    {
        Node.KillTweens();
        foreach (var card in node.Children)
            card.KillTweens();
    }
}
