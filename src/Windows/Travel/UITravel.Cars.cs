using System.Collections;
using System.Globalization;
using System.Numerics;
using Common;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

// The list of cars, and how the next one is bought and a damaged one mended.
public sealed partial class UITravel
{
    const int CarPerLine = 4, RoomAboveLine = 36;
    const float UpgradeTime = 3, NewCarTime = 3.2f, PriceRoom = 40, ChangeTime = 1.1f, SpentTime = 1.4f, SpentRise = 100;

    [Bind("Layout/SlotMachine/btn_driving")] readonly Button btnDriving = null!;
    [Bind("Panels/node_car")] readonly Node nodeCar = null!;
    [Bind("Panels/node_car")] readonly Button btnDrivingExit = null!;
    [Bind("Panels/node_car/box/ScrollView")] readonly List carLoop = null!;

    void InitCars()
    {
        Bind(btnDriving, () =>
        {
            if (nodeCar.ActiveSelf)
                HideCarList();
            else
                OpenCarList(false);
        });
        Bind(btnDrivingExit, HideCarList);
    }

    static string Level(int car) => TextFormat.Fill(LocalizationManager.GetLocalizationData("travel_level"), car);

    /// <param name="auto">Not by the player.</param>
    public void OpenCarList(bool auto)
    {
        if (travelController.pvpState != TravelPvpState.None)
            return;
        HideMenu();
        nodeCar.SetActive(true);
        if (!carLoop.IsInited)
            carLoop.Init(0, OnCarLineLoopItem);
        UpdateCarList();
        carLoop.MoveTo(Math.Max(0, (int)MathF.Ceiling(Data.TravelCarLv * 0.25f) - 1), RoomAboveLine);
        TravelSellingPoints.ExpoCarList(auto);
    }

    public void HideCarList() => nodeCar.SetActive(false);

    public void UpdateCarList()
    {
        if (!nodeCar.ActiveSelf)
            return;
        var lines = (Data.ShowTravelCarList.Count + CarPerLine - 1) / CarPerLine;
        if (carLoop.Count == lines)
            carLoop.Refresh();
        else
            carLoop.SetCount(lines, resetPosition: false);
    }

    ListItem? OnCarLineLoopItem(List view, int line)
    {
        if (view.NewItem("Line") is not { } item)
            return null;
        item.Node.ShowRows(Data.ShowTravelCarList.Skip(line * CarPerLine).Take(CarPerLine).ToArray(), WrapCarItem);
        return item;
    }

    void WrapCarItem(Node item, TravelFunCarConfig car)
    {
        var (own, id, isDamaged, isBusy) = (Data.TravelCarLv, car.carConfigId, Data.IsNeedRepair, meTravelPlayer.IsUpgradeOrRepairAnim);
        var (isNext, isOwn) = (id == own + 1, id == own);
        var isLocked = id > own + 1 || isNext && isDamaged;
        var canUpgrade = isNext && !isDamaged && !isBusy && Data.GetCanUpgrade(out _);
        var canRepair = isOwn && isDamaged && !isBusy && Data.GetCanRepair();
        Show("AniLvUp", canUpgrade);
        Show("AniRepair", canRepair);
        Show("NoUse", !isOwn && !isLocked && !isNext);
        Show("Use", isOwn);
        Show("UnlockPre", id < own);
        Show("UnlockCurrent", isOwn && !isDamaged);
        Show("Lock", isLocked);
        Show("Next", isNext && !isLocked);
        Show("TxtLv", !isLocked && !isOwn);
        Show("TxtLvCur", isOwn);
        Show("LockNext", isOwn && isDamaged || isNext && !isDamaged);
        // The picture itself appears when it has come, even if another car has its place by then.
        Show("Picture", !isLocked);
        var icon = item.Find("Picture/Icon")!.GetComponent<Image>()!;
        var rider = icon.Node.Find("rider")!.GetComponent<Image>()!;
        rider.Node.SetActive(isOwn && meTravelPlayer.Rider > 0);
        if (rider.Node.ActiveSelf)
            rider.Sprite = Pictures.Load($"Textures/Travel/rider-{meTravelPlayer.Rider}");
        if (!isLocked)
        {
            icon.LoadUrl(car.smallImageUrl);
            item.Find<Text>("TxtLv")!.Content = item.Find<Text>("TxtLvCur")!.Content = Level(id);
        }
        var room = isNext && !isDamaged || isOwn && isDamaged ? PriceRoom : 0;
        icon.Node.AnchoredPosition = new Vector2(0, room - 66);
        item.Find("TxtLv")!.AnchoredPosition = item.Find("TxtLvCur")!.AnchoredPosition = new Vector2(0, room - 196);
        item.Find<Text>("LockNext/Price/Text")!.Content = RewardPicture.Short(isOwn && isDamaged ? Data.GetRepairCrystalNum() : car.needCrystalNum);
        item.Find<Image>("LockNext")!.Style = canUpgrade || canRepair ? "btn green" : "btn grey";
        var button = item.GetComponent<Button>()!;
        button.Interactable = true;
        Bind(button, () => OnClickCar(item, button, isNext), clear: true);

        void Show(string part, bool isThere) => item.Find(part)!.SetActive(isThere);
    }

    void OnClickCar(Node item, Button button, bool isNext)
    {
        var (upgrade, repair) = (item.Find("AniLvUp")!, item.Find("AniRepair")!);
        if (upgrade.ActiveSelf)
        {
            travelController.OnClickUpgrade(true);
            button.Interactable = false;
            upgrade.SetActive(false);
        }
        else if (repair.ActiveSelf && Data.GetCanRepair())
        {
            travelController.OnClickRepair(true);
            button.Interactable = false;
            repair.SetActive(false);
        }
        else if (repair.ActiveSelf || isNext && !Data.IsNeedRepair && !Data.GetCanUpgrade(out _) || !isNext && Data.IsNeedRepair && item.Find("Use")!.ActiveSelf && !Data.GetCanRepair())
        {
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("travel_gold_cash_not_enough"));
        }
    }

    // Paying

    public void PlayClickUpgradeAnim() => meTravelPlayer.PlayClickUpgradeAnim();

    public void PlayClickRepairAnim() => meTravelPlayer.PlayClickRepairAnim();

    public void OnUpgradeFail() => meTravelPlayer.FinishUpgradeAnim();

    public void OnRepairCarFail() => meTravelPlayer.FinishRepairAnim();

    public void PlayUpgradeDecGoldEffect(int crystals) => PlayDecGoldEffect(meTravelPlayer.GetUpgradeBtnPos, crystals);

    public void PlayRepairDecGoldEffect(long crystals) => PlayDecGoldEffect(meTravelPlayer.GetRepairBtnPos, crystals);

    public void PlayDecGoldEffect(Vector2 point, long crystals) => effects.Play("Spent", SpentTime, meTravelPlayer.Node.Parent!.WorldToLocal(point) + new Vector2(0, SpentRise), parent: meTravelPlayer.Node.Parent,
        start: effect => effect.Find<Text>("Ani/Text")!.Content = $"−{TravelPart.Number(crystals)}");

    // The next car, or the own one as new

    public void PlayUpgradeEffect(UpdateCarResponse reply)
    {
        var car = meTravelPlayer.PreloadCarBundle(Data.CarLevel, null);
        var isCar = travelController.IsCurrentDriveCar;
        if (isCar)
            PresentCar(Data.CarLevel);
        Renew(isCar ? "CarUpgrade" : "ShoeUpgrade", isCar ? SoundDefine.TRAVEL_CAR_UPDATE : SoundDefine.TRAVEL_SHOE_UPGRADE, meTravelPlayer.FinishUpgradeAnim, CoShowNewCar(car, reply));
    }

    void PresentCar(int level) => effects.Play("NewCar", NewCarTime, Vector2.Zero, start: effect =>
    {
        var picture = effect.Find<Image>("car")!;
        picture.Node.SetActive(true);
        picture.LoadUrl(Data.ShowTravelCarList.Find(car => car.carConfigId == level)?.smallImageUrl ?? "");
        effect.Find<Text>("level")!.Content = Level(level);
    });

    /// <param name="hasStar">Not every server gives one for it.</param>
    public void OnRepairCarSuc(bool hasStar)
    {
        PlayRepairDecGoldEffect(Data.repairCost);
        PlayRepairEffect(hasStar);
        meTravelPlayer.StopEmotion();
    }

    public void PlayRepairEffect(bool hasStar) =>
        Renew(travelController.IsCurrentDriveCar ? "CarUpgrade" : "ShoeUpgrade", SoundDefine.TRAVEL_CAR_UPDATE, meTravelPlayer.FinishRepairAnim, CoShowMendedCar(hasStar));

    void Renew(string effect, string sound, Action finish, IEnumerator change)
    {
        meTravelPlayer.ShowTalk(false);
        MusicManager.Inst.PlaySoundClip(sound);
        effects.Play(effect, UpgradeTime, Vector2.Zero, () =>
        {
            finish();
            UpdateCarList();
            meTravelPlayer.ShowTalk(true);
        }, parent: meTravelPlayer.Node);
        StartRoutine(change);
    }

    IEnumerator CoShowNewCar(TravelPreloadResHandle? car, UpdateCarResponse reply)
    {
        var crystals = Data.GetProp(SlotMachineItemType.Crystal);
        yield return Yielders.WaitForSeconds(ChangeTime);
        while (car is { State: TravelResLoadState.Loading })
            yield return null;
        meTravelPlayer.ShowOwnCar();
        OnRefreshCoin(crystals);
        ShowStarEffect(meTravelPlayer.Node.Position, false, () =>
        {
            ShowWonEnergy();
            if (reply.Rewards.Count > 0)
                UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData(reply.Rewards));
        });
        AskForJourney();
    }

    IEnumerator CoShowMendedCar(bool hasStar)
    {
        var crystals = Data.GetProp(SlotMachineItemType.Crystal);
        yield return Yielders.WaitForSeconds(ChangeTime);
        meTravelPlayer.ShowDamage();
        OnRefreshCoin(crystals);
        if (hasStar)
            ShowStarEffect(meTravelPlayer.Node.Position, false, null);
        AskForJourney();
    }

    /// <summary>The speed is another one.</summary>
    void AskForJourney()
    {
        if (travelController.travelState is TravelState.Traveling or TravelState.Arriving)
            Logic.RequestTravelInfo();
    }
}
