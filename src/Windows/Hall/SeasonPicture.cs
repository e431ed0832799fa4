using System.Numerics;
using SkiaSharp;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// Shows a picture of the season in place of the usual one, as long as the season lasts. A town of its own is a line in assets/Hall/hall.json, and three pictures in
/// assets/Hall/Backgrounds.
/// </summary>
public sealed class SeasonPicture : BaseBehaviour
{
    const float Turn = 0.6f;

    [Bind] readonly SeasonPart part;

    double enabled;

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
        enabled = Clock.Time;
        UpdateBackground();
    }

    void UpdateBackground()
    {
        if (Season is not { } season)
            Put(null);
        else if (season.backUrlImgId > 0)
        {
            // What lies on the disk is there in a moment, and the usual town doesn't flash up before it.
            if (enabled == Clock.Time && AssetBundleManager.Inst.IsAtHand(season.bundle))
                Image.Enabled = false;
            AssetBundleManager.Inst.LoadAssetBundle<BackgroundBundle>(season.bundle, Image, pictures => Put(pictures.Of(part)), _ => Image.Enabled = true);
        }
        else if (season.UrlOf(part) is { Length: > 0 } url)
            PictureDownloader.Inst.GetRes(url, ResEnum.Pic, Image, picture => Put(picture.sprite));
    }

    /// <summary>Whoever is looking sees the town change, and not another one from one moment to the next.</summary>
    void Put(Sprite? picture)
    {
        var wasSeen = Image.Enabled;
        Image.Enabled = true;
        var before = Image.OverrideSprite ?? Image.Sprite;
        if (picture == Image.OverrideSprite)
            return;
        Image.OverrideSprite = picture;
        if (!IsLive || !wasSeen || enabled == Clock.Time)
            return;
        var last = new Node("before", Node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Zero };
        var old = last.AddComponent<Image>();
        last.SetAsFirstSibling();
        (old.Sprite, old.Covers, old.Touchable) = (before, Image.Covers, false);
        Tweens.Value(1, 0, Turn, alpha => old.Color = SKColors.White.WithAlpha((byte)(alpha * 255))).On(last).Then(last.Destroy);
    }
}
