using System.Numerics;
using SkiaSharp;
using Vorna.Engine;
using Xclient;

namespace SlotMachine;

/// <summary>A place on the reels.</summary>
public readonly record struct SlotCellPos(int Row, int Col, SlotSymbol SlotSymbol = default, int RateNum = 0);

/// <summary>A line that wins, and over how many reels.</summary>
public readonly record struct RewardLineInfo(int LineIdx, int RewardNum);

/// <summary>How the twenty lines are drawn, and what they find.</summary>
public static class SlotLineHelper
{
    const int LeastRun = 3, WildRun = 2, LeastScatters = 4;

    static readonly float[] linePlaces = [15, 86.3f, 273.6f, 460.9f, 648.2f, 835.5f, 902];

    /// <summary>Colour and heights, from the upper left corner of the reels.</summary>
    static readonly (string Color, float[] Heights)[] lines =
    [
        ("#B362FFFF", [-269.5f, -269.5f, -269.5f, -269.5f, -269.5f, -269.5f, -269.5f]),
        ("#2F9AF4FF", [-86.5f, -86.5f, -86.5f, -86.5f, -86.5f, -86.5f, -86.5f]),
        ("#78FA9AFF", [-452.5f, -452.5f, -452.5f, -452.5f, -452.5f, -452.5f, -452.5f]),
        ("#F6AF0DFF", [-78.4f, -130, -280, -430, -280, -130, -78.4f]),
        ("#E5194EFF", [-460.6f, -409, -259, -109, -259, -409, -460.6f]),
        ("#76F6F9FF", [-120, -110, -86.5f, -269.5f, -452.5f, -429, -419]),
        ("#F87872FF", [-419, -429, -452.5f, -269.5f, -86.5f, -110, -120]),
        ("#656565FF", [-272.6f, -217, -70, -269.5f, -469, -322, -274]),
        ("#D9F85CFF", [-266.4f, -322, -469, -269.5f, -70, -217, -265]),
        ("#5C41E6FF", [-13.87f, -86.5f, -269.5f, -269.5f, -269.5f, -452.5f, -525.13f]),
        ("#3B6CA9FF", [-525.13f, -452.5f, -269.5f, -269.5f, -269.5f, -86.5f, -13.87f]),
        ("#AF93FFFF", [-306.2f, -238.8f, -66, -66, -240.6f, -420.4f, -486.03f]),
        ("#008409FF", [-232.8f, -300.2f, -473, -473, -298.4f, -118.6f, -52.97f]),
        ("#FFE869FF", [-296.47f, -296.47f, -296.47f, -66.8f, -253.1f, -452.5f, -525.28f]),
        ("#FF0000FF", [-242.53f, -242.53f, -242.53f, -472.2f, -285.9f, -86.5f, -13.72f]),
        ("#32D0BFFF", [-62.46f, -62.46f, -62.46f, -269.5f, -476.54f, -303.3f, -244.5f]),
        ("#C37936FF", [-476.54f, -476.54f, -476.54f, -269.5f, -62.46f, -235.7f, -294.5f]),
        ("#FF41C3FF", [-314, -252.6f, -88.6f, -269.5f, -469, -469, -469]),
        ("#B924FFFF", [-225, -286.4f, -450.4f, -269.5f, -70, -70, -70]),
        ("#FFA1A1FF", [-110.32f, -110.32f, -110.32f, -110.32f, -266.6f, -429, -485.1f]),
    ];

    static readonly Vector2[][] linePoses = [.. lines.Select(static line => linePlaces.Zip(line.Heights, static (x, y) => new Vector2(x, y)).ToArray())];

    static readonly SKColor[] lineColors = [.. lines.Select(static line => Convert2Color(line.Color))];

    public static int GetRowIdx(int lineIdx, int colIdx) => SlotLines.GetRowIdx(lineIdx, colIdx);

    public static Vector2[] GetLinePoses(int idx) => linePoses[Math.Clamp(idx, 0, linePoses.Length - 1)];

    public static SKColor GetLineColor(int idx) => lineColors[Math.Clamp(idx, 0, lineColors.Length - 1)];

    /// <param name="hex">Red, green, blue and, if not opaque, how much of it is seen.</param>
    public static SKColor Convert2Color(string hex)
    {
        var digits = hex.TrimStart('#');
        if (digits.Length == 8)
            digits = digits[6..] + digits[..6];
        if (SKColor.TryParse(digits, out var color))
            return color;
        Log.Error($"can not convert this color: {hex}");
        return SKColors.Magenta;
    }

    /// <summary>Where balloons lie.</summary>
    public static List<SlotCellPos>? GetScatterPos(IReadOnlyList<SlotColumn>? results) => results == null ? null :
        [.. results.SelectMany(static (column, col) => column.Rows.Select((cell, row) => new SlotCellPos(row, col, cell.Name))).Where(static cell => cell.SlotSymbol == SlotSymbol.SymScatter)];

    public static bool HasScatter(IReadOnlyList<SlotColumn>? results) => GetScatterPos(results)?.Count >= LeastScatters;

    /// <summary>The lines that win on a board; null when none does.</summary>
    public static List<RewardLineInfo>? CalculateRewardLineInfo(IReadOnlyList<SlotColumn>? results)
    {
        if (results?.Count != SlotLines.Reels)
            return null;
        SlotSymbol[] signs = [.. results.SelectMany(static column => column.Rows.Take(SlotLines.Rows)).Select(static cell => cell.Name)];
        var found = new List<RewardLineInfo>();
        for (var line = 0; line < SlotLines.Count; line++)
        {
            var run = SlotLines.RunOf(line, signs);
            if (run.Length >= LeastRun || run is { Length: WildRun, Symbol: SlotSymbol.SymWild })
                found.Add(new(line, run.Length));
        }
        return found.Count > 0 ? found : null;
    }
}
