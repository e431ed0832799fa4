using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The pole that cards hang from looks like the season, if that brings one.</summary>
public sealed class SeasonPole : BaseBehaviour
{
    protected override void OnEnabled()
    {
        Hear<BackgroundImageModel?>(VornaSwaggerProtocal.BackgroundImageConfig, _ => UpdateBackground());
        UpdateBackground();
    }

    void UpdateBackground()
    {
        if (ActivityLogic.Inst.LogicData.background.Value is { IsActive: true, poleUrl: { Length: > 0 } url })
            PictureDownloader.Inst.GetRes(url, ResEnum.Pic, Node, picture => GetComponent<Image>()!.Sprite = picture.sprite);
    }
}
