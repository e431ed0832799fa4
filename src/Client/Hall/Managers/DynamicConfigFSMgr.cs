using Common;
using Game.Config;
using GameHallV2;
using Vorna;
using Vorna.Engine;

namespace Game;

/// <summary>What the hall server has switched on and configured; the newest message of each kind counts.</summary>
public sealed class DynamicConfigFSMgr : SingletonTemplate<DynamicConfigFSMgr>
{
    public const int CommentTags = 1003, OpenFunctions = 1004;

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
        _ => null,
    };

    public BaseConfigData? GetConfigData(int kind) => configDict.GetValueOrDefault(kind);

    public bool GetFunctionOpenType(FunctionOpenType type) => (GetConfigData(OpenFunctions) as FunctionOpenConfigData)?.GetFunctionOpenType(type) == true;

    /// <summary>What a rating can be explained with, in the player's language.</summary>
    public List<CommentTagConfigData.CommentData>? GetAllCommentTagData() => (GetConfigData(CommentTags) as CommentTagConfigData)?.GetAllLanguageData();
}
