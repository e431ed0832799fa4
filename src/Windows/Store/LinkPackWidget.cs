using System.Numerics;
using Game;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>A chain of packs. Six of them are seen; behind them waits one that slides in.</summary>
public abstract class LinkPackWidget : BaseBehaviour
{
    const int MaxLink = 6;
    const float ArrowTime = 0.16f, MoveTime = 0.27f, MoveDelay = 0.08f, OpenTime = 0.4f, PauseAfterPurchase = 0.35f;

    /// <summary>The places of the packs, from the upper left corner; the last one is out of sight.</summary>
    static readonly Vector2[] linkPos = [new(60, -64), new(486, -64), new(486, -484), new(60, -484), new(60, -904), new(486, -904), new(486, -1100)];

    [Bind] readonly Node body = null!;
    [Bind] readonly Node loading = null!;
    [Bind] readonly Node node_items = null!;
    [Bind] readonly Node arrows = null!;
    [Bind] readonly Text clock = null!;
    [Bind] readonly Particles vfx_unlock = null!;

    AccountLinkGiftPackModel? _giftInfo;
    List<AccountLinkGiftPackLinkModel> _linkInfos = [];
    Action? _onLoaded;
    bool _isAnimation, _isDirty;

    /// <summary>The chain as it is known now.</summary>
    protected abstract AccountLinkGiftPackModel? Pack { get; }

    /// <summary>Takes a link that costs nothing, or begins to pay it.</summary>
    protected abstract void Buy(AccountLinkGiftPackLinkModel link);

    /// <summary>The player has looked into a box of a link.</summary>
    protected virtual void Looked(AccountLinkGiftPackLinkModel link)
    {
    }

    protected override void OnEnabled()
    {
        Hear(EventEnum.IapUpdate, UpdateLinkNode);
        EachSecond(ShowTime);
    }

    protected override void OnDisabled()
    {
        Tweens.Kill(this);
        (_isAnimation, _isDirty) = (false, false);
    }

    /// <param name="onLoaded">Called once the chain is there to be seen.</param>
    protected void Begin(Action? onLoaded)
    {
        (_onLoaded, _isAnimation) = (onLoaded, false);
        RefreshView();
    }

    protected void RefreshView()
    {
        var wasShown = _giftInfo != null && body.ActiveSelf;
        _giftInfo = Pack;
        body.SetActive(_giftInfo != null);
        loading.SetActive(_giftInfo == null);
        ShowTime();
        if (_giftInfo == null)
            return;
        UpdateLinkNode();
        _onLoaded?.Invoke();
        if (wasShown)
            return;
        body.Scale = new Vector2(0.8f);
        body.ScaleTo(1, OpenTime).With(Eases.OutBack);
    }

    void ShowTime() => clock.Content = _giftInfo == null || _giftInfo.endTime <= TimeHelper.ServerSeconds ? LocalizationManager.GetLocalizationData("expired")
        : TextFormat.Fill(LocalizationManager.GetLocalizationData("time_remaining_format"), TimeHelper.Timebackward(_giftInfo.endTime, false, true, ""));

    /// <summary>From the one whose turn it is on; near the end the last ones stay.</summary>
    public static List<AccountLinkGiftPackLinkModel> VisibleOf(List<AccountLinkGiftPackLinkModel> links)
    {
        var first = links.FindIndex(static link => link.status == 0);
        return first >= 0 && first < links.Count - MaxLink ? links.GetRange(first, MaxLink + 1) : links[^Math.Min(MaxLink, links.Count)..];
    }

    void UpdateLinkNode()
    {
        if (_giftInfo?.giftPackLinkModels is not { Count: > 0 } links)
            return;
        _linkInfos = VisibleOf(links);
        var first = _linkInfos.FindIndex(static link => link.status == 0);
        var place = 0;
        node_items.ShowRows(_linkInfos, (node, link) =>
        {
            Put(node, place);
            node.GetComponent<HallLinkPackItem>()!.UpdateInfo(link, place++ == first, Buy, Looked);
        });
        foreach (var (arrow, index) in arrows.Children.Select(static (arrow, index) => (arrow, index)))
            arrow.SetActive(index < Math.Min(MaxLink, _linkInfos.Count) - 1);
    }

    static void Put(Node node, int place)
    {
        node.KillTweens();
        (node.AnchorMin, node.AnchorMax, node.Pivot) = (new Vector2(0, 1), new Vector2(0, 1), new Vector2(0.5f));
        node.AnchoredPosition = CentreOf(node, place);
        node.Scale = Vector2.One;
        // The one that is out of sight lies over another.
        var sight = node.GetOrAddComponent<AlphaGroup>();
        (sight.Alpha, sight.BlocksTouches) = place < MaxLink ? (1, true) : (0, false);
    }

    static Vector2 CentreOf(Node node, int place) => linkPos[place] + new Vector2(node.Size.X / 2, -node.Size.Y / 2);

    // What was bought

    /// <summary>A purchase is on its way: what the server tells of the chain waits until it has been seen.</summary>
    protected void Expect() => _isAnimation = true;

    /// <summary>The chain is another one by now.</summary>
    protected void Refresh()
    {
        if (_isAnimation)
            _isDirty = true;
        else
            RefreshView();
    }

    protected bool IsShown => _giftInfo != null;

    protected void ShowFree(TravelFunOrderRewardModel reply)
    {
        Expect();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(reply.rewardModels)
        {
            btnNameOK = "result_collect",
            FlushCurrency = true,
            ButtonOK = () => PlayAnimation(reply.giftLinkId),
        });
    }

    /// <summary>The pack is ticked off, the others move up, and the next one opens.</summary>
    public void PlayAnimation(long linkNodeId)
    {
        var bought = _linkInfos.FindIndex(link => link.giftPackLinkConfigId == linkNodeId);
        if (bought < 0 || !Node.ActiveInHierarchy)
        {
            FinishAnimation();
            return;
        }
        _isAnimation = true;
        node_items.Children[bought].GetComponent<HallLinkPackItem>()!.PlayFade();
        After(PauseAfterPurchase, () => MoveUp(bought));
    }

    void MoveUp(int bought)
    {
        if (_linkInfos.Count <= MaxLink)
        {
            OpenNext();
            return;
        }
        foreach (var arrow in arrows.Children)
            arrow.ScaleTo(0, ArrowTime);
        node_items.Children[bought].ScaleTo(0, ArrowTime);
        for (var next = bought + 1; next < _linkInfos.Count; next++)
        {
            var node = node_items.Children[next];
            node.MoveTo(CentreOf(node, next - 1), MoveTime).With(Eases.OutBack).After(ArrowTime + MoveDelay * (next - 1));
            if (next == MaxLink)
                Tweens.Value(0, 1, MoveTime, alpha => node.GetComponent<AlphaGroup>()!.Alpha = alpha).On(node).After(ArrowTime + MoveDelay * (next - 1));
        }
        After(ArrowTime + MoveTime + MoveDelay * MaxLink, () =>
        {
            foreach (var arrow in arrows.Children)
                arrow.ScaleTo(1, ArrowTime);
            OpenNext();
        });
    }

    void OpenNext()
    {
        FinishAnimation();
        if (_linkInfos.FindIndex(static link => link.status == 0) is not (>= 0 and var next))
            return;
        vfx_unlock.Node.Position = node_items.Children[next].LocalToWorld(node_items.Children[next].Rect.Centre);
        vfx_unlock.Play();
    }

    void FinishAnimation()
    {
        _isAnimation = false;
        if (_isDirty)
            RefreshView();
        else
            UpdateLinkNode();
        _isDirty = false;
    }
}

/// <summary>One pack of a chain.</summary>
public sealed class HallLinkPackItem : BaseBehaviour
{
    const float FadeTime = 0.16f, TakenAlpha = 0.45f;

    [Bind] readonly Node taken = null!;
    [Bind] readonly Node focus = null!;
    [Bind] readonly Node nodeReward = null!;
    [Bind] readonly Node puchased = null!;
    [Bind] readonly Button lockFlag = null!;
    [Bind] readonly Text lockPrice = null!;
    [Bind] readonly Button btnPurchase = null!;
    [Bind] readonly Text txtPrice = null!;

    AccountLinkGiftPackLinkModel? _linkInfo;
    Action<AccountLinkGiftPackLinkModel>? _buy;
    bool _cantBuy;

    StoreItem? Goods => StoreLogic.Inst.GetStoreItem(_linkInfo?.productId);

    protected override void OnCreated()
    {
        Bind(btnPurchase, OnClickPurchase);
        Bind(lockFlag, OnClickPurchase);
    }

    public void UpdateInfo(AccountLinkGiftPackLinkModel link, bool unlock, Action<AccountLinkGiftPackLinkModel> buy, Action<AccountLinkGiftPackLinkModel> looked)
    {
        var isSeen = _linkInfo != null;
        (_buy, _linkInfo, _cantBuy) = (buy, link, link.status == 0 && !unlock);
        Show(taken, link.status != 0);
        Show(focus, unlock);
        puchased.SetActive(link.status != 0);
        // The one that was tapped has shrunk away.
        if (!unlock)
            btnPurchase.Node.SetActive(false);
        btnPurchase.Node.Scale = Vector2.One;
        Show(btnPurchase.Node, unlock);
        Show(lockFlag.Node, _cantBuy);
        txtPrice.Content = lockPrice.Content = link.free ? LocalizationManager.GetLocalizationData("free_u") : Goods?.GetPrice() ?? "";
        var rewards = nodeReward.GetOrAddComponent<AlphaGroup>();
        var alpha = link.status == 0 ? 1 : TakenAlpha;
        if (isSeen)
            WindowMotion.Fade(rewards, rewards.Alpha, alpha, WindowMotion.DimTime);
        else
            rewards.Alpha = alpha;
        nodeReward.ShowRows(link.rewardModels ?? [], (cell, box) => cell.GetComponent<HallLinkReward>()!.Show(box, () => looked(link)));

        void Show(Node part, bool isThere)
        {
            if (isSeen)
                WindowMotion.Show(part, isThere);
            else
                part.SetActive(isThere);
        }
    }

    public void PlayFade()
    {
        btnPurchase.Node.ScaleTo(0, FadeTime);
        WindowMotion.Show(focus, false);
        puchased.SetActive(true);
        puchased.Scale = Vector2.Zero;
        puchased.ScaleTo(1, FadeTime).With(Eases.OutBack).After(FadeTime);
    }

    void OnClickPurchase()
    {
        if (_cantBuy || _linkInfo == null)
            UIManager.Inst.ToastByID("ids_toast_travel_link_node_unavailable", ToastDelayType.ShortDelay);
        else
            _buy?.Invoke(_linkInfo);
    }
}

/// <summary>A thing in a pack of a chain, or a closed box that tells what is in it when it is tapped.</summary>
public sealed class HallLinkReward : BaseBehaviour
{
    const float PictureWidth = 146, Picture = 120, TallPicture = 140;

    [Bind] readonly Image Image = null!;
    [Bind] readonly Node loading = null!;
    [Bind] readonly Text Text = null!;

    public void Show(LinkGiftPackLinkBoxModel box, Action looked)
    {
        var isClosed = box.showBox == 1;
        GetComponent<Button>()!.Interactable = isClosed;
        if (isClosed)
        {
            loading.SetActive(false);
            Image.Show(Pictures.Load("Textures/Look/chest-gold"));
            if (!string.IsNullOrEmpty(box.boxImgUrl))
                Image.LoadRewardIcon(box.boxImgUrl, LocalAssetType.URL);
            Text.Content = LocalizationManager.GetLocalizationData("shop_box");
            Bind(GetComponent<Button>(), () =>
            {
                ShowContent(box);
                looked();
            }, true);
            return;
        }
        if (box.rewards?.FirstOrDefault() is not { } reward)
            return;
        var type = (LocalAssetType)reward.type;
        var isTall = type is LocalAssetType.TravelCrystal or LocalAssetType.TravelStrength;
        (Image.Node.Size, Image.Node.AnchoredPosition) = (new(PictureWidth, isTall ? TallPicture : Picture), new(0, isTall ? (TallPicture - Picture) / 2 : 0));
        GameRewardsMgr.Inst.GetRewardSprite(Image, loading, reward.imgUrl, type, reward.count);
        Text.Content = RewardKind.Of(type).AmountOf(reward.value, reward.count);
    }

    void ShowContent(LinkGiftPackLinkBoxModel box) => UIManager.Inst.ShowUIForms(UIDataMgr.UIUnpackInfo, new UnpackInfo
    {
        anchored = Node.LocalToWorld(Node.Rect.Centre),
        size = Node.Size,
        rewards = [.. (box.rewards ?? []).Select(static reward => new RewardConfig { type = reward.type, imgUrl = reward.imgUrl, value = reward.value, count = reward.count })],
    });
}
