/*
 * Two independent meters of the frame rate. FrameRateManager runs an endless routine that samples
 * the latest frame at intervals and updates or hides an on-screen label. FPSDisplayBase works in
 * each update instead, smoothing the unscaled frame time and summing the resulting rates for an
 * average.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Measures the frame rate five times a second, and shows it when a developer wants to see it.</summary>
public sealed class FrameRateManager : Singleton<FrameRateManager>
{
    const float Pause = 0.2f;

    Text? label;

    /// <summary>Frames per second.</summary>
    public float count { get; private set; }

    public string m_label { get; private set; } = "";

    protected override void OnStarted() => StartRoutine(Measure());

    IEnumerator Measure()
    {
        while (true)
        {
            // The rate of a single frame, not a mean over the pause: 0.02 seconds give 50, shown
            // as "50.00". A frame time of zero gives 0 instead of a division by zero.
            count = Clock.FrameTime > 0 ? 1 / Clock.FrameTime : 0;
            m_label = count.ToString("N2", CultureInfo.InvariantCulture);
            Show();
            yield return Yielders.WaitForSeconds(Pause);
        }
    }

    void Show()
    {
        if (!GameDefine.isShowFPS)
        {
            label.SetActive(false);
            return;
        }
        // Built only when it is first to be shown, and again if Alive finds the old one gone.
        label = label.Alive() ?? CreateLabel();
        label.SetActive(true);
        label.Content = m_label;
    }

    static Text CreateLabel()
    {
        // The anchor is the top left corner and y grows upwards, so the offset of -20 moves the
        // label down into the screen.
        var upperLeft = new Vector2(0, 1);
        var node = new Node("FrameRate", Scene.Current.Root)
        {
            AnchorMin = upperLeft,
            AnchorMax = upperLeft,
            Pivot = upperLeft,
            AnchoredPosition = new Vector2(20, -20),
            SizeDelta = new Vector2(500, 60),
        };
        var text = node.AddComponent<Text>();
        text.FontSize = 50;
        text.Color = SKColors.White;
        text.Touchable = false;
        return text;
    }
}

/// <summary>Smoothed frame times since the start.</summary>
public sealed class FPSDisplayBase : Singleton<FPSDisplayBase>
{
    const float Smoothing = 0.1f;

    /// <summary>Seconds of a frame.</summary>
    public float deltaTime { get; private set; }

    public float ms => deltaTime * 1000;

    public float fps { get; private set; }

    public float totalFps { get; private set; }

    public float frameNum { get; private set; }

    /// <summary>
    /// The mean of the smoothed rates, one per counted frame, not frames divided by elapsed time.
    /// </summary>
    public float avgFps => frameNum > 0 ? totalFps / frameNum : 0;

    protected override void OnUpdate()
    {
        // Frames without time are not counted; this also keeps deltaTime above zero for the
        // division below.
        if (Clock.UnscaledFrameTime <= 0)
            return;
        // Moves a tenth of the way to the new value. From 0, frames of 0.02 seconds give 0.002,
        // then 0.0038, so fps starts at 500 and falls towards 50.
        deltaTime += (Clock.UnscaledFrameTime - deltaTime) * Smoothing;
        fps = 1 / deltaTime;
        totalFps += fps;
        frameNum++;
    }

    public void DestorySelf() => Destroy();
}
