using Vorna.Engine;

namespace Vorna;

/// <summary>A sheet over the screen with holes for what is explained.</summary>
public sealed class UIGuideMask : Spotlight
{
    const int MostHoles = 5;

    readonly List<Node> _transArray = [];

    public void AddRect(Node rect) => _transArray.Add(rect);

    public void ClearRect() => _transArray.Clear();

    public void SyncMask() => Light(_transArray.Take(MostHoles));

    public void SetMaskColor(bool isBlack) => IsDark = isBlack;
}
