using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>All medals of a player. On his own wall he also chooses the three that he wears.</summary>
public sealed class UIMedal : FixedUIBase, IOpensWith<UIMedalParam?>
{
    const int ROW_COUNT = 3, Kinds = 3;

    [Bind] readonly Text txt_star = null!;
    [Bind] readonly Button btn_view = null!;
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_my_badge = null!;
    [Bind] readonly Node sites = null!;
    [Bind] readonly TabGroup tabs = null!;
    [Bind("red0")] readonly Node red0 = null!;
    [Bind("red1")] readonly Node red1 = null!;
    [Bind("red2")] readonly Node red2 = null!;
    [Bind] readonly List ScrollView = null!;
    [Bind] readonly MedalDetailsWidget node_medal_details = null!;

    /// <summary>The medals that can be put on the chosen place.</summary>
    [Bind] readonly Node node_medal = null!;
    [Bind("node_medal/list")] readonly List packList = null!;
    [Bind("node_medal/placeholder/words")] readonly Text nothingToWear = null!;
    [Bind("node_medal/btn_exit")] readonly Button closePack = null!;
    [Bind("node_medal/mask")] readonly Button packMask = null!;

    MedalSite[] btnSites = [];
    UIMedalParam uiParam = new(0, false);
    List<MedalCurrentValue> tabMedalList = [], medalPackList = [];
    int selectSiteIndex, shownKind = 1;

    static MedalLogic Logic => MedalLogic.Inst;

    bool IsMine => uiParam.playerId == PlayerData.Inst.id;

    int Kind => tabs.index + 1;

    protected override void InitComponent()
    {
        Bind(btn_view, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank));
        Bind(btn_rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.Medal)));
        Bind(btn_my_badge, static () => UIManager.Inst.ShowUIMedal(PlayerData.Inst.id, true));
        Bind(closePack, ClosePack);
        Bind(packMask, ClosePack);
        btnSites = [.. sites.GetComponentsInChildren<MedalSite>(true)];
        foreach (var (index, site) in btnSites.Index())
        {
            site.onClick.Add(() => ClickSite(index));
            site.onRemove.Add(MedalLogic.TakeOff);
        }
        tabs.OnValueChanged.Add(_ => TurnTo(Kind));
        ScrollView.Tiles(ROW_COUNT, () => tabMedalList, static medal => medal.medalConfigId, (MedalWidget cell, MedalCurrentValue medal) => cell.Show(medal, IsMine, OpenMedalDetails));
        packList.Tiles(ROW_COUNT, () => medalPackList, static medal => medal.medalConfigId, (MedalWidget cell, MedalCurrentValue medal) => cell.Show(medal, IsMine, WearMedal));
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnResMedalConfigs, OnCatalogue);
        Hear(EventManager.Inst.OnResMedalList, OnList);
        Hear(EventManager.Inst.OnResWearedList, OnWorn);
        Hear(EventManager.Inst.OnReceivedMedalRedDot, _ => AskAgain());
        Hear(EventManager.Inst.OnResMedalClearRedDot, OnSeen);
    }

    public void Display(UIMedalParam? arg)
    {
        uiParam = arg ?? new UIMedalParam(PlayerData.Inst.id, false);
        btn_view.Node.SetActive(!uiParam.fromMedalRank);
        btn_my_badge.Node.SetActive(!IsMine);
        node_medal_details.Node.SetActive(false);
        node_medal.SetActive(false);
        ClosePack();
        tabs.index = 0;
        ShowTab(fromTop: true);
        ShowWorn(null);
        if (IsMine)
            MedalRules.MarkEventsSeen();
    }

    protected override void Ask()
    {
        // A list that comes before the catalogue stays empty.
        Logic.SendMedalConfigRequestIfNotExist();
        Logic.RequestMedalList(uiParam.playerId);
        Logic.GetWearedMedals(uiParam.playerId, autoRequest: true);
    }

    protected override void BeforeHide()
    {
        if (IsMine)
            Logic.ClearRedDot(Kind);
    }

    void OnCatalogue(MedalConfigResponse reply) => Logic.GetWearedMedals(uiParam.playerId, autoRequest: false);

    void OnList(MedalListResponse reply)
    {
        if (reply.Idx == uiParam.playerId)
            ShowTab();
    }

    void OnWorn(WearedMedals worn, int playerId)
    {
        if (playerId != uiParam.playerId)
            return;
        ShowWorn(worn);
        ShowTab();
        if (WindowMotion.IsShown(node_medal))
            UpdatePack();
    }

    void OnSeen(List<int> medals) => ShowNews();

    // The medals

    /// <summary>What he has looked at is not new any more.</summary>
    void TurnTo(int kind)
    {
        if (IsMine && kind != shownKind)
            Logic.ClearRedDot(shownKind);
        shownKind = kind;
        ShowTab(fromTop: true);
    }

    void ShowTab(bool fromTop = false)
    {
        var list = Logic.GetMedalList(uiParam.playerId) is { IsWhole: true } whole ? whole : null;
        txt_star.Content = list?.Star.ToString("N0", CultureInfo.InvariantCulture) ?? "";
        tabMedalList = list?.GetTypeList(Kind) ?? [];
        ScrollView.Refresh(fromTop);
        ShowNews();
    }

    void ShowNews()
    {
        foreach (var (index, mark) in ((Node[])[red0, red1, red2]).Index())
            mark.SetActive(IsMine && Logic.GetTypeAvailable(index + 1) > 0);
    }

    void OpenMedalDetails(MedalCurrentValue medal)
    {
        node_medal_details.Open(tabMedalList, tabMedalList.IndexOf(medal), IsMine);
        if (IsMine)
            Logic.ClearRedDotSingle(medal.medalConfigId);
    }

    // What is worn

    void ShowWorn(WearedMedals? worn)
    {
        foreach (var (index, site) in btnSites.Index())
            site.Show(worn?.Find(medal => medal.Site == index + 1), IsMine);
    }

    void ClickSite(int site)
    {
        selectSiteIndex = site;
        foreach (var (index, other) in btnSites.Index())
            other.IsChosen = index == site;
        WindowMotion.Show(node_medal, true);
        UpdatePack();
        packList.MoveTo(0);
    }

    void ClosePack()
    {
        WindowMotion.Show(node_medal, false);
        foreach (var site in btnSites)
            site.IsChosen = false;
    }

    void UpdatePack()
    {
        medalPackList = MedalList.Sorted(Logic.GetMedalList(uiParam.playerId)?.AllValues.Where(static medal => medal.canBeWeared && !Logic.IsWearedMyself(medal.medalConfigId)) ?? []);
        nothingToWear.Key = Logic.GetSelfWearedMedals() is { Count: > 0 } ? "medal_all_worn" : "medal_none";
        packList.Refresh();
    }

    void WearMedal(MedalCurrentValue medal)
    {
        var site = selectSiteIndex + 1;
        if (!medal.canBeWeared)
            return;
        if (Logic.GetSelfWearedMedals()?.Find(worn => worn.Site == site) == null)
        {
            PutOn();
            return;
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "wear_medal_replace", MsgValueFrom = MsgValueFrom.Toast, FuncOK = PutOn });

        void PutOn()
        {
            MedalLogic.PutOn(medal.medalConfigId, site);
            ClosePack();
        }
    }
}
