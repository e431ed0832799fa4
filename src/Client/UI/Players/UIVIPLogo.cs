using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

public enum UIVIPLogoPositionType
{
    LEFT = 0,
    RIGHT = 1,
}

/// <summary>A VIP sign in a row of its own; it can be tinted, for what somebody doesn't have yet.</summary>
public class VipLogoSimple : VIPShow
{
    /// <param name="player">Null for nobody.</param>
    public void SetVip(IPlayerInfo? player) => Show(player?.GetVipLevel() ?? VIPLevel.None);

    public void SetVipColor(SKColor colour) => Node.GetOrAddComponent<Image>().Color = colour;
}

/// <summary>
/// The VIP sign of a name that stands alone. It keeps to the end of the words, however wide their label is:
/// &lt;Image size="92,44"&gt;&lt;UIVIPLogo text="name" position="RIGHT"/&gt;&lt;/Image&gt;. Where names have a template of their own, <see cref="PlayerName"/> does it.
/// </summary>
public sealed class UIVIPLogo : VipLogoSimple
{
    const float Gap = 10;

    [Bind] readonly Text text = null!;
    [Bind] readonly UIVIPLogoPositionType position;

    /// <summary>How far from its usual place, right and up.</summary>
    [Bind] readonly Vector2 offset;

    protected override void Show(string? picture)
    {
        base.Show(picture);
        if (picture != null)
            SetVIPLevel(position);
    }

    /// <summary>Again when the words have changed. Where one reads from the right, the sides are exchanged.</summary>
    public void SetVIPLevel(UIVIPLogoPositionType type)
    {
        var isRight = type == UIVIPLogoPositionType.RIGHT != text.Node.ReadsFromRight;
        var (left, right) = Ends();
        Node.Pivot = new Vector2(type == UIVIPLogoPositionType.RIGHT ? 0 : 1, 0.5f);
        Node.Position = text.Node.LocalToWorld(new Vector2(isRight ? right + Gap : left - Gap, text.Node.Rect.Centre.Y));
        Node.AnchoredPosition += offset;
    }

    (float Left, float Right) Ends()
    {
        var letters = text.CharacterBoxes;
        return letters.Count == 0 ? (text.Node.Rect.Centre.X, text.Node.Rect.Centre.X) : (letters.Min(static box => box.X), letters.Max(static box => box.Max.X));
    }
}
