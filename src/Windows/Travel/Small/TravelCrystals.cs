using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The crystals, which pay for cars. What the reels drop of them flies here.</summary>
public sealed class TravelCrystals : TravelPart
{
    const float CrystalTime = 2, CountCrystals = 1;
    const int CrystalDrops = 3;

    [Bind("btn_add")] readonly Button btnCrystal = null!;
    [Bind("crystal")] readonly Node picture = null!;

    protected override void OnCreated() => Bind(btnCrystal, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UITravelStore, TravelStoreType.Crystal));

    public void OnRefreshCoin() => OnRefreshCoin(Data.GetProp(SlotMachineItemType.Crystal));

    public void OnRefreshCoin(long crystals)
    {
        var display = GetComponent<TravelCoinCustomDisplay>()!;
        if (Screen.IsAllInit)
            display.PlayAnimation(crystals);
        else
            display.Data = crystals;
        Screen.Me.UpdateCarState();
    }

    public void ShowCrystalDrop(int level, Action done)
    {
        var crystals = Data.GetProp(SlotMachineItemType.Crystal);
        Screen.Effects.Play($"Crystals{Math.Clamp(level, 0, CrystalDrops - 1) + 1}", CrystalTime, Screen.Effects.MachineVfxPos, done, effect =>
        {
            effect.GetComponentInChildren<Particles>()?.Target = picture;
            MusicManager.Inst.PlaySoundClip(level > 1 ? SoundDefine.TRAVEL_CRYSTAL_BIG : SoundDefine.TRAVEL_CRYSTAL_SMALL);
            After(CountCrystals, () => OnRefreshCoin(crystals), "crystals");
        });
    }
}
