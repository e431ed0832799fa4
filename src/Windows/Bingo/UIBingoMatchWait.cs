using System.Collections;
using System.Globalization;
using BingoGame;
using Vorna.Engine;
using VornaSwagger;
using LoginResponse = GameHall.LoginResponse;

namespace Vorna;

/// <summary>The others come. Meanwhile the tree can be shaken for helpers.</summary>
public sealed class UIBingoMatchWait : FixedUIBase
{
    const int WaitTime = 30, PatienceTicks = 20, NewsTicks = 4, FirstHint = 12, LastHint = 15, Coins = 1;
    const float HintTime = 5, HintFade = 0.5f, PushTime = 0.8f, FallTime = 1.2f;

    [Bind] readonly Button _Close = null!;
    [Bind] readonly Button _myPropBtn = null!;
    [Bind] readonly BingoTree tree = null!;
    [Bind] readonly Text _players = null!;
    [Bind] readonly Text __playerTip = null!;
    [Bind] readonly Text _bingos = null!;
    [Bind] readonly Text _bingoTip = null!;
    [Bind] readonly Node clock = null!;
    [Bind("clock/ring")] readonly Image ring = null!;
    [Bind] readonly Text _remainingtime = null!;
    [Bind] readonly Text _tips = null!;
    [Bind] readonly Button _buypropbtn1 = null!;
    [Bind] readonly Button _buypropbtn2 = null!;
    [Bind("_buypropbtn1/_cost1")] readonly Text _cost1 = null!;
    [Bind("_buypropbtn2/_cost2")] readonly Text _cost2 = null!;
    [Bind("_buypropbtn1/_cost1Imag")] readonly Image _cost1Imag = null!;
    [Bind("_buypropbtn2/_cost2Imag")] readonly Image _cost2Imag = null!;
    [Bind] readonly Node _raycastImag1 = null!;

    List<MiniGameConfigModel> draws = [];
    BingoMatchGameInfoResponse? _bingoMatchGameInfo;
    bool canOnClickBtn = true;
    int patience = PatienceTicks;

    protected override void InitComponent()
    {
        Bind(_myPropBtn, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameProps, false));
        Bind(_buypropbtn1, () => Shake(0));
        Bind(_buypropbtn2, () => Shake(1));
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.lostNet, OnLost);
        Hear(events.HallNetConnectError, OnLost);
        Hear(HallNet.Inst.OnReconnectEvent, OnBack);
        Hear(HallNet.Inst.WebSocket.OnStartReconnect, OnLost);
        Hear<LoginResponse>(EventEnum.HallLoginSuccess, OnLogin);
        BingoMatchLogic.Inst.SendBuyGift();
        PlazaHttpRequest.SendMiniGameConfig();
        StartRoutine(TellHints());
        StartRoutine(CountDown());
        Hear(BingoMatchWaitOp.UPDATEMATCHINFO, OnNews);
        Hear(BingoMatchWaitOp.SUCCESS, OnComplete);
        Hear(BingoMatchWaitOp.FAILED, DestroyUIForm);
        Hear(BingoMatchWaitOp.CANCELMATCH, DestroyUIForm);
        Hear(BingoMatchWaitOp.GETPROPCONFIG, TakeDraws);
        Hear(BingoMatchWaitOp.BUYPROP, prize => StartRoutine(PlayEffectAni(prize)));
        Hear(BingoMatchWaitOp.CANCLICK, canClick => canOnClickBtn = canClick);
    }

    protected override void RemoveEvents() => StopRoutines();

    protected override void UpdateInfo()
    {
        (_bingoMatchGameInfo, canOnClickBtn, patience) = (null, true, PatienceTicks);
        WindowMotion.Show(_Close.Node, true);
        _raycastImag1.SetActive(false);
        _bingos.Node.Parent!.SetActive(false);
        clock.SetActive(false);
        ShowInfo();
        ShowDraws();
    }

    void OnNews(BingoMatchGameInfoResponse? news)
    {
        (_bingoMatchGameInfo, patience) = (news, PatienceTicks);
        ShowInfo();
        ShowTime();
    }

    void OnComplete()
    {
        patience = PatienceTicks;
        WindowMotion.Show(_Close.Node, false);
    }

    void TakeDraws(List<MiniGameConfigModel>? prices)
    {
        draws = prices ?? [];
        ShowDraws();
    }

    // Who has come

    void ShowInfo()
    {
        var (players, bingos) = (Math.Max(1, _bingoMatchGameInfo?.currentPlayerNum ?? 1), _bingoMatchGameInfo?.totalBingos ?? 0);
        _players.Content = players.ToString(CultureInfo.InvariantCulture);
        _bingos.Content = bingos > 0 ? bingos.ToString(CultureInfo.InvariantCulture) : "";
        __playerTip.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData(players > 1 ? "ids_ui_bingo_match_game9" : "ids_ui_bingo_match_game17"), players);
        _bingoTip.Key = bingos > 1 ? "ids_ui_bingo_match_game8" : "ids_ui_bingo_match_game16";
        // How many there are to win, and when it begins, is told a moment later.
        WindowMotion.Show(_bingos.Node.Parent!, bingos > 0);
        WindowMotion.Show(clock, _bingoMatchGameInfo != null);
    }

    IEnumerator CountDown()
    {
        while (true)
        {
            ShowTime();
            if (HallNet.Inst.IsOpen() && --patience == 0)
                TellFailed();
            yield return Wait.Seconds(1);
        }
    }

    void ShowTime()
    {
        var left = _bingoMatchGameInfo is { } info ? Math.Clamp(info.matchStartTime + WaitTime - TimeHelper.ServerSeconds, 0, WaitTime) : WaitTime;
        _remainingtime.Content = _bingoMatchGameInfo == null ? "" : left.ToString(CultureInfo.InvariantCulture);
        ring.FillAmount = left / (float)WaitTime;
        // In the last seconds nobody should begin to buy, unless he would play alone.
        _raycastImag1.SetActive(_bingoMatchGameInfo is { currentPlayerNum: > 1, totalBingos: > 1 } && left < 4);
    }

    void TellFailed() => UIManager.Inst.ShowUISpecifySelect(SelectType.ONLYCONFRIM, ReturnType.Confirm, "ids_toast_matchbingofail", () =>
    {
        HallNet.Inst.GameRoomDataRequest(static reply => UIBingoMatching.GoBack(reply?.bingoMatchInfo));
        UIManager.Inst.CloseUIForms(UIDataMgr.UISelect);
        Leave();
    }, null, "confirm", "cancel", "gotit");

    IEnumerator TellHints()
    {
        var canvas = _tips.Node.GetOrAddComponent<AlphaGroup>();
        for (var hint = FirstHint; ; hint = hint == LastHint ? FirstHint : hint + 1)
        {
            _tips.Key = $"ids_ui_bingo_match_game{hint}";
            Tweens.Value(0, 1, HintFade, value => canvas.Alpha = value).On(_tips.Node);
            yield return Wait.Seconds(HintTime);
            Tweens.Value(1, 0, HintFade, value => canvas.Alpha = value).On(_tips.Node);
            yield return Wait.Seconds(HintFade);
        }
    }

    // The tree

    void ShowDraws()
    {
        ShowDraw(0, _cost1, _cost1Imag);
        ShowDraw(1, _cost2, _cost2Imag);
    }

    void ShowDraw(int place, Text cost, Image picture)
    {
        var draw = draws.ElementAtOrDefault(place);
        cost.Content = draw?.spendNum.ToString("N0", CultureInfo.InvariantCulture) ?? "";
        picture.Sprite = Pictures.Load((draw?.spendType ?? place + 1) == Coins ? "Textures/Look/coin" : "Textures/Look/gem");
    }

    void Shake(int place)
    {
        if (!canOnClickBtn || draws.ElementAtOrDefault(place) is not { spendNum: > 0 } draw)
            return;
        var isForCoins = draw.spendType == Coins;
        if ((isForCoins ? PlayerData.Inst.gold : PlayerData.Inst.diamond) < draw.spendNum)
        {
            UIManager.Inst.ToastByID(isForCoins ? "ids_toast_notenoughgold" : "ids_toast_notenoughdia");
            return;
        }
        canOnClickBtn = false;
        PlazaHttpRequest.RequestBingoDraw(draw.degree);
    }

    IEnumerator PlayEffectAni(MiniGameRewardModel? reward)
    {
        tree.Aim(PushTime);
        yield return Wait.Seconds(PushTime);
        tree.Shake();
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.BINGO_KNOCK_TREE);
        yield return Wait.Seconds(FallTime);
        BingoLogic.Inst.RequestBingoProp();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGet, new UIGetData("MiniGameDraw", reward, Collected: () => canOnClickBtn = true));
    }

    // The line

    void OnLost()
    {
        if (UIManager.Inst.AwaitsLine)
            return;
        UIManager.Inst.AwaitLine(Leave);
        UIManager.Inst.ToastByID("ids_toast_noNet");
    }

    static void OnBack()
    {
        UIManager.Inst.CloseUIForms(UIDataMgr.UISelect);
        UIManager.Inst.EndAwaitingLine();
        UIManager.Inst.HideBigLoading();
    }

    /// <summary>The round has begun meanwhile, or the server soon tells how many have come. When it doesn't, it has let him go.</summary>
    void OnLogin(LoginResponse reply)
    {
        patience = reply.bingoMatchInfo == null ? NewsTicks : PatienceTicks;
        UIBingoMatching.GoBack(reply.bingoMatchInfo);
    }

    void Leave()
    {
        BingoLogic.Inst.RequestCancelMatchBingo();
        BingoLogic.Inst.DisConnect();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGameProps);
        DestroyUIForm();
    }

    protected override void OnCloseBtnDown() => Leave();

    /// <summary>Once the round is being entered there is no way back.</summary>
    public override bool GoBack()
    {
        if (WindowMotion.IsShown(_Close.Node))
            Leave();
        return true;
    }
}
