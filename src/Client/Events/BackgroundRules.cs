using VornaSwagger;

namespace Vorna;

/// <summary>The pictures of a season, in the form that this machine shows.</summary>
public static class BackgroundRules
{
    extension(BackgroundImageModel background)
    {
        public string? homeUrl => KestroHelper.GetImageUrl(background.homeImage, background.astcHomeImage);
        public string? poleUrl => KestroHelper.GetImageUrl(background.gamePoleImage, background.astcGamePoleImage);
        public string? startupUrl => KestroHelper.GetImageUrl(background.startupImage, background.astcStartupImage);

        public string? UrlOf(SeasonPart part) => part switch
        {
            SeasonPart.Startup => background.startupUrl,
            SeasonPart.Home => background.homeUrl,
            _ => background.poleUrl,
        };

        /// <summary>The bundle that holds all of them.</summary>
        public string bundle => BackgroundBundle.IdOf(background.backUrlImgId);

        public bool IsActive => TimeHelper.IsTimeValid(background.beginTimeSpan, background.endTimeSpan, false);

        /// <summary>0 outside the icon's time.</summary>
        public int ValidIconId => TimeHelper.IsTimeValid(background.iconBeginTimeSpan, background.iconEndTimeSpan, false) ? background.iconId : 0;
    }
}
