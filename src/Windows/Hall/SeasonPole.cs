using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The pole that cards hang from looks like the season, if that brings one.</summary>
public sealed class SeasonPole : Component
{
    protected override void OnEnabled()
    {
        EventManager.AddEvent<BackgroundImageModel?>(VornaSwaggerProtocal.BackgroundImageConfig, this, _ => UpdateBackground());
        UpdateBackground();
    }

    protected override void OnDisabled() => EventManager.RemoveEventObserver(this);

    void UpdateBackground()
    {
        if (ActivityLogic.Inst.LogicData.background.Value is { IsActive: true, poleUrl: { Length: > 0 } url })
            PictureDownloader.Inst.GetRes(url, ResEnum.Pic, Node, picture => GetComponent<Image>()!.Sprite = picture.sprite);
    }
}
