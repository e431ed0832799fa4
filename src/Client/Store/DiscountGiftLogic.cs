using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>Packs that cost less for some days.</summary>
public sealed class DiscountGiftLogic : SingletonLogic<DiscountGiftLogic, DiscountGiftData>
{
    protected override void Init()
    {
        base.Init();
        IapLogic.Inst.RegisterSuccess(GoodsType.PreferentialGiftPack, PurchaseSuccess);
        IapLogic.Inst.RegisterSuccess(GoodsType.H5Activity, H5PurchaseSuccess);
    }

    /// <param name="pushPop">Whether one of them may show itself.</param>
    public void RequestDiscountInfo(bool pushPop) => VornaSwaggerApi.AccountPreferentialGiftPack(new() { version = GameConfigs.InsideVersion }).Then(packs =>
    {
        LogicData.UpdatePacks(packs);
        EventManager.Inst.DiscountGiftUpdate.Invoke();
        if (pushPop)
            PushPop();
    });

    public List<AccountPreferentialGiftPackModel>? GetDiscountInfo() => LogicData.GetPacks();

    public void PurchaseGift(int giftId, StoreItem? storeItem)
    {
        if (storeItem != null)
            IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(storeItem.goods) { giftId = giftId });
    }

    /// <summary>Another offer that waits to show itself is enough.</summary>
    void PushPop()
    {
        if (UIManager.Inst.GetPopSequenceCount(static waiting => waiting.index is PopIndex.NewplayerPack or PopIndex.H5Act or PopIndex.UndoCardPurchase) > 0)
            return;
        if (LogicData.GetActivePacks()?.Find(IsDue) is { } pack)
            UIManager.Inst.AddLoginPopList(UIDataMgr.UIDiscountGift.With(pack), PopIndex.DiscountGift, null, true, () => LogicData.GetActivePacks()?.Exists(now => now.id == pack.id) == true);
    }

    bool IsDue(AccountPreferentialGiftPackModel pack) => pack.dayNum > 0 && (LogicData.PushCaches.GetCache(pack.id) is not { } shown
        || shown.pushTimes < pack.dayNum && !TimeHelper.IsToday(shown.pushTime));

    void PurchaseSuccess(Goods goods, string www, bool isFirst) => VornaSwaggerClient.ApiRes<DiscountGiftPackRes?>(www, "", reply =>
    {
        if (reply == null)
            return;
        LogicData.UpdatePack(reply.id, reply.buyNum);
        EventManager.Inst.DiscountGiftUpdate.Invoke();
        var rewards = new UIGetObjectData(reply.rewardModels) { btnNameOK = "result_collect", FlushCurrency = true };
        HaveSkinChip(rewards);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, rewards);
    }, static _ => EventManager.Inst.DiscountGiftUpdate.Invoke());

    /// <summary>Whoever has got the last part of a skin is one tap away from unlocking it.</summary>
    public static void HaveSkinChip(UIGetObjectData rewards)
    {
        if (rewards.items.Find(Completes) is not { } last)
            return;
        rewards.btnNameCancel = "to_unlock_skin";
        rewards.ButtonCancel += RewardWays.Of(last.assetType, last.id);
        // The bubble belongs to the hall, which the shop covers now.
        rewards.ButtonOK += static () => RoutineManager.WaitForUntil(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain), static () =>
        {
            if (PlayerPrefsUtil.HasKeyWithID(PPDefine.SHOW_NEW_SKIN_UNLOCK_BUBBLE, ""))
                return;
            PlayerPrefsUtil.SetBoolWithID(PPDefine.SHOW_NEW_SKIN_UNLOCK_BUBBLE, true, "");
            EventManager.Inst.ShowNewSkinUnlockBubble.Invoke();
        });
    }

    static bool Completes(GetObjectItem part)
    {
        if (part.assetType != LocalAssetType.Frag || ThemeManager.Inst.GetSkinConfig(part.id) is not { count: > 0 } skin)
            return false;
        var own = ThemeManager.Inst.GetSkinData(part.id);
        return own?.isUnlock != true && part.num + (own?.currentFragmentCount ?? 0) >= skin.count;
    }

    /// <summary>The page that sold it may have been closed meanwhile.</summary>
    static void H5PurchaseSuccess(Goods goods, string www, bool isFirst) => VornaSwaggerClient.ApiRes<bool>(www, "", _ =>
    {
        EventManager.Inst.H5PaySuccess.Invoke(isFirst);
        UIManager.Inst.ToastByID("ids_toast_purchased_success", ToastDelayType.MiddleDelay);
        HallNet.Inst.SendFlushCurrency();
    }, static _ => EventManager.Inst.PayFail.Invoke());
}

public sealed class DiscountGiftPackRes : BaseRewardModels { public int id, buyNum; }

public sealed class DiscountGiftData
{
    List<AccountPreferentialGiftPackModel>? packs;

    public DisscountGiftPushCaches PushCaches { get; } = new();

    public void UpdatePacks(List<AccountPreferentialGiftPackModel>? told)
    {
        told?.Sort();
        packs = told;
    }

    public void UpdatePack(int id, int buyNum) => GetPacks()?.Find(pack => pack.id == id)?.buyNum = buyNum;

    public List<AccountPreferentialGiftPackModel>? GetPacks() => packs;

    public List<AccountPreferentialGiftPackModel>? GetActivePacks() => GetPacks()?.FindAll(static pack => pack.IsActive);
}

/// <summary>When each pack has shown itself, and how often.</summary>
public sealed class DisscountGiftPushCaches() : CacheWithID<Dictionary<int, DisscountGiftPushCache>>(PPDefine.DISCOUNT_GIFT_PUSH, "{}")
{
    public DisscountGiftPushCache? GetCache(int id) => Value?.GetValueOrDefault(id);

    public void Pushed(AccountPreferentialGiftPackModel? pack)
    {
        if (pack == null || Value == null)
            return;
        if (!Value.TryGetValue(pack.id, out var shown))
            Value[pack.id] = shown = new();
        (shown.pushTime, shown.pushTimes) = (TimeHelper.ServerSeconds, shown.pushTimes + 1);
        Save();
    }
}

public sealed class DisscountGiftPushCache
{
    public long pushTime;
    public int pushTimes;
}
