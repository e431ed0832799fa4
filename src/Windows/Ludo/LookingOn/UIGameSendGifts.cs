using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Those who look on choose here what to throw, and at whom.</summary>
public sealed class UIGameSendGifts : MovePopup
{
    const int OnPage = 10, LongestName = 16, Everybody = 0, Watching = 2, Playing = 1;
    const float NameWidth = 250;

    [Bind("Panel/coins/text")] readonly Text txtGold = null!;
    [Bind("Panel/gems/text")] readonly Text txtDiamond = null!;
    [Bind("Panel/coins")] readonly Button btnRecharge = null!;
    [Bind("Panel/gems")] readonly Button btnDiamonds = null!;
    [Bind] readonly List gitfLoopView = null!;
    [Bind] readonly Node pointRoot = null!;
    [Bind] readonly Button btnDrop = null!;
    [Bind] readonly Button btnSend = null!;
    [Bind] readonly HeadInfo imgHead = null!;
    [Bind] readonly EmojiText.EmojiText txtCurrentName = null!;
    [Bind] readonly Node m_all = null!;
    [Bind] readonly Node nodePlayer = null!;
    [Bind] readonly Button playerListMask = null!;
    [Bind] readonly List playerLoopView = null!;

    List<PropConfig> giftList = [];

    /// <summary>Null stands for all of them.</summary>
    List<LDPlayerInfo?> playerListNew = [];
    PropConfig? currentGift;

    /// <summary>For so many the prices are.</summary>
    int receivers;

    /// <summary>Null for everybody.</summary>
    LDPlayerInfo? currentPlayer;

    static LDGameManager Game => LDGameManager.Inst;

    static List<LDPlayerInfo> Candidates => [.. Game.AvailableToSendPlayers.OrderByDescending(static player => player.SitId).ThenByDescending(static player => player.Idx)];

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.None);

    protected override void InitComponent()
    {
        Bind(btnRecharge, static () => OpenStore(GameStoreType.GOLD));
        Bind(btnDiamonds, static () => OpenStore(GameStoreType.DIAMOND));
        Bind(btnSend, OnClickSend);
        Bind(btnDrop, OpenPlayerList);
        Bind(playerListMask, HidePlayerList);
        gitfLoopView.Rows(() => giftList.Chunk(OnPage).ToArray(), static gifts => string.Join(' ', gifts.Select(static gift => gift.Id)), (ListItem page, PropConfig[] gifts) => ShowGifts(page, gifts));
        gitfLoopView.onSnapped.Add(page => ShowPoint(page.Index));
        playerLoopView.Rows(() => playerListNew, static player => player?.Idx ?? Everybody, (UISendSelectItem row, LDPlayerInfo? player) => row.SetData(player, chosen =>
        {
            currentPlayer = chosen;
            HidePlayerList();
            InitSelectPlayer();
        }));
    }

    static void OpenStore(GameStoreType shelf) => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameStore, shelf);

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.moneyChanged, MoneyChanged);
        Hear(EventManager.Inst.OnUpdateSpectators, RefreshPlayerList);
        Hear<int, bool>(EventEnum.PelmarPlayerLeave, (_, _) => RefreshPlayerList());
    }

    protected override void Ask() => HallNet.Inst.RequestLdGiftConfig();

    public override bool GoBack()
    {
        if (WindowMotion.IsShown(nodePlayer))
            HidePlayerList();
        else
            OnCloseBtnDown();
        return true;
    }

    protected override void UpdateInfo()
    {
        MoneyChanged(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        nodePlayer.SetActive(false);
        InitGiftsList();
        InitSelectPlayer();
    }

    void MoneyChanged(long gold, long diamond)
    {
        txtGold.Content = RollingMoney.Write(gold);
        txtDiamond.Content = RollingMoney.Write(diamond);
    }

    // What

    void InitGiftsList()
    {
        var audience = Game.IsWatching ? Watching : Playing;
        giftList = LDGiftManager.Inst.GiftConfigs.FindAll(gift => gift.Type == Everybody || gift.Type == audience);
        if (currentGift == null || !giftList.Exists(gift => gift.Id == currentGift.Id))
            currentGift = giftList.FirstOrDefault();
        btnSend.Interactable = currentGift != null;
        var pages = (giftList.Count + OnPage - 1) / OnPage;
        gitfLoopView.Refresh(fromTop: true);
        pointRoot.SetActive(pages > 1);
        pointRoot.AddChildsMtp(pointRoot[0], pages, static (_, _) => { }, 1);
        ShowPoint(0);
    }

    void ShowPoint(int page)
    {
        foreach (var (index, point) in pointRoot.Children.Skip(1).Index())
            point.GetComponent<Image>()!.Fill = index == page ? "lagoon-3" : "paper-3";
    }

    void ShowGifts(ListItem page, PropConfig[] gifts)
    {
        var cells = page.Node[0];
        cells.AddChildsMtp(cells[0], gifts, (cell, gift, _) => cell.GetComponent<LDGameGiftItem>()!.UpdateInfo(gift, currentGift, () =>
        {
            currentGift = gift;
            EventManager.Invoke(EventEnum.SelectLdWatchGift, gift);
        }), 1);
        ShowPrices();
    }

    void ShowPrices()
    {
        btnSend.About = receivers = Receivers.Length;
        foreach (var cell in gitfLoopView.Node.GetComponentsInChildren<LDGiftItem>())
            cell.UpdateSendNum(receivers);
    }

    // At whom

    int[] Receivers => currentPlayer != null ? [currentPlayer.Idx] : [.. Candidates.Select(static player => player.Idx)];

    /// <summary>Somebody who had a seat is still known after he has left.</summary>
    bool IsThere => currentPlayer == null || Game.AvailableToSendPlayers.Exists(player => player.Idx == currentPlayer.Idx);

    void OpenPlayerList()
    {
        WindowMotion.Show(nodePlayer, true, nodePlayer);
        RefreshPlayerList();
    }

    void HidePlayerList() => WindowMotion.Show(nodePlayer, false);

    void RefreshPlayerList()
    {
        ShowPrices();
        if (!nodePlayer.ActiveSelf)
            return;
        playerListNew = [null, .. Candidates];
        playerLoopView.Refresh();
    }

    void InitSelectPlayer()
    {
        if (!IsThere)
            currentPlayer = null;
        ShowPrices();
        m_all.SetActive(currentPlayer == null);
        imgHead.Node.SetActive(currentPlayer != null);
        if (currentPlayer?.ShowInfo is not { } player)
        {
            txtCurrentName.Content = LocalizationManager.GetLocalizationData("table_everybody");
            return;
        }
        imgHead.Show(player);
        txtCurrentName.OptimizeName(player.fPlayerInfo.nikeName, LongestName, true, NameWidth);
    }

    void OnClickSend()
    {
        if (currentGift == null)
            return;
        if (!IsThere)
        {
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("ids_ui_playerleave"), ToastDelayType.ShortDelay);
            return;
        }
        if (Receivers is { Length: > 0 } all && GameNet.Inst.SendUserToGifts(currentGift, all))
            OnCloseBtnDown();
    }
}

/// <summary>Somebody at whom something can be thrown, or everybody.</summary>
public sealed class UISendSelectItem : Component
{
    const int LongestName = 16;
    const float NameWidth = 300;

    [Bind] readonly HeadInfo head = null!;
    [Bind] readonly Node all = null!;
    [Bind] readonly EmojiText.EmojiText txtName = null!;
    [Bind] readonly Node inGame = null!;
    [Bind] readonly Node inWatch = null!;

    LDPlayerInfo? player;
    Action<LDPlayerInfo?>? click;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => click?.Invoke(player));

    public void SetData(LDPlayerInfo? player, Action<LDPlayerInfo?> click)
    {
        (this.player, this.click) = (player, click);
        head.Node.SetActive(player != null);
        all.SetActive(player == null);
        head.Show(player?.ShowInfo);
        txtName.OptimizeName(player?.ShowInfo?.fPlayerInfo.nikeName ?? LocalizationManager.GetLocalizationData("table_everybody"), LongestName, true, NameWidth);
        inGame.SetActive(player is { SitId: not LDConfig.InvaildSitId });
        inWatch.SetActive(player is { SitId: LDConfig.InvaildSitId });
    }
}
