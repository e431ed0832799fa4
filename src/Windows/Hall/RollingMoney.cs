using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A sum that rolls to its new value, while its picture gives a little jump.</summary>
public sealed class RollingMoney : Component
{
    const float RollTime = 0.7f, JumpTime = 0.16f;
    const long MostDigits = 1_000_000;

    [Bind] readonly Text text = null!;
    [Bind] readonly Node? picture = null;

    long? shown;
    long target;

    /// <summary>Rolls when another sum was shown before.</summary>
    public void Show(long money)
    {
        if (shown == null || !Node.ActiveInHierarchy)
        {
            Tweens.Kill(this);
            SetText(target = money);
            return;
        }
        if (money == target)
            return;
        target = money;
        Tweens.Kill(this);
        text.TweenText(() => shown.Value, SetText, money, RollTime).With(Eases.OutCubic).Named(this);
        Jump();
    }

    void SetText(long money)
    {
        shown = money;
        text.Content = Write(money);
    }

    /// <summary>Whole up to a million, and then short.</summary>
    public static string Write(long money) =>
        money < MostDigits ? KestroHelper.OptimizeMoney(money.ToString(CultureInfo.InvariantCulture)) : KestroHelper.OptimizeMoney(money);

    void Jump()
    {
        if (picture == null)
            return;
        picture.KillTweens();
        picture.Scale = Vector2.One;
        picture.ScaleTo(1.18f, JumpTime).Repeat(2, backAndForth: true);
    }

    protected override void OnDisabled()
    {
        if (shown != null)
            SetText(target);
        Tweens.Kill(this);
    }
}
