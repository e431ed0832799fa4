using System.Globalization;
using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>One draw of vouchers as its item shows it.</summary>
public sealed class LotteryItemData
{
    public LotteryItemData(DailyLottery draw, long showCountdown) =>
        (id, OpenTime, GameTickets, ConsumeMin, UserView, CanTake, Open, ShowCountdown) = (draw.Id, draw.OpenTime, draw.GameTickets, draw.ConsumeMin, draw.UserView, draw.CanTake, draw.Open, showCountdown);

    public LotteryItemData(RespLotteryProgressive draw) =>
        (OpenTime, GameTickets, UserView, CanTake, Open, ShowCountdown) = (draw.OpenTime, draw.GameTickets, draw.UserView, draw.CanTake, draw.Open, draw.ShowCountdown);

    public int id;
    public long OpenTime;
    public int GameTickets;
    public long ConsumeMin;
    public DiamondRankUser? UserView;
    public bool CanTake, Open;

    /// <summary>From then on the seconds are counted.</summary>
    public long ShowCountdown;

    /// <summary>Asks for everything anew.</summary>
    public Action? TriggerRefresh;
}

/// <summary>One draw: when it is, and then who has won.</summary>
public sealed class VoucherLotteryItem : Component
{
    [Bind] readonly LotteryType lotteryType = LotteryType.LotteryDaily;
    [Bind] readonly Text text_prize = null!;
    [Bind] readonly Node waiting = null!;
    [Bind] readonly Text text_kind = null!;
    [Bind] readonly Text text_when = null!;
    [Bind] readonly Node other = null!;
    [Bind("other/head")] readonly HeadInfo head = null!;
    [Bind("other/name")] readonly EmojiText.EmojiText otherName = null!;
    [Bind] readonly Node mine = null!;
    [Bind] readonly Button btn_claim = null!;
    [Bind] readonly Node claimed = null!;
    [Bind] readonly Node selected = null!;

    LotteryItemData? data;

    protected override void OnCreated() => btn_claim.onClick.Add(Claim);

    protected override void OnEnabled() => Refresh();

    public void Show(LotteryItemData shown)
    {
        data = shown;
        Refresh();
    }

    void Refresh()
    {
        if (data == null || !Node.ActiveInHierarchy)
            return;
        var now = TimeHelper.ServerSeconds;
        var (isWaiting, isMine) = (now < data.OpenTime, data.UserView?.UserId == PlayerData.Inst.id);
        var isNear = isWaiting && now >= data.ShowCountdown;
        text_prize.Content = RoomIntegrateLogic.Plain(data.GameTickets);
        waiting.SetActive(isWaiting);
        other.SetActive(!isWaiting && !isMine);
        mine.SetActive(!isWaiting && isMine);
        selected.SetActive(isNear || !isWaiting && isMine);
        if (isWaiting)
        {
            text_kind.Key = isNear ? "countdown" : "draw_time";
            text_when.Color = StyleSheet.Colour(isNear ? "coral-deep" : "ink-soft");
            text_when.Content = isNear ? TimeSpan.FromSeconds(data.OpenTime - now).ToString(@"mm\:ss", CultureInfo.InvariantCulture) : TimeHelper.OwnDateTime(data.OpenTime, "HH:mm");
            AfterIfSeen(isNear ? 1 : Math.Max(data.ShowCountdown - now, 1) + 0.5f, Refresh);
        }
        else if (isMine)
        {
            btn_claim.Node.SetActive(data.CanTake);
            claimed.SetActive(!data.CanTake);
        }
        else
        {
            var isKnown = data.UserView is { UserId: not 0 };
            head.Show(isKnown ? data.UserView : null, isHidden: !isKnown);
            otherName.OptimizeName(isKnown ? data.UserView!.Name ?? "" : "?", 9, maxWidth: 110);
        }
    }

    void Claim()
    {
        if (data is not { CanTake: true } won)
            return;
        won.CanTake = false;
        RoomLogic.LotteryTakeAward(new ReqLotteryTakeAward { Type = lotteryType, Id = won.id }, reply =>
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucherGetVoucherLottery, reply.GameTickets);
            won.TriggerRefresh?.Invoke();
        }, () => won.TriggerRefresh?.Invoke());
    }
}

/// <summary>Who has won lately, one after the other.</summary>
public sealed class VoucherLotteryView : BasePageView<GamblingUserView>
{
    protected override List<GamblingUserView>? GetActiveList() => list;

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        if (lenght == 0 || view.NewItem("item") is not { } item)
            return null;
        var won = list![CaculateRealIndex(index)];
        item.Node.GetComponentInChildren<HeadInfo>()!.Show(won.UserInfo);
        item.Node.FindBelow("text_name")!.GetComponent<Text>()!.Content = TextFormat.Fill(
            LocalizationManager.GetLocalizationData($"voucher_won_{(int)won.GameType}"), won.UserInfo.Name ?? "", RoomIntegrateLogic.Plain(won.Diamond));
        return item;
    }
}

/// <summary>The player's vouchers beside a game, and the way to their draws.</summary>
public sealed class GameVoucherEntrance : BaseBehaviour
{
    const long Most = 99_999_999;

    [Bind] readonly Node draws = null!;
    [Bind] readonly Text text_count = null!;

    protected override void OnCreated()
    {
        draws.SetActive(false);
        GetComponent<Button>()!.onClick.Add(static () => UIManager.Inst.ShowUIForms(GameVoucherManager.Inst.LotteryOpen ? UIDataMgr.UIGameVoucher : UIDataMgr.UIH5RulePopUp.With(new H5RuleInfo(H5RuleType.GameVoucherRule))));
    }

    protected override void OnEnabled()
    {
        Hear<int>(EventEnum.UpdateVoucherValue, count => ShowCount(count));
        Hear(EventEnum.UpdateVoucher, AskAgain);
    }

    protected override void Ask()
    {
        RoomLogic.GameTicker(this.WhileOpen<RespGameTicket>(reply => ShowCount(reply.GameTickets)));
        RoomLogic.LotteryConfig(this.WhileOpen<RespLotteryConfig>(reply => draws.SetActive(reply.LotteryOpen)));
    }

    void ShowCount(long count) => text_count.Content = count > Most ? $"{Most}+" : Util.ToKMString(count);
}

/// <summary>Vouchers have come.</summary>
public sealed class UIGameVoucherGetVoucherLottery : PopupUIBase, IOpensWith<int>
{
    [Bind] readonly Text text_count = null!;

    public void Display(int count)
    {
        text_count.Content = $"+{RoomIntegrateLogic.Plain(count)}";
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.rewards);
    }
}

/// <summary>How the draws work. It can be opened at one of them, 1 to 4.</summary>
public sealed class UIGameVoucherRule : RulePage, IOpensWith<int>
{
    const float Wait = 0.3f;
    const int Sections = 4;

    public void Display(int section)
    {
        if (section is >= 1 and <= Sections)
            After(Wait, () => Node.GetComponentsInChildren<ScrollView>().FirstOrDefault()?.VerticalPosition = 1 - (section - 1) / (float)(Sections - 1));
    }
}
