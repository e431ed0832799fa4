using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The skins of one kind of goods, on a page for each sort of them.</summary>
public sealed class UIGameTheme : FixedUIBase, IOpensWith<(ThemeType type, SubTheme? page)?>
{
    const int Usual = 4, Wide = 3, Widest = 2;
    const float MoveTime = 0.2f, Top = 180, BannerRoom = 314, TabRoom = 130;

    [Bind("Title")] readonly ThemeTitleItem title = null!;
    [Bind("Diamond")] readonly RollingMoney diamond = null!;
    [Bind("Diamond/btn_add")] readonly Button m_dia = null!;
    [Bind] readonly Node goTabs = null!;
    [Bind("goTabs")] readonly ThemeDockTween tabsPlace = null!;
    [Bind] readonly List m_list = null!;
    [Bind] readonly UIThemeBanner m_banner = null!;
    [Bind] readonly Button m_rule = null!;

    ThemeType m_themeType = ThemeType.PELMAR;
    SubTheme m_currentTheme;

    static readonly Dictionary<SubTheme, (SkinType Type, string Key)> pages = new()
    {
        [SubTheme.DICE] = (SkinType.Dice, "skins_dice"),
        [SubTheme.TOKEN] = (SkinType.Token, "skins_pieces"),
        [SubTheme.BUBBLE] = (SkinType.Bubble, "skins_bubbles"),
        [SubTheme.THEME] = (SkinType.Theme, "skins_boards"),
        [SubTheme.BingoBG] = (SkinType.BingoBG, "skins_cards"),
        [SubTheme.BingoClick] = (SkinType.BingoClick, "skins_stamps"),
        [SubTheme.EntryEffect] = (SkinType.EntryAnimation, "skins_entrances"),
        [SubTheme.PlayerInfoTheme] = (SkinType.PlayerInfoTheme, "skins_looks"),
        [SubTheme.PlayerInfoAdornment] = (SkinType.Decoration, "skins_charms"),
        [SubTheme.PlayerInfoCover] = (SkinType.Cover, "skins_covers"),
        [SubTheme.Captures] = (SkinType.ChessFightAnimation, "skins_captures"),
        [SubTheme.Arrivals] = (SkinType.ChessEndAnimation, "skins_arrivals"),
    };

    static SubTheme[] PagesOf(ThemeType type) => type switch
    {
        ThemeType.BINGO => [SubTheme.BingoBG, SubTheme.BingoClick],
        ThemeType.EntryEffect => [SubTheme.EntryEffect],
        ThemeType.PieceEffects => [SubTheme.Captures, SubTheme.Arrivals],
        ThemeType.PlayerInfo => [SubTheme.PlayerInfoTheme, SubTheme.PlayerInfoAdornment, SubTheme.PlayerInfoCover],
        _ => [SubTheme.DICE, SubTheme.TOKEN, SubTheme.BUBBLE, SubTheme.THEME],
    };

    /// <summary>All shelves are empty until the hall has told what lies there.</summary>
    List<SkinItem>? Skins => ThemeManager.Inst.AllSkins.Any() ? ThemeManager.Inst.GetSkinItemList(pages[m_currentTheme].Type) : null;

    int PerRow => m_currentTheme switch
    {
        SubTheme.THEME or SubTheme.BingoBG => Wide,
        >= SubTheme.EntryEffect and < SubTheme.Captures => Widest,
        _ => Usual,
    };

    protected override void InitComponent()
    {
        Bind(m_dia, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null));
        Bind(m_rule, OnRule);
        m_list.Tiles(() => PerRow, () => Skins, static skin => skin.skinId, (GameSkinStoreItem tile, SkinItem skin) => tile.SetBasicInfo(skin, PerRow));
    }

    void OnRule()
    {
        var rules = new H5RuleInfo(m_themeType == ThemeType.PELMAR ? H5RuleType.ThemeStore : H5RuleType.BingoThemeStore);
        if (m_themeType != ThemeType.PELMAR)
            rules.ParamsDict["shopType"] = "1";
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, rules);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.onThemeSorted, RenewSkins);
        Hear(EventManager.Inst.moneyChanged, ShowMoney);
        Hear<List<ChatRoom.BannerData>>(EventEnum.UpdateSkinMallActivity, _ => ShowBanners(MoveTime));
        Hear(GameThemeOP.RefreshBanner, () => ShowBanners(MoveTime));
    }

    protected override void Ask()
    {
        SkinLogic.Inst.SendSkinRequest();
        PrivilegeLogic.Inst.RequestPrivilegeInfo(false);
    }

    void ShowMoney(long gold, long diamonds) => diamond.Show(diamonds);

    /// <param name="arg">The kind of goods, and the page when it isn't the first one.</param>
    public void Display((ThemeType type, SubTheme? page)? arg)
    {
        var (type, page) = arg ?? (ThemeType.PELMAR, null);
        m_themeType = type;
        m_currentTheme = page ?? PagesOf(type)[0];
        title.SetTxt(type switch { ThemeType.BINGO => "skins_bingo", ThemeType.EntryEffect => "skins_entrances", ThemeType.PlayerInfo => "skins_profile", ThemeType.PieceEffects => "styles_effects", _ => "skins_pelmari" });
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        ShowTabs();
        ShowBanners(0);
        ShowSkins();
        SkinGuide.ShowSkin();
    }

    /// <summary>He can have won parts meanwhile, or bought what brings skins.</summary>
    protected override void RedisplayOnce() => RenewSkins();

    protected override void RemoveEvents() => MarkSeen();

    /// <summary>What is below them moves up when there are none.</summary>
    void ShowBanners(float time)
    {
        var hasBanners = m_themeType == ThemeType.PELMAR && ThemeManager.Inst.GetBannersWithDateCheck().Count > 0;
        m_banner.Node.SetActive(hasBanners);
        if (hasBanners)
            m_banner.Redraw();
        var top = -Top - (hasBanners ? BannerRoom : 0);
        tabsPlace.OutToPos(0, top, time);
        m_list.Node.OffsetMax = m_list.Node.OffsetMax with { Y = top - (goTabs.ActiveSelf ? TabRoom : 0) };
    }

    void ShowTabs()
    {
        var tabs = PagesOf(m_themeType);
        goTabs.SetActive(tabs.Length > 1);
        goTabs.ShowRows(tabs, (node, page) =>
        {
            var tab = node.GetComponent<SkinTab>()!;
            tab.Show(pages[page].Key, page == m_currentTheme, ThemeManager.Inst.GetFragmentData(pages[page].Type));
            tab.OnChosen = () => ShowPage(page);
        });
    }

    void ShowPage(SubTheme page)
    {
        if (page == m_currentTheme)
            return;
        MarkSeen();
        m_currentTheme = page;
        ShowTabs();
        ShowSkins();
    }

    /// <summary>Whoever leaves a page has looked at what was new on it.</summary>
    void MarkSeen() => ThemeManager.Inst.SetFragmentData(pages[m_currentTheme].Type, true);

    void ShowSkins() => ShowSkins(fromTop: true);

    /// <summary>Whoever has bought something finds himself where he was.</summary>
    void RenewSkins()
    {
        ShowTabs();
        ShowSkins(fromTop: false);
    }

    void ShowSkins(bool fromTop)
    {
        m_list.Refresh(fromTop);
    }
}

/// <summary>The way to one page of skins.</summary>
public sealed class SkinTab : Component
{
    [Bind] readonly Text off = null!;
    [Bind] readonly Text on = null!;
    [Bind] readonly Node dot = null!;

    public Action? OnChosen { get; set; }

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => OnChosen?.Invoke());

    public void Show(string key, bool isChosen, bool hasNew)
    {
        GetComponent<Image>()!.Style = isChosen ? "tab on" : "tab";
        off.Key = on.Key = key;
        off.Node.SetActive(!isChosen);
        on.Node.SetActive(isChosen);
        dot.SetActive(hasNew && !isChosen);
    }
}
