/*
 * Looks up a packaged icon in lists keyed by the enum value's name; the last entry whose number
 * matches wins, and a missing table, key or entry gives null.
 */
namespace Vorna;

public sealed class OfflineIconConfig
{
    public int type;
    public string icon = "";
}

/// <summary>Which packaged icon stands for which item.</summary>
public sealed class OfflineIconConfigLoader : BaseJsonLoader<OfflineIconConfigLoader, Dictionary<string, List<OfflineIconConfig>>>
{
    protected override string assetPath => "Txts/OfflineIconConfig";

    public OfflineIconConfig? GetItem(OfflineIconType type, int propType) =>
        values?.GetValueOrDefault(type.ToString())?.FindLast(item => item.type == propType);
}
