using PelmarStore;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A ladder of rewards. Each takes a short film, one after the other.</summary>
public sealed class UIAdvertisingMall : FixedUIBase, IOpensWith<(AccountAdShopNewModel model, int source)>
{
    [Bind("Gold")] readonly RollingMoney gold = null!;
    [Bind("Diamond")] readonly RollingMoney diamond = null!;
    [Bind("Gold/btn_add")] readonly Button addGold = null!;
    [Bind("Diamond/btn_add")] readonly Button addDiamond = null!;
    [Bind] readonly Text title = null!;
    [Bind] readonly Text about = null!;
    [Bind] readonly Node node = null!;
    [Bind] readonly Node line = null!;
    [Bind] readonly Node node_progress = null!;
    [Bind] readonly Node node_received = null!;

    protected override void InitComponent()
    {
        Bind(addGold, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD)));
        Bind(addDiamond, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.DIAMOND)));
    }

    protected override void RegisterEvents()
    {
        AdRewardLogic.Inst.Register(AdType.AdMall);
        Hear(EventManager.Inst.OnAdMallRes, UpdateAds);
        Hear(EventManager.Inst.moneyChanged, ShowMoney);
    }

    protected override void Ask() => AdRewardLogic.Inst.AdShopAccountRequest(true);

    protected override void RemoveEvents() => AdRewardLogic.Inst.Unregister(AdType.AdMall);

    /// <param name="arg">The ladder, and where the player comes from: 1 the page of events, 2 the hall.</param>
    public void Display((AccountAdShopNewModel model, int source) arg)
    {
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        var (model, source) = arg;
        UpdateAds(model);
        TrackEventManager.TagExpo("1000033", "ad_expo", "events_ad_mall", "page_type", $"{MultipleOf(model)}", "page_source", $"{source}");
    }

    void ShowMoney(long coins, long diamonds)
    {
        gold.Show(coins);
        diamond.Show(diamonds);
    }

    internal static int MultipleOf(AccountAdShopNewModel? model) => model is { isDouble: true } ? model.doubleRewardMultiple : 1;

    void UpdateAds(AccountAdShopNewModel model)
    {
        title.Key = model.isDouble ? "film_double_day" : "film_every_day";
        about.Key = model.isDouble ? "film_twice" : "film_small_prizes";
        var steps = model.configModels ?? [];
        var current = steps.FindIndex(static step => !step.isReceived);
        var place = 0;
        node.ShowRows(steps, (row, step) => row.GetComponent<AdRewardWidget>()!.Init(step, place++, current, MultipleOf(model)), before: 1);
        line.SetActive(steps.Count > 1);
        node_progress.Scale = new(1, steps.Count < 2 ? 0 : (current < 0 ? steps.Count - 1 : current) / (steps.Count - 1f));
        node_received.SetActive(!model.canReceive);
        if (!model.canReceive)
            TrackEventManager.TagVisit("1000002", "page_visit", "events_ad_mall_award_end", []);
    }

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        TrackEventManager.TagClick("events_ad_mall", "events_ad_mall_exit_click", "100206");
    }
}
