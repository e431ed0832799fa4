using Vorna.Engine;

namespace Vorna;

/// <summary>Hides a part of the chat room while the room is not connected.</summary>
public sealed class DisconnectUIActive : Component
{
    [Bind] readonly AlphaGroup mCanvasGroup = null!;

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.CheckNeedHideUI, Hide);
        Hear(EventManager.Inst.CheckNeedRevertUI, Show);
    }

    void Hide() => SetShown(false);

    void Show() => SetShown(true);

    void SetShown(bool shown)
    {
        mCanvasGroup.Alpha = shown ? 1 : 0;
        mCanvasGroup.BlocksTouches = shown;
        mCanvasGroup.Interactable = shown;
    }
}

/// <summary>The three states of a list's last row.</summary>
public sealed class UILoad : Component
{
    [Bind] public readonly Node release = null!;
    [Bind] public readonly Node loading = null!;
    [Bind] public readonly Node end = null!;
}
