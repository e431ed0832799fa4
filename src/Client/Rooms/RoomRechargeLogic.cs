using System.Text.Json.Nodes;
using GameHall;
using Vorna;
using VornaSwagger;

namespace ChatRoom;

/// <summary>Whoever is short of diamonds in a room gets an offer: the second time, once a day, and for some minutes.</summary>
public sealed class RoomRechargeLogic : SingletonLogic<RoomRechargeLogic, RoomRechargeData>
{
    protected override void Init()
    {
        base.Init();
        IapLogic.Inst.RegisterSuccess(GoodsType.ChatRoomPreferentialGiftPack, CallBack);
    }

    /// <param name="showCallback">Whether the offer was shown. When not, the usual way to the store is open.</param>
    public void CheckGiftBag(Action<bool> showCallback)
    {
        if (!LogicData.isLocalConditionCheck())
        {
            showCallback(false);
            return;
        }
        // In the hall it would come from nowhere. In the next room it still stands at the side.
        var show = RoomLogic.Inst.LogicData.WhileHere(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIRechargeGiftBag, LogicData.packModel!));
        VornaSwaggerApi.AccountChatRoomGiftPack(new GiftPackInfoParamModel { version = GameConfigs.InsideVersion }).Then(reply =>
        {
            var isThere = reply is { canBuy: true, configModels.Count: > 0 };
            if (isThere)
            {
                LogicData.packModel = reply;
                show();
            }
            showCallback(isThere);
        }).Catch(_ => showCallback(false));
    }

    void CallBack(Goods goods, string res, bool isFirstRecharge)
    {
        if (JsonText.Read<JsonObject>(res)?["resultCode"]?.ToString() != "200")
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRechargeGiftBag);
        if (LogicData.selectGiftBag is { } bought)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
            {
                // With those for the draws of the week come no gifts.
                content = bought.rewardConfig is { Count: > 0 } ? "cr_gift_success_tips" : null,
                items = [new() { assetType = LocalAssetType.Diamond, num = bought.rewardCount }],
                btnNameOK = "result_collect",
            });
        else
            UIManager.Inst.ToastByID("ids_toast_purchased_success", ToastDelayType.MiddleDelay);
        EventManager.Invoke(EventEnum.UpdateVoucher);
        LogicData.ClearGiftBagData();
    }
}

public sealed class RoomRechargeData
{
    const string key = "RechargeGiftBag";
    const int showTime = 360, triggerCount = 2;

    /// <summary>How often the player was short since the last offer, and when that was.</summary>
    public sealed class LocalRechargeGiftBagData
    {
        public uint trigger;
        public long ticks;
    }

    LocalRechargeGiftBagData? m_LocalRechargeGiftBagData;

    /// <summary>The offer that is there now.</summary>
    public AccountChatRoomGiftPackModel? packModel { get; set; }

    /// <summary>What the player has begun to buy.</summary>
    public ChatRoomGiftPackConfigModel? selectGiftBag { get; set; }

    static DateTime Now => TimeHelper.ToUtcDateTime(TimeHelper.ServerMilliseconds, second: false);

    static string StoredAt => key + PlayerData.Inst.IDStr;

    public LocalRechargeGiftBagData localRechargeGiftBagData => m_LocalRechargeGiftBagData ??= StoredJson.Read<LocalRechargeGiftBagData>(PlayerPrefs.GetString(StoredAt, "{}"), "{}") ?? new();

    /// <summary>Seconds for which the offer stays.</summary>
    public int countDownTime => localRechargeGiftBagData.ticks == 0 ? 0
        : (int)Math.Max(0, showTime - (long)(Now - new DateTime(localRechargeGiftBagData.ticks)).TotalSeconds);

    /// <summary>Counts that the player is short; true when an offer is due.</summary>
    public bool isLocalConditionCheck()
    {
        var known = localRechargeGiftBagData;
        if (known.ticks > 0 && GameDay.Of(new DateTimeOffset(known.ticks, TimeSpan.Zero)) == TimeHelper.Today || ++known.trigger < triggerCount)
            return false;
        (known.ticks, known.trigger) = (Now.Ticks, 0);
        SaveLocalRechargeGiftBagData();
        return true;
    }

    void SaveLocalRechargeGiftBagData() => StoredJson.Write(localRechargeGiftBagData, static text => PlayerPrefs.SetString(StoredAt, text));

    public void ClearGiftBagData() => (packModel, selectGiftBag) = (null, null);
}
