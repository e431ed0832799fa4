using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Coins and diamonds that fly from where they were given to the balance on the page.</summary>
static class MoneyFlight
{
    const int Pieces = 7;
    const float Size = 78, Burst = 0.25f, Journey = 0.5f, Apart = 0.05f, Spread = 110;

    /// <param name="from">A place on the canvas.</param>
    public static void Start(Vector2 from, LocalAssetType type)
    {
        var balance = type == LocalAssetType.Coin ? "Gold" : "Diamond";
        var pill = Scene.Current.Root.All().LastOrDefault(node => node.Name == balance && node.ActiveInHierarchy && node.GetComponent<RollingMoney>() != null);
        if (pill?.Find("picture") is not { } picture || pill.GetComponentInParent<BaseUI>() is not { } page)
            return;
        var to = picture.LocalToWorld(picture.Rect.Centre);
        for (var i = 0; i < Pieces; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Pieces);
            Fly(page.Node, picture.GetComponent<Image>()!.Sprite, from, from + new Vector2(cos, sin) * Spread * page.Node.WorldScale.X, to, i * Apart);
        }
    }

    static void Fly(Node page, Sprite? sprite, Vector2 from, Vector2 burst, Vector2 to, float delay)
    {
        var piece = new Node("money", page) { SizeDelta = new Vector2(Size) };
        var image = piece.AddComponent<Image>();
        (image.Sprite, image.Touchable) = (sprite, false);
        piece.Position = from;
        Tweens.Value(from, burst, Burst, place => piece.Position = place).With(Eases.OutCubic).On(piece).Then(() =>
            Tweens.Value(burst, to, Journey, place => piece.Position = place).With(Eases.InCubic).On(piece).After(delay).Then(piece.Destroy));
    }
}
