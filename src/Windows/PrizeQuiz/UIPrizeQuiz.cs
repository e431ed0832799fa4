using System.Collections;
using Game;
using Game.Proto;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// Two dice fall round after round, and the player guesses what they will show. Everything is decided by the server; the window keeps the time and shows it:
/// until a round is over he lays chips on the fields (Stakes), then the dice fall and pay (Throw), and after a pause the next one begins.
/// </summary>
public sealed partial class UIPrizeQuiz : FixedUIBase
{
    const float RequestJackpotRate = 5, RequestPrizeQuizInfoRate = 3;

    [Bind("Close")] readonly Button m_btnClose = null!;
    [Bind] readonly Button m_btnRank = null!;
    [Bind] readonly Button m_btnRules = null!;
    [Bind] readonly Button m_btnRecord = null!;
    [Bind("currency/btn_add")] readonly Button m_btnStore = null!;
    [Bind] readonly Node ends = null!;
    [Bind] readonly Text m_activityTime = null!;
    [Bind] readonly Node round = null!;
    [Bind] readonly Text m_txtRound = null!;
    [Bind] readonly Text m_txtBetTime = null!;

    /// <summary>The round as the server has told it.</summary>
    AccountPrizeQuizModel? model;

    /// <summary>The server could not be reached, and is asked again and again.</summary>
    bool IsRepeateRequestPrize;

    /// <summary>From the throw on until everybody has seen what came of it.</summary>
    bool isDrawing;

    /// <summary>He has seen the last round end: that the next one has begun is called out, also when he learns of it late.</summary>
    bool waitsForNext;

    float RequestJackpotTimer, RequestPrizeInfoTimer;

    static PrizeQuizLogic Logic => PrizeQuizLogic.Inst;

    static PrizeQuizData Data => Logic.LogicData;

    /// <summary>Then he stays until he has seen the dice.</summary>
    bool HasStaked => model?.isWager == true;

    protected override void InitComponent()
    {
        Bind(m_btnRank, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIPrizeQuizRank));
        Bind(m_btnRules, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.DiceGame)));
        Bind(m_btnRecord, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UITossResult));
        Bind(m_btnStore, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(MoneyType.GOLD)));
        InitStakes();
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
        if (IsRepeateRequestPrize || HasStaked)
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

    protected override void OnCloseBtnDown()
    {
        Data.ClearWager();
        base.OnCloseBtnDown();
    }

    public override bool GoBack()
    {
        if (HasStaked)
            UIManager.Inst.ToastByID("ids_toast_has_bet");
        else
            OnCloseBtnDown();
        return true;
    }

    // A round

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
            AskForResults(state.id);
        if (!isDrawing)
        {
            StopRoutines();
            StartRoutine(RunClock());
        }
        if (GuideManager.Inst.CurrentStep == null)
            GuideManager.Inst.StartLocalGuide(GuideType.DIC_GAME_GUIDE, 1);
    }

    IEnumerator RunClock()
    {
        while (Data.GetActivityStakeTime is var left && left >= 0)
        {
            // The server has thrown now, and his new balance is on its way: it would tell him what the dice show.
            isDrawing = left == 0;
            var waits = Data.GetActivitySettleTime;
            m_txtBetTime.Content = waits > 0 ? Util.ToMMSS(waits) : Util.ToMMSS(left);
            m_txtConfirm.Content = HasStaked ? LocalizationManager.GetLocalizationData("bet_placed")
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

    // The next one

    void AskForNext() => Logic.RequestPrizeQuizeInfo(() =>
    {
        // After a lost line it can be the round in which he has staked.
        if (HasStaked)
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
}
