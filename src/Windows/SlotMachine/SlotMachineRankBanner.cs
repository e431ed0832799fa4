using Vorna;
using Vorna.Engine;

namespace SlotMachine;

/// <summary>Slides in for a moment when the player has risen in the ranking, and tells his place.</summary>
public sealed class SlotMachineRankBanner : SlotMachinePart
{
    const int LowestRankTold = 20;
    const float Away = -352, SlideTime = 0.5f, ReadingTime = 3;

    [Bind] readonly Text txtRank = null!;

    bool hasRisen;

    protected override void OnEnabled() => Hear(EventEnum.SlotMachineMyRankChange, () => hasRisen = true);

    protected override void OnDisabled()
    {
        hasRisen = false;
        PutAway();
    }

    /// <summary>The server knows it while the reels still run. Told then, it would say that he wins.</summary>
    protected override void OnUpdate()
    {
        if (!hasRisen || Controller.State != SlotMachineState.Idle)
            return;
        hasRisen = false;
        ShowMyRankChange();
    }

    void PutAway()
    {
        Node.KillTweens();
        Node.AnchoredPosition = Node.AnchoredPosition with { X = Away };
    }

    void ShowMyRankChange()
    {
        if (Data.CurrentMyRank > LowestRankTold)
            return;
        txtRank.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("ids_ui_slot_machine_current_ranking"), Data.CurrentMyRank);
        PutAway();
        Node.TweenAnchorPosXSafe(0, SlideTime).With(Eases.OutQuad);
        Node.DelayCall(SlideTime + ReadingTime, () => Node.TweenAnchorPosXSafe(Away, SlideTime).With(Eases.OutQuad));
    }
}
