namespace Vorna;

/// <summary>The energy has run out: a pack that helps, and for whoever doesn't buy it at least a word.</summary>
public sealed class TravelNotEnoughPowerCheckPoint : BaseCheckPointFunc
{
    static TravelPayLogic Sales => TravelPayLogic.Inst;

    public override bool Check() => !Data.EnoughToTurnSlot;

    protected override void OnStart()
    {
        UITravel.Current?.Controller.StopLoopSlotDirect();
        UIManager.Inst.EndToast();
        if (!Sales.OutOfEnergyAction(GoOn))
            GoOn();
    }

    void GoOn()
    {
        // A pack opens as soon as the last one has closed, and the word would lie over it.
        if (!Sales.IsEnergyOutBuy && Sales.CheckHasActivePack())
            UITravel.Current?.After(WindowMotion.EnterTime, static () => UIManager.Inst.WhenNotReading(SayWhatBringsSome), nameof(SayWhatBringsSome));
        else if (!Sales.IsEnergyOutBuy && VornaTravelData.AreGamesSpent)
            SayWhatBringsSome();
        else if (!Sales.IsEnergyOutBuy)
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelPowerLackJump);
        MoveNext();
    }

    static void SayWhatBringsSome()
    {
        if (VornaTravelLogic.Inst.IsInTravel && !Data.EnoughToTurnSlot)
            UIManager.Inst.ToastByID(VornaTravelData.AreGamesSpent ? "ids_toast_travel_power_waits" : "ids_toast_travel_power_lack");
    }
}
