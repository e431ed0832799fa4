using System.Globalization;
using MiniGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Sound, music and rules beside a puzzle game, and the ways out of it.</summary>
public abstract class MiniGameSettings : PopupUIBase
{
    [Bind("Sound/switch")] readonly Toggle voice = null!;
    [Bind("Music/switch")] readonly Toggle music = null!;
    [Bind("Rules")] readonly Button btnRule = null!;
    [Bind("Restart")] readonly Button btnRestart = null!;
    [Bind("Exit")] readonly Button btnExit = null!;

    protected abstract IMiniGame Game { get; }

    /// <summary>Whoever thinks better of leaving is back here.</summary>
    protected virtual bool StaysWhenLeaving => false;

    protected override void InitComponent()
    {
        Bind(voice, static isOn => MusicManager.Inst.SoundSwitch = isOn);
        Bind(music, static isOn => MusicManager.Inst.MusicSwitch = isOn);
        Bind(btnRule, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(Game.GetRuleType())));
        Bind(btnRestart, () => Ask("ids_ui_restart_minigame_tips", "restart_click", 2, false, () =>
        {
            if (Game.IsInGame)
                Game.Controller!.OnRestart();
        }));
        Bind(btnExit, () => Ask("ids_ui_minigame_quit_confirm", "exit_click", 1, StaysWhenLeaving, () =>
        {
            CloseUIForm();
            if (Game.CheckNeedSave)
                Game.RequestSaveGameData();
            else
                UIManager.Inst.CloseUIForms(Game.Windows.Game);
        }));
    }

    public override void Display()
    {
        base.Display();
        voice.SetWithoutEvent(MusicManager.Inst.SoundSwitch);
        music.SetWithoutEvent(MusicManager.Inst.MusicSwitch);
    }

    void Ask(string question, string button, int number, bool stays, Action next)
    {
        if (!stays)
            CloseUIForm();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData
        {
            tag = MiniGameWindows.Question,
            title = LocalizationManager.GetLocalizationData("tip"),
            content = LocalizationManager.GetLocalizationData(question),
            yes = LocalizationManager.GetLocalizationData("ok"),
            no = LocalizationManager.GetLocalizationData("cancel"),
            OnYes = () =>
            {
                TrackEventManager.TagClick(Game.Windows.Page, button, (Game.Windows.FirstClick + number).ToString(CultureInfo.InvariantCulture));
                next();
                return true;
            },
        });
    }
}

public sealed class UIBlockEliminationSetting : MiniGameSettings
{
    protected override IMiniGame Game => MiniGame.BlockElimination.BlockEliminationLogic.Inst;
}

public sealed class UISynthetisFruitsSetting : MiniGameSettings
{
    protected override IMiniGame Game => SyntheticFruits.SyntheticFruitsLogic.Inst;

    protected override bool StaysWhenLeaving => true;
}
