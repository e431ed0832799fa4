using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>Sound, music, the rules, and the way out of the machine.</summary>
public sealed class UISlotMachineSetting : PopupUIBase
{
    [Bind("Panel/Btns/Sound/toggle")] readonly Toggle voice = null!;
    [Bind("Panel/Btns/Music/toggle")] readonly Toggle music = null!;
    [Bind("Panel/Rules")] readonly Button btnRule = null!;
    [Bind("Panel/Exit")] readonly Button btnExit = null!;

    protected override void InitComponent()
    {
        Bind(voice, static isOn => MusicManager.Inst.SoundSwitch = isOn);
        Bind(music, static isOn => MusicManager.Inst.MusicSwitch = isOn);
        Bind(btnRule, UISlotMachine.OpenRules);
        Bind(btnExit, OnExitDown);
    }

    protected override void UpdateInfo()
    {
        voice.SetWithoutEvent(MusicManager.Inst.SoundSwitch);
        music.SetWithoutEvent(MusicManager.Inst.MusicSwitch);
    }

    void OnExitDown()
    {
        CloseUIForm();
        UIManager.Inst.CloseUIForms(UIDataMgr.UISlotMachine);
    }
}
