/*
 * Looks up league texts by segment number, capping high numbers at the last entry: segment 9
 * becomes index 6, "league_legend".
 */
namespace Vorna;

/// <summary>The leagues: their badges' animations and their names, by segment.</summary>
public static class Vars
{
    static readonly string[] SegAnimations = ["", "", "", "", "baijin", "zuanshi", "huangjin"];
    static readonly string[] SegLangKeys = ["", "league_wood", "league_bronze", "league_silver", "league_gold", "league_sapphire", "league_legend"];

    /// <summary>
    /// The cap works upwards only; segId must not be negative.
    /// </summary>
    public static string GetSegAnimation(int segId) => SegAnimations[Math.Min(segId, SegAnimations.Length - 1)];

    public static string GetSegLangKey(int segId) => SegLangKeys[Math.Min(segId, SegLangKeys.Length - 1)];
}
