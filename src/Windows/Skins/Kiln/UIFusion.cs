using System.Globalization;
using GameHall;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The kiln: three parts go in, and parts of another skin come out.</summary>
public sealed class UIFusion : FixedUIBase
{
    const int RowCount = 4;
    const float FireTime = 2.4f, Shake = 0.12f, Swelling = 1.04f;

    public enum DropType { ALL = 0, Unlocked = 1, Locked = 2 }

    static readonly string[] filterKeys = ["all", "kiln_yours", "kiln_locked"];

    [Bind("background")] readonly Button btnBackground = null!;
    [Bind("Gold")] readonly RollingMoney gold = null!;
    [Bind("Diamond")] readonly RollingMoney diamond = null!;
    [Bind("Gold/btn_add")] readonly Button moreGold = null!;
    [Bind("Diamond/btn_add")] readonly Button moreDiamonds = null!;
    [Bind("btn_rule")] readonly Button btnRule = null!;
    [Bind] readonly Node kiln = null!;
    [Bind] readonly Node mouth = null!;
    [Bind("fusion_vfx")] readonly Node fusionVfx = null!;
    [Bind("node_put_on")] readonly Node places = null!;
    [Bind("node_syn")] readonly Node nodeSyn = null!;
    [Bind("node_frags")] readonly Node nodeFrags = null!;
    [Bind("node_frags/btn_selected")] readonly Button btnSelected = null!;
    [Bind("node_frags/btn_selected/Text")] readonly Text selectTxt = null!;
    [Bind("node_frags/btn_selected/tag")] readonly Node chooseTag = null!;
    [Bind("node_frags/btn_quick_select")] readonly Button btnQuickSelect = null!;
    [Bind("node_frags/btn_exit")] readonly Button btnFragsExit = null!;
    [Bind("node_frags/ScrollView")] readonly List loopView = null!;
    [Bind("node_frags/choose")] readonly Node chooseItems = null!;
    [Bind("node_fusion_pool")] readonly FusionPool nodeFusionPool = null!;

    FusionSiteWidget[] sites = [];
    FusionSynWidget[] synWidgets = [];

    /// <summary>What can still go in: copies, without the parts that lie before the kiln.</summary>
    readonly List<SkinItem> allSkins = [];

    DropType curSelected;
    bool hasChosenFilter;
    bool isComposing;

    /// <summary>What has come out, until it is shown.</summary>
    List<FragmentComposeRewardModel>? comeOut;

    static FragmentComposeInfoV2Model? Model => FusionLogic.Inst.LogicData.ComposeModel;

    IEnumerable<SkinItem> Inside => sites.Select(static site => site.skinItem).OfType<SkinItem>();

    protected override void InitComponent()
    {
        Bind(moreGold, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(MoneyType.GOLD)));
        Bind(moreDiamonds, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null));
        Bind(btnRule, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.Fusion)));
        Bind(btnSelected, () => ShowChooseItems(!WindowMotion.IsShown(chooseItems)));
        Bind(btnQuickSelect, OnClickQuickSelect);
        Bind(btnFragsExit, HideNodeFrags);
        Bind(btnBackground, HideNodeFrags);
        sites = [.. places.GetComponentsInChildren<FusionSiteWidget>()];
        synWidgets = [.. nodeSyn.GetComponentsInChildren<FusionSynWidget>()];
        foreach (var site in sites)
            site.Init(OnClickSite, RefreshSites);
        foreach (var (option, button) in chooseItems.GetComponentsInChildren<Button>(withInactive: true).Index())
            Bind(button, () => OnClickChooseItem((DropType)option));
        loopView.Tiles(RowCount, () => allSkins, static skin => skin.skinId, (FusionItemWidget tile, SkinItem skin) => tile.Init(skin, PutOnWithLockTip));
        Hear(EventManager.Inst.FusionSuccess, FusionSuccess);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.moneyChanged, ShowMoney);
        Hear(EventManager.Inst.onThemeSorted, UpdateSkins);
        Hear(EventManager.Inst.FusionFail, FusionFail);
        Hear(EventManager.Inst.DayBegan, AskForFires);
        TrackEventManager.TagExpo("3000010", "fusion_expo", "fusion", "user_id", PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture));
    }

    protected override void RemoveEvents() => StopFire();

    /// <summary>Whoever doesn't wait for the fire sees at once what comes out.</summary>
    protected override void BeforeClose()
    {
        if (comeOut != null)
            TellRewards();
    }

    public override void Display()
    {
        base.Display();
        InitFusionUI();
    }

    /// <summary>Whoever was in the shop finds his parts before the kiln, and whatever has come out of it meanwhile.</summary>
    protected override void RedisplayOnce()
    {
        if (comeOut != null)
            ShowRewards();
        else
            RefreshSites();
    }

    void InitFusionUI()
    {
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        StopFire();
        nodeFusionPool.Node.SetActive(false);
        foreach (var site in sites)
            site.Clear();
        ShowFires();
        ShowChooseItems(false);
        hasChosenFilter = false;
        Filter(DropType.Unlocked);
        RefreshSites();
        WindowMotion.Raise(nodeFrags);
    }

    void ShowFires()
    {
        foreach (var kind in synWidgets)
            kind.Init(Model, RequestFusion, nodeFusionPool.Show);
    }

    /// <summary>With the week the skin changes that comes out more often.</summary>
    void AskForFires() => FusionLogic.Inst.RequestFires(ShowFires).For(this);

    void ShowMoney(long coins, long diamonds)
    {
        gold.Show(coins);
        diamond.Show(diamonds);
    }

    // The parts

    /// <summary>Whoever has parts of locked skins only begins with all of them.</summary>
    void UpdateSkins()
    {
        allSkins.Clear();
        allSkins.AddRange(PartsWithout([.. Inside]));
        if (allSkins.Count == 0 && !hasChosenFilter && !Inside.Any())
        {
            Filter(DropType.ALL);
            allSkins.AddRange(PartsWithout([]));
        }
        loopView.Refresh();
    }

    /// <summary>A locked skin is not touched when its parts are just enough for it. One that he has only for some time is locked here: he needs its parts afterwards.</summary>
    SkinItem[] PartsWithout(SkinItem[] taken)
    {
        var parts = new List<SkinItem>();
        foreach (var own in ThemeManager.Inst.AllSkins)
        {
            var skin = own.Clone();
            skin.isUnlock = own.IsForGood;
            skin.currentFragmentCount -= taken.Count(part => part.skinId == skin.skinId);
            var fits = skin.isUnlock ? curSelected != DropType.Locked : curSelected != DropType.Unlocked && skin.currentFragmentCount != skin.SkinConfig?.count;
            if (skin.currentFragmentCount > 0 && fits)
                parts.Add(skin);
        }
        return [.. parts.OrderBy(Order)];
    }

    static (bool, SkinType, int, int) Order(SkinItem skin) => (!skin.isUnlock, skin.skinType, skin.SkinConfig?.skinQuality ?? 0, skin.skinId);

    void HideNodeFrags()
    {
        ShowChooseItems(false);
        WindowMotion.Lower(nodeFrags);
    }

    void ShowChooseItems(bool isOpen)
    {
        WindowMotion.Show(chooseItems, isOpen, chooseItems);
        chooseTag.Scale = new(1, isOpen ? -1 : 1);
    }

    void OnClickChooseItem(DropType filter)
    {
        ShowChooseItems(false);
        hasChosenFilter = true;
        Filter(filter);
        UpdateSkins();
    }

    void Filter(DropType filter)
    {
        curSelected = filter;
        selectTxt.Key = filterKeys[(int)filter];
    }

    // The places before the kiln

    void RefreshSites()
    {
        UpdateSkins();
        var key = string.Concat(Inside.Select(static skin => skin.SkinConfig?.skinQuality).OfType<int>().Order());
        var chances = Model?.rewardConfig?.Find(config => config.id == key);
        foreach (var kind in synWidgets)
            kind.UpdateProbability(chances);
    }

    void OnClickSite()
    {
        if (isComposing)
            return;
        if (WindowMotion.IsShown(nodeFrags))
        {
            UIManager.Inst.ToastByID("ids_toast_fusion_choose");
            return;
        }
        loopView.Reset();
        WindowMotion.Raise(nodeFrags);
    }

    void PutOnWithLockTip(SkinItem skin)
    {
        ShowChooseItems(false);
        if (isComposing)
            return;
        if (skin.isUnlock)
            PutOn(skin);
        else
            ShowSkinLockTip(() => PutOn(skin), [skin]);
    }

    void PutOn(SkinItem skin)
    {
        if (!Array.Exists(sites, site => site.PutOn(skin)))
        {
            UIManager.Inst.ToastByID("fusion_site_full");
            return;
        }
        RefreshSites();
        if (Inside.Count() == sites.Length)
            HideNodeFrags();
    }

    /// <summary>What lies there now counts too.</summary>
    void OnClickQuickSelect()
    {
        if (isComposing)
            return;
        var parts = PartsWithout([]);
        if (parts.Sum(static skin => skin.currentFragmentCount) < sites.Length)
        {
            UIManager.Inst.ToastByID("frag_not_enough");
            return;
        }
        var chosen = KilnChoice.Of(parts, sites.Length);
        SkinItem[] locked = [.. chosen.Where(static skin => !skin.isUnlock).DistinctBy(static skin => skin.skinId)];
        if (locked.Length == 0)
            Fill();
        else
            ShowSkinLockTip(Fill, locked);

        void Fill()
        {
            foreach (var site in sites)
                site.Clear();
            chosen.ForEach(PutOn);
        }
    }

    /// <summary>Whoever melts parts of what he doesn't have yet is asked first, or once a day if he likes.</summary>
    static void ShowSkinLockTip(Action then, SkinItem[] locked)
    {
        var today = TimeHelper.Today.DayNumber;
        if (PlayerPrefsUtil.GetIntWithID(PPDefine.FUSION_SKIN_NOT_HAVE_TIP, 0, "_") == today)
        {
            then();
            return;
        }
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo
        {
            TextValue = locked.Length == 1 ? "fusion_skin_not_have" : "fusion_skins_not_have",
            MsgValueFrom = MsgValueFrom.Toast,
            Params = [string.Join(", ", locked.Select(static skin => skin.Name))],
            FunckNotPromp = isSet => PlayerPrefsUtil.SetIntWithID(PPDefine.FUSION_SKIN_NOT_HAVE_TIP, isSet ? today : 0, "_"),
            FuncOK = then,
        });
    }

    // The fire

    void RequestFusion(FragmentComposeConfigModel config)
    {
        var money = (MoneyType)(config.spentType - 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITripleMsgBox, new MsgBoxInfo
        {
            TextValue = config.type == 1 ? "fusion_common_syn_ask" : "fusion_high_syn_ask",
            MsgValueFrom = MsgValueFrom.Toast,
            Params = [$"{config.spentNum:N0}", TextFormat.Fill(LocalizationManager.GetLocalizationData(money == MoneyType.GOLD ? "golds_low" : "diamonds_low"), config.spentNum)],
            FuncOK = () =>
            {
                if (isComposing || !PlayerData.Inst.CostMoney(money, config.spentNum))
                    return;
                SetComposing(true);
                FusionLogic.Inst.RequestFusionComposed(config.id, [.. Inside.Select(static skin => skin.skinId)]);
            },
        });
    }

    void SetComposing(bool isOn)
    {
        isComposing = isOn;
        foreach (var site in sites)
            site.SetComposing(isOn);
        foreach (var kind in synWidgets)
            kind.SetComposing(isOn);
    }

    void FusionSuccess(List<FragmentComposeRewardModel> rewards)
    {
        comeOut = rewards;
        if (!Node.ActiveInHierarchy)
        {
            if (!UIManager.Inst.IsCovered(UIDataMgr.UIFusion))
                TellRewards();
            return;
        }
        fusionVfx.SetActive(true);
        kiln.ScaleTo(Swelling, Shake).With(Eases.InOutSine).Repeat(-1, backAndForth: true);
        foreach (var site in sites)
            site.Melt(mouth);
        After(FireTime, ShowRewards);
    }

    void ShowRewards()
    {
        InitFusionUI();
        TellRewards();
    }

    void TellRewards()
    {
        var rewards = comeOut ?? [];
        comeOut = null;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
        {
            titleType = GetObjectTitle.Congratulations,
            content = "ids_ui_fusion_success",
            items = [.. rewards.Select(static reward => new GetObjectItem
            {
                assetType = LocalAssetType.Frag,
                id = reward.skinId,
                url = reward.skinFragmentImageUrl,
                num = reward.skinFragmentCount,
                quality = reward.skinQuality,
            })],
        });
    }

    void StopFire()
    {
        CancelScheduled(nameof(ShowRewards));
        fusionVfx.SetActive(false);
        kiln.KillTweens();
        kiln.Scale = System.Numerics.Vector2.One;
        SetComposing(false);
    }

    /// <summary>A number is a refusal, which the player has read already.</summary>
    void FusionFail(string message)
    {
        SetComposing(false);
        if (!int.TryParse(message, CultureInfo.InvariantCulture, out _))
            UIManager.Inst.ToastByID("fusion_fail");
    }
}
