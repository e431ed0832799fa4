/*
 * Derives what the client shows and allows for a skin from the player's item, its configuration,
 * and the worn, privilege, VIP and royal state. Nothing is stored: the configuration is looked up
 * at each access, so answers follow the present state, and many properties fall back to 0, false
 * or null when it is missing. Prices run from LackFragments through Price and OrignalPrice to the
 * discounts. CompareTo joins many of these answers into the order that ThemeManager.SortThemeData
 * uses, so changing one can also reorder the lists.
 */
using System.Globalization;
using GameHall;
using VornaSwagger;

namespace Vorna;

/// <summary>What can be done with a skin of the player, by its configuration and the fragments that he holds.</summary>
public static class SkinRules
{
    const int RoyalSkin = 7, SecondsOfDay = 86_400;

    extension(SkinItem skin)
    {
        public SkinInfoModel? SkinConfig => ThemeManager.Inst.GetSkinConfig(skin.skinId);

        public string? Name => skin.SkinConfig?.SkinName;

        public string? Desc => skin.SkinConfig?.Desc;

        public int GotType => skin.SkinConfig?.gotType ?? 0;

        public bool IsOnSale => skin.SkinConfig?.isOnSale ?? false;

        public bool IsWeared => SkinLogic.Inst.IsSkinWeared(skin.skinType, skin.skinId);

        /// <summary>He has it, and not only for some time.</summary>
        public bool IsForGood => skin is { isUnlock: true, expireTime: 0 };

        /// <summary>For so many seconds he still has it, or would have it if he got it now; 0 for good.</summary>
        public long TimeLeft =>
            skin.expireTime > 0 ? Math.Max(0, skin.expireTime - TimeHelper.ServerSeconds)
            : skin.isUnlock ? 0
            : (skin.SkinConfig?.limitedTimeDays ?? 0) * SecondsOfDay;

        /// <summary>Unlocked for good, before skins of its kind were limited in time.</summary>
        public bool IsOldUnlockLimit => skin.SkinConfig is { isLimitedTime: true } && skin.IsForGood;

        // Holds for a locked skin and also for one held for a limited time, as long as the parts
        // suffice. With a count of 10 and 10 parts it is true, but an unlocked skin with
        // expireTime 0 gives false, since it is held for good.
        public bool CanSynthesis =>
            skin.SkinConfig is { isLimitedTime: true, count: >= 1 } config && skin.currentFragmentCount >= config.count && !skin.IsOldUnlockLimit;

        // Not the plain opposite of CanSynthesis: a locked skin with too few parts gives false for
        // both.
        public bool SynthesisUnable =>
            skin.SkinConfig is { isLimitedTime: true, count: >= 1 } config
            && skin.currentFragmentCount < config.count && !skin.IsOldUnlockLimit && skin.isUnlock;

        // Unlike CanSynthesis, this needs no time limit and ends with the unlocking. A count of 0
        // is ruled out because 0 >= 0 would otherwise make a locked skin without parts wait for
        // unlocking.
        public bool WaittingUnlock =>
            skin.skinType != SkinType.ColorfulNickname
            && skin.SkinConfig is { count: not 0 } config && skin.currentFragmentCount >= config.count && !skin.isUnlock;

        // Royal and VIP skins are had by level, so their parts show only once the player holds
        // some.
        public bool IsNeedShowFragment =>
            skin.SkinConfig is { count: >= 1 } && (!skin.IsRoyalOrVip() || skin.currentFragmentCount > 0);

        // With a count of 10 and 4 parts held this is 6, the number that RequestBuySkin sends; at
        // 30 for each part, Price is then 180.
        public int LackFragments => skin.SkinConfig is { } config ? config.count - skin.currentFragmentCount : 0;

        public int Price => skin.LackFragments * (skin.SkinConfig?.FragmentPrice ?? 0);

        public int OrignalPrice => skin.LackFragments * (skin.SkinConfig?.FragmentOrignalPrice ?? 0);

        public bool HasFirstPayDisccount => skin.SkinConfig?.firstPayDisccount ?? false;

        /// <summary>The part of the price that is left of it on the first purchase.</summary>
        public float FirstPayDisscount =>
            skin.HasFirstPayDisccount
            && PrivilegeLogic.Inst.GetPrivilege(UserPrivilegeType.FirstSkinPayDisscount) is { isUse: false, Num: not 0 } privilege
                ? (float)privilege.Num
                : 1;

        // A Price of 180 against an OrignalPrice of 240 gives 0.75, and a first-purchase factor of
        // 0.5 makes it 0.375. An OrignalPrice of 0 counts as no reduction, which avoids dividing
        // by zero.
        public float FakeDisscount => (skin.OrignalPrice == 0 ? 1 : (float)skin.Price / skin.OrignalPrice) * skin.FirstPayDisscount;

        // The reciprocal of FakeDisscount: 0.5 becomes 2. A factor of 0 gives 1 instead of
        // infinity.
        public float FakeDisccountValue => skin.FakeDisscount == 0 ? 1 : 1 / skin.FakeDisscount;

        // Rounded down to whole units: 175 at a factor of 0.5 costs 87.
        public int RealPrice => (int)MathF.Floor(skin.Price * skin.FirstPayDisscount);

        public SkinLable? TagInfo => ThemeManager.Inst.GetSkinTag(skin.lableId);

        // NULL means that no label was found, None that its imageUrl holds no number. A number is
        // cast as it stands.
        public SpineTag Tag =>
            skin.TagInfo is not { } label ? SpineTag.NULL
            : int.TryParse(label.imageUrl, CultureInfo.InvariantCulture, out var tag) ? (SpineTag)tag
            : SpineTag.None;

        public bool TopUp => skin.TagInfo?.topUp ?? false;

        public int BgSize => skin.skinType switch
        {
            SkinType.Theme or SkinType.BingoBG => 1,
            SkinType.EntryAnimation or SkinType.Cover or SkinType.Decoration or SkinType.PlayerInfoTheme => 2,
            _ => 0,
        };

        public bool PreviewBgSize => skin.skinType is SkinType.BingoBG or SkinType.Theme;

        public string QualityFix => ThemeManager.QualityFix(skin.SkinConfig?.skinQuality ?? 0);

        // Decided by the label and not by GotType, so it depends on skinLables being filled;
        // IsRoyalType reads the configuration instead.
        public bool IsSubscribeType() => skin.Tag is SpineTag.VIP1 or SpineTag.VIP or SpineTag.VIP2 or SpineTag.VIP3;

        /// <summary>The player's subscription includes the skin.</summary>
        public bool IsSubscribeValide() => skin.HasSubscription(VIPCompareType.GreaterOrEqual);

        public bool IsSubscribeEqual() => skin.HasSubscription(VIPCompareType.Equal);

        public bool IsRoyalType() => skin.GotType == RoyalSkin;

        public bool IsRoyalOrVip() => skin.IsRoyalType() || skin.IsSubscribeType();

        /// <summary>The player's royal level includes the skin.</summary>
        public bool IsRoyalValide() =>
            skin.SkinConfig is { gotType: RoyalSkin } config && StoreLogic.Inst.RoyalInfo is { } royal && royal.level >= config.privilegeLevel;

        // The end itself no longer counts: with expireTime 1000 it is true at 999 and false at
        // 1000.
        public bool IsInLimitTime() => skin.SkinConfig is { isLimitedTime: true } && TimeHelper.ServerSeconds < skin.expireTime;

        public bool IsFromActivity(out bool isTimeout, out bool hasUrl)
        {
            // Both out values are set whatever the result, so they can be true even for a skin
            // with activityId 0.
            var config = skin.SkinConfig;
            isTimeout = config != null && config.endTimeSpan < TimeHelper.ServerSeconds;
            hasUrl = !string.IsNullOrEmpty(config?.activeUrl);
            return config is not { activityId: 0 };
        }

        /// <summary>A copy to try things on; it has no time limit.</summary>
        public SkinItem Clone() => new()
        {
            Id = skin.Id,
            skinId = skin.skinId,
            totalFragmentCount = skin.totalFragmentCount,
            currentFragmentCount = skin.currentFragmentCount,
            isUnlock = skin.isUnlock,
            unlockTime = skin.unlockTime,
            isInUse = skin.isInUse,
            skinType = skin.skinType,
            isSubscribe = skin.isSubscribe,
            Version = skin.Version,
            businessType = skin.businessType,
            lableId = skin.lableId,
        };

        /// <summary>The order of the skin lists: what can be worn or won at once comes first.</summary>
        public int CompareTo(SkinItem right)
        {
            // Each step gives null on a tie, so ?? moves on to the next key and the first
            // difference decides. The level step also passes when a configuration is missing and
            // leaves that case to ByConfig. List.Sort is not stable, so the final skinId keeps the
            // order of otherwise equal skins fixed.
            var (own, other) = (skin.SkinConfig, right.SkinConfig);
            return First(skin.TopUp, right.TopUp)
                ?? First(skin.WaittingUnlock, right.WaittingUnlock)
                ?? First(skin.IsWeared, right.IsWeared)
                ?? First(skin.isUnlock, right.isUnlock)
                ?? First(skin.IsRoyalType(), right.IsRoyalType())
                ?? (own != null && other != null ? Lower(own.privilegeLevel, other.privilegeLevel) : null)
                ?? First(skin.IsSubscribeType(), right.IsSubscribeType())
                ?? ByConfig(own, other, config => config.sort)
                ?? First(skin.currentFragmentCount > 0, right.currentFragmentCount > 0)
                ?? ByConfig(own, other, config => config.skinQuality)
                ?? First(skin.Tag >= 0, right.Tag >= 0)
                ?? Lower(skin.RealPrice, right.RealPrice)
                ?? skin.skinId.CompareTo(right.skinId);
        }

        // The tags VIP and VIP1 both stand for level VIP1. Any other tag gives false, whatever the
        // player's own level.
        bool HasSubscription(VIPCompareType type) => skin.Tag switch
        {
            SpineTag.VIP3 => PlayerData.Inst.CheckVip(VIPLevel.VIP3, type),
            SpineTag.VIP or SpineTag.VIP1 => PlayerData.Inst.CheckVip(VIPLevel.VIP1, type),
            SpineTag.VIP2 => PlayerData.Inst.CheckVip(VIPLevel.VIP2, type),
            _ => false,
        };
    }

    /// <summary>
    /// True comes before false: own true and other false gives -1.
    /// </summary>
    static int? First(bool own, bool other) => own == other ? null : own ? -1 : 1;

    /// <summary>
    /// Smaller numbers come first: 2 against 5 gives -1.
    /// </summary>
    static int? Lower(int own, int other) => own == other ? null : own.CompareTo(other);

    /// <summary>A skin whose configuration is missing comes first.</summary>
    static int? ByConfig(SkinInfoModel? own, SkinInfoModel? other, Func<SkinInfoModel, int> number) =>
        own == null || other == null ? First(own == null, other == null) : Lower(number(own), number(other));
}
