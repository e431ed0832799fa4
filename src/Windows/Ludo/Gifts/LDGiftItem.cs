using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Something to throw: its picture, and its price or how many the player owns.</summary>
public class LDGiftItem : BaseBehaviour
{
    [Bind] readonly Image m_icon = null!;
    [Bind] readonly Node m_loading = null!;
    [Bind] readonly Node missing = null!;
    [Bind] readonly Node nodeCost = null!;
    [Bind] readonly Node m_gold = null!;
    [Bind] readonly Node m_dia = null!;
    [Bind] readonly Text txtCost = null!;
    [Bind] readonly Text txtLeft = null!;
    [Bind] readonly Image propTag = null!;
    [Bind] readonly Node vipTag = null!;
    [Bind] readonly Node reddot = null!;
    [Bind] readonly bool reddotEnable = true;

    int sendToPlayerId;
    int sendNum = 1;
    bool isAssetLoaded;
    Action<int, int>? sendAction;

    protected PropConfig? propConfig { get; private set; }

    static LDGiftManager Gifts => LDGiftManager.Inst;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(OnBtnDown);

    protected override void OnEnabled() => Hear<int>(EventEnum.RefreshLdGift, UpdateCost);

    /// <summary>What has been seen once is not new any more.</summary>
    protected override void OnDisabled()
    {
        if (propConfig != null)
            Gifts.UpdateGiftInventoryCache(propConfig.Id);
    }

    public void UpdateInfo(PropConfig config, int playerId, Action<int, int>? click)
    {
        (propConfig, sendToPlayerId, sendAction) = (config, playerId, click);
        Node.Name = config.Name;
        UpdateCost(config.Id);
        var hasTag = !string.IsNullOrEmpty(config.tagImageUrl);
        propTag.Hide();
        propTag.LoadUrl(config.tagImageUrl, true, 80);
        vipTag.SetActive(config.vipType > 0 && !hasTag);
        LoadPicture(config);
    }

    void LoadPicture(PropConfig config)
    {
        isAssetLoaded = false;
        ShowOnly(m_loading);
        AssetBundleManager.Inst.LoadAssetBundle<LDGiftBundle>(config.Id, m_icon, OnGiftBundleLoaded, _ => ShowOnly(missing));
    }

    void ShowOnly(Node shown)
    {
        foreach (var picture in (Node[])[m_icon.Node, m_loading, missing])
            picture.SetActive(picture == shown);
    }

    void OnGiftBundleLoaded(LDGiftBundle bundle)
    {
        m_icon.Sprite = bundle.icon;
        ShowOnly(m_icon.Node);
        isAssetLoaded = true;
    }

    protected virtual void OnBtnDown()
    {
        if (isAssetLoaded)
        {
            sendAction?.Invoke(sendToPlayerId, propConfig!.Id);
            return;
        }
        UIManager.Inst.ToastByID("ids_toast_giftnotready", ToastDelayType.ShortDelay);
        if (missing.ActiveSelf)
            LoadPicture(propConfig!);
    }

    /// <summary>What he owns goes first. When that is not enough for all who get one, the price of the missing ones is shown.</summary>
    public void UpdateSendNum(int count)
    {
        sendNum = Math.Max(1, count);
        UpdateCost(propConfig?.Id ?? 0);
    }

    void UpdateCost(int propId)
    {
        if (propConfig is not { } config || config.Id != propId)
            return;
        var owned = Gifts.GetGiftInventory(propId);
        var isSold = config.CostType != GameGiftCostType.OnlyBalance && owned < sendNum;
        GetComponent<Button>()!.About = (propId, isSold ? sendNum - owned : 0);
        nodeCost.SetActive(isSold);
        m_gold.SetActive(config.CostType == GameGiftCostType.Gold);
        m_dia.SetActive(config.CostType == GameGiftCostType.Diamond);
        txtCost.Content = KestroHelper.OptimizeMoney((long)config.price * (sendNum - owned));
        txtLeft.Node.SetActive(!isSold);
        txtLeft.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("throw_owned"), owned);
        reddot.SetActive(reddotEnable && Gifts.GetAccountProp(propId) is { NewFlag: true });
    }
}
