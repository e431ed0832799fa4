using System.Globalization;
using GameHallV2;

namespace Vorna;

/// <summary>What a VIP level gives, a page for each right.</summary>
public sealed class UIPrivilege : PrivilegeWindow<VipPrivilegeType>
{
    /// <summary>The pages have numbers of their own.</summary>
    static readonly Dictionary<VipPrivilegeType, int> indices = new()
    {
        [VipPrivilegeType.ChatBubble] = 7,
        [VipPrivilegeType.BoxAcceleration] = 8,
        [VipPrivilegeType.KickOutRoom] = 9,
        [VipPrivilegeType.Props] = 11,
        [VipPrivilegeType.ProfileCard] = 10,
        [VipPrivilegeType.HeadFrame] = 6,
        [VipPrivilegeType.BlackList] = 12,
        [VipPrivilegeType.LevelUpAcceleration] = 13,
        [VipPrivilegeType.VIPSeats] = 14,
        [VipPrivilegeType.NobleBulletChat] = 15,
        [VipPrivilegeType.ExclusiveSkin] = 18,
        [VipPrivilegeType.Emoji] = 16,
        [VipPrivilegeType.Nickname] = 17,
    };

    VipInfoData info = new();

    protected override IReadOnlyList<VipPrivilegeType> RightsOf(int level) =>
        (info = VipPrivilegesLogic.Inst.LogicData.InfoDataList.ElementAtOrDefault(level - 1) ?? new()).SortList;

    protected override int NumberOf(VipPrivilegeType right) => (int)right;

    protected override string IconOf(VipPrivilegeType right, int level) => VipPrivilegesLogic.Inst.IconOf(info, right);

    protected override string NameOf(VipPrivilegeType right) =>
        LocalizationManager.GetLocalizationData(string.Format(CultureInfo.InvariantCulture, VipPrivilegesLogic.TitleLocalizationKeyFormat, (int)right));

    protected override string HeadingOf(int level) => string.Create(CultureInfo.InvariantCulture, $"VIP {level}");

    protected override string GetURL(int type, int language, int level)
    {
        if (type <= (int)VipPrivilegeType.MoreFriends)
            return string.Create(CultureInfo.InvariantCulture,
                $"{HttpHead.PrivilegeUrl}?lang={language}&vipType={level}&index={type + 1}&rect=0&isHuawei={(GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI ? 1 : 0)}");
        return indices.TryGetValue((VipPrivilegeType)type, out var index)
            ? string.Create(CultureInfo.InvariantCulture, $"{HttpHead.PrivilegeUrl}?lang={language}&vipType={level}&index={index}") : "";
    }
}

/// <summary>What a royal level gives, a page for each right.</summary>
public sealed class UIRoyalPrivilege : PrivilegeWindow<RoyalPrivilegeConfig>
{
    protected override IReadOnlyList<RoyalPrivilegeConfig> RightsOf(int level) => RoyalConfigLoader.Inst.values?.privileges ?? [];

    protected override int NumberOf(RoyalPrivilegeConfig right) => right.type;

    protected override string IconOf(RoyalPrivilegeConfig right, int level) => right.IconAt(Math.Max(1, level));

    protected override string NameOf(RoyalPrivilegeConfig right) => LocalizationManager.GetLocalizationData($"royal_privilege_{right.type}");

    protected override string HeadingOf(int level) => TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_level"), level);

    protected override string GetURL(int type, int language, int level) => string.Create(CultureInfo.InvariantCulture, $"{HttpHead.RoyalPrivilegeUrl}?lang={language}&index={type}");
}

/// <summary>What a friendship gives when it has grown, a page for each right.</summary>
public sealed class UIRelationPrivilege : PrivilegeWindow<PrivilegeConfigProto>
{
    protected override IReadOnlyList<PrivilegeConfigProto> RightsOf(int level) => RelationLogic.Inst.LogicData.BasePrivilegeConfigs;

    protected override int NumberOf(PrivilegeConfigProto right) => (int)right.Type;

    protected override string IconOf(PrivilegeConfigProto right, int level) => right.CurIconUrl;

    protected override string NameOf(PrivilegeConfigProto right) => RelationPicture.NameIn(right.Names);

    protected override string HeadingOf(int level) => LocalizationManager.GetLocalizationData("bond_rights");

    protected override string GetURL(int type, int language, int level) => string.Create(CultureInfo.InvariantCulture, $"{HttpHead.RelationPrivilegeUrl}?lang={language}&index={type}");
}
