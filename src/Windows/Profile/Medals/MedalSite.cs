using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>One of the three places on which medals are worn.</summary>
public sealed class MedalSite : Button
{
    [Bind] readonly MedalPicture img_icon = null!;
    [Bind] readonly Node empty = null!;
    [Bind] readonly Node plus = null!;
    [Bind] readonly Button remove = null!;
    [Bind] readonly Node selector = null!;

    int medal;

    /// <summary>The medal is taken off.</summary>
    public Listeners<int> onRemove { get; } = new();

    public bool IsChosen { set => selector.SetActive(value); }

    protected override void OnCreated()
    {
        base.OnCreated();
        remove.onClick.Add(() => onRemove.Invoke(medal));
    }

    public void Show(WearedMedalInfo? worn, bool isMine)
    {
        medal = worn?.medalConfigId ?? 0;
        Interactable = isMine;
        img_icon.Node.SetActive(worn != null);
        empty.SetActive(worn == null);
        plus.SetActive(isMine);
        remove.Node.SetActive(isMine && worn != null);
        if (worn != null)
            img_icon.Show(worn.imageUrl);
    }
}
