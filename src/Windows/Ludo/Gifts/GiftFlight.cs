using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>What players throw at each other flies from head to head.</summary>
static class GiftFlight
{
    const string FlyingGift = "Blueprints/UI/Game/Ludo/FlyingGift";

    /// <summary>So much of the flight the gift grows; then it gets smaller again.</summary>
    const float Rise = 0.4f;

    /// <param name="way">Asked when the gift has been loaded; null when there is none any more.</param>
    /// <param name="isMirrored">What is thrown at him is seen from the other side.</param>
    public static void Throw(Component owner, Node sky, int giftId, Func<(Vector2 From, Vector2 To)?> way, bool isMirrored, Action hit)
    {
        if (SceneNodeAgent.FetchObject(sky, FlyingGift, owner, false) is not { } flying)
            return;
        AssetBundleManager.Inst.LoadAssetBundle<LDGiftBundle>(giftId, flying, gift =>
        {
            if (gift.config is { } config && way() is var (from, to))
                Fly(flying, gift, config, from, to, isMirrored, () =>
                {
                    Land(owner, flying);
                    hit();
                });
            else
                Land(owner, flying);
        }, _ => Land(owner, flying));
    }

    static void Fly(Node flying, LDGiftBundle gift, LDGiftConfig config, Vector2 from, Vector2 to, bool isMirrored, Action landed)
    {
        HeadGiftCtrl.PlaySound(gift);
        flying.SetActive(true);
        flying.Position = from;
        var picture = flying.Find("img")!;
        picture.GetComponent<Image>()!.Sprite = gift.vfxIcon;
        picture.Angle = 0;
        var shadow = flying.Find("shadow")!;
        shadow.SetActive(config.useShadow);
        shadow.AnchoredPosition = config.shadowPos;
        if (config.vfxNeedRotation)
            picture.TurnTo(-360, config.flyDuration).With(Eases.Linear);
        var side = new Vector2(config.yFlip && isMirrored ? -1 : 1, 1);
        picture.Scale = side;
        picture.ScaleTo(side * config.vfxScale, config.flyDuration * Rise).Then(() => picture.ScaleTo(side, config.flyDuration * (1 - Rise)));
        flying.MoveWorldTo(to, config.flyDuration).With(Eases.OutCubic).Then(landed);
    }

    /// <summary>Nothing is on its way any more.</summary>
    public static void Clear(Component owner, Node sky)
    {
        foreach (var flying in sky.Children.ToArray())
            Land(owner, flying);
    }

    static void Land(Component owner, Node flying)
    {
        flying.Find("img")?.KillTweens();
        flying.KillTweens();
        SceneNodeAgent.ReturnObject(owner, flying);
    }
}
