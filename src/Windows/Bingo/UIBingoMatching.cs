using System.Globalization;
using System.Numerics;
using BingoGame;
using ChatRoom;
using GameHall;
using PelmarStore;
using Vorna.Engine;
using LoginResponse = GameHall.LoginResponse;

namespace Vorna;

/// <summary>The player chooses his stake and how many cards he plays with.</summary>
public sealed class UIBingoMatching : FixedUIBase
{
    const int FirstLock = 2;

    [Bind] readonly Button _startBtn = null!;
    [Bind] readonly Button _addBtn = null!;
    [Bind] readonly Button _reducetBtn = null!;
    [Bind] readonly Button _selectModeQues = null!;
    [Bind] readonly Button _degreeQues = null!;
    [Bind] readonly Button _myPropBtn = null!;
    [Bind("_myPropBtn/badge")] readonly Node m_FreeBubble = null!;
    [Bind("_myPropBtn/badge/text")] readonly Text freeCount = null!;
    [Bind] readonly Button m_bingoVip = null!;
    [Bind] readonly Button m_coins = null!;
    [Bind] readonly Button m_chest = null!;
    [Bind("m_chest/picture")] readonly Image chest = null!;
    [Bind] readonly GameCoinDrop coinDrop = null!;
    [Bind] readonly ChestBoxDrop dropList = null!;
    [Bind] readonly Button shut = null!;
    [Bind("Gold/text")] readonly Text gold = null!;
    [Bind("Gold/btn_add")] readonly Button addGold = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Node levels = null!;
    [Bind] readonly Node cards = null!;
    [Bind("_startBtn/total")] readonly Text total = null!;

    int degreeIndex, cardNum = 1;

    /// <summary>The stake that he has chosen himself; 0 before.</summary>
    int chosenDegree;

    static BingoLogicData Data => BingoLogic.Inst.LogicData;

    static List<BingoMatchConfig> Stakes => Data.BingoMatchConfig?.bingoMatchConfigs ?? [];

    int CardPay => Stakes.ElementAtOrDefault(degreeIndex)?.gamePay ?? 0;

    protected override void InitComponent()
    {
        Bind(_startBtn, OnStart);
        Bind(_addBtn, () => Step(1));
        Bind(_reducetBtn, () => Step(-1));
        Bind(_selectModeQues, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.Bingo)));
        Bind(_degreeQues, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.BingoDegree)));
        Bind(_myPropBtn, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameProps, true));
        Bind(m_bingoVip, static () => HallManager.Inst.OnGameModeDown(GameMode.BINGO_VIP, -1));
        coinDrop.OnTurned = dropList.OnTurned = () => shut.Node.SetActive(coinDrop.IsOpen || dropList.IsOpen);
        Bind(shut, HidePrizes);
        Bind(m_coins, () => Open(coinDrop, () => coinDrop.Show(Prizes)));
        Bind(m_chest, () => Open(dropList, () => dropList.Show(GameType.Bingo, CardPay * cardNum, false)));
        Bind(addGold, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD)));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.BingoMatchConfigRes, _ => ApplyStakes());
        Hear(EventManager.Inst.ShowPropBubble, ShowBubble);
        Hear(EventManager.Inst.moneyChanged, (coins, _) => ShowGold(coins));
        Hear<List<VornaSwagger.GoldCoinSkinChestModel>?>(VornaSwagger.VornaSwaggerProtocal.GoldCoinSkinChestModels, _ => ShowChest());
        Hear<LoginResponse>(EventEnum.HallLoginSuccess, static reply => GoBack(reply.bingoMatchInfo));
        Hear<RoomDataResponse>(MessageTypeV2.RoomData, static reply => GoBack(reply.bingoMatchInfo));
        Hear<BingoMatchGameResponse>(MessageTypeV2.BingoMatchGameRes, OnAnswer);
        BingoMatchLogic.Inst.SendBuyGift();
        ChestBoxLogic.Inst.RequestChestBoxList(false);
        Hear(BingoMatchingOP.MATCHGAMESUCESS, WaitForOthers);
    }

    public override void Display()
    {
        RoomBreak.Inst.Begin();
        base.Display();
    }

    protected override void UpdateInfo()
    {
        chosenDegree = 0;
        RedisplayOnce();
        if (!BingoMatchLogic.Inst.LogicData.m_isInGuide && !BingoMatchData.KnowsBingo)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGuideTip1, GuideGameMode.BINGO);
    }

    protected override void RedisplayOnce()
    {
        ApplyStakes();
        ShowBubble();
    }

    static void WaitForOthers()
    {
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIH5RulePopUp);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIInvite);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatchWait);
    }

    /// <summary>A round in which the player still sits.</summary>
    internal static void GoBack(BingoMatchInfo? game)
    {
        if (game == null)
            return;
        UIManager.Inst.ShowBigLoading(30, true, "ids_toast_loading");
        BingoLogic.Inst.StartBingoGame(game.Roomid, game.Token, game.serverId);
    }

    void ShowBubble()
    {
        var free = BingoMatchLogic.Inst.LogicData.allPropsList.Count(static pack => pack is { spentType: 0, canBuy: true });
        m_FreeBubble.SetActive(free > 0);
        freeCount.Content = free.ToString(CultureInfo.InvariantCulture);
    }

    // The stake

    static int NeedOf(int degree) => Data.DegreeLockConfig?.bingoMatchDegreeLockConfigs.Find(entry => entry.Degree == degree)?.needLevel ?? 0;

    static bool IsLocked(BingoMatchConfig stake) => NeedOf(stake.Degree) > PlayerData.Inst.level;

    /// <summary>The highest stake that is open and that the player can afford well, until he chooses one: with each login the stakes are told anew.</summary>
    void ApplyStakes()
    {
        var floors = GameData.Inst.GamePayInfoList?.Find(static info => info.gameMode == (int)GameType.Bingo)?.goldFloorsList ?? [];
        var affordable = Math.Max(0, floors.FindLastIndex(static floor => PlayerData.Inst.gold >= floor));
        var open = Math.Max(0, Stakes.FindLastIndex(static stake => !IsLocked(stake)));
        degreeIndex = Stakes.FindIndex(stake => stake.Degree == chosenDegree) is >= 0 and var chosen ? chosen : Math.Max(0, Math.Min(Math.Min(affordable, open), Stakes.Count - 1));
        cardNum = Math.Clamp(PlayerPrefsUtil.GetIntWithID(PPDefine.BINGO_CARD_NUMBER, 1, "_"), 1, StakeCards.Most);
        Show();
    }

    void Step(int by)
    {
        if (Stakes.ElementAtOrDefault(degreeIndex + by) is not { } next)
            return;
        if (by > 0 && IsLocked(next))
        {
            UIManager.Inst.ToastByID("ids_toast_bingo_level_lack", ToastDelayType.MiddleDelay, NeedOf(next.Degree));
            return;
        }
        degreeIndex += by;
        chosenDegree = next.Degree;
        Show();
    }

    void Show()
    {
        ShowGold(PlayerData.Inst.gold);
        price.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_a_card"), Sum(CardPay));
        total.Content = Sum(CardPay * cardNum);
        _startBtn.About = CardPay == 0 ? null : total.Content;
        _addBtn.Interactable = degreeIndex < Stakes.Count - 1;
        _reducetBtn.Interactable = degreeIndex > 0;
        levels.ShowRows(Stakes, ShowLevel);
        StakeCards.Show(cards, CardPay, cardNum, Choose);
        HidePrizes();
        ShowChest();
    }

    void ShowGold(long coins) => gold.Content = coins.ToString("N0", CultureInfo.InvariantCulture);

    static string Sum(int coins) => coins.ToString("N0", CultureInfo.InvariantCulture);

    void ShowLevel(Node level, BingoMatchConfig stake)
    {
        var isLocked = IsLocked(stake);
        var isChosen = Stakes.IndexOf(stake) <= degreeIndex;
        var (star, padlock) = (level.Find<Image>("star")!, level.Find("lock")!);
        // Which ones are locked can be told a moment later.
        star.Node.SetActive(!isLocked && (isChosen || Data.DegreeLockConfig != null));
        star.Sprite = Pictures.Load(isChosen ? "Textures/Look/star" : "Textures/Look/star-off");
        if (isLocked)
            WindowMotion.Show(padlock, true);
        else
            padlock.SetActive(false);
        level.Find<Text>("lock/need")!.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_level"), NeedOf(stake.Degree));
        if (isLocked || NeedOf(stake.Degree) < FirstLock || Data.DegreeUnlockState.IsUnlock(stake.Degree))
            return;
        // It opens before the player's eyes, once.
        Data.DegreeUnlockState.Unlock(stake.Degree);
        star.Node.Scale = default;
        star.Node.ScaleTo(1, 0.5f).With(Eases.OutBack).After(0.4f);
        padlock.SetActive(true);
        padlock.ScaleTo(0, 0.15f).After(0.3f).Then(() =>
        {
            padlock.SetActive(false);
            padlock.Scale = Vector2.One;
        });
    }

    // The cards

    void Choose(int count)
    {
        cardNum = count;
        PlayerPrefsUtil.SetIntWithID(PPDefine.BINGO_CARD_NUMBER, count, "_");
        Show();
    }

    // What can be won

    /// <summary>In a full room.</summary>
    List<long> Prizes => Game.GameHallMgr.Inst?.MiniModeMgr?.GetCoins((int)GameID.BINGO, CardPay, degreeIndex + 1, false) ?? [];

    void ShowChest()
    {
        if (ChestBoxLogic.Inst.GetChestBoxInfo(false).For(GameType.Bingo, CardPay * cardNum) is { } box)
            chest.LoadBox(box.chestType);
    }

    void Open(DropList list, Action show)
    {
        var wasOpen = list.IsOpen;
        HidePrizes();
        if (!wasOpen)
            show();
    }

    void HidePrizes()
    {
        coinDrop.Hide();
        dropList.Hide();
    }

    // Playing

    void OnStart()
    {
        if (!LoginHttpRequest.Inst.HasServerModel)
        {
            LoginHttpRequest.Inst.RequestGatewayUrl();
            return;
        }
        if (Stakes.ElementAtOrDefault(degreeIndex) is not { } stake)
            return;
        if (PlayerData.Inst.CostMoney(MoneyType.GOLD, (long)cardNum * stake.gamePay) && MatchLogic.IsHallThere())
            BingoLogic.Inst.RequestMatchBingo(stake.gamePay, stake.Degree, cardNum);
        TrackEventManager.PostEventImmediatelyLimitWin("battle_bingo_bingo", "1000024", true, BattleType.Bingo,
            "btn_name", "bingo_start", "btn_id", "100327", "btn_cards", $"{cardNum}", "btn_reward_level", $"{stake.Degree}");
    }

    /// <summary>Whoever still sits in a round comes back to it with the hall's answer; about another game he is asked.</summary>
    static void OnAnswer(BingoMatchGameResponse reply)
    {
        if (reply.Code == Common.ErrorCode.BingoMatchGameFaildInmatch)
            HallNet.Inst.GameRoomDataRequest(static running => UIMain.Relink(running?.matchInfo));
    }

    protected override void OnCloseBtnDown() => DestroyUIForm();
}
