using Vorna;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>A big win on the lines, or a mega win.</summary>
public sealed class UISlotMachineBaseReward : SlotMomentPopup, IOpensWith<SlotMachineBaseRewardParam>
{
    const float TitleFrom = 0.7f, SignsFrom = 0.86f, SumFrom = 1.05f;

    [Bind("title/text")] readonly Text title = null!;
    [Bind] readonly Node signs = null!;
    [Bind] readonly Node sum = null!;
    [Bind("sum/row/txtNum")] readonly DynamicGrowText txtNum = null!;
    [Bind("page/times")] readonly Text times = null!;

    protected override float FilmTime => 2.4f;

    static SlotMachineData Data => SlotMachineLogic.Inst.LogicData;

    public void Display(SlotMachineBaseRewardParam param)
    {
        var multiple = Data.CurrentBet > 0 ? param.RewardNum / Data.CurrentBet : 0;
        var isMega = multiple >= SlotMachineDefine.MegaWinMin;
        title.Content = LocalizationManager.GetLocalizationData(isMega ? "slots_mega_win" : "slots_big_win");
        times.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("slots_times"), multiple);
        ShowSigns();
        Begin("Effects/big-win", param.CloseAction);
        PopIn(title.Node.Parent!, TitleFrom);
        PopIn(signs, SignsFrom);
        PopIn(sum, SumFrom);
        txtNum.SetTargetDirectly(0);
        After(SumFrom, () => txtNum.SetTargetDynamic(param.RewardNum, false));
        if (isMega)
            Say(SoundDefine.SlotMachineMegaWinEnglish, SoundDefine.SlotMachineMegaWinSpanish, SoundDefine.SlotMachineMegaWinSound);
        else
            Say(SoundDefine.SlotMachineBigWinEnglish, SoundDefine.SlotMachineBigWinSpanish, SoundDefine.SlotMachineBigWinSound);
    }

    /// <summary>The first signs of the line that brings most.</summary>
    void ShowSigns()
    {
        var result = Data.SlotMachineLastResult;
        var best = result?.GetLineShow()?.MaxBy(static line => line.Payout);
        foreach (var (place, sign) in signs.Children.Index())
            sign.Find("icon")!.GetComponent<Image>()!.Sprite = SlotMachineItemWidget.PictureOf(best?.Name ?? SlotSymbol.SymWild);
    }
}
