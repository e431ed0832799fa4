using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>The cards for a hosted round of bingo: for one's own, for a certain one, or for any.</summary>
public abstract class HostedCards : HostingPage
{
    [Bind] readonly Button _myPropBtn = null!;
    [Bind("_myPropBtn/badge")] readonly Node m_FreeBubble = null!;
    [Bind("_myPropBtn/badge/text")] readonly Text freeCount = null!;
    [Bind] readonly Button _cardQues = null!;
    [Bind] readonly Node choices = null!;

    protected int _currentCardNumber { get; private set; } = 1;

    protected static List<BingoViproomConfig> Prices => BingoLogic.Inst.LogicData.BingoVipConfig?.bingoViproomConfigs ?? [];

    /// <summary>What a card costs; 0 while that isn't known.</summary>
    protected abstract int _currentCardGold { get; }

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(_myPropBtn, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameProps, true));
        Bind(_cardQues, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.VipBingoCards)));
        _currentCardNumber = Math.Clamp(PlayerPrefsUtil.GetIntWithID(PPDefine.Bingo_VipRoom_CardNumber, 1, ""), 1, StakeCards.Most);
    }

    protected override void RegisterEvents()
    {
        base.RegisterEvents();
        Hear(EventManager.Inst.ShowPropBubble, ShowBubble);
        BingoMatchLogic.Inst.SendBuyGift();
        Hear(VipBingoCreatRoomOp.getConfigInfo, ShowPrices);
        Hear(VipBingoJoinRoomOp.getConfigInfo, ShowPrices);
    }

    public override void Display()
    {
        base.Display();
        ShowBubble();
        ShowPrices();
    }

    void ShowBubble()
    {
        var free = BingoMatchLogic.Inst.LogicData.allPropsList.Count(static pack => pack is { spentType: 0, canBuy: true });
        m_FreeBubble.SetActive(free > 0);
        freeCount.Content = free.ToString(CultureInfo.InvariantCulture);
    }

    protected virtual void ShowPrices()
    {
        Creat.About = _currentCardGold == 0 ? null : _currentCardGold * _currentCardNumber;
        StakeCards.Show(choices, _currentCardGold, _currentCardNumber, count =>
        {
            _currentCardNumber = count;
            PlayerPrefsUtil.SetIntWithID(PPDefine.Bingo_VipRoom_CardNumber, count, "");
            ShowPrices();
        });
    }

    protected override void OnCreatDown()
    {
        if (!CanCreate(_currentCardGold * _currentCardNumber))
            return;
        if (!LoginHttpRequest.Inst.HasServerModel)
        {
            LoginHttpRequest.Inst.RequestGatewayUrl();
            return;
        }
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIInvite);
        Send();
    }

    protected abstract void Send();
}

/// <summary>One's own round of bingo: how hard it is, and how many cards one plays.</summary>
public sealed class UIVipBingoCreatRoom : HostedCards
{
    const int Players = 10;

    [Bind("Panel/cost")] readonly Text cost = null!;
    [Bind("levels")] readonly HardStars levels = null!;
    [Bind] readonly Button _addBtn = null!;
    [Bind] readonly Button _reducetBtn = null!;
    [Bind] readonly Button _degreeQues = null!;

    int _currentDegreeLevel = 1;

    protected override int _currentCardGold => Prices.Find(price => price.Degree == _currentDegreeLevel)?.gamePay ?? 0;

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(_addBtn, () => Step(1));
        Bind(_reducetBtn, () => Step(-1));
        Bind(_degreeQues, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.VipBingoDegree) { ParamsDict = { ["type"] = "1" } }));
        _currentDegreeLevel = Math.Max(1, PlayerPrefsUtil.GetIntWithID(PPDefine.Bingo_VipRoom_Degree, 1, ""));
    }

    void Step(int by)
    {
        _currentDegreeLevel = Math.Clamp(_currentDegreeLevel + by, 1, Math.Max(1, Prices.Count));
        PlayerPrefsUtil.SetIntWithID(PPDefine.Bingo_VipRoom_Degree, _currentDegreeLevel, "");
        ShowPrices();
    }

    protected override void ShowPrices()
    {
        base.ShowPrices();
        levels.Show(_currentDegreeLevel);
        cost.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("bingo_a_card"), _currentCardGold.ToString("N0", CultureInfo.InvariantCulture));
        (_addBtn.Interactable, _reducetBtn.Interactable) = (_currentDegreeLevel < Prices.Count, _currentDegreeLevel > 1);
        EventManager.Inst.SwitchDegree.Invoke(GameType.Bingo, _currentCardGold, _currentDegreeLevel, false);
    }

    protected override void Send()
    {
        if (!HostedRight.Check() || _currentCardGold == 0)
            return;
        AwaitTable();
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Create, new VipRoomRequestData
        {
            gamepay = _currentCardGold,
            playernum = Players,
            gametype = GameType.Bingo,
            isprivate = (int)VIPRoomGameType.vippulicgame,
            visibility = -1,
            degree = _currentDegreeLevel,
            cards = _currentCardNumber,
        }, true);
    }
}

/// <summary>How many cards one plays at a certain table. The seat comes with the answer.</summary>
public sealed class UIVipBingoJoinRoom : HostedCards, IOpensWith<(long roomId, int degree, bool isInvited)>
{
    (long RoomId, int Degree, bool IsInvited) room;

    protected override int _currentCardGold => Prices.Find(price => price.Degree == room.Degree)?.gamePay ?? 0;

    public void Display((long roomId, int degree, bool isInvited) data)
    {
        room = data;
        ShowPrices();
    }

    protected override void Send() => HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Join, new VipRoomRequestData
    {
        roomid = room.RoomId,
        gamepay = _currentCardGold,
        idx2 = room.IsInvited ? 1 : 0,
        degree = room.Degree,
        cards = _currentCardNumber,
    }, true);

    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        UIDataMgr.UIPrivateChatSession.Tell(PrivateChatSessionOP.UPDATE_LIST);
    }
}

/// <summary>How many cards one plays at any table. Its host has set the price.</summary>
public sealed class UIVipBingoQuickJoinRoom : HostedCards
{
    protected override int _currentCardGold => 0;

    protected override void Send() =>
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Join, new VipRoomRequestData { cards = _currentCardNumber }, true);
}
