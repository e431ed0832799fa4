using System.Globalization;
using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>The market for parts of skins, with other packs each week.</summary>
public sealed class TimeLimitedActivitiesLogic : SingletonLogic<TimeLimitedActivitiesLogic, TimeLimitedActivitiesData>
{
    /// <summary>The server's answers when the market has ended meanwhile.</summary>
    static readonly int[] isOver = [101201, 101202, 101204, 101206];

    bool isAsking;

    protected override void Init()
    {
        base.Init();
        IapLogic.Inst.RegisterSuccess(GoodsType.SkinGift, ShowRechargeRes);
    }

    /// <summary>Whether there is a market now, and with it what the player can still buy there.</summary>
    public void SendSkinGiftPackConfing() => VornaSwaggerApi.SkinGiftPackConfig().Then(market =>
    {
        LogicData.Market = market;
        if (market != null)
            SendAccountSkinGiftPackModel();
        else
        {
            LogicData.Packs = [];
            Tell();
        }
    });

    void SendAccountSkinGiftPackModel() => VornaSwaggerApi.AccountSkinGiftPack(new() { version = GameConfigs.InsideVersion }).Then(packs =>
    {
        LogicData.Packs = packs?.infoModels ?? [];
        Tell();
    });

    void Tell()
    {
        EventManager.Inst.OnShowActivity.Invoke();
        EventManager.Inst.OnFrozenStatus.Invoke(LogicData.CanTakeFree);
    }

    /// <summary>Takes a pack that is free, or paid with coins or diamonds. Taps while the server is asked do nothing.</summary>
    public void SendGetGiftPack(SkinGiftPackInfoModel pack)
    {
        if (isAsking)
            return;
        isAsking = true;
        VornaSwaggerApi.SkinGiftPackReceived(new()
        {
            giftPackId = pack.id,
            activityId = pack.packId,
            skinIds = [.. LogicData.ChoiceOf(pack).Select(static skin => skin.skinId)],
        }).Then(reply =>
        {
            isAsking = false;
            ShowRewards(reply, false);
        }).Catch(error =>
        {
            isAsking = false;
            if (!int.TryParse(error.Message, CultureInfo.InvariantCulture, out var code))
                UIManager.Inst.ToastByID("ids_toast_noNetError");
            else if (isOver.Contains(code))
                UIManager.Inst.ToastByID("ids_toast_market_over");
            SendSkinGiftPackConfing();
        });
    }

    public void Buy(SkinGiftPackInfoModel pack)
    {
        var chosen = LogicData.ChoiceOf(pack);
        var bits = (pack.detailConfig ?? []).Index().Where(skin => chosen.Contains(skin.Item)).Sum(static skin => 1 << skin.Index);
        IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(StoreLogic.Inst.GetStoreItem(pack.productId)?.goods) { activityId = pack.packId, giftId = pack.id, giftIndex = bits });
    }

    void ShowRechargeRes(Goods goods, string text, bool isFirst) => VornaSwaggerClient.ApiRes<SkinGiftPackRewardModel?>(text, "", reply => ShowRewards(reply, isFirst), null);

    /// <summary>Tells the windows who has won in the running prize quiz.</summary>
    public void SendPrizeQuizBroadcastModel()
    {
        if (PrizeQuizLogic.Inst.LogicData.PrizeQuizModel is { } quiz)
            VornaSwaggerApi.PrizeQuizBroadcast(new() { seasonId = quiz.id })
                .Then(static winners => EventManager.Inst.BroadcastInfoCallBackByGame.Invoke(winners ?? []));
    }

    void ShowRewards(SkinGiftPackRewardModel? reply, bool isFirst)
    {
        SendSkinGiftPackConfing();
        SkinLogic.Inst.SendSkinRequest();
        StoreLogic.PayRewardShow(reply?.rewardModels, isFirst);
    }
}

public sealed class TimeLimitedActivitiesData
{
    readonly Dictionary<int, List<int>> choices = [];

    /// <summary>Null when there is none now.</summary>
    public SkinGiftPackConfigModel? Market { get; set; }

    public List<SkinGiftPackInfoModel> Packs { get; set; } = [];

    /// <summary>A free pack waits.</summary>
    public bool CanTakeFree => Market is { isShowEnter: true } && Packs.Exists(static pack => pack is { canBuy: true, spentType: 0 });

    /// <summary>The skins that the player takes of a pack, in the order in which he ticked them; the first ones until he has chosen.</summary>
    public List<SkinGiftPackDetailModel> ChoiceOf(SkinGiftPackInfoModel pack)
    {
        var all = pack.detailConfig ?? [];
        var chosen = (choices.GetValueOrDefault(pack.id) ?? []).Select(id => all.Find(skin => skin.skinId == id)).OfType<SkinGiftPackDetailModel>().ToList();
        return chosen.Count == pack.choiceNum ? chosen : [.. all.Take(pack.choiceNum)];
    }

    public void Choose(SkinGiftPackInfoModel pack, IEnumerable<SkinGiftPackDetailModel> skins) => choices[pack.id] = [.. skins.Select(static skin => skin.skinId)];

    public void ForgetChoices() => choices.Clear();
}
