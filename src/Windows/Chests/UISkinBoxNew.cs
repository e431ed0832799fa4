using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The player's chests: one opens in front, the others stand in their places below.</summary>
public sealed class UISkinBoxNew : FixedUIBase
{
    const float FirstWait = 5;

    [Bind("Diamond")] readonly RollingMoney diamonds = null!;
    [Bind("Diamond/btn_add")] readonly Button more = null!;
    [Bind("front")] readonly TopChest topChestView = null!;
    [Bind] readonly Node week = null!;
    [Bind] readonly Node empty = null!;
    [Bind("empty/hint")] readonly Text hint = null!;
    [Bind("empty/go")] readonly Button btnGo = null!;
    [Bind("places")] readonly Node slotChests = null!;
    [Bind("places/place1")] readonly GuideWidget guided = null!;
    [Bind] readonly Button coinChest = null!;
    [Bind] readonly Button market = null!;
    [Bind("market/time/left")] readonly Text marketTime = null!;
    [Bind] readonly Button friends = null!;
    [Bind("friends/remaining")] readonly Text txtRemainCd = null!;
    [Bind("friends/vip")] readonly Button _btnVipTip = null!;
    [Bind] readonly ChestOpening opening = null!;

    /// <summary>The server has been asked to open it.</summary>
    SkinChestModel? _currentOpenChest;

    /// <summary>Whether he has none is known only then.</summary>
    bool isTold;

    static SkinBoxLogic Logic => SkinBoxLogic.Inst;

    protected override void InitComponent()
    {
        Bind(more, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null));
        Bind(btnGo, OnGoButtonClick);
        Bind(coinChest, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIChest));
        Bind(market, () => UIManager.Inst.ShowUIForms(UIDataMgr.UILimitedTimeGiftBag));
        Bind(friends, () =>
        {
            if (UIManager.Inst.StaysWithFriends())
                return;
            CloseUIForm();
            JumpTool.JumpToMain(MainType.SOCIAL);
        });
        Bind(_btnVipTip, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(PelmarStore.VipType.Vip2)));
        topChestView.OnOpen = RequestOpenBox;
        opening.OnCollected = () =>
        {
            EndOpening();
            ShowChest();
            GetSkinBoxData();
            SkinGuide.TakeInside();
            UICanUnlockTheme.Remind();
        };
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.ChestDataChange, OnChests);
        Hear(EventManager.Inst.onThemeSorted, OnSkins);
        Hear(EventManager.Inst.onWeakGuide, OnGuideEnded);
        Hear(EventManager.Inst.OnShowActivity, ShowMarket);
        Hear(EventManager.Inst.moneyChanged, ShowMoney);
        Hear(EventManager.Inst.UpdateAccountVIPInfo, CheckVipTip);
        Hear<List<TreasureInfoModel>?>(VornaSwaggerProtocal.SkinChestOpened, OnChestOpenReceived);
        Hear<string>(EventEnum.SkinChestOpenFail, OnOpenChestError);
        Hear(EventEnum.TIMEPASS, Tick);
        Hear(SkinBoxOp.Update, ShowChest);
        Hear(SkinBoxOp.UpdateSkinChest, () => Logic.RequestSkinChests());
        Hear(SkinBoxOp.SkinSlotOpen, () => Logic.RequestSkinChestSlot(ShowChest));
    }

    // Whoever is led to his first skin sees only what he needs.

    void OnChests()
    {
        ShowChest();
        if (Logic.LogicData.Chests.Count == 0)
            SkinGuide.MissChest();
    }

    /// <summary>The parts that he has collected were still on their way.</summary>
    void OnSkins()
    {
        if (SkinGuide.AwaitsSkin)
            UICanUnlockTheme.Remind();
    }

    /// <summary>The first chest takes five seconds, also where the clocks differ.</summary>
    void LeadToChest()
    {
        SkinGuide.FollowChest();
        if (SkinGuide.AwaitsChest && !IsScheduled(nameof(EndWait)))
            After(FirstWait, EndWait);
    }

    void EndWait()
    {
        if (!SkinGuide.AwaitsChest)
            return;
        topChestView.EndWait();
        SkinGuide.EndWait();
    }

    void OnGuideEnded(GuideType type)
    {
        if (type != GuideType.SKIN_GUIDE)
            return;
        CheckVipTip();
        ShowMarket();
        ShowChest();
    }

    void CheckVipTip() => _btnVipTip.Node.SetActive(!SkinGuide.IsOn && PlayerData.Inst.CheckVip(VIPLevel.VIP1, VIPCompareType.LessOrEqual));

    void ShowMarket()
    {
        var now = TimeLimitedActivitiesLogic.Inst.LogicData.Market;
        market.Node.SetActive(!SkinGuide.IsOn && now is { isShowEnter: true } && now.endTimeSpan > TimeHelper.ServerSeconds);
        Tick();
    }

    /// <summary>The coin chest fills. The market ends, and so does the gold pass, with which chests wait in line.</summary>
    void Tick()
    {
        LeadToChest();
        if (Logic.LogicData is { PassEnd: > 0, IsBuyPass: false })
            Logic.RequestPass(() => Logic.RequestSkinChests());
        if (!market.Node.ActiveSelf || TimeLimitedActivitiesLogic.Inst.LogicData.Market is not { } now)
            return;
        var left = now.endTimeSpan - TimeHelper.ServerSeconds;
        marketTime.Content = TimeHelper.GetShortDurationString(Math.Max(0, left));
        if (left > 0)
            return;
        UIManager.Inst.ToastByID("ids_toast_market_over");
        market.Node.SetActive(false);
        TimeLimitedActivitiesLogic.Inst.SendSkinGiftPackConfing();
    }

    void ShowMoney(long gold, long diamond) => diamonds.Show(diamond);

    public override void Display()
    {
        isTold = false;
        base.Display();
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        Begin();
    }

    /// <summary>What the server said meanwhile, it said to nobody.</summary>
    protected override void RedisplayOnce() => Begin();

    void Begin()
    {
        EndOpening();
        opening.Hide();
        ShowMarket();
        CheckVipTip();
        ShowChest();
    }

    protected override void Ask()
    {
        GetSkinBoxData();
        TimeLimitedActivitiesLogic.Inst.SendSkinGiftPackConfing();
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
    }

    void GetSkinBoxData()
    {
        Logic.RequestPass();
        Logic.RequestSkinChestSlot(ShowChest);
        Logic.RequestSkinChests(Tell, Tell);

        void Tell()
        {
            isTold = true;
            ShowChest();
        }
    }

    /// <summary>What is being opened stays as it is until it is collected.</summary>
    void ShowChest()
    {
        if (_currentOpenChest != null || opening.Node.ActiveSelf)
            return;
        var minutes = Logic.LogicData.HelperRemainTime;
        txtRemainCd.Content = minutes > 0
            ? TextFormat.Fill(LocalizationManager.GetLocalizationData("skin_box_help_cd_remain"), TimeHelper.FormattedDurationString(minutes * 60))
            : LocalizationManager.GetLocalizationData("chest_friends");
        // Nobody is led to an empty place, such as while the server is away.
        guided.Enabled = Logic.LogicData.Chests.Count > 0;
        LeadToChest();
        week.SetActive(!SkinGuide.IsOn);
        var top = Logic.GetTopChest();
        topChestView.Show(top);
        var isWaiting = Logic.LogicData.Chests.Count > 0;
        if (top == null && (isWaiting || isTold))
            WindowMotion.Show(empty, true);
        else
            empty.SetActive(false);
        hint.Key = isWaiting ? "chest_choose" : "chest_none";
        btnGo.Node.SetActive(!isWaiting);
        var places = slotChests.GetComponentsInChildren<SkinBoxItem>().ToArray();
        for (var i = 0; i < places.Length; i++)
            places[i].Show(Logic.LogicData.Chests.Find(chest => chest.index == i + 1 && chest.id != top?.id), isTop: top?.index == i + 1, isRent: i == places.Length - 1);
    }

    // Opening. Taps while the server is asked do nothing.

    /// <summary>Whoever left now would not see what was in it.</summary>
    protected override void OnCloseBtnDown()
    {
        if (_currentOpenChest != null)
            return;
        SkinGuide.Leave();
        base.OnCloseBtnDown();
    }

    void RequestOpenBox(SkinChestModel top, bool withDiamonds)
    {
        if (_currentOpenChest != null)
            return;
        _currentOpenChest = top;
        EventManager.Invoke(EventEnum.AdActive, false);
        SkinBoxLogic.RequestSkinChestOpened(top.id, withDiamonds);
    }

    /// <summary>Films are offered again, also when the window was closed before he collected anything.</summary>
    void EndOpening()
    {
        _currentOpenChest = null;
        EventManager.Invoke(EventEnum.AdActive, true);
    }

    void OnOpenChestError(string message)
    {
        EndOpening();
        Logic.RequestSkinChests();
    }

    void OnChestOpenReceived(List<TreasureInfoModel>? inside)
    {
        HallNet.Inst.SendFlushCurrency();
        ChestWeekLogic.Inst.RequestChestWeek();
        if (inside?.Exists(static reward => reward.rewardType == (int)LocalAssetType.Frag) == true)
            SkinLogic.Inst.SendSkinRequest();
        // One that he wears already can be his for longer now.
        if (inside?.Exists(static reward => reward.rewardType == (int)LocalAssetType.HeadFrame) == true)
            SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Fetch_All, 0);
        if (_currentOpenChest is { } opened && inside is { Count: > 0 })
        {
            _currentOpenChest = null;
            SkinGuide.SeeInside();
            opening.Play(opened, inside);
            // What comes next is known by the time he has collected this.
            Logic.LogicData.Chests.RemoveAll(chest => chest.id == opened.id);
            Logic.RequestSkinChests();
            return;
        }
        EndOpening();
        Logic.RequestSkinChests();
    }

    /// <summary>Back to the games, where chests are won: to one like the last.</summary>
    void OnGoButtonClick()
    {
        if (AnotherGame.Open())
            CloseUIForm();
    }
}
