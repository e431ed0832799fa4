using System.Collections;
using System.Numerics;
using Game;
using Game.Proto;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// Two dice fall round after round, and the player guesses what they will show. Everything is decided by the server; the window keeps the time and shows it.
/// </summary>
public sealed class UIPrizeQuiz : FixedUIBase
{
    const float RequestJackpotRate = 5, RequestPrizeQuizInfoRate = 3, Toss = 2;
    const float CallTime = 1.1f;
    const int AutoStakeAt = 3;

    [Bind("Close")] readonly Button m_btnClose = null!;
    [Bind] readonly Button m_btnRank = null!;
    [Bind] readonly Button m_btnRules = null!;
    [Bind] readonly Button m_btnReduce = null!;
    [Bind] readonly Button m_btnAdd = null!;
    [Bind] readonly Button m_btnReset = null!;
    [Bind] readonly Button m_btnConfirm = null!;
    [Bind("m_btnConfirm/Label/Text")] readonly Text m_txtConfirm = null!;
    [Bind] readonly Button m_btnMask = null!;
    [Bind] readonly Toggle m_btnBet = null!;
    [Bind] readonly Button m_btnRecord = null!;
    [Bind("currency/text")] readonly Text m_txtCurrency = null!;
    [Bind("currency/btn_add")] readonly Button m_btnStore = null!;
    [Bind] readonly Node chip = null!;
    [Bind] readonly Text m_txtBet = null!;
    [Bind] readonly Text m_txtJackpot = null!;
    [Bind] readonly Text m_activityTime = null!;
    [Bind] readonly Text m_txtRound = null!;
    [Bind] readonly Text m_txtBetTime = null!;
    [Bind] readonly Node round = null!;
    [Bind] readonly Node ends = null!;
    [Bind] readonly Node m_nodeStake = null!;
    [Bind] readonly PrizeDie m_diceLeft = null!;
    [Bind] readonly PrizeDie m_diceRight = null!;
    [Bind] readonly Node call = null!;
    [Bind("call/text")] readonly Text txtCall = null!;
    [Bind] readonly Node m_results = null!;
    [Bind] readonly UITossEffect coins = null!;
    [Bind("gains")] readonly UINumUpdateEffect numUpdateEffect = null!;
    [Bind("m_txtJackpot")] readonly UINumUpdateEffect poolNumUpdateEffect = null!;

    readonly List<string> first3result = [];

    AccountPrizeQuizModel? model;
    float RequestJackpotTimer, RequestPrizeInfoTimer;
    bool IsAutoStake, IsRepeateRequestPrize, isDrawing;

    /// <summary>His stake is on its way: it can be neither changed nor sent twice.</summary>
    bool isStaking;

    /// <summary>He has seen the last round end: that the next one has begun is called out, also when he learns of it late.</summary>
    bool waitsForNext;

    long jackpot;

    static PrizeQuizLogic Logic => PrizeQuizLogic.Inst;

    static PrizeQuizData Data => Logic.LogicData;

    IEnumerable<StakeWidget> Stakes => m_nodeStake.Children.Where(static node => node.ActiveSelf).Select(static node => node.GetComponent<StakeWidget>()!);

    protected override void InitComponent()
    {
        Bind(m_btnClose, Leave);
        Bind(m_btnRank, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuizRank));
        Bind(m_btnRules, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.DiceGame)));
        Bind(m_btnRecord, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UITossResult));
        Bind(m_btnStore, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(MoneyType.GOLD)));
        Bind(m_btnAdd, () => ChangeStep(true));
        Bind(m_btnReduce, () => ChangeStep(false));
        Bind(m_btnReset, () =>
        {
            if (!IsLegalOperate())
                return;
            Logic.ClearWager();
            m_btnBet.SetWithoutEvent(false);
            ShowChoices();
        });
        Bind(m_btnConfirm, Confirm);
        Bind(m_btnMask, () =>
        {
            if (model?.isWager == true)
                UIManager.Inst.ToastByID("ids_toast_has_bet");
        });
        Bind(m_btnBet, OnRepeat);
    }

    protected override void RegisterEvents()
    {
        var events = EventManager.Inst;
        Hear(events.OnPrizeQuizUpdate, UpdatePrizeQuiz);
        Hear(events.OnPrizeJackpodRefresh, pool => ShowJackpot(pool));
        Hear(events.OnPrizeWager, OnWager);
        Hear(events.OnPrizeDraw, result => StartRoutine(CoShowResult(result)));
        Hear(events.OnPrizeDrawFail, OnDrawFail);
        Hear(events.OnPrizeFirst3Record, newest =>
        {
            // The server knows already what the dice will show, and that is added once they have fallen.
            if (!isDrawing)
                ShowLast(newest);
        });
        Hear(events.moneyChanged, (_, _) => ShowMoney());
    }

    protected override void UpdateInfo()
    {
        (isDrawing, isStaking, waitsForNext, RequestJackpotTimer) = (false, false, false, 0);
        ShowMoney();
        ShowChoices();
        HallNet.Inst.SendFlushCurrency();
        MusicManager.Inst.StopPlayMusic();
    }

    /// <summary>
    /// Whoever has staked can't close it, so it has to go on. While the dice fall he sees the end of that round first. Chips that he has laid and not staked yet stay; those of a
    /// stake that is over would be staked once more by themselves.
    /// </summary>
    protected override void Ask()
    {
        if (isDrawing)
            return;
        if (IsRepeateRequestPrize || model?.isWager == true)
            AskForNext();
        else
            Logic.RequestPrizeQuizeInfo(null, _ => TryLater());
    }

    protected override void RedisplayOnce() => UpdateInfo();

    protected override void BeforeHide()
    {
        base.BeforeHide();
        StopRoutines();
        HideCall();
        numUpdateEffect.Stop();
        poolNumUpdateEffect.Stop();
        first3result.Clear();
        ShowLast([]);
        Data.WagerParams.Clear();
        GameProtoUtilsMgr.Inst.RemoveData(GameProto.GET_DATA_TOSS_HISTORY_RECORD);
        MusicManager.Inst.PlayMusic(SoundDefine.HallBg);
    }

    /// <summary>However he leaves, nothing is staked by itself when he comes again.</summary>
    protected override void BeforeClose() => m_btnBet.SetWithoutEvent(false);

    void Leave()
    {
        Data.ClearWager();
        OnCloseBtnDown();
    }

    public override bool GoBack()
    {
        if (model?.isWager == true)
            UIManager.Inst.ToastByID("ids_toast_has_bet");
        else
            Leave();
        return true;
    }

    // The state

    void UpdatePrizeQuiz(AccountPrizeQuizModel? state)
    {
        IsRepeateRequestPrize = false;
        if (state == null)
            return;
        (model, IsAutoStake) = (state, state.isWager);
        round.SetActive(true);
        ShowEnd();
        m_txtRound.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("round_game"), state.roundNo);
        m_nodeStake.ShowRows(state.wagerModels ?? [], (node, range) => node.GetComponent<StakeWidget>()!.Init(range, AddStake));
        ShowStep();
        UpdateMaskState();
        if (first3result.Count == 0)
            GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_DATA_TOSS_HISTORY_RECORD, state.id, Node, (code, answer) =>
            {
                if (code == 1 && answer is PrizeQuizLastResultModel last)
                {
                    ShowLast([.. (last.resultDetailModels ?? []).Take(3).Select(static round => round.wagerResult ?? "")]);
                    if (!isDrawing && last.lastResult?.Split(',') is [var left, var right] && int.TryParse(left, out var one) && int.TryParse(right, out var other))
                    {
                        m_diceLeft.Show(one);
                        m_diceRight.Show(other);
                    }
                }
                m_diceLeft.Node.SetActive(true);
                m_diceRight.Node.SetActive(true);
            }, true);
        if (!isDrawing)
        {
            StopRoutines();
            StartRoutine(RunClock());
        }
        if (GuideManager.Inst.CurrentStep == null)
            GuideManager.Inst.StartLocalGuide(GuideType.DIC_GAME_GUIDE, 1);
    }

    void UpdateMaskState()
    {
        m_btnMask.Node.SetActive(model?.isWager == true || Data.GetActivityStakeTime < 1);
        WindowMotion.Show(m_btnClose.Node, model?.isWager != true);
        ShowChoices();
    }

    void ShowChoices()
    {
        var isOpen = model?.isWager != true && !isStaking;
        m_btnConfirm.Interactable = isOpen && Data.GetWagerType > 0;
        m_btnReset.Interactable = isOpen && (Data.GetWagerType > 0 || m_btnBet.IsOn);
    }

    void ShowStep()
    {
        m_txtBet.Content = UINumUpdateEffect.Write(Data.GetRatioSpend);
        chip.SetActive(true);
        m_btnReduce.Interactable = Data.BetRatio > 0;
        m_btnAdd.Interactable = Data.BetRatio < Data.Spends.Count - 1;
    }

    void ShowMoney()
    {
        if (!isDrawing)
            m_txtCurrency.Content = RollingMoney.Write(PlayerData.Inst.gold);
    }

    void ShowJackpot(long pool)
    {
        poolNumUpdateEffect.SetInfo(1, m_txtJackpot, jackpot == 0 ? pool : jackpot, pool, reward: false);
        jackpot = pool;
    }

    /// <summary>The newest stands last.</summary>
    void ShowLast(List<string> newest)
    {
        List<string> last = [.. newest.Where(static range => range.Length > 0).Take(3)];
        if (!last.SequenceEqual(first3result))
        {
            first3result.Clear();
            first3result.AddRange(last);
            WindowMotion.Fade(m_results.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
        }
        m_results.ShowRows([.. Enumerable.Reverse(first3result)], (node, range) =>
        {
            var isNewest = range == first3result[0] && node.SiblingIndex == first3result.Count - 1;
            node.GetComponent<Image>()!.Style = isNewest ? "tab on" : "pill";
            node.GetComponentInChildren<Text>(true)!.Content = range;
        });
    }

    // The time

    IEnumerator RunClock()
    {
        while (Data.GetActivityStakeTime is var left && left >= 0)
        {
            // The server has thrown now, and his new balance is on its way: it would tell him what the dice show.
            isDrawing = left == 0;
            var waits = Data.GetActivitySettleTime;
            m_txtBetTime.Content = waits > 0 ? Util.ToMMSS(waits) : Util.ToMMSS(left);
            m_txtConfirm.Content = model?.isWager == true ? LocalizationManager.GetLocalizationData("bet_placed")
                : $"{LocalizationManager.GetLocalizationData(waits > 0 ? "dice_next_round" : "dice_place")} {m_txtBetTime.Content}";
            if (waitsForNext && waits <= 0)
                Call(LocalizationManager.GetLocalizationData("gambling_start"));
            waitsForNext = waits > 0;
            if (waits <= 0 && left <= AutoStakeAt && !IsAutoStake)
                StakeByItself();
            UpdateMaskState();
            yield return Wait.Seconds(0.25f);
        }
        m_txtBetTime.Content = "00:00";
        StartRoutine(CoStartDrawResult());
    }

    /// <summary>Tells for a moment what begins now, or how it has ended. The dice can be read beneath.</summary>
    void Call(string words)
    {
        txtCall.Content = words;
        WindowMotion.Show(call, true, call);
        CancelScheduled(nameof(HideCall));
        After(CallTime, HideCall, nameof(HideCall));
    }

    void HideCall() => WindowMotion.Show(call, false);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsRepeateRequestPrize && (RequestPrizeInfoTimer -= Clock.FrameTime) <= 0)
        {
            RequestPrizeInfoTimer = RequestPrizeQuizInfoRate;
            AskForNext();
        }
        if (model != null && (RequestJackpotTimer -= Clock.FrameTime) <= 0)
        {
            RequestJackpotTimer = RequestJackpotRate;
            PrizeQuizLogic.RequestPrizePool(model.id);
            ShowEnd();
        }
    }

    void ShowEnd()
    {
        m_activityTime.Content = TimeHelper.TimeBackwardOld(Math.Max(0, Data.GetActivityEndTime), useLessOne: true, zeroText: "0");
        ends.SetActive(true);
    }

    // Stakes

    bool IsLegalOperate(bool toast = true)
    {
        if (isStaking)
            return false;
        var fault = model?.isWager == true ? "ids_toast_quietlottery"
            : Data.GetActivityEndTime < 1 ? "ids_toast_gift_info7"
            : Data.GetActivitySettleTime >= 1 ? "ids_toast_notwagered"
            : Data.GetActivityStakeTime <= 0 ? "ids_toast_gameover" : null;
        if (fault != null && toast)
            UIManager.Inst.ToastByID(fault);
        return fault == null;
    }

    bool AddStake(PrizeQuizWagerModel range)
    {
        if (!IsLegalOperate())
            return false;
        // What lies there now counts, so one tap more would be a stake that nobody could take back.
        if (Data.GetActivityStakeTime < AutoStakeAt)
        {
            UIManager.Inst.ToastByID("ids_toast_gameover");
            return false;
        }
        var chips = Data.GetWagerNum(range.id);
        if (chips >= model!.limitNum || chips == 0 && Data.GetWagerType >= model.choiceNum)
        {
            UIManager.Inst.ToastByID("ids_toast_overlimitnum");
            return false;
        }
        Data.AddWagerParams(range.id);
        ShowChoices();
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.addbet);
        return true;
    }

    void ChangeStep(bool add)
    {
        if (!IsLegalOperate())
            return;
        Data.ModifyBetRadio(add);
        ShowStep();
    }

    void Confirm()
    {
        // Whoever is too early is staked for when it is time.
        if (!IsLegalOperate())
            return;
        IsAutoStake = true;
        if (PlayerData.Inst.CostMoney(MoneyType.GOLD, Data.GetWagersMoney))
            Send();
    }

    void Send()
    {
        isStaking = true;
        ShowChoices();
        Logic.RequestPrizeQuizWager();
    }

    /// <summary>What lies on the fields when the time is nearly over counts.</summary>
    void StakeByItself()
    {
        if (Data.GetWagerType == 0)
            return;
        IsAutoStake = true;
        if (!IsLegalOperate(toast: false))
            return;
        if (PlayerData.Inst.CostMoney(MoneyType.GOLD, Data.GetWagersMoney, LackCurrencyTip.Toast))
        {
            Send();
            return;
        }
        m_btnBet.SetWithoutEvent(false);
        Logic.ClearWager();
    }

    void OnWager(bool isPlaced)
    {
        isStaking = false;
        if (!isPlaced)
        {
            m_btnBet.SetWithoutEvent(false);
            Data.ClearWager();
            // Only the answer may have been lost, and his chips lie there.
            Ask();
        }
        foreach (var stake in Stakes)
            stake.Refresh();
        UpdateMaskState();
        RequestJackpotTimer = 0;
    }

    void OnRepeat(bool isOn)
    {
        if (!isOn)
            return;
        if (!Data.AutoWagerParamsState)
        {
            m_btnBet.SetWithoutEvent(false);
            UIManager.Inst.ToastByID("ids_toast_auto_bet_failed");
            return;
        }
        if (PlayerPrefsUtil.GetBoolWithID(PPDefine.SHOW_AUTO_BET_TIP, false, ""))
            return;
        m_btnBet.SetWithoutEvent(false);
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo
        {
            MsgValueFrom = MsgValueFrom.Toast,
            TextValue = "ids_toast_auto_bet_tip",
            DontAskValue = "gn_dont_show",
            FuncOK = () => m_btnBet.Alive()?.SetWithoutEvent(true),
            FunckNotPromp = static never => PlayerPrefsUtil.SetBoolWithID(PPDefine.SHOW_AUTO_BET_TIP, never, ""),
        });
    }

    // The throw

    IEnumerator CoStartDrawResult()
    {
        isDrawing = waitsForNext = true;
        if (model?.isWager != true)
            Data.WagerParams.Clear();
        foreach (var stake in Stakes)
            stake.Refresh();
        UpdateMaskState();
        Call(LocalizationManager.GetLocalizationData("dice_fall"));
        yield return Wait.Seconds(CallTime);
        Logic.RequestDrawResult();
    }

    IEnumerator CoShowResult(PrizeQuizDrawResultModel result)
    {
        var sum = result.drawResult is [var left, var right, ..] ? left + right : 0;
        if (sum > 0)
        {
            m_diceLeft.Throw(result.drawResult![0], Toss);
            m_diceRight.Throw(result.drawResult[1], Toss);
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.DiceRoll);
        }
        yield return Wait.Seconds(Toss + 0.3f);
        ShowJackpot(result.prizePool);
        if (Stakes.FirstOrDefault(stake => stake.m_wagerModel is { } range && range.wagerFrom <= sum && sum <= range.wagerTo) is { } drawn)
        {
            drawn.ShowDrawn(true);
            ShowLast([StakeWidget.NameOf(drawn.m_wagerModel!), .. first3result.Take(2)]);
            EventManager.Inst.OnPrizeHistoryUpdate.Invoke();
            if (result.isWin)
                Pay(drawn, result.prizeNum);
        }
        if (model?.isWager == true && !result.isWin)
            Call(LocalizationManager.GetLocalizationToastData("ids_toast_norewards"));
        yield return Wait.Seconds(3);
        isDrawing = false;
        ShowMoney();
        AskForNext();
    }

    /// <summary>The server has paid when the dice fell; now it is seen.</summary>
    void Pay(StakeWidget from, long prize)
    {
        var money = PlayerData.Inst.gold;
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
        coins.Show(from.Node.Position, m_txtCurrency.Node.Position, () => numUpdateEffect.SetInfo(1, m_txtCurrency, Math.Max(0, money - prize), money, reward: true));
        HallNet.Inst.SendFlushCurrency();
    }

    void AskForNext() => Logic.RequestPrizeQuizeInfo(() =>
    {
        // After a lost line it can be the round in which he has staked.
        if (model?.isWager == true)
            return;
        if (m_btnBet.IsOn)
            Logic.AutoSetWager();
        else
            Logic.ClearWager();
    }, _ => TryLater());

    void TryLater()
    {
        UIManager.Inst.ToastByID("ids_toast_noNetError", ToastDelayType.MiddleDelay);
        WindowMotion.Show(m_btnClose.Node, true);
        (IsRepeateRequestPrize, RequestPrizeInfoTimer) = (true, RequestPrizeQuizInfoRate);
    }

    void OnDrawFail()
    {
        isDrawing = false;
        ShowMoney();
        TryLater();
    }
}
