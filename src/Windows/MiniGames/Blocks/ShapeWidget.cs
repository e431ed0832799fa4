using System.Numerics;
using MiniGame.BlockElimination;
using Vorna.Engine;
using static MiniGame.BlockElimination.BlockEliminationDefine;

namespace Vorna;

/// <summary>A shape made of blocks. Its middle is the node's place.</summary>
public sealed class ShapeWidget : Component
{
    static readonly string[] pictures = ["Textures/Look/block-red", "Textures/Look/block-yellow", "Textures/Look/block-blue", "Textures/Look/block-green"];

    /// <summary>The block of a colour.</summary>
    public static Sprite? PictureOf(int color) => Pictures.Load(pictures[Math.Clamp(color, 1, pictures.Length) - 1]);

    public Shape? Shape { get; private set; }

    public void Load(Shape? shape, int color)
    {
        Shape = shape;
        Node.SetActive(shape != null);
        if (shape == null)
            return;
        Node.SizeDelta = shape.raycastSize * BlockSize;
        Node.ShowRows(shape.blocks, (item, block) =>
        {
            item.AnchoredPosition = new Vector2(block.X, block.Y) * BlockSize;
            item.GetComponent<Image>()!.Sprite = PictureOf(color);
        });
    }
}
