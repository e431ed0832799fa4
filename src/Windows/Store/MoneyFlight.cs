using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Coins and diamonds that fly from where they were given to the balance on the page.</summary>
static class MoneyFlight
{
    const int Pieces = 7;
    const float Size = 78, Burst = 0.25f, Journey = 0.5f, Apart = 0.05f, Spread = 110;

    /// <param name="from">A place on the canvas.</param>
    public static void Start(Vector2 from, GetObjectItem money)
    {
        if (!Fly(from, money.assetType == LocalAssetType.Coin ? "Gold" : "Diamond"))
        {
            MoneyOnItsWay.Inst.End(money);
            return;
        }
        MoneyOnItsWay.Inst.Departure = Clock.RealTime;
        Tweens.Delay(Burst + Journey, () => MoneyOnItsWay.Inst.End(money));
    }

    static bool Fly(Vector2 from, string balance)
    {
        // Pages of the hall that are not shown lie outside the window, each with its balance.
        var pill = Scene.Current.Root.All().LastOrDefault(node => node.Name == balance && node.ActiveInHierarchy && node.GetComponent<RollingMoney>() != null
            && Scene.Current.Root.Rect.Contains(node.Position));
        if (pill?.Find("picture") is not { } picture)
            return false;
        var to = picture.LocalToWorld(picture.Rect.Centre);
        if (!IsOnTopPage(pill, to))
            return false;
        var layer = UIManager.Inst.Layer(UIFormType.TopFixed);
        for (var i = 0; i < Pieces; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Pieces);
            Fly(layer, picture.GetComponent<Image>()!.Sprite, from, from + new Vector2(cos, sin) * Spread * layer.WorldScale.X, to, i * Apart);
        }
        return true;
    }

    /// <summary>They fly over the boxes that were opened on it. Behind another page nobody sees the balance.</summary>
    static bool IsOnTopPage(Node pill, Vector2 place) =>
        Pointer.Under(place).FirstOrDefault(static node => node.GetComponentInParent<BaseUI>() is { } window
            && (window.IsPage || window.CurrentUIType.UIForms_Type is UIFormType.Normal or UIFormType.Fixed)) == pill;

    static void Fly(Node layer, Sprite? sprite, Vector2 from, Vector2 burst, Vector2 to, float delay)
    {
        var piece = new Node("money", layer) { SizeDelta = new Vector2(Size) };
        var image = piece.AddComponent<Image>();
        (image.Sprite, image.Touchable) = (sprite, false);
        piece.Position = from;
        Tweens.Value(from, burst, Burst, place => piece.Position = place).With(Eases.OutCubic).On(piece).Then(() =>
            Tweens.Value(burst, to, Journey, place => piece.Position = place).With(Eases.InCubic).On(piece).After(delay).Then(piece.Destroy));
    }
}
