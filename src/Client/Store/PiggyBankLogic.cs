using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>The piggy bank, into which each game puts some coins.</summary>
public sealed class PiggyBankLogic : SingletonLogic<PiggyBankLogic, PiggyBankData>
{
    protected override void Init()
    {
        base.Init();
        IapLogic.Inst.RegisterSuccess(GoodsType.CoinBox, PurchaseSuccess);
    }

    public void RequestPiggyBank(Action? success) => VornaSwaggerApi.AccountCoinBox().Then(model =>
    {
        if (model == null)
            return;
        LogicData.Model = model;
        EventManager.Inst.OnPiggyBankRes.Invoke(model);
        success?.Invoke();
    });

    /// <summary>What the table says of it after a game.</summary>
    /// <param name="added">What the game has put in; the window lets it fall in when it opens next.</param>
    public void UpdatePiggyBank(int limit, int current, int added)
    {
        var model = LogicData.Model ??= new();
        (model.limitNum, model.currentNum) = (limit, current);
        LogicData.AddCache.Value += added;
    }

    void PurchaseSuccess(Goods goods, string www, bool isFirst) => VornaSwaggerClient.ApiRes<CoinBoxPayRes?>(www, "", reply =>
    {
        if (reply == null)
            return;
        RequestPiggyBank(null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
        {
            btnNameOK = "result_collect",
            items = [new GetObjectItem { assetType = (LocalAssetType)reply.RewardType, num = reply.RewardValue }],
        });
    }, null);
}

public sealed class CoinBoxPayRes { public int RewardType, RewardValue; }

public sealed class PiggyBankData
{
    const string Separator = "_";

    /// <summary>Coins that no window has shown yet.</summary>
    public PiggyBankAddCache AddCache { get; } = new();

    public AccountCoinBoxModel? Model { get; set; }

    /// <summary>It is full, and the player has not seen that yet.</summary>
    public bool HasRedot => Model is { limitNum: > 0 } bank && bank.currentNum >= bank.limitNum && PlayerPrefsUtil.GetStringWithID(PPDefine.PIGGY_RED_DOT, "", Separator) != $"{bank.coinBoxId}";

    public void MarkSeen() => PlayerPrefsUtil.SetStringWithID(PPDefine.PIGGY_RED_DOT, $"{Model?.coinBoxId}", Separator);
}

public sealed class PiggyBankAddCache() : CacheWithID<int>(PPDefine.PIGGY_BANK_ADD, "0");
