using Vorna;
using Vorna.Engine;
using VornaSwagger;

namespace PelmarStore;

/// <summary>The shop.</summary>
public sealed class UIStoreNew : FixedUIBase, IOpensWith<StoreParam?>
{
    const string Pages = "Blueprints/UI/Store/Main/Node", SeenRecords = "RecoardTips", Separator = "_";

    [Bind("Panel/Node")] readonly Node body = null!;
    [Bind("Gold")] readonly RollingMoney gold = null!;
    [Bind("Diamond")] readonly RollingMoney diamond = null!;
    [Bind("Gold/btn_add")] readonly Button addGold = null!;
    [Bind("Diamond/btn_add")] readonly Button addDiamond = null!;
    [Bind("Exp")] readonly Button exp = null!;
    [Bind("Exp/Text")] readonly Text expText = null!;
    [Bind] readonly Button btn_pack = null!;
    [Bind] readonly Button btnFeedBack = null!;
    [Bind] readonly Button btnRecoard = null!;
    [Bind("btnRecoard/Tips")] readonly Node recordTips = null!;
    [Bind("TabGroup/Gift")] readonly Toggle gift = null!;
    [Bind("TabGroup/Currency")] readonly Toggle currency = null!;
    [Bind("TabGroup/Privilege")] readonly Toggle privilege = null!;

    readonly Dictionary<StoreTabLevel1, StoreNodeBase> pages = [];
    StoreTabLevel1 currentTab = StoreTabLevel1.Auto;

    /// <summary>What goes on when it closes. Its own pages lead from one to another, and forget nothing of it.</summary>
    Action? closeAction;

    /// <summary>Waits while another page lies over it, and means nothing to whoever opens it from there.</summary>
    Action? coveredAction;

    static bool IsOverGame => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachine) || UIManager.Inst.ExistUI(UIDataMgr.UIGambling);

    public override void SetBasicInfo()
    {
        base.SetBasicInfo();
        if (IsOverGame)
            CurrentUIType.UIForms_ShowMode = UIFormShowMode.Normal;
    }

    protected override void InitComponent()
    {
        Bind(addGold, () => SelectTab(new StoreParam(MoneyType.GOLD)));
        Bind(addDiamond, () => SelectTab(new StoreParam(MoneyType.DIAMOND)));
        Bind(btn_pack, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIThemeStore));
        Bind(btnFeedBack, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIFeedBack));
        Bind(exp, static () => UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("goldpass_32")));
        Bind(btnRecoard, ShowRecords);
        Bind(gift, on => OnTab(on, StoreTabLevel1.Pack));
        Bind(currency, on => OnTab(on, StoreTabLevel1.Currency));
        Bind(privilege, on => OnTab(on, StoreTabLevel1.Privilege));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.moneyChanged, ShowMoney);
        Hear<StoreParam>(EventEnum.StoreSelectTab, SelectTab);
        Hear<AccountExperienceAddModel?>(VornaSwaggerProtocal.ExperienceAdd, _ => ShowDoubleExp());
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        TutorialController.Inst.FinishTutorialDirectly(TutorialEnum.HintShop);
        if (NewModuelLogic.Inst.IsModuleRemind(GameHall.AccountAnimationType.RoyalOpenAnimation))
            NewModuelLogic.Inst.RequestRemindNewModuel(GameHall.AccountAnimationType.RoyalOpenAnimation);
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        ShowDoubleExp();
    }

    public void Display(StoreParam? arg)
    {
        closeAction = arg?.CloseAction ?? closeAction;
        SelectTab(arg);
        recordTips.SetActive(!PlayerPrefsUtil.GetBoolWithID(SeenRecords, false, Separator));
        PlayerPrefsUtil.SetBoolWithID(SeenRecords, true, Separator);
    }

    protected override void UpdateInfo()
    {
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.clickShop);
        btn_pack.Node.SetActive(!IsOverGame);
        IAPTools.Inst.InitIAP();
        IapLogic.Inst.RestoreOrder();
        HallNet.Inst.SendFlushCurrency();
    }

    void ShowMoney(long coins, long diamonds)
    {
        gold.Show(coins);
        diamond.Show(diamonds);
    }

    void ShowDoubleExp()
    {
        var end = PlayerData.Inst.DoubleExpTimeStamp;
        exp.Node.SetActive(end > TimeHelper.ServerSeconds);
        expText.Content = TimeHelper.Timebackward(end, false, false, "0");
    }

    void ShowRecords()
    {
        WindowMotion.Show(recordTips, false);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRecordInfo);
    }

    protected override void OnCloseBtnDown()
    {
        var action = closeAction;
        base.OnCloseBtnDown();
        action?.Invoke();
    }

    protected override void BeforeHide() => (closeAction, coveredAction) = (null, closeAction);

    protected override void RedisplayOnce() => closeAction = coveredAction;

    // The pages

    void SelectTab(StoreParam? param)
    {
        param ??= new StoreParam();
        if (param.Tab1 == StoreTabLevel1.Auto)
            Choose(param);
        var page = PageOf(param.Tab1);
        ShowChoice(param.Tab1);
        page.Display(param.Tab1 == StoreTabLevel1.Privilege ? (param.Tab2 as PrivilegeTab? ?? PrivilegeTab.None, param.Tab3) : param.Tab2);
        OnTabChange(param.Tab1);
    }

    /// <summary>Packs that can be had come first.</summary>
    static void Choose(StoreParam param)
    {
        var logic = StoreLogic.Inst;
        (param.Tab1, param.Tab2) = logic.NeedDisccountTabJump
            ? (StoreTabLevel1.Pack, logic.NeedDisscountEventTabJump ? DiscountTab.Event : DiscountTab.Basic)
            : (StoreTabLevel1.Currency, (object)MoneyType.DIAMOND);
    }

    void ShowChoice(StoreTabLevel1 tab)
    {
        gift.SetWithoutEvent(tab == StoreTabLevel1.Pack);
        currency.SetWithoutEvent(tab == StoreTabLevel1.Currency);
        privilege.SetWithoutEvent(tab == StoreTabLevel1.Privilege);
    }

    void OnTab(bool on, StoreTabLevel1 tab)
    {
        if (!on || tab == currentTab)
            return;
        PageOf(tab).Display(tab == StoreTabLevel1.Privilege ? (PrivilegeTab.None, (object)VipType.None) : -1);
        OnTabChange(tab);
        if (tab == StoreTabLevel1.Privilege)
            TrackEventManager.TagClick("privileges", "privileges_click", "100470");
    }

    void OnTabChange(StoreTabLevel1 tab)
    {
        currentTab = tab;
        foreach (var (name, page) in pages)
            page.Node.SetActive(name == tab);
    }

    StoreNodeBase PageOf(StoreTabLevel1 tab)
    {
        if (pages.TryGetValue(tab, out var page))
            return page;
        var path = Pages + (tab == StoreTabLevel1.Pack ? "Discount" : tab.ToString());
        return pages[tab] = SceneNodeAgent.Instantiate<StoreNodeBase>(body, path, Node)!;
    }
}
