using System.Globalization;
using Vorna;

namespace VornaSwagger;

public partial class ActivityPopupInfoModel
{
    const int AvatarFrame = 3;

    public string CacheKey => string.Create(CultureInfo.InvariantCulture, $"activity_popinfo_cache_{businessType}_{id}");

    public bool CanPop() =>
        PlayerData.Inst.level >= showLevel
        && PlayerPrefsUtil.GetIntWithID(string.Create(CultureInfo.InvariantCulture, $"h5_activity_dont_pop_{id}"), 0, "_") <= 0
        && !(businessType == AvatarFrame && GameData.Inst.IsFrameActive(avatarId, false))
        && PopRecord.CanPop(CacheKey, popType, popDays, popCount);

    public void Pop() => PopRecord.Pop(CacheKey);
}
