using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>The crystals, which count up to a new sum.</summary>
public sealed class TravelCoinCustomDisplay : Component
{
    [Bind] readonly Text text = null!;
    [Bind] readonly float time = 0.5f;

    long data, shown;

    public long Data
    {
        get => data;
        set
        {
            data = value;
            if (!IsCounting)
                Show(value);
        }
    }

    bool IsCounting => counting is { IsOver: false };

    Tween? counting;

    public void PlayAnimation(long newValue)
    {
        if (newValue == data)
            return;
        counting?.Kill();
        var before = shown;
        data = newValue;
        counting = Tweens.Value(0, 1, time, part => Show(before + (long)((newValue - before) * (double)part))).On(Node).Then(() => Show(data));
    }

    void Show(long value)
    {
        shown = value;
        text.Content = value.ToString("#,0", CultureInfo.InvariantCulture);
    }
}
