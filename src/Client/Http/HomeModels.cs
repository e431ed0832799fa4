using Vorna;

namespace VornaSwagger;

public partial class BackgroundImageModel
{
    public string? homeUrl => KestroHelper.GetImageUrl(homeImage, astcHomeImage);
    public string? poleUrl => KestroHelper.GetImageUrl(gamePoleImage, astcGamePoleImage);
    public string? startupUrl => KestroHelper.GetImageUrl(startupImage, astcStartupImage);

    public bool IsActive => TimeHelper.IsTimeValid(beginTimeSpan, endTimeSpan, false);

    /// <summary>0 outside the icon's time.</summary>
    public int ValidIconId => TimeHelper.IsTimeValid(iconBeginTimeSpan, iconEndTimeSpan, false) ? iconId : 0;
}

public partial class HomeActivityInfoModel
{
    public bool IsValid => TimeHelper.ServerSeconds is var now && showStartTimeSpan <= now && now <= showEndTimeSpan;
}
