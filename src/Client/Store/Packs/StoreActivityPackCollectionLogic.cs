using VornaSwagger;

namespace Vorna;

/// <summary>All offers that the shop shows as events, in the order of its pages.</summary>
public sealed class StoreActivityPackCollectionLogic : PlayerTemplate<StoreActivityPackCollectionLogic>
{
    public List<IStoreActivityPack> Packs { get; private set; } = [];

    public void AddStoreActivityPack(List<AccountShopActivityModel>? activities) => AddPackData(activities);

    public void AddLinkPack(List<AccountLinkGiftPackModel>? packs) => AddPackData(packs);

    void AddPackData<T>(List<T>? packs) where T : IStoreActivityPack =>
        Packs = [.. Packs.Where(static pack => pack is not T)
            .Concat((packs ?? []).Where(static pack => pack.CheckIsActive()).Cast<IStoreActivityPack>())
            .OrderBy(static pack => pack.GetPriority())
            .ThenBy(static pack => pack.GetSecondPriority())];
}
