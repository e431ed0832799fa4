using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Gives the image on its node the look of a player's bubble. Without one it stays as the template has drawn it.</summary>
public sealed class BubbleSkinItem : Component
{
    /// <summary>How far the picture reaches over the bubble's box: left, top, right, bottom.</summary>
    const float Side = 14, Above = 26, Below = 14;

    const float UsualHeight = 96;

    static readonly Vector2 cornerSize = new(30, 40), cornerPlace = new(-23, -18);

    [Bind] readonly Text text = null!;

    /// <summary>What stands for a long text until it is unfolded.</summary>
    [Bind] readonly Text? folded = null;

    /// <summary>The corner of the template's own bubble.</summary>
    [Bind] readonly Node? tail = null;

    [Bind] bool pointsRight;

    /// <summary>The bubble hangs over the speaker, who is so far from its left edge.</summary>
    [Bind] readonly float above;

    /// <summary>The speaker is beside its lower end, and a long text grows away from there.</summary>
    [Bind] readonly bool growsUp;

    /// <summary>Chat rooms have bubbles of their own, where a skin brings them.</summary>
    [Bind] readonly bool inRoom;

    /// <summary>The speaker is at the right.</summary>
    public bool PointsRight { get => pointsRight; set => pointsRight = value; }

    /// <summary>The template's own. Whoever sits down is dressed before his bubble is first shown; elsewhere its first text can be a long one, which is hidden by then.</summary>
    SKColor UsualColour => field == default ? field = text.Color.WithAlpha(255) : field;

    Image? body, corner;
    BubbleOrnament? top, bottom;

    /// <summary>The corner points at the speaker, and the pictures are drawn for one at the left.</summary>
    bool IsTurned => pointsRight != Node.ReadsFromRight;

    public void Load(int skinId)
    {
        if (skinId is < 1 or ConstValue.DEFAULT_BUBBLE_SKINID)
            AssetWatchExtends.DestroyAssetObserver<SkinCacheWidget>(Node);
        Show(null);
        if (skinId is not (< 1 or ConstValue.DEFAULT_BUBBLE_SKINID))
            AssetBundleManager.Inst.LoadAssetBundle<BubbleBundle>(skinId, Node, Show);
    }

    void Show(BubbleBundle? skin)
    {
        GetComponent<Image>()!.Enabled = skin == null;
        tail?.SetActive(skin == null);
        var colour = skin?.TextColor ?? UsualColour;
        text.Color = colour.WithAlpha(text.Color.Alpha);
        folded?.Color = colour;
        body?.Node.SetActive(skin != null);
        corner?.Node.SetActive(skin?.m_angle != null);
        top?.Node.SetActive(false);
        bottom?.Node.SetActive(false);
        if (skin == null)
            return;
        Decorate(skin);
        body ??= MakeBody();
        corner ??= MakeCorner();
        body.Sprite = inRoom ? skin.m_crbg ?? skin.m_bg : skin.m_bg;
        corner.Sprite = skin.m_angle;
        // Pictures keep their sides where the layout changes its own.
        body.Node.Scale = corner.Node.Scale = new Vector2(IsTurned ? -1 : 1, 1);
    }

    void Decorate(BubbleBundle skin)
    {
        if (skin.m_top != null || skin.skeData != null)
            (top ??= BubbleOrnament.On(Node, isAbove: true)).Show(skin.m_top, skin.m_topReversal, skin.skeData, "top", IsTurned);
        if (skin.m_btm != null || skin.skeData != null)
            (bottom ??= BubbleOrnament.On(Node, isAbove: false)).Show(skin.m_btm, skin.m_btmReversal, skin.skeData, "bottom", IsTurned);
    }

    Image MakeBody()
    {
        var node = new Node("skin", Node) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = new(-Side, -Below), OffsetMax = new(Side, Above) };
        node.SetAsFirstSibling();
        var image = node.AddComponent<Image>();
        (image.Type, image.Touchable) = (ImageType.Sliced, false);
        return image;
    }

    Image MakeCorner()
    {
        var edge = new Vector2(pointsRight ? 1 : 0, growsUp ? 0 : 1);
        var node = new Node("corner", Node) { AnchorMin = edge, AnchorMax = edge, Pivot = new(0.5f, 1), SizeDelta = cornerSize };
        node.AnchoredPosition = new Vector2((cornerPlace.X + cornerSize.X / 2) * (pointsRight ? -1 : 1), cornerPlace.Y + (growsUp ? UsualHeight : 0));
        if (above > 0)
        {
            (node.AnchorMin, node.AnchorMax, node.Pivot) = (Vector2.Zero, Vector2.Zero, new(0.5f));
            (node.AnchoredPosition, node.Angle) = (new Vector2(above, cornerPlace.X + cornerSize.X / 2), 90);
        }
        node.SiblingIndex = 1;
        var image = node.AddComponent<Image>();
        image.Touchable = false;
        return image;
    }
}
