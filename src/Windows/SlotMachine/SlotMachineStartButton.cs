using System.Globalization;
using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>The button that begins a spin. Held, it lets one spin follow the other until the next tap; while extra spins run it counts them.</summary>
public sealed class SlotMachineStartButton : SlotMachinePart
{
    [Bind("faces")] readonly Animator animatorSlotStart = null!;
    [Bind("faces/spin")] readonly Node goBtnSpin = null!;
    [Bind("faces/stop")] readonly Node goBtnStop = null!;
    [Bind("faces/free")] readonly Node goBtnFree = null!;
    [Bind] readonly Text txtFreeNum = null!;
    [Bind] readonly Text txtFreeWords = null!;

    Image Touch => GetComponent<Image>()!;

    protected override void OnCreated()
    {
        var touch = EventTriggerListener.Get(Node);
        touch.onClick = _ => OnSlotStartClick();
        touch.onLongClick = _ => OnSlotStartLongPress();
    }

    protected override void OnEnabled() => Hear(EventEnum.GuideStartSlot, OnSlotStartClick);

    void OnSlotStartClick()
    {
        if (Controller.AutoState == SlotAutoMachineState.Closed)
        {
            Controller.StartSlot(isAuto: false);
        }
        else
        {
            Controller.SetStopLoopSlotNext();
            // Extra spins go on, and he still reads how many are left.
            if (!goBtnFree.ActiveSelf)
                SyncStartBtn();
        }
    }

    void OnSlotStartLongPress()
    {
        // Extra spins can begin under his finger; what began with them could not be stopped.
        if (Touch.Touchable && Controller.slotAutoStateMachine.GetCurrentState() is SlotMachineAutoClosedState closed)
            closed.GoAuto();
    }

    public void SetTouchable(bool flag) => Touch.Touchable = flag;

    public void SetSlotBtnDisable(bool flag) => animatorSlotStart.SetBool("Disabled", flag);

    public void SetSlotBtnAutoDisable(bool flag) => animatorSlotStart.SetBool("AutoDisabled", flag);

    /// <summary>It looks held as long as spins begin by themselves.</summary>
    public void PressSlotBtn(bool flag) => animatorSlotStart.SetBool("Pressed", flag);

    public void SyncStartBtn() =>
        ShowFace(Controller.AutoState is null or SlotAutoMachineState.Closed or SlotAutoMachineState.NextClose ? goBtnSpin : goBtnStop);

    public void SetStartBtnFree() => ShowFace(goBtnFree);

    void ShowFace(Node shown)
    {
        // His next tap can still be meant to end them.
        if (shown == goBtnSpin && goBtnStop.ActiveSelf)
            Surprise.Note(Node, isOther: true);
        foreach (var face in (Node[])[goBtnSpin, goBtnStop, goBtnFree])
            face.SetActive(face == shown);
    }

    public void SetFreeNum(int num)
    {
        txtFreeNum.Content = num.ToString(CultureInfo.InvariantCulture);
        txtFreeWords.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("slots_spins_left"), num);
    }
}
