using Vorna.Engine;

namespace Vorna;

/// <summary>Gives the player time to read: the button beside it can only be tapped when the seconds on it are over.</summary>
public sealed class SlowButton : Component
{
    Text label = null!;
    string words = "";
    int left;

    protected override void OnCreated() => label = Node.GetComponentInChildren<Text>()!;

    public void Wait(int seconds, string key)
    {
        (words, left) = (LocalizationManager.GetLocalizationData(key), seconds + 1);
        Every(1, 1, Tick);
        Tick();
    }

    void Tick()
    {
        left--;
        label.Content = left > 0 ? $"{words} ({left})" : words;
        GetComponent<Button>()!.Interactable = left == 0;
        if (left == 0)
            CancelScheduled(nameof(Tick));
    }
}
