using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>What a contest collects rises from the reels, and its door draws it in.</summary>
public sealed class VfxTravelActivityMedal : BaseBehaviour
{
    [Bind] readonly Particles medals = null!;
    [Bind] readonly Node forceField = null!;

    /// <summary>Nothing flies as long as there is no picture.</summary>
    public void Load(string? url, Vector2 start, Vector2 target)
    {
        Node.Position = start;
        forceField.Position = target;
        medals.Target = forceField;
        PictureDownloader.Inst.GetRes(url, ResEnum.Pic, medals, picture =>
        {
            if (picture.sprite == null)
                return;
            medals.Sprites = [picture.sprite];
            medals.Play();
        });
    }
}
