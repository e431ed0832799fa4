/*
 * Decides whether an event window may open unasked. CanPop asks and Pop records, both under the
 * same CacheKey, so a shown window counts against the next question only if the caller calls Pop.
 */
using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>When an event may pop up by itself.</summary>
public static class ActivityPopupRules
{
    const int AvatarFrame = 3;

    extension(ActivityPopupInfoModel popup)
    {
        public string CacheKey => string.Format(CultureInfo.InvariantCulture, PPDefine.ActivityPopCacheF, popup.businessType, popup.id);

        // The checks run in order and stop at the first that fails. A stored value above 0 under
        // the event's own key keeps it shut, whatever PopRecord would say.
        public bool CanPop() =>
            PlayerData.Inst.level >= popup.showLevel
            && PlayerPrefsUtil.GetIntWithID(string.Format(CultureInfo.InvariantCulture, PPDefine.H5_ACTIVITY_DONT_POP, popup.id), 0, "_") <= 0
            && !(popup.businessType == AvatarFrame && GameData.Inst.IsFrameActive(popup.avatarId, false))
            && PopRecord.CanPop(popup.CacheKey, popup.popType, popup.popDays, popup.popCount);

        public void Pop() => PopRecord.Pop(popup.CacheKey);
    }
}
