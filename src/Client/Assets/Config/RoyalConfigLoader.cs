using System.Globalization;

namespace Vorna;

public sealed class RoyalConfig
{
    public int maxLevel;
    public List<RoyalPrivilegeConfig> privileges = [];
}

/// <summary>What a royal level brings.</summary>
public sealed class RoyalPrivilegeConfig : IComparable<RoyalPrivilegeConfig>
{
    public int type;
    public int unlockLevel;
    public List<double> values = [];
    /// <summary>The picture; that of a special one depends on the level.</summary>
    public string icon = "";
    public bool specialIcon;
    public Dictionary<string, string> overrideIcon = [];
    public bool isNew;
    public int order;

    public string IconAt(int level) =>
        specialIcon ? $"Textures/Marks/royal-{level}" : $"Textures/Emoji/{overrideIcon.GetValueOrDefault($"{level}") ?? icon}";

    string SeenKey => string.Format(CultureInfo.InvariantCulture, PPDefine.ROYAL_NEW_PRIVILEGE_SAW, type);

    public bool IsSeen => PlayerPrefsUtil.GetBoolWithID(SeenKey, false, "_");

    public bool IsUnseen => isNew && !IsSeen;

    public void MarkSeen() => PlayerPrefsUtil.SetBoolWithID(SeenKey, true, "_");

    /// <summary>What is new and not yet seen comes first, then the lower levels.</summary>
    public int CompareTo(RoyalPrivilegeConfig? other) =>
        other == null ? -1 : (!IsUnseen, unlockLevel, type).CompareTo((!other.IsUnseen, other.unlockLevel, other.type));
}

public sealed class RoyalConfigLoader : BaseJsonLoader<RoyalConfigLoader, RoyalConfig>
{
    protected override string assetPath => "Txts/RoyalConfig";

    public int MaxLevel => Math.Max(1, values?.maxLevel ?? 1);
}
