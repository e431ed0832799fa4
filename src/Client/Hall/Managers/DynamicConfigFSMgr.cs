using Common;
using Game.Config;
using GameHallV2;
using Vorna;
using Vorna.Engine;

namespace Game;

/// <summary>What the hall server has switched on and configured; the newest message of each kind counts.</summary>
public sealed class DynamicConfigFSMgr : SingletonTemplate<DynamicConfigFSMgr>
{
    public const int RecordTasks = 1000, SuperStarStages = 1001, CommentTags = 1003, OpenFunctions = 1004, RecordTypes = 1005;

    readonly Dictionary<int, BaseConfigData> configDict = [];

    public new void Init()
    {
    }

    public void Uninit() => configDict.Clear();

    public void InitConfigData(int kind, object? message)
    {
        try
        {
            if (GetDataStruct(kind, message) is { } data)
                configDict[kind] = data;
        }
        catch (ArgumentException x)
        {
            // A list that names one switch twice is refused as a whole, and the one before stays in force.
            Log.Exception(x, $"configuration {kind}");
        }
    }

    public static BaseConfigData? GetDataStruct(int kind, object? message) => kind switch
    {
        CommentTags => new CommentTagConfigData(message as GoogleCommentTagConfigResponse),
        OpenFunctions => new FunctionOpenConfigData(message as FunctionOpenConfigResponse),
        RecordTasks => new RecordConfigData(message as GameHall.ConsumeRecordConfigResponse),
        SuperStarStages => new SupernovaStageConfigData(message as GameHall.SupernovaStageRewardConfigResponse),
        RecordTypes => new RecordTypeConfigData(message as GameHall.ConsumeRecordTypeConfigResponse),
        _ => null,
    };

    public BaseConfigData? GetConfigData(int kind) => configDict.GetValueOrDefault(kind);

    public bool GetFunctionOpenType(FunctionOpenType type) => (GetConfigData(OpenFunctions) as FunctionOpenConfigData)?.GetFunctionOpenType(type) == true;

    public List<GameHall.SupernovaStageConfig>? GetAllSupernovaStageData() => (GetConfigData(SuperStarStages) as SupernovaStageConfigData)?.data?.supernovaStageConfigs;

    public string? GetAllSupernovaRewardContent(int index) => (GetConfigData(SuperStarStages) as SupernovaStageConfigData)?.GetRewardContent(index);

    public string GetRecordTaskContent(int taskTypeId, int type) => (GetConfigData(RecordTasks) as RecordConfigData)?.GetTaskContent(taskTypeId, type) ?? "";

    public List<RecordTypeConfigData.RecordTypeLanguage>? GetTypeContent(int type) => (GetConfigData(RecordTypes) as RecordTypeConfigData)?.GetTypeContent(type);

    /// <summary>What a rating can be explained with, in the player's language.</summary>
    public List<CommentTagConfigData.CommentData>? GetAllCommentTagData() => (GetConfigData(CommentTags) as CommentTagConfigData)?.GetAllLanguageData();
}
