using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Something to throw that is chosen first and thrown later.</summary>
public sealed class LDGameGiftItem : LDGiftItem
{
    [Bind] readonly Node selector = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Hear<PropConfig>(EventEnum.SelectLdWatchGift, OnGiftFocus);
    }

    public void UpdateInfo(PropConfig config, PropConfig? focus, Action click)
    {
        UpdateInfo(config, 0, (_, _) => click());
        OnGiftFocus(focus);
    }

    void OnGiftFocus(PropConfig? focus) => selector.SetActive(focus?.Id == propConfig?.Id);
}
