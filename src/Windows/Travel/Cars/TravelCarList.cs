using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>All cars: which one he has, what the next one costs, and what it takes to mend his own.</summary>
public sealed class TravelCarList : TravelPart
{
    const int CarPerLine = 4, RoomAboveLine = 36;
    const float PriceRoom = 40;

    [Bind] readonly Node box = null!;
    [Bind("box/ScrollView")] readonly List carLoop = null!;

    public bool IsOpen => WindowMotion.IsShown(Node);

    protected override void OnCreated()
    {
        Bind(GetComponent<Button>(), HideCarList);
        carLoop.Init(0, OnCarLineLoopItem);
    }

    protected override void OnEnabled() => Hear<TravelFunCarConfigResponse>(MessageTypeV2.TravelFunCarConfigCmd, _ =>
    {
        if (IsOpen)
            OpenCarList(true);
    });

    /// <param name="auto">Not by the player.</param>
    public void OpenCarList(bool auto)
    {
        if (Rules.pvpState != TravelPvpState.None)
            return;
        Screen.Menu.HideMenu();
        WindowMotion.Show(Node, true, box);
        UpdateCarList();
        carLoop.MoveTo(Math.Max(0, (int)MathF.Ceiling(Data.TravelCarLv * 0.25f) - 1), RoomAboveLine);
        TravelSellingPoints.ExpoCarList(auto);
    }

    public void HideCarList() => WindowMotion.Show(Node, false);

    public void UpdateCarList()
    {
        if (!Node.ActiveSelf)
            return;
        carLoop.Refresh((Data.ShowTravelCarList.Count + CarPerLine - 1) / CarPerLine);
    }

    static ListItem? OnCarLineLoopItem(List view, int line)
    {
        if (view.NewItem("Line") is not { } item)
            return null;
        item.Node.ShowRows(Data.ShowTravelCarList.Skip(line * CarPerLine).Take(CarPerLine).ToArray(), WrapCarItem);
        return item;
    }

    static void WrapCarItem(Node item, TravelFunCarConfig car)
    {
        var (own, id, isDamaged, isBusy) = (Data.TravelCarLv, car.carConfigId, Data.IsNeedRepair, Screen.Me.IsUpgradeOrRepairAnim);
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
        rider.Node.SetActive(isOwn && Screen.Me.Rider > 0);
        if (rider.Node.ActiveSelf)
            rider.Sprite = Pictures.Load($"Textures/Travel/rider-{Screen.Me.Rider}");
        if (!isLocked)
        {
            icon.LoadUrl(car.smallImageUrl);
            item.Find<Text>("TxtLv")!.Content = item.Find<Text>("TxtLvCur")!.Content = Level(id);
        }
        var room = isNext && !isDamaged || isOwn && isDamaged ? PriceRoom : 0;
        icon.Node.AnchoredPosition = new(0, room - 66);
        item.Find("TxtLv")!.AnchoredPosition = item.Find("TxtLvCur")!.AnchoredPosition = new(0, room - 196);
        item.Find<Text>("LockNext/Price/Text")!.Content = RewardPicture.Short(isOwn && isDamaged ? Data.GetRepairCrystalNum() : car.needCrystalNum);
        item.Find<Image>("LockNext")!.Style = canUpgrade || canRepair ? "btn green" : "btn grey";
        var button = item.GetComponent<Button>()!;
        button.Interactable = true;
        Bind(button, () => OnClickCar(item, button, isNext), clear: true);

        void Show(string part, bool isThere) => item.Find(part)!.SetActive(isThere);
    }

    static void OnClickCar(Node item, Button button, bool isNext)
    {
        var (upgrade, repair) = (item.Find("AniLvUp")!, item.Find("AniRepair")!);
        if (upgrade.ActiveSelf)
        {
            Rules.OnClickUpgrade(true);
            button.Interactable = false;
            upgrade.SetActive(false);
        }
        else if (repair.ActiveSelf && Data.GetCanRepair())
        {
            Rules.OnClickRepair(true);
            button.Interactable = false;
            repair.SetActive(false);
        }
        else if (repair.ActiveSelf || isNext && !Data.IsNeedRepair && !Data.GetCanUpgrade(out _) || !isNext && Data.IsNeedRepair && item.Find("Use")!.ActiveSelf && !Data.GetCanRepair())
        {
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("travel_gold_cash_not_enough"));
        }
    }
}
