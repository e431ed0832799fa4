using GameHall;
using Vorna;

namespace Game.Config;

/// <summary>What coins and diamonds came from and went for, by the number of the task, in words.</summary>
public sealed class RecordConfigData(ConsumeRecordConfigResponse? message) : BaseConfigData
{
    readonly Dictionary<(int Task, int Language), string> coinDict = Texts(message?.defaultCurrencyRecordConfig, message?.currencyRecordConfigs);
    readonly Dictionary<(int Task, int Language), string> diaDict = Texts(message?.defaultDiamondRecordConfig, message?.diamondRecordConfigs);

    /// <param name="type">1 for diamonds, 0 for coins.</param>
    public string GetTaskContent(int taskId, int type)
    {
        var texts = type == 1 ? diaDict : coinDict;
        var language = LanguageManager.Inst.LangID;
        return texts.GetValueOrDefault((taskId, language)) ?? texts.GetValueOrDefault((0, language)) ?? "";
    }

    /// <summary>The usual text stands under task 0.</summary>
    static Dictionary<(int, int), string> Texts(ConsumeRecordConfig? usual, List<ConsumeRecordConfig>? tasks)
    {
        var texts = new Dictionary<(int, int), string>();
        Add(0, usual);
        foreach (var task in tasks ?? [])
            Add(task.exchangeType, task);
        return texts;

        void Add(int task, ConsumeRecordConfig? config)
        {
            foreach (var text in JsonText.Read<List<LanguageData>>(config?.exchangeJson) ?? [])
                texts[(task, text.LanguageId)] = text.Content;
        }
    }

    public sealed class LanguageData
    {
        public int LanguageId;
        public string Content = "";
    }
}

/// <summary>The groups in which coins and diamonds are listed.</summary>
public sealed class RecordTypeConfigData(ConsumeRecordTypeConfigResponse? message) : BaseConfigData
{
    static readonly int[] languages = [(int)GameLanguageId.English, (int)GameLanguageId.Spanish, (int)GameLanguageId.Portuguese];

    /// <param name="type">1 for diamonds, 0 for coins.</param>
    public List<RecordTypeLanguage> GetTypeContent(int type)
    {
        var money = type == 1 ? ItemType.Jewel : ItemType.Coin;
        var language = LanguageManager.Inst.LangID;
        return !languages.Contains(language) ? [] :
        [
            .. (message?.consumeRecordTypeConfigs ?? []).Where(config => config.itemType == money)
                .SelectMany(config => config.multiLanguages.Where(text => (int)text.languageId == language).Select(text => new RecordTypeLanguage(config.consumeRecordType, text.Content))),
        ];
    }

    public sealed record RecordTypeLanguage(ConsumeRecordType type, string content);
}

/// <summary>The stages of the super-star ranking, and what their prizes are in words.</summary>
public sealed class SupernovaStageConfigData(SupernovaStageRewardConfigResponse? message) : BaseConfigData
{
    public SupernovaStageRewardConfigResponse? data { get; } = message;

    public string GetRewardContent(int index) =>
        JsonText.Read<List<SuperStarLanguageConfig>>(data?.supernovaStageConfigs.ElementAtOrDefault(index)?.describeJson)
            ?.Find(static text => text.LanguageId == LanguageManager.Inst.LangID)?.Remark ?? "";

    public sealed class SuperStarLanguageConfig
    {
        public int LanguageId;
        public string Remark = "";
    }
}
