using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Says that a higher rate is possible.</summary>
public sealed class RateBubbleTip : Component
{
    const float ShowDuration = 2;

    [Bind] readonly Text txtTip = null!;
    [Bind] readonly Text txtRate = null!;

    /// <summary>Told when it comes, and when it has gone by itself or by a tap.</summary>
    public Action<bool>? Shown { get; set; }

    public void Load(int maxRate, string tip)
    {
        txtTip.Content = tip;
        txtRate.Content = string.Create(CultureInfo.InvariantCulture, $"X{maxRate}");
        WindowMotion.Show(Node, true, Node);
        Shown?.Invoke(true);
        After(ShowDuration, Finish);
    }

    public void Finish()
    {
        CancelScheduled(nameof(Finish));
        WindowMotion.Show(Node, false);
        Shown?.Invoke(false);
    }
}
