using GameHall;

namespace Vorna;

/// <summary>What players throw at each other at the table: what there is, what the player owns, and how much of it he has seen.</summary>
public sealed class LDGiftManager : SingletonTemplate<LDGiftManager>
{
    /// <summary>The last answer of the hall, for a game that begins before the next one. Each player has his own.</summary>
    public static string CacheFile => $"LdGiftList_{PlayerData.Inst.id}.txt";

    public List<PropConfig> GiftConfigs { get; private set; } = [];

    public LdGiftPackage GiftInventory { get; } = new();

    public LdGiftPackageCache GiftInventoryCache { get; } = new();

    public void InitGiftData(PropResponse res)
    {
        if (res.Result != OperateResult.Success)
            return;
        var owned = GiftInventory.New();
        owned.Clear();
        foreach (var prop in res.accountProps)
            owned[prop.itemId] = prop;
        GiftConfigs = [.. res.Configs.Order()];
    }

    public void LoadCacheConfig()
    {
        if (GiftConfigs.Count == 0 && Utils.JDeserializeObject<PropResponse>(Utils.ReadFileTextFromCache(CacheFile)) is { } kept)
            InitGiftData(kept);
    }

    public AccountProp? GetAccountProp(int id) => GiftInventory.Value?.GetValueOrDefault(id);

    public int GetGiftInventory(int id) => GetAccountProp(id)?.Num ?? 0;

    /// <summary>How many of a gift the player had when he last looked.</summary>
    public int GetGiftInventoryCache(int id) => GiftInventoryCache.Value?.GetValueOrDefault(id)?.Num ?? 0;

    public bool NewInventoryFlag => GiftInventory.Value?.Values.Any(static prop => prop.NewFlag) == true;

    /// <summary>He has thrown it, and the answer says what he has left. Until then, too, what he throws next is paid for, and he reads so.</summary>
    public void Use(int id, int count)
    {
        GetAccountProp(id)?.Num = Math.Max(0, GetGiftInventory(id) - count);
        HallNet.Inst.AskForGiftsAgain();
    }

    /// <summary>What comes and goes in a game is nothing new.</summary>
    public void UpdateGiftInventory(int id, int count)
    {
        var owned = GiftInventory.New();
        if (!owned.TryGetValue(id, out var prop))
            owned[id] = prop = new AccountProp { itemId = id };
        prop.Num = count;
        UpdateGiftInventoryCache(id, count);
        HallNet.Inst.AskForGiftsAgain();
    }

    public void UpdateGiftInventoryCache(int id) => UpdateGiftInventoryCache(id, GetGiftInventory(id));

    public void UpdateGiftInventoryCache(int id, int num)
    {
        if (id <= 0 || GetGiftInventoryCache(id) == num || GiftInventoryCache.Value is not { } seen)
            return;
        seen[id] = new AccountProp { itemId = id, Num = num };
        GiftInventoryCache.Save();
    }
}

/// <summary>How many of each gift the player owns.</summary>
public sealed class LdGiftPackage : IUserData<Dictionary<int, AccountProp>>;

public sealed class LdGiftPackageCache() : CacheWithID<Dictionary<int, AccountProp>>(PPDefine.LDGIF_PAKAGE_CACHE, "{}");
