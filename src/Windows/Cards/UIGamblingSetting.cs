using Vorna.Engine;

namespace Vorna;

/// <summary>Sound, rules, and the way out of the card party.</summary>
public sealed class UIGamblingSetting : FixedUIBase
{
    [Bind("Btns/Sound/toggle")] readonly Toggle sound = null!;
    [Bind("Btns/Music/toggle")] readonly Toggle music = null!;
    [Bind("Rules")] readonly Button btnRule = null!;
    [Bind("Exit")] readonly Button btnExit = null!;

    public override void SetBasicInfo()
    {
        base.SetBasicInfo();
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.Normal;
    }

    protected override void InitComponent()
    {
        Bind(sound, static isOn => MusicManager.Inst.SoundSwitch = isOn);
        Bind(music, static isOn => MusicManager.Inst.MusicSwitch = isOn);
        Bind(btnRule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.GamblingRule)));
        Bind(btnExit, () =>
        {
            CloseUIForm();
            EventManager.Invoke(EventEnum.GamblingClickExit);
        });
    }

    protected override void UpdateInfo()
    {
        sound.SetWithoutEvent(MusicManager.Inst.SoundSwitch);
        music.SetWithoutEvent(MusicManager.Inst.MusicSwitch);
    }
}
