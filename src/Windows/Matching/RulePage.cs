using GameHall;

namespace Vorna;

/// <summary>Explains the rules of the board game: on the server's page, or with the text that the client brings along.</summary>
static class RulePage
{
    /// <summary>The rules in the order of the choice, with the key of what they are in short.</summary>
    public static readonly (GameType Type, string About)[] All =
    [
        (GameType.Master, "match_spanish_about"),
        (GameType.Normal, "match_classic_about"),
        (GameType.Prop, "match_magic_about"),
        (GameType.Quick, "match_quick_about"),
        (GameType.Gank, "match_gank_about"),
    ];

    public static string AboutOf(GameType type) => All.First(rule => rule.Type == type).About;

    public static void Open(GameType type, H5RuleInfo page)
    {
        if (UIManager.HasTemplate(UIDataMgr.UIH5RulePopUp))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, page);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreement, new MsgBoxInfo { TextTitle = "match_rules", TextValue = $"{Text(AboutOf(type))}\n\n{Text("match_rules_text")}" });
    }

    static string Text(string key) => LocalizationManager.GetLocalizationData(key);
}
