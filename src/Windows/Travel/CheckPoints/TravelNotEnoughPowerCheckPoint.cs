namespace Vorna;

/// <summary>The energy has run out: a pack that helps, and for whoever doesn't buy it at least a word.</summary>
public sealed class TravelNotEnoughPowerCheckPoint : BaseCheckPointFunc
{
    static TravelPayLogic Sales => TravelPayLogic.Inst;

    public override bool Check() => !Data.EnoughToTurnSlot;

    protected override void OnStart()
    {
        UITravel.Current?.Controller.StopLoopSlotDirect();
        if (!Sales.OutOfEnergyAction(GoOn))
            GoOn();
    }

    void GoOn()
    {
        if (!Sales.IsEnergyOutBuy && Sales.CheckHasActivePack())
            UIManager.Inst.ToastByID("ids_toast_travel_power_lack");
        else if (!Sales.IsEnergyOutBuy)
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelPowerLackJump);
        MoveNext();
    }
}
