using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>A sum that rolls to its new value, while its picture gives a little jump.</summary>
public sealed class RollingMoney : Component
{
    const float RollTime = 0.7f, JumpTime = 0.16f;

    /// <summary>A prize is shown a moment after the balance has risen.</summary>
    const float Patience = 0.15f;

    const long MostDigits = 1_000_000;

    /// <summary>What he has last seen of each balance. No other page counts it once more.</summary>
    static readonly AppStatic<Dictionary<LocalAssetType, long>> seen = new(static () => []);

    [Bind] readonly Text text = null!;
    [Bind] readonly Node? picture = null;

    long? shown;
    long money, target;

    /// <summary>Of what it is the balance; none of other sums.</summary>
    LocalAssetType Balance => Node.Name switch { "Gold" => LocalAssetType.Coin, "Diamond" => LocalAssetType.Diamond, _ => LocalAssetType.None };

    protected override void OnEnabled() => Hear(MoneyOnItsWay.Inst.Arrived, item =>
    {
        if (item.assetType == Balance)
            Roll(item.num);
    });

    /// <summary>Rolls when another sum was shown before. A balance counts what flies to it when it arrives.</summary>
    public void Show(long money)
    {
        this.money = money;
        CancelScheduled();
        if (shown == null || !Node.ActiveInHierarchy || Balance != LocalAssetType.None && seen.Value.GetValueOrDefault(Balance, -1) == money)
        {
            Tweens.Kill(this);
            SetText(target = money);
        }
        else if (money > target && Balance != LocalAssetType.None)
            AfterIfSeen(Patience, () => Roll(), nameof(Roll));
        else
            Roll();
    }

    /// <param name="arrived">While more is on its way, only this is counted: the next box may not be open yet, but the server has told the whole sum.</param>
    void Roll(long arrived = 0)
    {
        var next = MoneyOnItsWay.Inst.Has(Balance) ? Math.Min(target + arrived, money) : money;
        if (shown == null || next == target)
            return;
        target = next;
        Tweens.Kill(this);
        text.TweenText(() => shown.Value, SetText, target, RollTime).With(Eases.OutCubic).Named(this);
        Jump();
    }

    void SetText(long money)
    {
        shown = money;
        text.Content = Write(money);
        if (Node.ActiveInHierarchy)
            seen.Value[Balance] = money;
    }

    /// <summary>Whole up to a million, and then short.</summary>
    public static string Write(long money) =>
        money < MostDigits ? KestroHelper.OptimizeMoney(money.ToString(CultureInfo.InvariantCulture)) : KestroHelper.OptimizeMoney(money);

    void Jump()
    {
        if (picture == null)
            return;
        picture.Scale = Vector2.One;
        picture.ScaleTo(1.18f, JumpTime).Repeat(2, backAndForth: true);
    }

    protected override void OnDisabled()
    {
        if (shown != null)
            SetText(target = money);
        Tweens.Kill(this);
    }
}
