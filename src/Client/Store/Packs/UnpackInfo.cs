using System.Numerics;

namespace Vorna;

/// <summary>What the bubble beside a closed box tells.</summary>
public sealed class UnpackInfo
{
    public enum AnchoredType
    {
        /// <summary>The bubble hangs below the box.</summary>
        Top = 0,

        /// <summary>It stands above the box.</summary>
        Bottom = 1,
    }

    public List<RewardConfig> rewards = [];

    /// <summary>What it belongs to, where that isn't seen.</summary>
    public string title = "";

    /// <summary>The middle of the box, on the canvas.</summary>
    public Vector2 anchored;

    public Vector2 size;
    public AnchoredType anchoredType = AnchoredType.Bottom;
}
