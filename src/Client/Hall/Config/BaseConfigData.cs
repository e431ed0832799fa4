using Common;
using GameHallV2;
using Vorna;

namespace Game.Config;

/// <summary>A configuration that the hall server has sent.</summary>
public abstract class BaseConfigData;

public sealed class FunctionOpenConfigData(FunctionOpenConfigResponse? message) : BaseConfigData
{
    readonly Dictionary<FunctionOpenType, bool> diaDict = message?.functionOpenStatus.ToDictionary(static status => status.functionOpenType, static status => status.Open) ?? [];

    public bool GetFunctionOpenType(FunctionOpenType type) => diaDict.GetValueOrDefault(type);
}

public sealed class CommentTagConfigData(GoogleCommentTagConfigResponse? message) : BaseConfigData
{
    readonly ILookup<int, CommentData>? diaDict = message?.googleCommentTagConfigs
        .SelectMany(static config => config.commentTagMultiLanguages.Select(text => (text.languageId, Data: new CommentData(config.commentTag, text.Content))))
        .ToLookup(static entry => (int)entry.languageId, static entry => entry.Data);

    public List<CommentData>? GetAllLanguageData() => diaDict?.Contains(LanguageManager.Inst.LangID) == true ? [.. diaDict[LanguageManager.Inst.LangID]] : null;

    public sealed record CommentData(int tag, string content);
}
