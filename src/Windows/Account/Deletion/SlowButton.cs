using Vorna.Engine;

namespace Vorna;

/// <summary>Gives the player time to read: the button beside it can only be tapped when the seconds on it are over.</summary>
public sealed class SlowButton : Component
{
    public void Wait(int seconds, string key) => CountDown(seconds, left =>
    {
        Node.GetComponentInChildren<Text>()!.Content = left > 0 ? $"{Say(key)} ({left})" : Say(key);
        GetComponent<Button>()!.Interactable = left == 0;
    });
}
