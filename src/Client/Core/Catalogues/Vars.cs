namespace Vorna;

/// <summary>The leagues: their badges' animations and their names, by segment.</summary>
public static class Vars
{
    static readonly string[] SegAnimations = ["", "", "", "", "baijin", "zuanshi", "huangjin"];
    static readonly string[] SegLangKeys = ["", "ids_ui_slate", "ids_ui_silver", "ids_ui_gold", "ids_ui_platinum", "ids_ui_diamond", "ids_ui_legend"];

    public static string GetSegAnimation(int segId) => SegAnimations[Math.Min(segId, SegAnimations.Length - 1)];

    public static string GetSegLangKey(int segId) => SegLangKeys[Math.Min(segId, SegLangKeys.Length - 1)];
}
