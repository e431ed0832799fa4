using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Which games the room allows, and whether the player himself may be drawn. A switch follows once the room has agreed.</summary>
public sealed class UICRJoySetup : MovePopup
{
    const int On = 1, Off = 2;

    /// <summary>With what those see who run the room, and without.</summary>
    const float Height = 1210, OwnHeight = 470;

    [Bind("btnRoll/Toggle")] readonly Toggle toggleRoll = null!;
    [Bind("btnLucky/Toggle")] readonly Toggle toggleLucky = null!;
    [Bind("btnLightingGame/Toggle")] readonly Toggle toggleLightingGame = null!;
    [Bind("btnTruthOrDare/Toggle")] readonly Toggle toggleTruthOrDare = null!;
    [Bind] readonly Button btnReset = null!;
    [Bind] readonly Button btnVoteReset = null!;

    static RoomLogic Room => RoomLogic.Inst;

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(btnReset, TimerAndCounterLogic.ResetCountdown);
        Bind(btnVoteReset, static () => UIHelper.ShowUINormalSelect("vote_reset_tips", VoteLogic.ResetVote, null, MsgValueFrom.Normal));
        Bind(toggleRoll, isOn => Change(toggleRoll, isOn, static state => new() { Roll = state }));
        Bind(toggleLucky, isOn => Change(toggleLucky, isOn, static state => new() { luckyNumber = state }));
        Bind(toggleLightingGame, isOn => Change(toggleLightingGame, isOn, static state => new() { lightingGame = state }));
        Bind(toggleTruthOrDare, TakePart);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnJoyConfigReceive, config =>
        {
            Show(config);
            // Nobody has moved them.
            foreach (var toggle in (Toggle[])[toggleRoll, toggleLucky, toggleLightingGame])
                toggle.Rest();
        });
        Hear(EventManager.Inst.OnJoyConfigUpdate, ShowChange);
        Hear(EventManager.Inst.RoomRoleChanged, () =>
        {
            ShowRights();
            AskAgain();
        });
    }

    public override void Display()
    {
        ShowRights();
        base.Display();
    }

    void ShowRights()
    {
        var isInCharge = Room.LogicData.isOwnerOrAdmin;
        foreach (var part in (ReadOnlySpan<Node>)[toggleRoll.Node.Parent!, toggleLucky.Node.Parent!, toggleLightingGame.Node.Parent!, btnReset.Node, btnVoteReset.Node])
            part.SetActive(isInCharge);
        m_panel.SizeDelta = m_panel.SizeDelta with { Y = isInCharge ? Height : OwnHeight };
    }

    protected override void UpdateInfo() => toggleTruthOrDare.SetWithoutEvent(Room.LogicData.userModel.Value?.TruthDare == true);

    protected override void Ask()
    {
        if (Room.LogicData.isOwnerOrAdmin)
            Room.RequestJoyCenterConfig();
    }

    static void Change(Toggle toggle, bool isOn, Func<int, RecreationCenterConf> change)
    {
        toggle.SetWithoutEvent(!isOn);
        Room.RequestJoyCenterUpdate(change(isOn ? On : Off));
    }

    void TakePart(bool isOn) => Room.UpdateTruthDareSetting(isOn, (isDone, takesPart) =>
    {
        if (isDone)
            UIHelper.Toast(takesPart ? "td_participation_setting_on" : "td_participation_setting_off");
        if (!IsDestroyed)
            toggleTruthOrDare.SetWithoutEvent(isDone ? takesPart : !isOn);
    });

    void Show(RecreationCenterConf config)
    {
        toggleRoll.SetWithoutEvent(config.Roll == On);
        toggleLucky.SetWithoutEvent(config.luckyNumber == On);
        toggleLightingGame.SetWithoutEvent(config.lightingGame == On);
    }

    /// <summary>Each game that was opened or closed says so.</summary>
    void ShowChange(RecreationCenterConf config)
    {
        foreach (var (toggle, state, name) in ((Toggle, int, string)[])[(toggleRoll, config.Roll, "roll"), (toggleLucky, config.luckyNumber, "lucky"), (toggleLightingGame, config.lightingGame, "lighting")])
            if (toggle.IsOn != (state == On))
                UIHelper.Toast($"{name}_toggle_{(state == On ? 1 : 0)}");
        Show(config);
    }
}
