using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>All cars: which one he has, what the next one costs, and what it takes to mend his own.</summary>
public sealed class TravelCarList : TravelPart
{
    const int CarPerLine = 4, RoomAboveLine = 36;
    const float PriceRoom = 40, ChangeTime = 0.25f;

    [Bind] readonly Node box = null!;
    [Bind("box/ScrollView")] readonly List carLoop = null!;

    /// <summary>Which car each card shows: what changes on it is seen to change.</summary>
    readonly Dictionary<Node, int> seen = [];

    public bool IsOpen => WindowMotion.IsShown(Node);

    protected override void OnCreated()
    {
        Bind(GetComponent<Button>(), HideCarList);
        carLoop.Rows(static () => Data.ShowTravelCarList.Chunk(CarPerLine).ToArray(), static cars => cars[0].carConfigId, (ListItem line, TravelFunCarConfig[] cars) => line.Node.ShowRows(cars, WrapCarItem));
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
        if (!IsOpen)
            seen.Clear();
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
        carLoop.Refresh();
    }

    void WrapCarItem(Node item, TravelFunCarConfig car)
    {
        var isSeen = seen.TryGetValue(item, out var before) && before == car.carConfigId;
        seen[item] = car.carConfigId;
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
        item.Find("TxtLv")!.SetActive(!isLocked && !isOwn);
        item.Find("TxtLvCur")!.SetActive(isOwn);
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
        Move(icon.Node, room - 66);
        Move(item.Find("TxtLv")!, room - 196);
        Move(item.Find("TxtLvCur")!, room - 196);
        var (price, sum) = (item.Find<Text>("LockNext/Price/Text")!, RewardPicture.Short(isOwn && isDamaged ? Data.GetRepairCrystalNum() : car.needCrystalNum));
        price.Content = sum;
        var canPay = isOwn ? Data.GetCanRepair() : Data.GetCanUpgrade(out _);
        item.Find<Image>("LockNext")!.Style = canPay ? "btn green" : "btn grey";
        var button = item.GetComponent<Button>()!;
        button.About = (id, sum);
        button.Interactable = true;
        Bind(button, () => OnClickCar(item, button, isNext), clear: true);

        void Show(string name, bool isThere)
        {
            var part = item.Find(name)!;
            if (isSeen)
            {
                WindowMotion.Show(part, isThere);
                return;
            }
            part.KillTweens(complete: true);
            part.SetActive(isThere);
        }

        void Move(Node part, float height)
        {
            part.KillTweens();
            if (isSeen)
                part.MoveTo(new(0, height), ChangeTime).With(Eases.OutCubic);
            else
                part.AnchoredPosition = new(0, height);
        }
    }

    static void OnClickCar(Node item, Button button, bool isNext)
    {
        var (upgrade, repair) = (item.Find("AniLvUp")!, item.Find("AniRepair")!);
        if (WindowMotion.IsShown(upgrade))
        {
            Rules.OnClickUpgrade(true);
            button.Interactable = false;
            upgrade.SetActive(false);
        }
        else if (WindowMotion.IsShown(repair) && Data.GetCanRepair())
        {
            Rules.OnClickRepair(true);
            button.Interactable = false;
            repair.SetActive(false);
        }
        else if (WindowMotion.IsShown(repair) || isNext && !Data.IsNeedRepair && !Data.GetCanUpgrade(out _) || !isNext && Data.IsNeedRepair && WindowMotion.IsShown(item.Find("Use")!) && !Data.GetCanRepair())
        {
            UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("travel_gold_cash_not_enough"));
        }
    }
}
