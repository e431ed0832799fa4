using TravelFunGame;

namespace Vorna;

/// <summary>The energy that spins cost. Times are milliseconds of the server.</summary>
public sealed class TravelEnergy
{
    public long current;

    /// <summary>Up to here it comes back by itself.</summary>
    public long limit;

    public long lastRestore, nextRestore;

    /// <summary>When the server is asked again.</summary>
    public long nextRequest;

    public void Fill(PowerInfo? power)
    {
        if (power == null)
            return;
        (limit, current, lastRestore) = (power.restorePowerLimit, power.Power, power.lastRestorePowerTime);
        nextRestore = nextRequest = power.nextRestorePowerTime;
    }
}

/// <summary>The signs on the reels.</summary>
public sealed class VornaSlotMachine
{
    public List<SlotMachineRowConfig>? RowConfigs;
}
