using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>The panel round the reels: the button that turns them, and what can be touched.</summary>
public sealed class TravelMachine : TravelPart
{
    [Bind] readonly Node opMachineMask = null!;
    [Bind] readonly Node topMachineMask = null!;
    [Bind("btn_spin")] readonly Button btnSlot = null!;
    [Bind("btn_spin/faces")] readonly Animator slotAnimator = null!;
    [Bind("btn_spin/faces/node_turn")] readonly Node nodeTurn = null!;
    [Bind("newbie")] readonly NewbieClickReminder newbieReminder = null!;
    [Bind("centre")] readonly Node centre = null!;

    /// <summary>There everything begins that the reels drop.</summary>
    public Node Centre => centre;

    public NewbieClickReminder Reminder => newbieReminder;

    public Node SlotButton => btnSlot.Node;

    public Vector2 GetSlotButtonPos => SlotButton.LocalToWorld(SlotButton.Rect.Centre);

    /// <summary>Whoever has seen that holding the button goes on by itself may do so.</summary>
    public static bool CanHold => Tutorial.IsTutorialFinish(TutorialEnum.TravelLongPress);

    protected override void OnCreated()
    {
        var touch = EventTriggerListener.Get(btnSlot.Node);
        touch.onDown = _ => OnPointSlotDown();
        touch.onRealUp = _ => PressSlotBtn(false);
        touch.onClick = _ => OnSlotStartClick();
    }

    // What can be touched

    /// <summary>A raid is shown.</summary>
    public void ActiveMachineMask(bool active)
    {
        WindowMotion.Show(topMachineMask, active);
        Screen.Entries.ShowWay(!active);
    }

    /// <summary>The own road is there again; nothing turns yet.</summary>
    public void ShowRaidOver()
    {
        ActiveMachineMask(false);
        ActiveOpMachineMask(true);
    }

    /// <summary>The server has not told yet what the player has.</summary>
    public void ActiveOpMachineMask(bool active) => opMachineMask.SetActive(active);

    public void ShowNodeTurn(bool active) => nodeTurn.SetActive(active && CanHold);

    public void EnableSlotButton(bool flag)
    {
        btnSlot.GetComponent<Image>()!.Touchable = flag;
        EnableRate(flag);
    }

    /// <summary>While the reels go on by themselves nobody can change it, also between two spins.</summary>
    public static void EnableRate(bool canSpin) => Screen.Rate.Button.Interactable = canSpin && Rules.slotAutoStateMachine.GetCurrentState() is SlotAutoClosedState or null;

    public void LockSlotBtn(bool locked)
    {
        if (Rules.slotAutoStateMachine.GetCurrentState() is SlotAutoClosedState or null)
        {
            btnSlot.GetComponent<Image>()!.Touchable = !locked;
            if (locked)
                newbieReminder.PauseRemind();
            else
                newbieReminder.PlayRemind();
        }
        EnableRate(!locked);
    }

    public void PressSlotBtn(bool flag)
    {
        slotAnimator.SetBool("Pressed", flag);
        if (!flag)
            slotAnimator.SetBool("Click", false);
    }

    // The button

    void OnPointSlotDown()
    {
        slotAnimator.SetBool("Click", true);
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_SLOT_CLICK);
    }

    public void OnSlotStartClick()
    {
        _ = Rules.StartSlot(false);
        PressSlotBtn(false);
    }

    public void SyncCanLongPress()
    {
        var touch = EventTriggerListener.Get(btnSlot.Node);
        var can = CanHold;
        if (can && !touch.HasRegisterLongClick())
            touch.RegisterLongClick(_ => OnSlotLongPress());
        else if (!can)
            touch.UnregisterLongClick();
    }

    static void OnSlotLongPress()
    {
        if (Data.IsCompleteBeginner && Rules.slotAutoStateMachine.GetCurrentState() is SlotAutoClosedState closed)
        {
            closed.GoAuto();
            TravelSellingPoints.ClickLongStart();
        }
        MusicManager.Inst.PlaySoundClip(SoundDefine.TRAVEL_SLOT_PRESS);
    }
}
