using GameHallV2;

namespace Vorna;

public sealed class RelationData
{
    /// <summary>The relation levels in ascending order; nothing before they arrived.</summary>
    public IntimacyLevelConfigResponse? Config { get; set; }
}

public sealed class RelationLogic : SingletonLogic<RelationLogic, RelationData>
{
    /// <summary>The configuration ends below this level.</summary>
    public bool IsUnreachableLv(int lv) => LogicData.Config?.Configs.LastOrDefault() is { } highest && lv > highest.Level;

    public void LoginInit()
    {
    }

    public void RequestRelationConfig()
    {
    }
}
