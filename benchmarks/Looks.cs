using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>Players who have brought something of their own.</summary>
static class Looks
{
    /// <summary>From here on frames move.</summary>
    const int FirstMoving = 100_018, Moving = 4;

    /// <summary>Four frames that twinkle, and dice, pieces and a board that players have brought.</summary>
    [Moving("four players in their looks", HasNews = true)]
    static void Table(Stage stage)
    {
        stage.EnterGame("table", wishes: ["player4", "toggleQuick"]).Goal = "home";
        var frames = Stage.Root.GetComponentsInChildren<HeadFrameCtrl>().Where(static frame => frame.Node.ActiveInHierarchy).ToArray();
        foreach (var (place, frame) in frames.Index())
            frame.PlayFrame(FirstMoving + place % Moving);
        stage.Until(() => Array.TrueForAll(frames, static frame => frame.GetComponentInChildren<Skeleton>() is { IsPlaying: true }));
    }
}
