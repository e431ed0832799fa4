namespace Vorna;

/// <summary>Tells how the last contest ended. What is asked for is paid, so nothing is asked before it can be told: whoever spins gives up what still waits for its turn.</summary>
public sealed class TravelActivityRewardCheckPoint : BaseCheckPointFunc
{
    public override bool Check() => true;

    protected override void OnStart() => VornaTravelLogic.Inst.RequestCheckChampionShipReward(result => VornaTravelLogic.Inst.OnCheckChampionShipReward(result, MoveNext));
}
