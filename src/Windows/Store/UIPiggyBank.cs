using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The piggy bank: what is in it, and the way to break it open when it is full.</summary>
public sealed class UIPiggyBank : FixedUIBase
{
    const float FirstCoin = 0.6f, CountTime = 1;

    [Bind] readonly Button btnRule = null!;
    [Bind] readonly Button btnPurchase = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Node pig = null!;
    [Bind] readonly Node coin = null!;
    [Bind] readonly Image progress = null!;
    [Bind] readonly Text txtCurrent = null!;
    [Bind] readonly Text txtMax = null!;
    [Bind] readonly Text txtDiscount = null!;
    [Bind] readonly Text txtPrice = null!;

    AccountCoinBoxModel? model;

    static PiggyBankData Data => PiggyBankLogic.Inst.LogicData;

    StoreItem? storeItem => StoreLogic.Inst.GetStoreItem(model?.productId);

    protected override void InitComponent()
    {
        Bind(btnRule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.CoinBox)));
        Bind(btnPurchase, OnClickPurchase);
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnPiggyBankRes, UpdateInfo);
        Hear(EventEnum.IapUpdate, UpdatePrice);
    }

    protected override void Ask() => PiggyBankLogic.Inst.RequestPiggyBank(null);

    protected override void RemoveEvents()
    {
        Tweens.Kill(this);
        model = null;
    }

    protected override void RedisplayOnce() => UpdateInfo();

    protected override void UpdateInfo()
    {
        if (Data.Model is { } known)
            UpdateInfo(known);
        IapLogic.Inst.RestoreOrder();
        TrackEventManager.TagExpo("3000043", "PiggyBank_price_page_expo", "PiggyBank_price_page");
    }

    void UpdateInfo(AccountCoinBoxModel bank)
    {
        if (model?.currentNum != bank.currentNum)
            Fill(bank);
        model = bank;
        var isFull = bank.limitNum > 0 && bank.currentNum >= bank.limitNum;
        title.Key = isFull ? "piggy_full" : "piggy_fills";
        btnPurchase.GetComponent<Image>()!.Style = isFull ? "btn saffron" : "btn grey";
        txtMax.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("piggy_holds"), Number(bank.limitNum));
        txtDiscount.Content = $"+{bank.extraNum}%";
        UpdatePrice();
        if (Data.HasRedot)
            Data.MarkSeen();
    }

    /// <summary>What the last games have put in falls in now.</summary>
    void Fill(AccountCoinBoxModel bank)
    {
        Tweens.Kill(this);
        var added = Math.Clamp(Data.AddCache.Value, 0, bank.currentNum);
        Show(bank.currentNum - added, bank.limitNum);
        if (added == 0)
            return;
        coin.AnchoredPosition = new Vector2(0, 260);
        coin.MoveTo(Vector2.Zero, FirstCoin).With(Eases.InQuad).Named(this);
        pig.ScaleTo(new Vector2(1.04f, 0.96f), 0.12f).After(FirstCoin).Named(this).Then(() => pig.ScaleTo(1, 0.3f).With(Eases.OutBack));
        Tweens.Value(bank.currentNum - added, bank.currentNum, CountTime, coins => Show((int)coins, bank.limitNum)).After(FirstCoin).On(Node).Named(this)
            .Then(() => Show(bank.currentNum, bank.limitNum));
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.CoinRaise);
        Data.AddCache.Value = 0;
    }

    void Show(int coins, int limit)
    {
        txtCurrent.Content = Number(coins);
        progress.FillAmount = limit > 0 ? Math.Clamp(coins / (float)limit, 0, 1) : 0;
    }

    static string Number(int coins) => coins.ToString("N0", CultureInfo.InvariantCulture);

    void UpdatePrice() => txtPrice.Content = storeItem?.GetPrice() ?? "";

    void OnClickPurchase()
    {
        if (model is not { limitNum: > 0 } || storeItem == null)
            UIManager.Inst.ToastByID("ids_toast_iaptools_loading", ToastDelayType.LongDelay);
        else if (model.currentNum < model.limitNum)
            UIManager.Inst.ToastByID("ids_toast_piggy_bank_not_full", ToastDelayType.ShortDelay);
        else
            IapLogic.Inst.StartPayOrder(storeItem.goods, new SimpleOrder { coinBoxId = model.coinBoxId });
    }
}
