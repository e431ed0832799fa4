using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A medal on the wall, and how far it is to its next level.</summary>
public sealed class MedalWidget : Button
{
    [Bind] readonly MedalPicture Icon = null!;
    [Bind] readonly Text TxtName = null!;
    [Bind("progress/bar")] readonly Image bar = null!;
    [Bind("progress/text")] readonly Text progress = null!;
    [Bind] readonly Node RedDot = null!;
    [Bind] readonly Node icon_new = null!;

    MedalCurrentValue? medalValue;
    Action<MedalCurrentValue>? tapped;
    bool isMine;

    protected override void OnCreated()
    {
        base.OnCreated();
        onClick.Add(() =>
        {
            if (medalValue != null)
                tapped?.Invoke(medalValue);
        });
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear(EventManager.Inst.OnResMedalClearRedDot, _ => ShowMark());
    }

    void ShowMark() => RedDot.SetActive(isMine && medalValue is { Available: true });

    public void Show(MedalCurrentValue medal, bool isMine, Action<MedalCurrentValue> tapped)
    {
        (medalValue, this.isMine, this.tapped) = (medal, isMine, tapped);
        Icon.Show(medal.imageUrl);
        TxtName.Content = medal.MedalText?.Name ?? "";
        ShowMark();
        icon_new.SetActive(medal.config.IsEventOpen && medal.medalLevel == 0);

        var levels = medal.config.MedalLevelConfigs;
        var isTop = medal.levelNow >= levels.Count;
        var needed = levels.ElementAtOrDefault(medal.levelNow)?.achievementValue ?? 0;
        bar.FillAmount = isTop || needed == 0 ? 1 : Math.Min(1, (float)medal.medalCurrentValue / needed);
        bar.Style = isTop ? "bar green" : "bar";
        progress.Content = isTop ? LocalizationManager.GetLocalizationData("medal_top") : $"{Short(medal.medalCurrentValue)} / {Short(needed)}";
    }

    static string Short(long number) => number.ToString("N0", CultureInfo.InvariantCulture);
}
