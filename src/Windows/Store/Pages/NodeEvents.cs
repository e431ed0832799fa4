using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace PelmarStore;

/// <summary>Offers that are events, a page each.</summary>
public sealed class NodeEvents : BasePageView<IStoreActivityPack>
{
    [Bind] readonly Node placeholder = null!;

    static List<IStoreActivityPack> Packs => StoreActivityPackCollectionLogic.Inst.Packs;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<List<AccountShopActivityModel>?>(VornaSwaggerProtocal.AccountShopActivityModels, _ => Refresh());
        Hear<NewplayerPackPayRes?>(EventEnum.NewplayerPackPayRes, static _ => StoreLogic.Inst.RequestStoreActivity(true));
        Hear<AccountLinkGiftPackListModel?>(VornaSwaggerProtocal.AccountLinkGiftPackModels, reply =>
        {
            if (reply is not { selectPackId: not 0 })
                Refresh();
        });
    }

    public void Display()
    {
        Refresh();
        TrackEventManager.TagExpo("3000049", "Recharge_page_show_expo", "Recharge_page_show", "page_type", "1");
    }

    protected override void Ask()
    {
        StoreLogic.Inst.RequestStoreActivity(false);
        StoreLogic.Inst.RequestHallLinkGiftPacks(0, false);
    }

    /// <summary>Who has turned to an offer goes on looking at it, wherever it stands now.</summary>
    void Refresh()
    {
        var seen = lenght > 0 && index != 0 ? list![CaculateRealIndex(index)] : null;
        RefreshView(Packs);
        placeholder.SetActive(Packs.Count == 0);
        // A welcome pack and a chain can have the same number.
        if (Packs.FindIndex(pack => seen != null && pack.GetType() == seen.GetType() && pack.GetPackId() == seen.GetPackId()) is > 0 and var place)
            loopView.MoveTo(place);
    }

    /// <summary>Offers are read: they never turn by themselves, also not after a swipe.</summary>
    protected override void OnUpdate()
    {
    }

    protected override List<IStoreActivityPack> GetActiveList() => Packs;

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        switch (list![CaculateRealIndex(index)])
        {
            case AccountShopActivityModel activity when view.NewItem($"StoreActivityType{activity.type}") is { } item:
                item.Node.GetComponent<StoreActivityPackWidget>()!.Display(activity);
                return item;
            case AccountLinkGiftPackModel chain when view.NewItem("UIHallLinkPackInner") is { } item:
                item.Node.GetComponentInChildren<HallLinkPackWidget>(true)!.Display(chain.configId, null);
                return item;
            default:
                return null;
        }
    }
}
