using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Coins that fly from a field to the purse.</summary>
public sealed class UITossEffect : Component
{
    const float Gap = 0.06f, Flight = 0.45f;

    /// <param name="arrived">Runs once, when the last one has landed.</param>
    public void Show(Vector2 from, Vector2 to, Action? arrived)
    {
        Node.SetActive(true);
        foreach (var (place, coin) in Node.Children.Index())
        {
            coin.SetActive(true);
            coin.Position = from;
            coin.Scale = default;
            coin.ScaleTo(1, 0.15f).After(place * Gap);
            coin.MoveWorldTo(to, Flight).With(Eases.InOutCubic).After(place * Gap).Then(() =>
            {
                coin.SetActive(false);
                if (place < Node.Children.Count - 1)
                    return;
                Node.SetActive(false);
                arrived?.Invoke();
            });
        }
    }
}

/// <summary>Counts a number up or down. What is won rises over it.</summary>
public sealed class UINumUpdateEffect : Component
{
    Tween? counting;

    public void SetInfo(float time, Text txt, long initNum, long endNum, bool reward)
    {
        Stop();
        if (reward)
            EventManager.Inst.onShowNumEffect.Invoke((int)Math.Clamp(endNum - initNum, int.MinValue, int.MaxValue));
        // A purse is written as everywhere, or a great one would not fit while it is counted.
        Func<long, string> write = reward ? RollingMoney.Write : Write;
        counting = Tweens.Value(0, 1, time, part => txt.Content = write(part >= 1 ? endNum : initNum + (long)((endNum - initNum) * (double)part))).With(Eases.Linear).On(txt.Node);
    }

    public void Stop() => counting?.Kill();

    public static string Write(long number) => number.ToString("N0", CultureInfo.InvariantCulture);
}

/// <summary>What has just been won rises and fades.</summary>
public sealed class UITossNumEffect : BaseBehaviour
{
    [Bind] readonly Text number = null!;

    protected override void OnEnabled() => Hear(EventManager.Inst.onShowNumEffect, Show);

    void Show(int gain)
    {
        number.Content = gain > 0 ? $"+{UINumUpdateEffect.Write(gain)}" : UINumUpdateEffect.Write(gain);
        number.Node.KillTweens(complete: true);
        WindowMotion.Show(number.Node, true);
        number.Node.AnchoredPosition = default;
        number.Node.MoveTo(new Vector2(0, 70), 0.9f).With(Eases.OutCubic).Then(() => WindowMotion.Show(number.Node, false));
    }
}

/// <summary>One of the two dice: it tumbles, and lies still.</summary>
public sealed class PrizeDie : Component
{
    const float Lands = 0.7f;

    [Bind] readonly TumblingDie moving = null!;
    [Bind] readonly Image still = null!;

    int shown = 1;

    public void Show(int value)
    {
        Lie(value);
        Land();
    }

    void Lie(int value)
    {
        shown = Math.Clamp(value, 1, 6);
        still.Sprite = Pictures.Load($"Textures/Look/dice-{shown}");
        Node.SetActive(true);
        WindowMotion.Show(still.Node, true);
    }

    void Land() => moving.Node.SetActive(false);

    public void Throw(int value, float seconds)
    {
        CancelScheduled();
        Node.SetActive(true);
        still.Node.SetActive(false);
        moving.Node.SetActive(true);
        moving.Toss(shown);
        After(seconds - Lands, () => moving.ComeToRest(Math.Clamp(value, 1, 6), Lands));
        // What has tumbled has a rim, which fades beneath the one that lies there.
        After(seconds, () => Lie(value));
        After(seconds + WindowMotion.DimTime, Land);
    }
}
