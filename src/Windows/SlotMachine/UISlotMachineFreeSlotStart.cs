using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>Extra spins begin.</summary>
public sealed class UISlotMachineFreeSlotStart : SlotMomentPopup, IOpensWith<SlotMachineFreeSlotStartParam>
{
    const float NumberFrom = 1.12f, TitleFrom = 1.3f;

    [Bind("number/txtNum")] readonly Text txtNum = null!;
    [Bind("title/text")] readonly Text title = null!;

    protected override float FilmTime => 2.6f;

    public void Display(SlotMachineFreeSlotStartParam param)
    {
        txtNum.Content = param.Num.ToString(CultureInfo.InvariantCulture);
        title.Content = LocalizationManager.GetLocalizationData(param.MiniGameType == SlotMiniGameEnum.FreeSlot ? "slots_free_spins" : "slots_freeze");
        Begin("Effects/free-spins", param.CloseAction);
        PopIn(txtNum.Node.Parent!, NumberFrom);
        PopIn(title.Node.Parent!, TitleFrom);
        Say(SoundDefine.SlotMachineAmazingEnglish, SoundDefine.SlotMachineAmazingSpanish, SoundDefine.SlotMachineMiniGameAppear);
    }
}
