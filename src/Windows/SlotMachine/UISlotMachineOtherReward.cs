using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>The jackpot, or what extra spins have brought together.</summary>
public sealed class UISlotMachineOtherReward : SlotMomentPopup, IOpensWith<SlotMachineOtherRewardParam>
{
    const float TitleFrom = 1.45f, SumFrom = 1.7f, WithoutFilm = 0.3f;

    [Bind("title/text")] readonly Text title = null!;
    [Bind] readonly Node sum = null!;
    [Bind("sum/row/txtNum")] readonly DynamicGrowText txtNum = null!;
    [Bind("page/txtFreeNum")] readonly Text txtFreeNum = null!;

    bool isPool;

    /// <summary>Only the jackpot has a film of its own.</summary>
    protected override float FilmTime => isPool ? 3.2f : WithoutFilm;

    public void Display(SlotMachineOtherRewardParam param)
    {
        isPool = param.RewardKind == SlotMachineRewardEnum.Pool;
        title.Content = LocalizationManager.GetLocalizationData(isPool ? "slots_jackpot_won" : "slots_together");
        txtFreeNum.Node.SetActive(!isPool);
        txtFreeNum.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("slots_from_spins"), param.FreeNum);
        Begin(isPool ? "Effects/jackpot" : "", param.CloseAction);
        PopIn(title.Node.Parent!, isPool ? TitleFrom : 0);
        PopIn(sum, isPool ? SumFrom : WithoutFilm);
        txtNum.SetTargetDirectly(0);
        After(isPool ? SumFrom : WithoutFilm, () => txtNum.SetTargetDynamic(param.RewardNum, false));
        if (isPool)
            Say(SoundDefine.SlotMachineUnbelievableEnglish, SoundDefine.SlotMachineUnbelievableSpanish);
        else
            Say(SoundDefine.SlotMachineCongratulationsEnglish, SoundDefine.SlotMachineCongratulationsSpanish, SoundDefine.SlotMachineGameResult);
    }
}
