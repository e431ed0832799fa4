using Vorna.Engine;

namespace Vorna;

/// <summary>The packs with helpers for bingo.</summary>
public sealed class BuyPropsPanel : UIToggleBase
{
    [Bind("view/packs")] readonly Node packs = null!;
    [Bind] readonly ScrollView view = null!;

    /// <summary>Whether films can be watched here.</summary>
    public bool IsAdEvent { get; set; }

    public override void OnTogValueChanged(bool isOn)
    {
        if (!isOn)
            return;
        Show();
        view.NormalizedPosition = System.Numerics.Vector2.UnitY;
    }

    public void Show() => packs.ShowRows(BingoMatchLogic.Inst.LogicData.allPropsList, (item, pack) => item.GetComponent<PropsGiftItem>()!.SetItemInfo(pack, IsAdEvent));
}
