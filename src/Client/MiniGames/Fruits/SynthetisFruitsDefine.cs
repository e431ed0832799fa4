namespace SyntheticFruits;

/// <summary>For what there are points.</summary>
public enum SynthetisScoreType
{
    DropScore = 1,
    SynthetisScore = 2,
}

/// <summary>A helper waits for the fruit that the player chooses.</summary>
public enum FruitsSkillMarkedSuspend
{
    None = 0,
    WaitingMarkedBomb = 1,
    WaitingMarkedUpgrade = 2,
}

/// <summary>The numbers by which the fruits are played. Levels run from the cherry, 0, to the watermelon.</summary>
public static class SynthetisFruitsDefine
{
    public const int MiniGameType = 2;

    public const int FruitTypeCount = 11, Watermelon = FruitTypeCount - 1;

    /// <summary>The largest of the small fruits, and of those in the middle.</summary>
    public const int LastSmall = 2, LastMiddle = 6;

    /// <summary>The largest that a helper takes away all at once.</summary>
    public const int LastWiped = 1;

    /// <summary>Parts of the way up to the red line: from there on small fruits come, the line blinks, and whoever goes on gets room down to there.</summary>
    public const float RescueLine = 0.7f, WarningLine = 0.8f, ReviveLine = 0.667f;

    /// <summary>How often each fruit hangs over the jar in the first ten drops, and later.</summary>
    public static readonly float[] EarlyWeights = [100, 50, 25, 0, 0, 0, 0, 0, 0, 0, 0], CommonWeights = [100, 70, 50, 20, 12, 6, 1, 0, 0, 0, 0];

    /// <summary>In the units of the jar.</summary>
    public static readonly float[] Radii = [0.36f, 0.48f, 0.6f, 0.72f, 0.86f, 1, 1.16f, 1.32f, 1.5f, 1.7f, 1.96f];

    public static int ScoreOf(int level) => 1 << level;
}
