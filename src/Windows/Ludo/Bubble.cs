using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Lays the buttons of the step choice in a row or a column, and takes their size.</summary>
public sealed class Bubble : Component
{
    const float ButtonWidth = 116;
    const float ButtonHeight = 92;
    const float Gap = 12;

    [Bind] Node[] options = [];

    public void Arrange(bool isRow, int count)
    {
        var step = isRow ? ButtonWidth + Gap : ButtonHeight + Gap;
        var length = step * count + Gap;
        Node.SizeDelta = isRow ? new Vector2(length, ButtonHeight + Gap * 2) : new Vector2(ButtonWidth + Gap * 2, length);
        for (var i = 0; i < options.Length; i++)
        {
            var at = (i - (count - 1) / 2f) * step;
            options[i].AnchoredPosition = isRow ? new Vector2(at, 0) : new Vector2(0, -at);
        }
    }
}
