using System.Globalization;
using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The coin chest: it fills by itself, and is opened for nothing.</summary>
public sealed class UIChest : FixedUIBase
{
    const float Shake = 0.09f, ShakeAngle = 4, FlyTime = 0.5f, FlyFrom = -420;
    const int Shakes = 6;

    public static class ChestOP
    {
        public static readonly UIMessage REWARD_RAISE = new();
    }

    [Bind] readonly Node title = null!;
    [Bind] readonly Node gold = null!;
    [Bind("gold/number")] readonly Text goldNumber = null!;
    [Bind] readonly Node chest = null!;
    [Bind] readonly Node opened = null!;
    [Bind] readonly Node sparkles = null!;
    [Bind] readonly Node coins = null!;
    [Bind] readonly Node timer = null!;
    [Bind("timer/clock/time")] readonly Text time = null!;
    [Bind] readonly Button open = null!;
    [Bind] readonly Node after = null!;
    [Bind("after/raise")] readonly Button raise = null!;
    [Bind("after/raise/price/number")] readonly Text price = null!;

    Vector2 goldPlace;
    int getGold;
    bool isRaise, isOpened;

    static CoinChestCache Chest => PlazaHttpRequest.Inst.CoinChest;

    protected override void InitComponent()
    {
        goldPlace = gold.AnchoredPosition;
        price.Content = GameDefine.RaiseGold.ToString(CultureInfo.InvariantCulture);
        Bind(open, () =>
        {
            WindowMotion.Show(open.Node, false);
            isOpened = true;
            PlazaHttpRequest.GetDayReward();
        });
        Bind(raise, OnRaise);
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.magicInfoChanged, InitView);
        Hear(EventManager.Inst.GetReward, ShowReward);
        Hear(EventManager.Inst.GetRewardFail, InitView);
        Hear(EventManager.Inst.GetRaiseReward, ShowRaised);
        Hear(EventManager.Inst.GetRaiseRewardFail, ShowWays);
        Hear(ChestOP.REWARD_RAISE, () => WindowMotion.Show(after, false));
    }

    protected override void Ask() => PlazaHttpRequest.Inst.GetDayRewardReceiveTime();

    protected override void RemoveEvents() => PlazaHttpRequest.Inst.GetDayRewardReceiveTime();

    public override void Display()
    {
        base.Display();
        isRaise = false;
        InitView();
    }

    /// <summary>Behind another page the answer was not heard. What was in the chest is his all the same.</summary>
    protected override void RedisplayOnce()
    {
        if (!WindowMotion.IsShown(after))
            InitView();
    }

    // Waiting

    void InitView(RewardReceivedInfoModel last)
    {
        if (!isOpened)
            InitView();
    }

    void InitView()
    {
        isOpened = false;
        ShowChest(isOpen: false);
        WindowMotion.Show(title, true);
        gold.SetActive(false);
        coins.SetActive(false);
        after.SetActive(false);
        Every(0, 1, Tick);
    }

    void Tick()
    {
        var left = Chest.Remaining;
        WindowMotion.Show(timer, left > 0);
        WindowMotion.Show(open.Node, left == 0);
        sparkles.SetActive(left == 0);
        time.Content = TimeSpan.FromSeconds(left).ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
        if (left == 0)
            CancelScheduled(nameof(Tick));
    }

    // Opening

    void ShowReward(int reward)
    {
        getGold = reward;
        Spring(reward);
    }

    void ShowRaised(int reward)
    {
        isRaise = true;
        Spring(reward);
    }

    /// <summary>It shakes, springs open, and the coins fly up.</summary>
    void Spring(int reward)
    {
        CancelScheduled(nameof(Tick));
        WindowMotion.Show(timer, false);
        gold.SetActive(false);
        coins.SetActive(false);
        WindowMotion.Show(after, false);
        ShowChest(isOpen: false);
        chest.Angle = -ShakeAngle;
        chest.TurnTo(ShakeAngle, Shake).Repeat(Shakes, backAndForth: true);
        AfterIfSeen(Shake * Shakes, () =>
        {
            chest.KillTweens();
            chest.Angle = 0;
            ShowChest(isOpen: true);
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.bonus);
            WindowMotion.Show(title, false);
            coins.SetActive(true);
            coins.Scale = Vector2.Zero;
            coins.ScaleTo(1, FlyTime).With(Eases.OutBack);
            gold.SetActive(true);
            goldNumber.Content = string.Create(CultureInfo.InvariantCulture, $"+{reward}");
            gold.AnchoredPosition = goldPlace + new Vector2(0, FlyFrom);
            gold.MoveTo(goldPlace, FlyTime).With(Eases.OutBack).Then(ShowWays);
        });
    }

    void ShowChest(bool isOpen)
    {
        chest.SetActive(!isOpen);
        opened.SetActive(isOpen);
        if (isOpen)
            sparkles.SetActive(false);
    }

    void ShowWays()
    {
        raise.About = GameDefine.RaiseGold;
        WindowMotion.Show(after, true);
        raise.Node.SetActive(!isRaise);
    }

    void OnRaise()
    {
        if (!PlayerData.Inst.CostMoney(MoneyType.DIAMOND, GameDefine.RaiseGold, LackCurrencyTip.Toast))
            return;
        if (!PlayerPrefsUtil.GetBoolWithID(PPDefine.RaiseTips, false, ""))
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRaise, getGold);
            return;
        }
        WindowMotion.Show(after, false);
        PlazaHttpRequest.DayRewardRaise(getGold);
    }
}
