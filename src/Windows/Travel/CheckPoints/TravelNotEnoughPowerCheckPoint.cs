namespace Vorna;

public sealed class TravelNotEnoughPowerCheckPoint : BaseCheckPointFunc
{
    public override bool Check() => !Data.EnoughToTurnSlot;

    protected override void OnStart()
    {
        if (UITravel.Current is { } screen)
            screen.NotEnoughEnergy(MoveNext);
        else
            MoveNext();
    }
}
