using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Explains the rules of a feature with a page of the server, which can ask the game a few things.</summary>
public sealed class UIH5RulePopUp : PopupUIBase, IOpensWith<H5RuleInfo>
{
    /// <summary>Room that the button below the page takes.</summary>
    const float ConfirmRoom = 140;

    [Bind("Panel/web")] readonly WebView web = null!;
    [Bind("Panel/Bg/Image/Title")] readonly Text title = null!;
    [Bind("Panel/Confirm")] readonly Button confirm = null!;

    H5RuleInfo info = new(H5RuleType.PelmarRule);
    float bottom;

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.H5PopUp, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    protected override void InitComponent()
    {
        base.InitComponent();
        bottom = web.Node.OffsetMin.Y;
        confirm.onClick.Add(OnClickConfirm);
        _ = new PageBridge(web, OnCloseBtnDown);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear(web.onClosing, OnCloseBtnDown);
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear<UIFormType>(EventEnum.StartLoading, layer => MakeWayFor(layer, HideSelf));
        Hear<UIFormType>(EventEnum.StopLoading, layer => MakeWayFor(layer, ReShowSelf));
    }

    public void Display(H5RuleInfo arg)
    {
        info = arg;
        title.Key = TitleOf(info.RuleType);
        UpdateConfirm(info);
        web.Load(AddressOf(info));
        info.ActionStart?.Invoke();
    }

    static string TitleOf(H5RuleType type) => type switch
    {
        H5RuleType.CRTransportations or H5RuleType.Frame => "description",
        H5RuleType.RankActiveRankGuideRule => "rank_activity",
        H5RuleType.CommunityPointsAuctionRule => "ids_ui_auction_tip",
        H5RuleType.LevelRewardRule => "ids_ui_level_reward_rule_title",
        _ => "rules",
    };

    static string AddressOf(H5RuleInfo info)
    {
        var channel = GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI ? 1 : 0;
        var address = string.Create(CultureInfo.InvariantCulture,
            $"{RuleDefine.H5RulePageRoot}/{RuleDefine.PageOf(info.RuleType)}?lang={LanguageManager.Inst.LangID}&timestamp={TimeHelper.ServerSeconds}&huawei={channel}");
        return address + string.Concat(info.ParamsDict.Select(static pair => $"&{Uri.EscapeDataString(pair.Key)}={Uri.EscapeDataString(pair.Value)}"));
    }

    public void UpdateConfirm(H5RuleInfo shown)
    {
        var isShown = shown.ActionConfirm != null;
        confirm.Node.SetActive(isShown);
        web.Node.OffsetMin = new Vector2(web.Node.OffsetMin.X, bottom + (isShown ? ConfirmRoom : 0));
    }

    void OnClickConfirm()
    {
        info.ActionConfirm?.Invoke();
        OnCloseBtnDown();
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();

    protected override void BeforeClose()
    {
        base.BeforeClose();
        info.ActionClose?.Invoke();
    }

    // Out of the way of something that lies over it

    void MakeWayFor(UIFormType layer, Action change)
    {
        if (layer > CurrentUIType.UIForms_Type)
            change();
    }

    public void HideSelf() => Show(false);

    public void ReShowSelf() => Show(true);

    void Show(bool shown)
    {
        m_canvas.Alpha = shown ? 1 : 0;
        m_canvas.BlocksTouches = shown;
        web.Node.SetActive(shown);
    }
}
