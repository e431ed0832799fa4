using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>How far it is to the next stop, and how fast he drives.</summary>
public sealed class TravelProgress : TravelPart
{
    const int LeftHalf = 112, RightHalf = 386;
    const string Fill = "{0:0.00}%";

    [Bind("node_progress")] readonly Slider travelProgress = null!;
    [Bind("node_start/Text")] readonly Text txtCurrentTravelLevel = null!;
    [Bind("node_end/Text")] readonly Text txtNextTravelLevel = null!;
    [Bind("percent/txt_progress")] readonly Text txtTravelProgress = null!;
    [Bind("node_speed/txt_speed")] readonly Text txtSpeed = null!;
    [Bind("node_speed/txt_speed")] readonly Animator txtSpeedAnimator = null!;

    void ShowPercent(float part) => txtTravelProgress.Content = string.Format(CultureInfo.InvariantCulture, Fill, Math.Min(part * 100, 100));

    /// <summary>The percent stands on that half of the bar where the rider is not, and gives way when he comes.</summary>
    void KeepClear()
    {
        var (percent, half) = (txtTravelProgress.Node.Parent!, travelProgress.Value < 0.5f ? RightHalf : LeftHalf);
        if (percent.AnchoredPosition.X == half)
            WindowMotion.Show(percent, true);
        else if (WindowMotion.IsShown(percent))
            WindowMotion.Show(percent, false);
        else if (!percent.ActiveSelf)
            percent.AnchoredPosition = new Vector2(half, 0);
    }

    public void UpdateTravelProgress(bool writeText)
    {
        var journey = Data.TravelInfo;
        var part = Rules.travelState switch
        {
            TravelState.Arriving => Math.Max(travelProgress.Value, Math.Min(journey.FakeProgress, 1)),
            TravelState.Traveling => journey.InferProgress == 0 ? 0 : Math.Max(journey.InferProgress, travelProgress.Value),
            _ => -1,
        };
        if (part < 0)
            return;
        // Whatever the server has told, the rider goes there and doesn't jump.
        travelProgress.Value = Math.Min(part, travelProgress.Value + Clock.FrameTime);
        KeepClear();
        if (writeText)
            ShowPercent(part);
    }

    public void UpdateTravelInfo(float progress, long currentDistance, TravelInfo journey, bool loginPush, bool restart)
    {
        if (restart)
            travelProgress.Value = 0;
        var part = currentDistance == 0 ? 0 : Math.Max(progress, travelProgress.Value);
        UpdateSpeed(loginPush);
        if (loginPush)
        {
            travelProgress.Value = part;
            txtTravelProgress.Node.Parent!.SetActive(false);
        }
        ShowPercent(loginPush ? journey.InferProgress : travelProgress.Value);
        txtCurrentTravelLevel.Content = journey.CurrentSpotId.ToString(CultureInfo.InvariantCulture);
        txtNextTravelLevel.Content = journey.NextSpotId.ToString(CultureInfo.InvariantCulture);
    }

    public void UpdateSpeed(bool loginPush)
    {
        var speed = Data.TravelInfo.SpeedInfo;
        if (speed == txtSpeed.Content || Screen.Me.IsAboutToBeHit)
            return;
        txtSpeed.Content = speed;
        if (!loginPush)
            txtSpeedAnimator.SetTrigger("Trigger");
    }

    public void ShowArrived()
    {
        travelProgress.Value = 1;
        ShowPercent(1);
    }
}
