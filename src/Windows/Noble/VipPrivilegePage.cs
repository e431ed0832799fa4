using System.Globalization;
using PelmarStore;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>What a VIP level brings each month and always, and the way to get it.</summary>
public sealed class VipPrivilegePage : BaseBehaviour
{
    const int CacheRewardCount = 4;

    /// <summary>One of several skins, which is drawn.</summary>
    const int FromPool = 40;

    /// <summary>Frames from one look at the remaining time to the next.</summary>
    const int Rarely = 20;

    [Bind] readonly ScrollView scrollRect = null!;
    [Bind] readonly Node privilegeRoot = null!;
    [Bind] readonly Node rewardRoot = null!;
    [Bind] readonly Button itemsShowPanel = null!;
    [Bind("itemsShowPanel/items")] readonly Node poolItems = null!;
    [Bind] readonly Text imgVipTitle = null!;
    [Bind] readonly Button btnRule = null!;
    [Bind] readonly Button btAutomatic = null!;
    [Bind("btAutomatic/text")] readonly Text renewal = null!;
    [Bind] readonly Text txtSubscribeButton = null!;
    [Bind] readonly Button btnSubscribe = null!;
    [Bind] readonly Button btnCantSubscribe = null!;
    [Bind] readonly Button btnCanSend = null!;
    [Bind] readonly Button btnCantSend = null!;
    [Bind] readonly Button btnReceived = null!;

    VIPState _vipState;
    bool _isInSubscribe, _canClick;
    int frames;

    public VipType CurrentVip { get; private set; }

    static AccountVIPInfo Own => SkinScribeVIPModel.Inst.vipInfo;

    bool IsOwnLevel => Own.IsInSubscibe() && Own.vipId.Value == (int)CurrentVip;

    StoreItem? Item => CurrentVip switch
    {
        VipType.Vip1 => StoreLogic.Inst.VIP1,
        VipType.Vip2 => StoreLogic.Inst.VIP2,
        VipType.Vip3 => StoreLogic.Inst.VIP3,
        _ => null,
    };

    protected override void OnCreated()
    {
        scrollRect.onMoved.Add(_ => EventManager.Invoke(EventEnum.VipPrivilegePageScroll, scrollRect.VerticalPosition, (int)CurrentVip));
        Bind(itemsShowPanel, () => WindowMotion.Show(itemsShowPanel.Node, false));
        Bind(btnRule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.VIPFaq)));
        Bind(btAutomatic, OnClickRenewal);
        Bind(btnSubscribe, () => IapLogic.Inst.StartPayOrder(Item?.goods));
        Bind(btnCantSubscribe, OnClickCantSubscribe);
        Bind(btnCanSend, OnClickSend);
        Bind(btnCantSend, static () => UIManager.Inst.ToastByID("ids_toast_vipcantsend", ToastDelayType.ShortDelay));
        Bind(btnReceived, static () => UIManager.Inst.ToastByID("ids_toast_vipreceived", ToastDelayType.ShortDelay));
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.UpdateAccountVIPInfo, Refresh);
        Hear(EventManager.Inst.UpdateSkinSubscribeConfigs, ShowRewards);
        Hear(EventManager.Inst.UpdateVIPSkinSubscribeConfigs, ShowRewards);
        Hear(VIPLogic.Inst.VipSubscriptionConfig, ShowRewards);
        Hear(EventEnum.IapUpdate, Refresh);
    }

    protected override void OnDisabled() => itemsShowPanel.Node.SetActive(false);

    public void Load(VipType vipType, VipInfoData vipInfoData)
    {
        if (vipType != CurrentVip)
            itemsShowPanel.Node.SetActive(false);
        CurrentVip = vipType;
        privilegeRoot.ShowRows(vipInfoData.SortList, (row, right) => row.GetComponent<VipPrivilegeItem>()!.Load(vipType, right, vipInfoData));
        imgVipTitle.Content = string.Create(CultureInfo.InvariantCulture, $"VIP {(int)vipType}");
        ShowRewards();
        Refresh();
    }

    public void SetScrollValue(float position) => scrollRect.VerticalPosition = position;

    protected override void OnUpdate()
    {
        if (scrollRect.IsDragging)
            EventManager.Invoke(EventEnum.VipPrivilegePageBeginScroll);
        if (++frames % Rarely != 0)
            return;
        if (Own.IsInSubscibe() != _isInSubscribe)
            Refresh();
        else if (IsOwnLevel)
            ShowPrice();
    }

    /// <summary>The skins that come with a level are told later than the level itself.</summary>
    void ShowRewards() => ShowRewards(VIPLogic.Inst.VipSubscriptionConfig.Value);

    void ShowRewards(List<VipSubscriptionConfigModel>? configs)
    {
        var rewards = configs?.Find(config => config.vipId == (int)CurrentVip)?.rewardModels ?? [];
        rewardRoot.BringRows([.. rewards.Take(CacheRewardCount)], (cell, reward) =>
        {
            cell.GetComponent<RewardWidget>()!.Load(reward.rewardUrl, (LocalAssetType)reward.rewardType, 0, reward.rewardCount);
            cell.Find("oneOf")!.SetActive(reward.rewardType == FromPool);
            cell.GetComponent<Button>().AddClick(() => Look(reward), true);
            // Coins are all that they show.
            cell.GetComponent<Button>()!.Interactable = reward.rewardType == FromPool || (LocalAssetType)reward.rewardType is LocalAssetType.Skin or LocalAssetType.Frag;
        });
    }

    void Look(VipSubscriptionRewardConfigModel reward)
    {
        if (reward is { rewardType: FromPool, skinPoolModels: { Count: > 0 } pool })
        {
            WindowMotion.Show(itemsShowPanel.Node, !WindowMotion.IsShown(itemsShowPanel.Node), itemsShowPanel.Node);
            poolItems.ShowRows(pool, static (cell, skin) => cell.Find<Image>("Icon")!.LoadUrl(skin.fragmentImageUrl));
        }
        else
            RewardWays.Look((LocalAssetType)reward.rewardType, reward.rewardValue);
    }

    // The way to get it

    void Refresh()
    {
        _isInSubscribe = Own.IsInSubscibe();
        _vipState = Own.GetVIPState(CurrentVip);
        var isBlocked = (_vipState & (VIPState.OtherPlatform | VIPState.TooLow)) != 0;
        var isMine = _vipState.HasFlag(VIPState.InScribe) && !_vipState.HasFlag(VIPState.CanBuy) && !isBlocked;
        btnSubscribe.Node.SetActive(_vipState.HasFlag(VIPState.CanBuy));
        btnCantSubscribe.Node.SetActive(isBlocked);
        btnCanSend.Node.SetActive(isMine && _vipState.HasFlag(VIPState.CanSend));
        btnCantSend.Node.SetActive(isMine && _vipState.HasFlag(VIPState.CantSend));
        btnReceived.Node.SetActive(isMine && _vipState.HasFlag(VIPState.Received));
        ShowPrice();
    }

    void ShowPrice()
    {
        txtSubscribeButton.Content = IsOwnLevel
            ? TextFormat.Fill(LocalizationManager.GetLocalizationData("timeremainingskin"), TimeHelper.Timebackward((long)Own.expireTimeSpan.Value, false, true, "0"))
            : Item?.GetPrice() is { Length: > 0 } price ? TextFormat.Fill(LocalizationManager.GetLocalizationData("vip_a_month"), price) : "";
        renewal.Key = !IsOwnLevel ? "vip_renews" : Own.isRenewing.Value ? "vip_renews_stop" : "vip_ends_renew";
    }

    void OnClickCantSubscribe()
    {
        if (_vipState.HasFlag(VIPState.OtherPlatform))
            UIManager.Inst.ToastByID("ids_toast_vipcantbuy_01", ToastDelayType.ShortDelay);
        if (_vipState.HasFlag(VIPState.TooLow))
            UIManager.Inst.ToastByID("ids_toast_vipcantbuy_02", ToastDelayType.ShortDelay);
    }

    void OnClickSend()
    {
        if (_canClick)
            return;
        _canClick = true;
        PlazaHttpRequest.Inst.SendAccountVipReceiveReward(() => _canClick = false);
    }

    /// <summary>The terms; and for whoever has the level, the way out of the next month and back.</summary>
    void OnClickRenewal()
    {
        if (!IsOwnLevel)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.AboutSubscribe));
        else if (Own.isRenewing.Value)
            ChatRoom.UIHelper.ShowUINormalSelect("vip_stop_ask", static () => PlazaHttpRequest.Inst.SetVipRenewal(false), null, MsgValueFrom.Toast, "vip_stop", "vip_keep");
        else
            PlazaHttpRequest.Inst.SetVipRenewal(true);
    }
}

/// <summary>One right of a VIP level.</summary>
public sealed class VipPrivilegeItem : Component
{
    const float Darkness = 0.45f;

    [Bind] readonly Image icon = null!;
    [Bind] readonly Image tile = null!;
    [Bind] readonly Text txtTitle = null!;
    [Bind] readonly Text txtDetail = null!;
    [Bind] readonly RedDotItem redDotItem = null!;

    VipType _vipType;
    VipPrivilegeType _privilegeType;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(OnClick);

    public void Load(VipType vipType, VipPrivilegeType privilegeType, VipInfoData info)
    {
        (_vipType, _privilegeType) = (vipType, privilegeType);
        redDotItem.Tag = VipPrivilegesLogic.IdOf(privilegeType);
        icon.Sprite = Pictures.Load(VipPrivilegesLogic.Inst.IconOf(info, privilegeType));
        txtTitle.Key = string.Format(CultureInfo.InvariantCulture, VipPrivilegesLogic.TitleLocalizationKeyFormat, (int)privilegeType);
        txtDetail.Content = VipPrivilegesLogic.Inst.Describe(info, privilegeType);
        RightTile.Show(Node, tile, info.UnlockList.Contains(privilegeType), Darkness);
    }

    void OnClick()
    {
        VipPrivilegesLogic.Inst.CheckNewPrivilege(_privilegeType);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivilege, ((int)_privilegeType, (int)_vipType));
    }
}

/// <summary>How a right is shown that one has, and one that one hasn't.</summary>
static class RightTile
{
    public static void Show(Node row, Image tile, bool isThere, float darkness)
    {
        tile.Fill = isThere ? "quality-4" : "stone";
        row.GetOrAddComponent<AlphaGroup>().Alpha = isThere ? 1 : darkness;
    }
}
