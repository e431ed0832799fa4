using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

// The dark sheet behind boxes.
public sealed partial class UIManager
{
    const float DimAlpha = 0.72f, LightDimAlpha = 0.2f;

    /// <summary>The one behind the topmost box, and one that fades behind the box before it.</summary>
    Image mask = null!, formerMask = null!;

    BaseUI? maskOwner, formerOwner;
    (BaseUI? Below, float Alpha) darkness;
    Tween? darkening;

    Image MakeMask()
    {
        var node = Stretched(new Node("Mask", Layer(UIFormType.PopUp)));
        node.SetActive(false);
        node.AddComponent<Backdrop>();
        var sheet = node.AddComponent<Image>();
        sheet.Color = new SKColor(0x06, 0x22, 0x3A, 0);
        return sheet;
    }

    /// <summary>The topmost pop-up, and the topmost one that wants the page behind it dark.</summary>
    public (BaseUI? Top, BaseUI? MaskOwner) TopestPop =>
        (Boxes.FirstOrDefault(), Boxes.FirstOrDefault(static box => box.CurrentUIType.UIForm_LucencyType != UIFormLucenyType.None));

    public void SetMask()
    {
        // Nobody sees what lies behind a page.
        if (TopestPop.MaskOwner is not { IsPage: false } owner)
        {
            Darken(0);
            return;
        }

        // What lay below another box gives way slowly to what lies below this one, for which the fainter of the two is taken.
        if (owner != maskOwner)
        {
            if (owner == formerOwner || formerMask.Alpha <= mask.Alpha)
                (mask, formerMask, formerOwner) = (formerMask, mask, maskOwner);
            maskOwner = owner;
        }
        // Last first, so that taking the owner's place puts it right below the owner.
        mask.Node.SetParent(owner.Node.Parent);
        mask.Node.SetAsLastSibling();
        mask.Node.SiblingIndex = owner.Node.SiblingIndex;
        Darken(owner.CurrentUIType.UIForm_LucencyType == UIFormLucenyType.ImPenetrable ? DimAlpha : LightDimAlpha, owner.DarkAfter);
    }

    void Darken(float to, float after = 0)
    {
        if (darkness == (maskOwner, to))
            return;
        darkness = (maskOwner, to);
        darkening?.Kill();
        mask.Touchable = to > 0;
        formerMask.Touchable = false;
        mask.Node.SetActive(true);
        var from = mask.Alpha;
        var whole = 1 - (1 - from) * (1 - formerMask.Alpha);
        darkening = Tweens.Value(0f, 1, WindowMotion.DimTime, part =>
        {
            mask.Alpha = float.Lerp(from, to, part);
            // Both together leave the page behind them as dark as one.
            formerMask.Alpha = 1 - (1 - float.Lerp(whole, to, part)) / (1 - mask.Alpha);
        }).After(after).Then(() =>
        {
            mask.Node.SetActive(to > 0);
            formerMask.Node.SetActive(false);
        });
    }
}
