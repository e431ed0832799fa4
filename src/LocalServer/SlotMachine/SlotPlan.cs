using SlotMachine;

namespace Vorna.LocalServer.Slots;

/// <summary>Reads the odds of the slot machine, and tells them to whoever reads its rules.</summary>
[Service]
sealed class SlotPlan(ServerOptions options)
{
    readonly Lazy<SlotOdds> odds = new(() => DataFile.Read<SlotOdds>(options, "Resources/Txts/slotOdds.json") ?? new());

    public SlotOdds Odds => odds.Value;

    [Hears]
    void Tell(PageAsked page)
    {
        if (!page.Address.EndsWith("/slotMachineRule.html", StringComparison.Ordinal))
            return;
        page.Say("lines", SlotLines.Count);
        page.Say("scatter", Odds.Scatter);
        page.Say("free", Odds.Free);
        page.Say("freeze", Odds.Freeze);
        page.Say("pool", Odds.Jackpot);
        page.Say("most", Odds.JackpotMost);
        page.Say("often", Odds.JackpotEvery);
        page.Say("back", Odds.Back);
        page.Say("backHigh", Odds.BackHigh);
    }
}
