using System.Collections;
using Game;
using Game.Proto;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

// The dice fall, one field wins, and who has staked on it is paid.
public sealed partial class UIPrizeQuiz
{
    const float Toss = 2, CallTime = 1.1f;

    [Bind] readonly PrizeDie m_diceLeft = null!;
    [Bind] readonly PrizeDie m_diceRight = null!;
    [Bind] readonly Node call = null!;
    [Bind("call/text")] readonly Text txtCall = null!;
    [Bind] readonly Node m_results = null!;
    [Bind] readonly Text m_txtJackpot = null!;
    [Bind("m_txtJackpot")] readonly UINumUpdateEffect poolNumUpdateEffect = null!;
    [Bind("currency/text")] readonly Text m_txtCurrency = null!;
    [Bind] readonly UITossEffect coins = null!;
    [Bind("gains")] readonly UINumUpdateEffect numUpdateEffect = null!;

    /// <summary>The fields that have won lately, the newest first.</summary>
    readonly List<string> first3result = [];

    long jackpot;

    IEnumerator CoStartDrawResult()
    {
        isDrawing = waitsForNext = true;
        if (!HasStaked)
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
        if (HasStaked && !result.isWin)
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

    void OnDrawFail()
    {
        isDrawing = false;
        ShowMoney();
        TryLater();
    }

    /// <summary>Tells for a moment what begins now, or how it has ended. The dice can be read beneath.</summary>
    void Call(string words)
    {
        txtCall.Content = words;
        WindowMotion.ShowFor(CallTime, call, call);
    }

    void HideCall() => WindowMotion.Show(call, false);

    // Coins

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

    // What has won lately

    void AskForResults(int season) => GameProtoUtilsMgr.Inst.RequestData(GameProto.GET_DATA_TOSS_HISTORY_RECORD, season, Node, (code, answer) =>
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
}
