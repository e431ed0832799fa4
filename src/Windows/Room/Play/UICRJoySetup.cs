using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>Which games the room allows. A switch follows once the room has agreed.</summary>
public sealed class UICRJoySetup : MovePopup
{
    const int On = 1, Off = 2;

    [Bind("btnRoll/Toggle")] readonly Toggle toggleRoll = null!;
    [Bind("btnLucky/Toggle")] readonly Toggle toggleLucky = null!;
    [Bind] readonly Button btnReset = null!;
    [Bind] readonly Button btnVoteReset = null!;

    protected override void InitComponent()
    {
        base.InitComponent();
        Bind(btnReset, TimerAndCounterLogic.ResetCountdown);
        Bind(btnVoteReset, static () => UIHelper.ShowUINormalSelect("vote_reset_tips", VoteLogic.ResetVote, null, MsgValueFrom.Normal));
        Bind(toggleRoll, isOn => Ask(toggleRoll, isOn, static state => RoomLogic.Inst.RequestJoyCenterUpdate(state, 0)));
        Bind(toggleLucky, isOn => Ask(toggleLucky, isOn, static state => RoomLogic.Inst.RequestJoyCenterUpdate(0, state)));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.OnJoyConfigReceive, Show);
        Hear(EventManager.Inst.OnJoyConfigUpdate, ShowChange);
    }

    protected override void UpdateInfo() => RoomLogic.Inst.RequestJoyCenterConfig();

    static void Ask(Toggle toggle, bool isOn, Action<int> request)
    {
        toggle.SetWithoutEvent(!isOn);
        request(isOn ? On : Off);
    }

    void Show(RecreationCenterConf config)
    {
        toggleRoll.SetWithoutEvent(config.Roll == On);
        toggleLucky.SetWithoutEvent(config.luckyNumber == On);
    }

    void ShowChange(RecreationCenterConf config)
    {
        Show(config);
        UIHelper.Toast("cr_operatesuc");
    }
}
