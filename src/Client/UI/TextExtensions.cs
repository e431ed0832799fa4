using Vorna.Engine;

namespace Vorna;

public static class TextExtensions
{
    /// <summary>Lets a label be as wide as its text; what is wider wraps, and is then as wide as its longest line.</summary>
    public static void FitWidth(this Text label, LayoutElement width, float most)
    {
        label.Wrap = false;
        label.Wrap = label.PreferredWidth > most;
        width.PreferredWidth = label.Wrap ? label.WidthWithin(most) : -1;
    }
}
