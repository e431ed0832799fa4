using System.Numerics;
using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>The bar under the hall: five places, one of them chosen. The shop is a window of its own and never stays chosen.</summary>
public sealed class UINavBar : FixedUIBase, IOpensWith<MainType?>
{
    const string TriggerTweens = "Trigger";
    const float Grown = 1.2f, GrowTime = 0.3f, BlockTime = 2;
    static readonly Vector2 farAway = new(10_000, 0), markPlace = new(-54, -18), markPlaceWhenChosen = new(-34, 62);

    [Bind] readonly Toggle[] tabs = [];
    [Bind] readonly Node[] animationRoots = [];
    [Bind] readonly EntryConfig[] entryConfigs = [];
    [Bind] readonly Node topCollider = null!;
    [Bind] readonly Node nodeNav = null!;
    [Bind] readonly Vector2 offset = new(0, -260);
    [Bind] readonly float duration = 0.3f;

    MainType curTab = MainType.NONE;
    bool init;
    Tween? leaving;
    Vector2 from, to;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    protected override void InitComponent()
    {
        for (var i = 0; i < tabs.Length; i++)
        {
            var tab = (MainType)i;
            tabs[i].onChanged.Add(on => OnToggleValueChange(on, tab));
        }
        from = nodeNav.AnchoredPosition;
        to = from + offset;
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnSignFlagChange, UpdateTab);
        Hear(EventManager.Inst.expChanged, OnExpChanged);
        Hear(EventManager.Inst.ludoWinsChanged, _ => UpdateTab());
        Hear(EventEnum.NewModuelConfigUpdate, UpdateTab);
        Hear<bool>(EventEnum.UIMainMaskShow, ShowMask);
        Hear<string, bool>(EventEnum.MoveToggle, MoveNav);
        Hear(EventEnum.HideNav, HideNav);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        topCollider.AnchoredPosition = farAway;
        nodeNav.KillTweens();
        nodeNav.AnchoredPosition = from;
    }

    protected override void RemoveEvents() => init = false;

    public Toggle GetTab(int idx) => tabs[idx];

    public void Display(MainType? arg)
    {
        UpdateTab();
        var tab = arg ?? MainType.BATTLE;
        if (leaving is { IsOver: false })
            MoveTo(from);
        if (!init)
            ShowChoice(tab);
        else if (tab != curTab)
            tabs[(int)tab].IsOn = true;
        curTab = tab;
        init = true;
    }

    void ShowChoice(MainType chosen)
    {
        for (var i = 0; i < tabs.Length; i++)
        {
            var on = i == (int)chosen;
            Mark(i, on);
            animationRoots[i].Scale = new Vector2(on ? Grown : 1);
        }
    }

    void OnToggleValueChange(bool on, MainType tab)
    {
        if (tab == curTab)
            KeepChoice();
        if (!on || tab == curTab)
            return;
        if (tab == MainType.SHOP)
            OpenShop();
        else
            Choose(tab);
    }

    void OpenShop()
    {
        KeepChoice();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam { Tab1 = StoreTabLevel1.Auto, Tab2 = -1 });
        TrackEventManager.TagClick("Shop", "Shop_click", "100491");
    }

    void KeepChoice()
    {
        for (var i = 0; i < tabs.Length; i++)
            tabs[i].SetWithoutEvent(i == (int)curTab);
    }

    void Choose(MainType tab)
    {
        curTab = tab;
        Tweens.Kill(TriggerTweens);
        for (var i = 0; i < tabs.Length; i++)
        {
            Mark(i, i == (int)tab);
            animationRoots[i].ScaleTo(i == (int)tab ? Grown : 1, GrowTime).With(Eases.OutBack).Named(TriggerTweens);
        }
        if (UIManager.Inst.ExistUI(UIDataMgr.UIMain))
            EventManager.Invoke(EventEnum.UIMainTabChange, tab);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, tab);
    }

    /// <summary>Its red mark stays at the corner of its picture, which a chosen place raises.</summary>
    void Mark(int place, bool isChosen)
    {
        tabs[place].SetWithoutEvent(isChosen);
        tabs[place].Node.Find("dot")?.AnchoredPosition = isChosen ? markPlaceWhenChosen : markPlace;
    }

    // Which places there are

    void OnExpChanged(int experience, int level) => UpdateTab();

    void UpdateTab()
    {
        tabs[(int)MainType.EVENTS].Node.SetActive(PlayerData.Inst.BattleFlag);
        var count = tabs.Count(tab => tab.Node.ActiveSelf);
        if (entryConfigs.FirstOrDefault(entry => entry.EntryLen == count) is not { } config)
        {
            Log.Error($"The navigation bar has no layout for {count} places");
            return;
        }
        for (var i = 0; i < tabs.Length; i++)
        {
            tabs[i].Node.AnchoredPosition = config.EntryPos[i];
            tabs[i].Node.Scale = new Vector2(config.Size);
        }
    }

    // Out of the way

    /// <summary>Stops all touches on the hall for a moment.</summary>
    void ShowMask(bool show)
    {
        CancelScheduled(nameof(UnblockTouches));
        topCollider.AnchoredPosition = show ? Vector2.Zero : farAway;
        if (show)
            After(BlockTime, UnblockTouches);
    }

    void UnblockTouches() => topCollider.AnchoredPosition = farAway;

    void MoveNav(string key, bool hide) => MoveTo(hide ? to : from);

    void HideNav() => leaving = MoveTo(to).Then(() =>
    {
        nodeNav.AnchoredPosition = from;
        CloseUIForm();
    });

    Tween MoveTo(Vector2 place)
    {
        return nodeNav.MoveTo(place, duration);
    }

    /// <summary>Where the places lie when a number of them is shown.</summary>
    public sealed class EntryConfig
    {
        public int EntryLen;
        public Vector2[] EntryPos = [];
        public float Size = 1;
    }
}
