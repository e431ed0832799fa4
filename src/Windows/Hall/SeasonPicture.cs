using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// Shows a picture of the season in place of the usual one, as long as the season lasts. A town of its own is a line in assets/Hall/hall.json, and three pictures in
/// assets/Hall/Backgrounds.
/// </summary>
public sealed class SeasonPicture : BaseBehaviour
{
    [Bind] readonly SeasonPart part;

    static BackgroundImageModel? Season => ActivityLogic.Inst.LogicData.background.Value is { IsActive: true } season ? season : null;

    Image Image => field ??= GetComponent<Image>()!;

    /// <summary>For a copy that is only drawn ahead and never wakes: the pictures that have arrived.</summary>
    public static void Dress(Node copy)
    {
        if (Season is not { backUrlImgId: > 0 } season || !AssetBundleManager.Inst.IsLoaded(season.bundle))
            return;
        AssetBundleManager.Inst.LoadAssetBundle<BackgroundBundle>(season.bundle, pictures =>
        {
            foreach (var own in copy.GetComponentsInChildren<SeasonPicture>(true))
                own.Image.OverrideSprite = pictures.Of(own.part);
        });
    }

    protected override void OnEnabled()
    {
        Hear<BackgroundImageModel?>(VornaSwaggerProtocal.BackgroundImageConfig, _ => UpdateBackground());
        Hear(EventManager.Inst.DayBegan, UpdateBackground);
        UpdateBackground();
    }

    void UpdateBackground()
    {
        if (Season is not { } season)
            Image.OverrideSprite = null;
        else if (season.backUrlImgId > 0)
            AssetBundleManager.Inst.LoadAssetBundle<BackgroundBundle>(season.bundle, Image, pictures => Image.OverrideSprite = pictures.Of(part));
        else if (season.UrlOf(part) is { Length: > 0 } url)
            PictureDownloader.Inst.GetRes(url, ResEnum.Pic, Image, picture => Image.OverrideSprite = picture.sprite);
    }
}
