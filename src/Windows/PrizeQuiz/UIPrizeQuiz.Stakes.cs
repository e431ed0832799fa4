using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

// What he lays on the fields, at which price, and whether he does it again in the next round.
public sealed partial class UIPrizeQuiz
{
    /// <summary>So many seconds before the dice fall, what lies on the fields counts.</summary>
    const int AutoStakeAt = 3;

    [Bind] readonly Node m_nodeStake = null!;
    [Bind] readonly Button m_btnMask = null!;
    [Bind] readonly Button m_btnReduce = null!;
    [Bind] readonly Button m_btnAdd = null!;
    [Bind] readonly Node chip = null!;
    [Bind] readonly Text m_txtBet = null!;
    [Bind] readonly Toggle m_btnBet = null!;
    [Bind] readonly Button m_btnReset = null!;
    [Bind] readonly Button m_btnConfirm = null!;
    [Bind("m_btnConfirm/Label/Text")] readonly Text m_txtConfirm = null!;

    /// <summary>His stake is on its way: it can be neither changed nor sent twice.</summary>
    bool isStaking;

    /// <summary>This round has had its stake, or the attempt: nothing more is staked by itself.</summary>
    bool IsAutoStake;

    IEnumerable<StakeWidget> Stakes => m_nodeStake.Children.Where(static node => node.ActiveSelf).Select(static node => node.GetComponent<StakeWidget>()!);

    void InitStakes()
    {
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
            if (HasStaked)
                UIManager.Inst.ToastByID("ids_toast_has_bet");
        });
        Bind(m_btnBet, OnRepeat);
    }

    void UpdateMaskState()
    {
        m_btnMask.Node.SetActive(HasStaked || Data.GetActivityStakeTime < 1);
        WindowMotion.Show(m_btnClose.Node, !HasStaked);
        ShowChoices();
    }

    void ShowChoices()
    {
        var isOpen = !HasStaked && !isStaking;
        m_btnConfirm.About = Data.GetWagersMoney;
        m_btnConfirm.Interactable = isOpen && Data.GetWagerType > 0;
        m_btnReset.Interactable = isOpen && (Data.GetWagerType > 0 || m_btnBet.IsOn);
    }

    bool IsLegalOperate(bool toast = true)
    {
        if (isStaking)
            return false;
        var fault = HasStaked ? "ids_toast_quietlottery"
            : Data.GetActivityEndTime < 1 ? "ids_toast_gift_info7"
            : Data.GetActivitySettleTime >= 1 ? "ids_toast_notwagered"
            : Data.GetActivityStakeTime <= 0 ? "ids_toast_gameover" : null;
        if (fault != null && toast)
            UIManager.Inst.ToastByID(fault);
        return fault == null;
    }

    // Chips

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
        ShowChoices();
    }

    void ShowStep()
    {
        m_txtBet.Content = UINumUpdateEffect.Write(Data.GetRatioSpend);
        chip.SetActive(true);
        m_btnReduce.Interactable = Data.BetRatio > 0;
        m_btnAdd.Interactable = Data.BetRatio < Data.Spends.Count - 1;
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

    // The stake

    void Confirm()
    {
        // Whoever is too early is staked for when it is time.
        if (!IsLegalOperate())
            return;
        IsAutoStake = true;
        if (PlayerData.Inst.CostMoney(MoneyType.GOLD, Data.GetWagersMoney))
            Send();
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

    void Send()
    {
        isStaking = true;
        ShowChoices();
        Logic.RequestPrizeQuizWager();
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
}
