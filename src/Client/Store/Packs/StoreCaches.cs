using VornaSwagger;

namespace Vorna;

/// <summary>The packs on the shelf, the free draws among them.</summary>
public sealed class StorePacks : IUserData<List<AccountShopGiftPackModel>>
{
    const int Free = 1;

    public override int RequestRate => 10;

    /// <summary>Nobody knows yet what is there.</summary>
    public bool IsAwaited { get; set; } = true;

    public bool FreeAvailable => Value?.Exists(static pack => pack is { spentType: Free, leftNum: > 0, inDuration: true }) == true;

    public bool CanBuy => Value?.Exists(static pack => pack.leftNum > 0) == true;
}

public sealed class NewplayerPacks : IUserData<List<AccountSigninGiftPackModel>>
{
    public override int RequestRate => 30;
}

/// <summary>Offers that are shown as events.</summary>
public sealed class StoreActivityPacks : IUserData<List<AccountShopActivityModel>>
{
    public override int RequestRate => 30;

    public bool CanBuy => Value?.Exists(static activity => activity.CanBuy) == true;

    public bool Available => Value?.Exists(static activity => activity.Available) == true;
}

/// <summary>Coins for the card party.</summary>
public sealed class StoreGamblingPacks : IUserData<List<AccountCoinGiftPackModel>>
{
    public override int RequestRate => 30;
}

sealed class PayInfoCache : IUserData<AccountShopProductModel>;

sealed class RoyalLevelNoticeCache : IUserData<AccountNobleLevelNoticeModel>;

sealed class RoyalHistoryCache : IUserData<AccountNobleRecordResultModel>;

/// <summary>Chains of packs, of which each opens the next.</summary>
public sealed class GiftLinkPacks : IUserData<List<AccountLinkGiftPackModel>>
{
    public List<AccountLinkGiftPackModel>? AvailableList => Value?.FindAll(static pack => pack.Active);

    public AccountLinkGiftPackModel? GetPackByConfigId(long configId) => Value?.Find(pack => pack.configId == configId);

    public void UpdatePack(AccountLinkGiftPackModel newPack)
    {
        RemovePack(newPack.configId);
        New().Add(newPack);
        Sort();
    }

    public void RemovePack(long configId)
    {
        Value?.RemoveAll(pack => pack.configId == configId);
        Sort();
    }

    void Sort() => Value = [.. New().OrderBy(static pack => pack.configId)];
}
