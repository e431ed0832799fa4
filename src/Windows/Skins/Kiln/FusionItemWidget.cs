using System.Globalization;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>Parts of a skin that can be melted.</summary>
public sealed class FusionItemWidget : BaseBehaviour
{
    [Bind] readonly Image back = null!;
    [Bind] readonly Image icon = null!;
    [Bind] readonly Text txtNum = null!;
    [Bind] readonly SkinParts slider = null!;

    SkinItem? skinItem;
    Action<SkinItem>? putonAction;

    protected override void OnCreated() => Bind(GetComponent<Button>(), () =>
    {
        if (skinItem != null)
            putonAction?.Invoke(skinItem);
    });

    public void Init(SkinItem skin, Action<SkinItem> onPutOn)
    {
        (skinItem, putonAction) = (skin, onPutOn);
        // Several copies go in with as many taps. Before one of a skin that he hasn't got he is asked.
        GetComponent<Button>()!.Repeats = skin.isUnlock;
        back.Fill = $"quality-{Math.Clamp(skin.SkinConfig?.skinQuality ?? 1, 1, 4)}";
        icon.LoadUrl(skin.SkinConfig?.fragmentImageUrl2);
        txtNum.Node.SetActive(skin.isUnlock);
        txtNum.Content = string.Create(CultureInfo.InvariantCulture, $"×{skin.currentFragmentCount}");
        slider.Node.SetActive(!skin.isUnlock);
        slider.Show(skin);
    }
}
