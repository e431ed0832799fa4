using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The settings of a running game, its rules, and the way out of it.</summary>
public sealed class UILDSetting : PopupUIBase
{
    [Bind("Sound/switch")] readonly Toggle m_voice = null!;
    [Bind("Chess")] readonly Node chess = null!;
    [Bind("Chess/switch")] readonly Toggle m_chessTip = null!;
    [Bind("Chat/switch")] readonly Toggle m_chat = null!;
    [Bind("Shake/switch")] readonly Toggle m_shake = null!;
    [Bind("Btns/Rules")] readonly Button m_rule = null!;
    [Bind("Btns/Rules/note")] readonly Text rules = null!;
    [Bind("Btns/Exit")] readonly Button m_exit = null!;

    static LDGameManager Game => LDGameManager.Inst;

    static bool IsAtTable => SceneLoader.Inst.IsInCurrentScene(SceneStateType.LUDO);

    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.Fixed, UIFormShowMode.Normal, UIFormLucenyType.ImPenetrable);

    protected override void InitComponent()
    {
        Bind(m_voice, OnSoundValueChanged);
        Bind(m_chessTip, OnChessTipChange);
        Bind(m_chat, OnChatValueChange);
        Bind(m_shake, on => SetOwn(PPDefine.GameShakeOn, on));
        Bind(m_rule, OnRuleDown);
        Bind(m_exit, OnExitDown);
    }

    protected override void UpdateInfo()
    {
        chess.SetActive(!Game.IsWatching);
        rules.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("table_rules_note"), UILDRoomInfo.NameOf(Game.RoomInfo.roomType));
        m_voice.SetWithoutEvent(MusicManager.Inst.SoundSwitch);
        m_chat.SetWithoutEvent(!PlayerPrefsUtil.GetBoolWithID(PPDefine.GameChatoff, false, ""));
        m_chessTip.SetWithoutEvent(Game.ChessHintToggle.Value);
        m_shake.SetWithoutEvent(PlayerPrefsUtil.GetBoolWithID(PPDefine.GameShakeOn, true, ""));
    }

    static void SetOwn(string key, bool value) => PlayerPrefsUtil.SetBoolWithID(key, value, "");

    static void OnSoundValueChanged(bool on)
    {
        MusicManager.Inst.SoundSwitch = on;
        TrackEventManager.TagClickGame("intogame_on_off_click", "100026", "btn_status", on ? "1" : "0");
    }

    static void OnChatValueChange(bool on)
    {
        SetOwn(PPDefine.GameChatoff, !on);
        GameNet.Inst.SendChatOff(!on);
        EventManager.Inst.onChatOff.Invoke(!on);
        TrackEventManager.TagClickGame("intogame_chaton_click", "100028", "btn_status", on ? "1" : "0");
    }

    static void OnChessTipChange(bool on)
    {
        Game.ChessHintToggle.Value = on;
        UIManager.Inst.ToastByID(on ? "chess_tip_on" : "chess_tip_off", ToastDelayType.ShortDelay);
        EventManager.Invoke(EventEnum.ChessHintToggleChange, on);
        TrackEventManager.Tag("1000024", "button_click", "game_guide_pelmar", 1, "btn_id", "100469", "btn_name", "game_function_btn_click", "type", on ? "1" : "2");
    }

    static void OnRuleDown()
    {
        TrackEventManager.TagClickGame("intogame_rules_click", "100027");
        if (!IsAtTable)
            return;
        var room = Game.RoomInfo;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.PelmarRule)
        {
            ParamsDict =
            {
                ["mode"] = ((int)room.roomType).ToString(CultureInfo.InvariantCulture),
                ["noShow"] = "0",
                ["unblock"] = room.IgnoreBlock ? "1" : "0",
                ["isTeam"] = room.IsTeam ? "1" : "0",
            },
        });
        if (!room.IsNewTeamRule || PlayerPrefsUtil.GetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, false, "_"))
            return;
        PlayerPrefsUtil.SetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, true, "_");
    }

    void OnExitDown()
    {
        CloseUIForm();
        LeaveTable.Ask();
        TrackEventManager.TagClickGame("intogame_exit_click", "100029");
    }
}
