using System.Globalization;
using System.Numerics;
using PelmarStore;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

// The upper edge: who the player is, what he owns, and what runs for him.
public sealed partial class UIMain
{
    const string Widgets = "Blueprints/UI/Plaza/Hall/";

    static readonly SKColor asleep = new(153, 153, 153);

    [Bind("Top")] readonly Node m_top = null!;
    [Bind("Top/Head")] readonly Button m_head = null!;
    [Bind("Top/picture")] readonly HeadInfo avatar = null!;
    [Bind("Gold")] readonly RollingMoney m_txtGold = null!;
    [Bind("Diamond")] readonly RollingMoney m_txtDiamond = null!;
    [Bind("Gold/btn_add")] readonly Button m_gold = null!;
    [Bind("Diamond/btn_add")] readonly Button m_diamond = null!;
    [Bind("Setting")] readonly Button m_set = null!;
    [Bind("btn_pack")] readonly Button m_btnPack = null!;
    [Bind("ValidExp")] readonly Button m_validExp = null!;
    [Bind("ValidExp/icon")] readonly Image m_vaildExpImg = null!;

    UIExpInfo? boosts;
    Node? unlockSkinTips;

    void BindTop()
    {
        Bind(m_head, OnHeadDown);
        Bind(m_gold, () => OnMoneyDown(MoneyType.GOLD));
        Bind(m_diamond, () => OnMoneyDown(MoneyType.DIAMOND));
        Bind(m_set, OnSettingDown);
        Bind(m_btnPack, OnSkinPackDown);
        Bind(m_validExp, OnBoostDown);
    }

    // The player

    void ShowPlayer()
    {
        var player = PlayerData.Inst;
        SetMoney(player.gold, player.diamond);
        avatar.ShowMe();
    }

    void SetMoney(long gold, long diamond)
    {
        m_txtGold.Show(gold);
        m_txtDiamond.Show(diamond);
    }

    void SetLevel(int experience, int newLevel)
    {
        EventManager.Invoke(EventEnum.NewModuelUpdate);
    }

    void OnHeadDown()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        TrackEventManager.TagClick("homepage", "user_basci_info_click", "100001");
    }

    void OnMoneyDown(MoneyType type)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(type));
        var (button, id, money) = type == MoneyType.GOLD ? ("gold_click", "100002", PlayerData.Inst.gold) : ("diamond_click", "100003", PlayerData.Inst.diamond);
        TrackEventManager.TagClick("homepage", button, id, "btn_content", money.ToString(CultureInfo.InvariantCulture));
    }

    void OnSettingDown()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        TrackEventManager.TagClick("homepage", "settings_click", "100006");
    }

    // Skins

    void OnSkinPackDown()
    {
        PlazaHttpRequest.Inst.SendSkinMallActivity();
        HallNet.Inst.SendSubscribeSkinRequest();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIThemeStore);
        TrackEventManager.TagClick("homepage", "skin_shop_click", "100005");
        if (unlockSkinTips.Alive() is not { ActiveSelf: true } tip)
            return;
        tip.SetActive(false);
        PlayerPrefsUtil.SetIntWithID(PPDefine.SHOW_NEW_SKIN_UNLOCK_BUBBLE, 1, "");
    }

    void ShowSkinBubble()
    {
        unlockSkinTips = unlockSkinTips.Alive() ?? Templates.Create(Widgets + "SkinTip", m_btnPack.Node)!;
        unlockSkinTips.SetActive(true);
        unlockSkinTips.Scale = Vector2.Zero;
        unlockSkinTips.ScaleTo(1, 0.3f).With(Eases.OutBack);
    }

    // Boosts

    void OnBoostDown()
    {
        if (boosts.Alive() is { } shown && WindowMotion.IsShown(shown.Node))
        {
            shown.Hide();
            return;
        }
        boosts = boosts.Alive() ?? Templates.Create(Widgets + "ExpInfo", m_top)!.GetComponent<UIExpInfo>()!;
        // It can still be on its way out.
        boosts.Node.KillTweens(complete: true);
        boosts.Node.SetActive(true);
        TrackEventManager.TagClick("homepage", "boost_alert_click", "100004");
    }

    /// <summary>The sign is lit while a boost runs, and looks again when the last one ends.</summary>
    void RestartUpdateProps()
    {
        var left = PlayerData.Inst.LastPropTime();
        m_vaildExpImg.Color = left > 0 ? SKColors.White : asleep;
        if (left > 0)
            AfterIfSeen((float)left, RestartUpdateProps);
    }
}
