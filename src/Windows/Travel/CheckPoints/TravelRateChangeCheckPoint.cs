namespace Vorna;

/// <summary>The energy has run out, and nothing was bought: a lower rate still allows some spins.</summary>
public sealed class TravelRateChangeCheckPoint : BaseCheckPointFunc
{
    public override bool Check() => true;

    protected override void OnStart()
    {
        if (!Data.CheckUpLocalTopRate() && !TravelPayLogic.Inst.IsEnergyOutBuy && Data.CheckDownLocalTopRate(true))
            UITravel.Current?.Rate.UpdateSlotRate(Data.CurrentRate, false);
        MoveNext();
    }
}
