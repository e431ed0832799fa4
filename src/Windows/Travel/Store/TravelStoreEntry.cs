using Vorna.Engine;

namespace Vorna;

/// <summary>The way to the store, at the edge of the travel screen. Whoever has just bought no energy reads what the first purchase would add.</summary>
public sealed class TravelStoreEntry : TravelPart
{
    const float TipTime = 3;

    [Bind("Tip")] readonly Node storeTip = null!;
    [Bind("Tip/txt_extra")] readonly Text txtExtraEnergy = null!;

    protected override void OnCreated() => Bind(GetComponent<Button>(), static () =>
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelStore, TravelStoreType.Energy);
        TravelSellingPoints.ClickSidePack(1, 0);
    });

    protected override void OnEnabled() => Hear(EventEnum.TravelPopEnergyTip, PopEnergyTip);

    void PopEnergyTip()
    {
        if (!TravelPayLogic.Inst.HasPayExtra(TravelStoreType.Energy, out var goods))
            return;
        txtExtraEnergy.Content = $"+{RewardPicture.Short(goods.firstCount)}";
        storeTip.SetActive(true);
        After(TipTime, () => storeTip.SetActive(false), nameof(storeTip));
    }
}
