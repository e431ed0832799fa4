using System.Collections;
using System.Numerics;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>The player's car becomes the next one, or as good as new.</summary>
public sealed class TravelWorkshop : TravelPart
{
    const float WorkTime = 3, NewCarTime = 3.2f, ChangeTime = 1.1f, SpentTime = 1.4f, SpentRise = 100, DriveOffTime = 0.7f;

    static MeTravelPlayer Me => Screen.Me;

    static void PlayDecGoldEffect(Vector2 point, long crystals)
    {
        var road = Me.Node.Parent!;
        Screen.Effects.Play("Spent", SpentTime, road.WorldToLocal(point) + new Vector2(0, SpentRise), parent: road, start: effect => effect.Find<Text>("Ani/Text")!.Content = $"−{Number(crystals)}");
    }

    public void PlayUpgradeEffect(UpdateCarResponse reply)
    {
        PlayDecGoldEffect(Me.GetUpgradeBtnPos, Data.CurrentCarConfig?.needCrystalNum ?? 0);
        var car = Me.PreloadCarBundle(Data.CarLevel, null);
        if (Rules.IsCurrentDriveCar)
            PresentCar(Data.CarLevel);
        Renew(Rules.IsCurrentDriveCar ? SoundDefine.TRAVEL_CAR_UPDATE : SoundDefine.TRAVEL_SHOE_UPGRADE, Me.FinishUpgradeAnim, CoShowNewCar(car, reply));
    }

    static void PresentCar(int level) => Screen.Effects.Play("NewCar", NewCarTime, Vector2.Zero, start: effect =>
    {
        var picture = effect.Find<Image>("car")!;
        picture.Node.SetActive(true);
        picture.LoadUrl(Data.ShowTravelCarList.Find(car => car.carConfigId == level)?.smallImageUrl ?? "");
        effect.Find<Text>("level")!.Content = Level(level);
    });

    /// <param name="hasStar">Not every server gives one for it.</param>
    public void PlayRepairEffect(bool hasStar)
    {
        PlayDecGoldEffect(Me.GetRepairBtnPos, Data.repairCost);
        Renew(SoundDefine.TRAVEL_CAR_UPDATE, Me.FinishRepairAnim, CoShowMendedCar(hasStar));
        Me.StopEmotion();
    }

    static void Renew(string sound, Action finish, IEnumerator change)
    {
        Me.ShowTalk(false);
        MusicManager.Inst.PlaySoundClip(sound);
        Screen.Effects.Play(Rules.IsCurrentDriveCar ? "CarUpgrade" : "ShoeUpgrade", WorkTime, Vector2.Zero, () =>
        {
            finish();
            Me.ShowTalk(true);
        }, parent: Me.Node);
        Screen.StartRoutine(change);
    }

    static IEnumerator CoShowNewCar(TravelPreloadResHandle? car, UpdateCarResponse reply)
    {
        var crystals = Data.GetProp(SlotMachineItemType.Crystal);
        yield return Yielders.WaitForSeconds(ChangeTime);
        while (car is { State: TravelResLoadState.Loading })
            yield return null;
        Me.ShowOwnCar();
        Screen.Crystals.OnRefreshCoin(crystals);
        Screen.Stars.ShowStarEffect(Me.Node.Position, () =>
        {
            Screen.Energy.ShowWonEnergy(Rules.IsCurrentDriveCar ? DriveOffTime : 0);
            if (reply.Rewards.Count > 0)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(reply.Rewards));
        });
        AskForJourney();
    }

    static IEnumerator CoShowMendedCar(bool hasStar)
    {
        var crystals = Data.GetProp(SlotMachineItemType.Crystal);
        yield return Yielders.WaitForSeconds(ChangeTime);
        Me.ShowDamage();
        Screen.Crystals.OnRefreshCoin(crystals);
        if (hasStar)
            Screen.Stars.ShowStarEffect(Me.Node.Position, null);
        AskForJourney();
    }

    /// <summary>The speed is another one.</summary>
    static void AskForJourney()
    {
        if (Rules.travelState is TravelState.Traveling or TravelState.Arriving)
            Logic.RequestTravelInfo();
    }
}
