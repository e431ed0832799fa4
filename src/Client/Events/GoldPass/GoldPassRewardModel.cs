/*
 * Lists the season's best prizes by level, and finds the next one ahead of a given level. The
 * whole list is registered under "data". Each prize brings its names as JSON text in content,
 * which its ParseData unpacks into a second list, where Name looks up the language in use.
 */
using System.Text.Json.Nodes;
using NetDataParse;
using Vorna.Engine;

namespace Vorna;

/// <summary>The best prizes of the season, which are shown long before somebody reaches them.</summary>
public sealed class GoldPassRewardModel : BaseData
{
    static readonly AppStatic<GoldPassRewardModel> _instance = new(static () => new GoldPassRewardModel());

    public readonly ListData<GoldPassRewardConfig> goldPassRewardConfig = new();

    public GoldPassRewardModel() => RegisterNumber("data", goldPassRewardConfig);

    public static GoldPassRewardModel Instance => _instance.Value;

    /// <summary>The next one beyond a level; null when the last lies before it.</summary>
    public GoldPassRewardConfig? After(int level) => goldPassRewardConfig.GetList().Find(prize => prize.level.Value > level);
}

public sealed class GoldPassRewardConfig : BaseData, IListBaseData
{
    public readonly IntData level = new(), showType = new();
    public readonly StringData rewardUrl = new(), content = new();
    /// <summary>
    /// Not registered in the constructor: only ParseData fills it, out of content.
    /// </summary>
    public readonly ListData<GoldPassRewardLocalization> GoldPassRewardLocalizationData = new();

    public GoldPassRewardConfig()
    {
        RegisterNumber(nameof(level), level);
        RegisterNumber(nameof(showType), showType);
        RegisterNumber(nameof(rewardUrl), rewardUrl);
        RegisterNumber(nameof(content), content);
    }

    /// <summary>
    /// Empty when no entry has the language in use; rewardUrl and level are still of use then.
    /// </summary>
    public string Name => GoldPassRewardLocalizationData.GetNormalList().Find(static name => name.LanguageId.Value == LanguageManager.Inst.LangID)?.LanguageContent.Value ?? "";

    /// <summary>
    /// After takes the first prize beyond the level, so it needs the list to run upwards by this
    /// value: with prizes at 10, 20 and 30, level 10 gives 20 and level 30 gives null.
    /// </summary>
    public override int GetCompareValue() => level.Value;

    public object GetValue() => level.Value;

    /// <summary>
    /// A prize is known by its level alone, so a new picture or content belongs to the same prize.
    /// A null node matches nothing.
    /// </summary>
    public bool IsEqual(JsonNode? jsonData) => jsonData?[nameof(level)].ToInt32() == level.Value;

    /// <summary>
    /// The base call fills content, so it has to run before the names are parsed from it. The
    /// single | makes sure that the right side runs even when the left gave true.
    /// </summary>
    public override bool ParseData(JsonNode? jsonData, string op = "") => base.ParseData(jsonData, op) | (content.Value.Length > 0 && GoldPassRewardLocalizationData.ParseData(Utils.ToJsonData(content.Value), op));
}

public sealed class GoldPassRewardLocalization : BaseData, IListBaseData
{
    public readonly IntData LanguageId = new();
    public readonly StringData LanguageContent = new();

    public GoldPassRewardLocalization()
    {
        RegisterNumber(nameof(LanguageId), LanguageId);
        RegisterNumber(nameof(LanguageContent), LanguageContent);
    }

    public object GetValue() => LanguageId.Value;

    public bool IsEqual(JsonNode? jsonData) => jsonData?[nameof(LanguageId)].ToInt32() == LanguageId.Value;
}
