using System.Globalization;

namespace Vorna;

/// <summary>What a VIP level can give. The numbers name texts, pictures and pages.</summary>
public enum VipPrivilegeType
{
    DailyGiftPack = 0,
    FreeSkin = 1,
    SpecialIdentification = 2,
    VIPRoom = 3,
    MoreFriends = 4,
    ChatBubble = 5,
    BoxAcceleration = 8,
    KickOutRoom = 9,
    Props = 12,
    ProfileCard = 13,
    HeadFrame = 14,
    BlackList = 16,
    LevelUpAcceleration = 17,
    VIPSeats = 18,
    NobleBulletChat = 19,
    ExclusiveSkin = 20,
    Emoji = 21,
    Nickname = 22,
}

/// <summary>Which rights the VIP pages name, packaged with the game.</summary>
public sealed class VipPrivilegesData
{
    /// <summary>A page each, from VIP 1 on.</summary>
    public List<VipInfoData> InfoDataList = [];

    public List<VipPrivilegeType> NewPrivilegeList = [];

    /// <summary>The picture of each right.</summary>
    public Dictionary<VipPrivilegeType, string> Icons = [];
}

public sealed class VipInfoData
{
    public int VipLevel;

    /// <summary>What the page names, in its order, and which of that the level has.</summary>
    public List<VipPrivilegeType> SortList = [], UnlockList = [];

    /// <summary>Pictures in place of the usual ones.</summary>
    public Dictionary<VipPrivilegeType, string> OverrideSprites = [];

    /// <summary>How much of it the level has; the server counts with the same numbers.</summary>
    public Dictionary<VipPrivilegeType, double> Values = [];
}

/// <summary>The rights of the VIP levels, and which new ones the player has looked at.</summary>
public sealed class VipPrivilegesLogic : SingletonLogic<VipPrivilegesLogic, VipPrivilegesData>
{
    public const string TitleLocalizationKeyFormat = "vip_content_title_{0}", DetailLocalizationKeyFormat = "vip_content_detail_{0}";
    const string LoadAssetPath = "Txts/vipPrivileges";

    readonly HashSet<string> _newPrivileges = [];
    readonly OpenedNewPrivilegeCache _openedNewPrivilegeCache = new();

    public EverScrollPrivilegePageCache EverScrollPrivilegePageCache { get; } = new();

    protected override void Init()
    {
        base.Init();
        LogicData = AssetLoader.LoadNative<VipPrivilegesData>(LoadAssetPath) ?? LogicData;
        _newPrivileges.UnionWith(LogicData.NewPrivilegeList.Select(IdOf));
    }

    /// <summary>They come with the game.</summary>
    protected override VipPrivilegesData ForNextPlayer(VipPrivilegesData last) => last;

    public static string IdOf(VipPrivilegeType type) => ((int)type).ToString(CultureInfo.InvariantCulture);

    public bool IsShowNew(string privilegeId) => _newPrivileges.Contains(privilegeId) && _openedNewPrivilegeCache.Value?.ContainsKey(privilegeId) != true;

    /// <summary>The player has opened it. What is not new any more is forgotten.</summary>
    public void CheckNewPrivilege(VipPrivilegeType privilegeType)
    {
        var id = IdOf(privilegeType);
        if (!IsShowNew(id))
            return;
        _openedNewPrivilegeCache.Value = (_openedNewPrivilegeCache.Value ?? []).Keys.Where(_newPrivileges.Contains).Append(id).ToDictionary(static key => key, static _ => 1);
    }

    /// <summary>What the level's right is, in a line: how much of it there is, or from which level on.</summary>
    public string Describe(VipInfoData info, VipPrivilegeType type)
    {
        if (info.UnlockList.Contains(type))
            return TextFormat.Fill(LocalizationManager.GetLocalizationData(string.Format(CultureInfo.InvariantCulture, DetailLocalizationKeyFormat, (int)type)),
                info.Values.GetValueOrDefault(type).ToString(CultureInfo.InvariantCulture));
        return LogicData.InfoDataList.Find(other => other.UnlockList.Contains(type)) is { } first
            ? TextFormat.Fill(LocalizationManager.GetLocalizationData("vip_from_level"), first.VipLevel)
            : "";
    }

    public string IconOf(VipInfoData info, VipPrivilegeType type) =>
        $"Textures/Emoji/{info.OverrideSprites.GetValueOrDefault(type) ?? LogicData.Icons.GetValueOrDefault(type, "gift")}";
}

/// <summary>New rights that the player has opened.</summary>
public sealed class OpenedNewPrivilegeCache() : CacheWithID<Dictionary<string, int>>(PPDefine.VIP_OPENED_NEW_PRIVILEGE, "{}");

/// <summary>1 as soon as the player has swiped a VIP page.</summary>
public sealed class EverScrollPrivilegePageCache() : CacheWithID<int>(PPDefine.EverScrollPrivilegePageCache, "0");
