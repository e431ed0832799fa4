using Vorna.Engine;

namespace Vorna;

/// <summary>Asks for another code. After each one it counts down until the next can be had.</summary>
public sealed class ResendButton : Button
{
    [Bind] readonly Text Text = null!;
    [Bind] readonly Node? clock;

    /// <summary>Whether it looks like a link when it can be tapped.</summary>
    [Bind] readonly bool link;

    double end;

    /// <summary>Seconds until another code can be had.</summary>
    public int Seconds => Math.Max(0, (int)Math.Round(end - Clock.RealTime));

    public void Wait(double seconds)
    {
        end = Clock.RealTime + seconds;
        Every(1, 1, SetObtain);
        SetObtain();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Wait(end - Clock.RealTime);
    }

    void SetObtain()
    {
        var left = Seconds;
        Interactable = left == 0;
        clock?.SetActive(left > 0);
        Text.Content = left > 0
            ? TextFormat.Fill(LocalizationManager.GetLocalizationData(link ? "send_again_in" : "send_again_wait"), left)
            : link ? $"<color=lagoon-3><u>{LocalizationManager.GetLocalizationData("obtain")}</u></color>" : LocalizationManager.GetLocalizationData("send_again");
        if (left == 0)
            CancelScheduled(nameof(SetObtain));
    }
}
