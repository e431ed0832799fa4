using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>What stands on the upper edge of a bubble, or hangs from its lower one, at the end away from the speaker. It can move.</summary>
sealed class BubbleOrnament(Node place)
{
    const float Side = 96, FromEnd = 30, OverEdge = 22;

    Image? picture;
    Skeleton? figure;

    public Node Node => place;

    public static BubbleOrnament On(Node bubble, bool isAbove) => new(new Node(isAbove ? "top" : "bottom", bubble)
    {
        AnchorMin = new Vector2(1, isAbove ? 1 : 0),
        AnchorMax = new Vector2(1, isAbove ? 1 : 0),
        Pivot = new Vector2(1, isAbove ? 0 : 1),
        SizeDelta = new Vector2(Side),
        AnchoredPosition = new Vector2(-FromEnd, isAbove ? -OverEdge : OverEdge),
    });

    /// <param name="turned">What to show on bubbles that are turned round, whose end is at the left; without it the same is mirrored.</param>
    public void Show(Sprite? sprite, Sprite? turned, string? moving, string animation, bool isTurned)
    {
        MoveToEnd(isTurned != place.ReadsFromRight);
        var figures = moving == null ? null : figure ??= Fill<Skeleton>("figure");
        if (figures != null)
            (figures.Data, figures.Rests) = (moving!, true);
        var moves = figures?.Has(animation) == true;
        figure?.Node.SetActive(moves);
        if (moves)
            figures!.Play(animation, loop: true);
        var still = moves ? null : isTurned && turned != null ? turned : sprite;
        place.SetActive(moves || still != null);
        if (still != null)
            picture ??= Fill<Image>("picture");
        picture?.Node.SetActive(still != null);
        picture?.Sprite = still;
        picture?.Node.Scale = new Vector2(isTurned && turned == null ? -1 : 1, 1);
    }

    void MoveToEnd(bool isLeft)
    {
        var end = isLeft ? 0 : 1;
        (place.AnchorMin, place.AnchorMax, place.Pivot) = (place.AnchorMin with { X = end }, place.AnchorMax with { X = end }, place.Pivot with { X = end });
        place.AnchoredPosition = place.AnchoredPosition with { X = isLeft ? FromEnd : -FromEnd };
    }

    T Fill<T>(string name) where T : Graphic, new()
    {
        var made = new Node(name, place) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Zero }.AddComponent<T>();
        made.Touchable = false;
        return made;
    }
}
