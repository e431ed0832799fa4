using Vorna.Engine;

namespace Vorna;

/// <summary>The frames of a moving head: cells of 128 pixels in one picture, row by row from below.</summary>
readonly struct HeadFrames(Texture atlas, int count)
{
    const int CellSize = 128;

    readonly int columns = Math.Max(1, atlas.Width / CellSize);
    readonly int rows = Math.Max(1, atlas.Height / CellSize);

    /// <summary>The part of the picture that a frame takes.</summary>
    public Rect this[int frame] => new((float)(frame % columns) / columns, (float)(frame / columns) / rows, 1f / columns, 1f / rows);

    public int After(int frame) => frame + 1 >= count ? 0 : frame + 1;
}
