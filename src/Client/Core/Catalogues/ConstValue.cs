using System.Numerics;
using SkiaSharp;

namespace Vorna;

public static class ConstValue
{
    // What everybody wears from the start
    public const int DEFAULT_DICE_SKINID = 10000;
    public const int DEFAULT_CHESS_SKINID = 11000;
    public const int DEFAULT_BUBBLE_SKINID = 12000;
    public const int DEFAULT_PELMAR_SKIN = 13000;
    public const int DEFAULT_BINGO_THEME = 60001;
    public const int DEFAULT_BINGO_CLICK = 61001;

    public const int LIKE_LIMIT_TIMES = 3;
    public const int LIKE_LIST_UPDATE = 60;
    public const string ColorRedF = "<color=#FF0000>{0}</color>";

    public static readonly IReadOnlyList<int> defaultFrameIds1 = [121004, 121005, 121006, 121007, 121008];
    public static readonly IReadOnlyList<int> defaultFrameIds2 = [110001, 110002, 110003, 120009, 121003];

    /// <summary>Far outside every window: hidden things are parked there.</summary>
    public static readonly Vector2 DISABLE_POSITION = new(10000, 10000);

    public static readonly SKColor ColorGrey = new(153, 153, 153);
    public static readonly SKColor ColorAlpha = new(255, 255, 255, 128);
    public static readonly SKColor ColorClear = new(255, 255, 255, 0);
}

public static class GameConstVal
{
    public const int UIXMin = 100;

    /// <summary>Countdowns refresh less often while more than a day, or more than an hour, is left. Seconds.</summary>
    public const int ReduceDayCondition = 90060;

    public const int ReduceMinusCondition = 3660;
}

public static class FeedbackDefine
{
    public const int MSG_PAGE_SIZE = 10;
}

public static class KestroTag
{
    public const string AssetWatch = "AssetWatch";
}

public static class RegexDefine
{
    /// <summary>Tells a failure that came from waiting too long.</summary>
    public const string TIMEOUT_PATTERN = @"\b(Cannot resolve\s*|Connection\s*timeout|Timeout|Timed\s*out)\b";
}

public static class TravelDefine
{
    public const float MoveSpeedMax = 202;
    public const float BaseSpeedMax = 120;

    public static float GetCurrentMoveSpeedMax(int level) => 2 * level + BaseSpeedMax;
}

public sealed record MagicTimeInfo(long lastReceivedTimeSpan, bool isAutoReceived);
