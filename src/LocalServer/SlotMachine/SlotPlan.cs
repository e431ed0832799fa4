using SlotMachine;

namespace Vorna.LocalServer.Slots;

/// <summary>Reads the odds of the slot machine, and tells them to whoever reads its rules.</summary>
[Service]
sealed class SlotPlan(ServerOptions options)
{
    readonly Lazy<SlotOdds> odds = new(() => DataFile.Read<SlotOdds>(options, "Resources/Txts/slotOdds.json") ?? new());

    public SlotOdds Odds => odds.Value;

    [PageFacts("slotMachineRule.html")]
    object Facts() => new
    {
        lines = SlotLines.Count,
        scatter = Odds.Scatter,
        free = Odds.Free,
        freeze = Odds.Freeze,
        pool = Odds.Jackpot,
        most = Odds.JackpotMost,
        often = Odds.JackpotEvery,
        back = Odds.Back,
        backHigh = Odds.BackHigh,
    };
}
