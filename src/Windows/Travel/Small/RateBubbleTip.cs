using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Says that a higher rate is possible.</summary>
public sealed class RateBubbleTip : Component
{
    const float ShowDuration = 2;

    [Bind] readonly Text txtTip = null!;
    [Bind] readonly Text txtRate = null!;

    ScheduledCall? hiding;

    /// <summary>It has gone, by itself or by a tap.</summary>
    public Action? Finished { get; set; }

    public void Load(int maxRate, string tip)
    {
        txtTip.Content = tip;
        txtRate.Content = string.Create(CultureInfo.InvariantCulture, $"X{maxRate}");
        Node.SetActive(true);
        hiding?.Cancel();
        hiding = After(ShowDuration, Finish);
    }

    public void Finish()
    {
        hiding?.Cancel();
        Node.SetActive(false);
        Finished?.Invoke();
    }
}
