using System.Globalization;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>The draws of vouchers: those of every day in three steps, the rollover, the prize and the bonus of the week, and who has won in the games.</summary>
public sealed class UIGameVoucher : PopupUIBase
{
    const int Daily = 1, Rollover = 2, Week = 3, Bonus = 4;

    /// <summary>Before a draw it is asked about once more.</summary>
    const int Minute = 60, LookAgain = 30;

    const int Closed = 10_054;

    const float ScrollTime = 0.35f;

    /// <summary>Between two sections of the page.</summary>
    const float SectionGap = 28;

    static readonly int[] steps = [0, 7, 11, 13];

    [Bind] readonly ScrollView scroll = null!;
    [Bind] readonly TabGroup NavigationBar = null!;
    [Bind("top/*")] readonly Node[] top = null!;
    [Bind] readonly Node notice = null!;
    [Bind] readonly VoucherLotteryView winners = null!;
    [Bind("daily/*")] readonly Node[] dialyObjects = null!;
    [Bind] readonly Node rollover = null!;
    [Bind("rollover/item")] readonly VoucherLotteryItem rolloverItem = null!;
    [Bind("rollover/spent")] readonly VoucherSpent rolloverSpent = null!;
    [Bind] readonly Node week = null!;
    [Bind] readonly Text text_tickets = null!;
    [Bind] readonly Image img_gift = null!;
    [Bind] readonly Text text_price = null!;
    [Bind] readonly Node weekWaiting = null!;
    [Bind] readonly Text text_weekKind = null!;
    [Bind] readonly Text text_weekTime = null!;
    [Bind] readonly Node weekOther = null!;
    [Bind("weekOther/head")] readonly HeadInfo weekHead = null!;
    [Bind("weekOther/name")] readonly EmojiText.EmojiText weekName = null!;
    [Bind] readonly Node weekMine = null!;
    [Bind] readonly Button btn_weekClaim = null!;
    [Bind] readonly Node weekClaimed = null!;
    [Bind("week/spent")] readonly VoucherSpent weekSpent = null!;
    [Bind] readonly Text text_weekCharge = null!;
    [Bind] readonly Button btn_giftBag = null!;
    [Bind] readonly Node bonus = null!;
    [Bind] readonly Text text_period = null!;
    [Bind] readonly Text text_bonus = null!;
    [Bind] readonly Node bonusAward = null!;
    [Bind] readonly Text bonusNone = null!;
    [Bind] readonly Button btn_bonus = null!;
    [Bind] readonly Text text_bonusState = null!;

    RespDailyLottery? dailyLottery;
    RespLotteryProgressive? lotteryProgressive;
    RespLotteryWeekly? lotteryWeekly;
    bool dailyLotteryDirty, lotteryProgressiveDirty, lotteryWeeklyDirty;
    bool isScrolling;

    protected override void InitComponent()
    {
        NavigationBar.OnValueChanged.Add(_ => ScrollToTab());
        foreach (var (section, name) in ((int, string)[])[(Daily, "btn_help2"), (Daily, "btn_help3"), (Daily, "btn_help4"), (Rollover, "btn_help5"), (Week, "btn_help6"), (Bonus, "btn_help7")])
            Bind(Node.FindBelow(name)!.GetComponent<Button>(), () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucherRule, section));
        Bind(btn_giftBag, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucherWeekGiftBag));
        Bind(btn_weekClaim, () =>
        {
            if (lotteryWeekly is not { CanTake: true } won)
                return;
            won.triggerReceive = AskAgain;
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucherWeekLottery, won);
        });
        Bind(btn_bonus, TakeBonus);
        scroll.onMoved.Add(_ => FollowScroll());
    }

    protected override void RegisterEvents()
    {
        Hear(EventEnum.UpdateVoucher, () => RoomLogic.LotteryWeekly(ShowWeek));
        Hear(EventManager.Inst.onApplicationResume, _ => AskAgain());
    }

    protected override void UpdateInfo()
    {
        NavigationBar.index = 0;
        (dailyLotteryDirty, lotteryProgressiveDirty, lotteryWeeklyDirty) = (false, false, false);
    }

    protected override void Ask()
    {
        Every(LookAgain, LookAgain, LookBeforeDraws);
        RoomLogic.LotteryConfig(ShowSwitches);
        RoomLogic.LotteryMainPage(ShowWinners, code =>
        {
            if (code == Closed)
                ShowSections(static _ => false);
        });
        RoomLogic.DailyLottery(ShowDay);
        RoomLogic.LotteryProgressive(ShowRollover);
        RoomLogic.LotteryWeekly(ShowWeek);
        RoomLogic.LotteryDividend(ShowBonus);
    }

    /// <summary>Shortly before a draw it is asked about again: others may have changed something.</summary>
    void LookBeforeDraws()
    {
        static bool IsNear(long? time) => time - Minute <= TimeHelper.ServerSeconds && TimeHelper.ServerSeconds < time;
        if (!dailyLotteryDirty && IsNear(dailyLottery?.Lotteries.FirstOrDefault()?.OpenTime))
        {
            dailyLotteryDirty = true;
            RoomLogic.DailyLottery(ShowDay);
        }
        if (!lotteryProgressiveDirty && IsNear(lotteryProgressive?.OpenTime))
        {
            lotteryProgressiveDirty = true;
            RoomLogic.LotteryProgressive(ShowRollover);
        }
        if (!lotteryWeeklyDirty && IsNear(lotteryWeekly?.OpenTime))
        {
            lotteryWeeklyDirty = true;
            RoomLogic.LotteryWeekly(ShowWeek);
        }
    }

    // What there is

    void ShowSwitches(RespLotteryConfig reply)
    {
        if (IsLive && reply.LotteryOpen)
            ShowSections(type => reply.SwitchLists.Exists(known => (int)known.Type == type && known.Open));
    }

    void ShowSections(Func<int, bool> isOpen)
    {
        if (!IsLive)
            return;
        foreach (var step in dialyObjects)
            step.SetActive(isOpen(Daily));
        rollover.SetActive(isOpen(Rollover));
        week.SetActive(isOpen(Week));
        bonus.SetActive(isOpen(Bonus));
        NavigationBar.Node.SetActive(isOpen(Daily) && isOpen(Bonus));
    }

    void ScrollToTab()
    {
        if (isScrolling || scroll.Content is not { } content)
            return;
        var reach = Math.Max(1, content.Size.Y - scroll.Node.Size.Y);
        var target = NavigationBar.index == 0 ? 0 : Math.Min(reach, dialyObjects[0].Parent!.Size.Y + SectionGap);
        isScrolling = true;
        Tweens.Value(scroll.VerticalPosition, 1 - target / reach, ScrollTime, position => scroll.VerticalPosition = position).With(Eases.OutCubic).On(scroll.Node).Then(() => isScrolling = false);
    }

    /// <summary>The tab follows what is seen.</summary>
    void FollowScroll()
    {
        if (isScrolling || scroll.VerticalPosition is > 0.01f and < 0.5f)
            return;
        isScrolling = true;
        NavigationBar.index = scroll.VerticalPosition <= 0.01f ? 1 : 0;
        isScrolling = false;
    }

    void ShowWinners(RespLotteryMainPage reply)
    {
        if (!IsLive)
            return;
        foreach (var (index, place) in top.Index())
        {
            var won = reply.TopWinners.Find(winner => (int)winner.GameType == index + 1);
            WindowMotion.Show(place, won != null);
            if (won == null)
                continue;
            place.GetComponentInChildren<HeadInfo>()!.Show(won.UserInfo);
            place.FindBelow("name")!.GetComponent<EmojiText.EmojiText>()!.OptimizeName(won.UserInfo.Name ?? "", 12, maxWidth: 290);
        }
        WindowMotion.Show(notice, reply.Winners.Count > 0);
        winners.RefreshView(reply.Winners);
    }

    void ShowDay(RespDailyLottery reply)
    {
        if (!IsLive || reply.Lotteries.Count == 0)
            return;
        var isFirst = dailyLottery == null;
        dailyLottery = reply;
        // All draws of an evening are held at once, and whoever looks on wants to know who has won. A prize of an earlier one can still lie there.
        var end = reply.Lotteries.Max(static draw => draw.OpenTime);
        if (end - TimeHelper.ServerSeconds is > 0 and var left)
            AfterIfSeen(left + 1, AskAgain);
        foreach (var (index, step) in dialyObjects.Index())
        {
            var draws = reply.Lotteries.Take(steps[index + 1]).Skip(steps[index]).ToArray();
            var items = step.FindBelow("items")!;
            items.ShowRows(draws, (node, draw) => node.GetComponent<VoucherLotteryItem>()!.Show(new LotteryItemData(draw, reply.ShowCountdown) { TriggerRefresh = AskAgain }));
            if (isFirst)
                WindowMotion.Fade(items.GetOrAddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
            if (draws is [var first, ..])
                step.FindBelow("spent")!.GetComponent<VoucherSpent>()!.Show(reply.Consume, first.ConsumeMin, end);
        }
    }

    void ShowRollover(RespLotteryProgressive reply)
    {
        if (!IsLive)
            return;
        lotteryProgressive = reply;
        rolloverItem.Node.SetActive(reply.GameTickets > 0);
        if (reply.GameTickets < 1)
            return;
        rolloverItem.Show(new LotteryItemData(reply) { TriggerRefresh = AskAgain });
        rolloverSpent.Show(reply.Consume, reply.ConsumeMin, EndOf(reply.CanTake, reply.OpenTime, reply.ShowCountdown));
    }

    /// <summary>While a prize waits, its winner can take part in the next draw, of which only the countdown is told.</summary>
    static long EndOf(bool canTake, long time, long countdown) => canTake ? Math.Max(time, countdown) : time;

    // The prize of the week

    void ShowWeek(RespLotteryWeekly reply)
    {
        if (!IsLive)
            return;
        lotteryWeekly = reply;
        weekSpent.Show(reply.Consume, reply.ConsumeMin, EndOf(reply.CanTake, reply.OpenTime, reply.ShowCountdown));
        ShowCharge(text_weekCharge, reply.ChargeOrder);
        btn_giftBag.Node.SetActive(!reply.ChargeOrder);
        text_tickets.Content = RoomIntegrateLogic.Plain(reply.GameTickets);
        img_gift.LoadUrl(reply.Prop?.ImgUrl);
        text_price.Content = reply.Prop?.PropConf is { } gift ? RoomIntegrateLogic.Plain(gift.Price) : "";
        ShowWeekState();
    }

    static void ShowCharge(Text text, bool isDone)
    {
        text.Key = isDone ? "requirements_met" : "not_completed";
        text.Color = StyleSheet.Colour(isDone ? "leaf-deep" : "saffron-ink");
    }

    void ShowWeekState()
    {
        if (lotteryWeekly is not { } draw)
            return;
        var now = TimeHelper.ServerSeconds;
        var isMine = draw.Open && draw.UserView?.UserId == PlayerData.Inst.id;
        weekWaiting.SetActive(!draw.Open);
        weekOther.SetActive(draw.Open && !isMine);
        weekMine.SetActive(isMine);
        btn_weekClaim.Node.SetActive(draw.CanTake);
        weekClaimed.SetActive(!draw.CanTake);
        if (draw.Open)
        {
            var isKnown = draw.UserView is { UserId: not 0 };
            weekHead.Show(isKnown ? draw.UserView : null, isHidden: !isKnown);
            weekName.OptimizeName(isKnown ? draw.UserView!.Name ?? "" : "?", 10, maxWidth: 200);
            return;
        }
        var isNear = now >= draw.ShowCountdown && now <= draw.OpenTime;
        text_weekKind.Key = isNear ? "countdown" : "draw_time";
        text_weekTime.Content = isNear ? TimeSpan.FromSeconds(draw.OpenTime - now).ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture) : DescribeDay(draw.OpenTime);
        if (now >= draw.OpenTime)
        {
            draw.Open = true;
            AfterIfSeen(1, () => RoomLogic.LotteryWeekly(ShowWeek));
        }
        else
            AfterIfSeen(isNear ? 1 : Math.Max(draw.ShowCountdown - now, 1), ShowWeekState);
    }

    /// <summary>The days of the draws have words of their own.</summary>
    static string DescribeDay(long time)
    {
        var hour = TimeHelper.OwnDateTime(time, "HH:mm");
        return TimeHelper.ToLocalDateTime(time, second: true).DayOfWeek switch
        {
            DayOfWeek.Sunday => Say("draw_time2", hour),
            DayOfWeek.Wednesday => Say("draw_time1", hour),
            _ => TimeHelper.OwnDateTime(time, "dd/MM HH:mm"),
        };
    }

    // The bonus of the week

    void ShowBonus(RespLotteryDividend reply)
    {
        if (!IsLive)
            return;
        var has = reply.GameTickets > 0;
        text_period.Content = TimeHelper.RangeOfDays(reply.FromDate, reply.ToDate);
        bonusAward.SetActive(has);
        bonusNone.Node.SetActive(!has);
        bonusNone.Content = $"{Say("voucher_bonus_none", RoomIntegrateLogic.Plain(reply.Consume), RoomIntegrateLogic.Plain(reply.ConsumeMin))}\n{Say("voucher_bought")}: {Say(reply.ChargeOrder ? "requirements_met" : "not_completed")}";
        text_bonus.Content = reply.GameTickets > 999_999 ? "999999+" : RoomIntegrateLogic.Plain(reply.GameTickets);
        ShowBonusState(reply.CanTake, has);
    }

    void ShowBonusState(bool canTake, bool has)
    {
        btn_bonus.Interactable = canTake;
        btn_bonus.Node.GetComponent<Image>()!.Style = canTake ? "btn saffron" : "btn grey";
        text_bonusState.Key = canTake || !has ? "voucher_claim" : "voucher_claimed";
    }

    void TakeBonus()
    {
        btn_bonus.Interactable = false;
        RoomLogic.LotteryTakeAward(new ReqLotteryTakeAward { Type = LotteryType.LotteryDividend }, reply =>
        {
            if (IsLive)
                ShowBonusState(canTake: false, has: true);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucherGetVoucherLottery, reply.GameTickets);
        }, AskAgain);
    }
}

/// <summary>How much of what a draw asks for the player has staked.</summary>
public sealed class VoucherSpent : Component
{
    [Bind] readonly Node reached = null!;
    [Bind] readonly Node progress = null!;
    [Bind] readonly Text text_spent = null!;
    [Bind] readonly Text text_needed = null!;
    [Bind] readonly Text ended = null!;

    /// <param name="end">Until then it counts.</param>
    public void Show(long spent, long needed, long end)
    {
        CancelScheduled();
        var left = end - TimeHelper.ServerSeconds;
        WindowMotion.Show(reached, spent >= needed);
        WindowMotion.Show(progress, spent < needed && left > 0);
        ended.Node.SetActive(spent < needed && left <= 0);
        text_spent.Content = RoomIntegrateLogic.Plain(spent);
        // The stroke stands between both, from whichever side they are read.
        text_needed.Content = $"{(Direction.RightToLeft ? "\u200F" : "")}/ {RoomIntegrateLogic.Plain(needed)}";
        if (WindowMotion.IsShown(progress))
            After(left, () => Show(spent, needed, end));
    }
}
