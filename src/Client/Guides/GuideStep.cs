using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>What a step shows. Only a dialogue stands alone; every other step is about a control.</summary>
public enum GuideMode
{
    FORCE_GUIDE = 0,
    FORCE_MASK_GUIDE = 1,
    FORCE_DIALOG = 2,
    FORCE_MASK_DIALOG = 3,
    FORCE_FINGER = 4,
    FORCE_MASK_FINGER = 5,
}

/// <summary>Who speaks.</summary>
public enum GuideRole
{
    None = 0,
    Vorna = 1,
    VornaNew = 2,
}

/// <summary>What the window of the guides is told.</summary>
public static class GuideOP
{
    public static readonly UIMessage<GuideStep, Node?> SET_GUIDE = new();
}

/// <summary>One step of a guide.</summary>
public sealed record GuideStep
{
    public int guideStep { get; init; } = 1;

    /// <summary>The guide ends with a number that none of its steps has.</summary>
    public int nextStep { get; init; } = 1;

    public GuideType guideType { get; init; }

    public GuideMode guideMode { get; init; }

    public GuideRole guideRole { get; init; }

    /// <summary>Where it is shown.</summary>
    public string triggerUI { get; init; } = "";

    public string guideText { get; init; } = "";

    /// <summary>The place of what is said, from the middle of the screen; without one it stands beside the control.</summary>
    public Vector2 guideOffset { get; init; }

    public int fingerDelayTime { get; init; }

    /// <summary>After so many seconds it goes on by itself; below zero a tap doesn't end a dialogue.</summary>
    public int autoNext { get; init; }

    public int autoHideTime { get; init; } = -1;

    /// <summary>Touches reach the window below wherever they fall.</summary>
    public bool penetrable { get; init; }

    public bool skippable { get; init; }

    /// <summary>A tap beside the control goes on.</summary>
    public bool clickMask { get; init; }

    /// <summary>The control takes its own taps.</summary>
    public bool targetEnable { get; init; } = true;

    public bool IsMask => guideMode is GuideMode.FORCE_MASK_GUIDE or GuideMode.FORCE_MASK_DIALOG or GuideMode.FORCE_MASK_FINGER;

    public bool HasDialog => guideMode < GuideMode.FORCE_FINGER;

    public bool IsDialog => guideMode is GuideMode.FORCE_DIALOG or GuideMode.FORCE_MASK_DIALOG;

    public bool IsFinger => !IsDialog;
}
