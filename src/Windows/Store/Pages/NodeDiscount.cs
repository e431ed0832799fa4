using Vorna;
using Vorna.Engine;

namespace PelmarStore;

/// <summary>The page of packs, with three parts: offers that are events, packs on the shelf, and cards.</summary>
public sealed class NodeDiscount : StoreNodeBase
{
    [Bind] readonly Toggle tabEvents = null!;
    [Bind] readonly Toggle tabBasic = null!;
    [Bind] readonly Toggle tabCard = null!;
    [Bind] readonly NodeEvents nodeEvents = null!;
    [Bind] readonly NodeGifts nodeGift = null!;
    [Bind] readonly NodeCards nodeCards = null!;

    DiscountTab currentTab = DiscountTab.Basic;

    protected override void OnCreated()
    {
        Bind(tabEvents, on => OnTab(on, DiscountTab.Event));
        Bind(tabBasic, on => OnTab(on, DiscountTab.Basic));
        Bind(tabCard, on => OnTab(on, DiscountTab.Card));
    }

    public override void Display(object type)
    {
        if (type is DiscountTab tab)
            currentTab = tab;
        tabEvents.SetWithoutEvent(currentTab == DiscountTab.Event);
        tabBasic.SetWithoutEvent(currentTab == DiscountTab.Basic);
        tabCard.SetWithoutEvent(currentTab == DiscountTab.Card);
        Show();
    }

    void OnTab(bool on, DiscountTab tab)
    {
        if (!on || tab == currentTab)
            return;
        currentTab = tab;
        Show();
    }

    void Show()
    {
        nodeEvents.Node.SetActive(currentTab == DiscountTab.Event);
        nodeGift.Node.SetActive(currentTab == DiscountTab.Basic);
        nodeCards.Node.SetActive(currentTab == DiscountTab.Card);
        switch (currentTab)
        {
            case DiscountTab.Event:
                nodeEvents.Display();
                break;
            case DiscountTab.Basic:
                nodeGift.Display();
                break;
            case DiscountTab.Card:
                nodeCards.Display();
                break;
        }
    }
}
