using System.Globalization;
using Vorna;
using Vorna.Engine;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>One thing of the auction: who holds it, and the player's own bid. Opened with nothing it shows the thing that was looked at last.</summary>
public sealed class UIAuctionGoods : PopupUIBase, IOpensWith<AuctionItem?>
{
    const int Standing = 1;

    /// <summary>A burst of bids is asked about once.</summary>
    const int Pause = 3;

    const int LargestBid = 10_000_000;

    const float FieldMargin = 30;

    const float SlideTime = 0.25f;

    const string AskedToday = "AuctionBid";

    static readonly AppStatic<AuctionItem?[]> shared = new(static () => new AuctionItem?[1]);

    [Bind] readonly Text Title = null!;
    [Bind] readonly Image quality = null!;
    [Bind] readonly Image image = null!;
    [Bind] readonly Image Background = null!;
    [Bind] readonly Button btn_detail = null!;
    [Bind] readonly Button btn_bid = null!;
    [Bind] readonly Node btn_end = null!;
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_add = null!;
    [Bind] readonly Button btn_subtract = null!;
    [Bind] readonly Button btn_submit = null!;
    [Bind] readonly Button btn_bidMask = null!;
    [Bind] readonly Button btn_charge = null!;
    [Bind] readonly TimeDisplay timeDisplay = null!;
    [Bind] readonly Node ends_in = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly Text text_low = null!;
    [Bind] readonly Text text_score = null!;
    [Bind("begin/text_price")] readonly Text text_price = null!;
    [Bind] readonly Text text_mode = null!;
    [Bind] readonly Text text_id = null!;
    [Bind] readonly Text text_place = null!;
    [Bind] readonly Text text_num = null!;
    [Bind] readonly Text text_startTime = null!;
    [Bind] readonly Node auctionStart = null!;
    [Bind] readonly Node bid = null!;
    [Bind] readonly Button goodsDetails = null!;
    [Bind("goodsDetails/box/Text")] readonly Text about = null!;
    [Bind] readonly InputField inputField_Price = null!;
    [Bind] readonly List view = null!;
    [Bind] readonly Text empty = null!;
    [Bind] readonly Node details = null!;

    RespAuctionDetail? data;

    bool isBidding;

    static ref AuctionItem? auctionItem => ref shared.Value[0];

    static BindProperty<long> Points => RoomIntegrateLogic.Inst.LogicData.myTotalIntegrate;

    /// <summary>What he has typed; null when it is no number.</summary>
    int? Price => int.TryParse(inputField_Price.Content, NumberStyles.None, CultureInfo.InvariantCulture, out var price) ? price : null;

    /// <summary>What his bid has taken comes back when he raises it.</summary>
    long OwnBid => data?.CallLists.Find(static call => call.Status == Standing && call.UserId == PlayerData.Inst.id)?.CallScore ?? 0;

    protected override void InitComponent()
    {
        Bind(btn_detail, () => WindowMotion.Show(goodsDetails.Node, true, about.Node.Parent));
        Bind(goodsDetails, () => WindowMotion.Show(goodsDetails.Node, false));
        Bind(btn_bid, () => Slide(true));
        Bind(btn_bidMask, () => Slide(false));
        Bind(btn_rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIAuctionRule));
        Bind(btn_add, () => Change(AuctionRounds.Step));
        Bind(btn_subtract, () => Change(-AuctionRounds.Step));
        Bind(btn_submit, Submit);
        Bind(btn_charge, () =>
        {
            CloseUIForm();
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomIntegrate, UIDataMgr.UIAuctionGoods.With(null));
        });
        inputField_Price.onChanged.Add(_ => Centre());
        inputField_Price.onEndEdit.Add(text =>
        {
            if (text.Length == 0 || Price is null or 0)
                SetPrice(0);
        });
        // Between those who hold a place and the others it is said how many places there are.
        view.Rows(() => Lines, static call => call?.UserId, (ListItem row, Web.AuctionCallInfo? call) =>
        {
            if (call == null)
                row.Node.FindBelow("text_places")!.GetComponent<Text>()!.Content = Say("auction_places", data!.Top);
            else
                row.GetComponent<AuctionBidRow>()!.Show(call);
        }, static call => call == null ? "space" : "item");
    }

    protected override void RegisterEvents()
    {
        Hear<NotifyAuctionBidAction>(Enums.Pck.ROOMNOTICERPBid, NotifyAuctionBidAction);
        Hear(Points, _ => RefreshPoints());
        Hear(EventManager.Inst.LineIsBack, () => RequestData());
    }

    public void Display(AuctionItem? item)
    {
        if (item != null && item.AuctionId != auctionItem?.AuctionId)
            data = null;
        auctionItem = item ?? auctionItem;
        goodsDetails.Node.SetActive(false);
        isBidding = false;
        bid.KillTweens();
        bid.AnchoredPosition = bid.AnchoredPosition with { Y = -bid.Size.Y };
        btn_bidMask.Node.SetActive(false);
        if (auctionItem == null)
            return;
        Title.Content = Text.Literal(auctionItem.Prop.Name ?? "");
        quality.Fill = auctionItem.Prop.Quality;
        auctionItem.Prop.ShowIn(image, Background);
        details.SetActive(data != null);
        if (data == null)
            view.Refresh();
        RequestData(isFirst: true);
    }

    public void RequestData(bool isFirst = false)
    {
        if (auctionItem is not { } item)
            return;
        RoomLogic.AuctionDetail(this, item.AuctionId, reply =>
        {
            data = reply;
            Points.Value = reply.MyPoints;
            // What he is typing stays, and what he has chosen since he opened it again.
            if (!inputField_Price.IsFocused && (isFirst && !isBidding || (Price ?? 0) < reply.CallMin))
                SetPrice(reply.CallMin);
            btn_detail.Node.SetActive(!string.IsNullOrEmpty(reply.Prop.Desc));
            about.Content = Text.Literal(reply.Prop.Desc ?? "");
            Refresh();
            if (isFirst && btn_bid.Node.ActiveSelf)
            {
                // The sheet comes at once: the button that brings it back is seen when it has gone.
                var button = btn_bid.Node.GetOrAddComponent<AlphaGroup>();
                button.Alpha = 0;
                After(SlideTime, () => button.Alpha = 1);
                Slide(true);
            }
        });
    }

    public void Refresh()
    {
        if (data == null)
            return;
        WindowMotion.Show(details, true);
        text_price.Content = RoomIntegrateLogic.Plain(data.Begin);
        text_mode.Content = data.AuctionMode;
        text_id.Content = data.AuctionId.ToString(CultureInfo.InvariantCulture);
        text_place.Content = data.Top > 1 ? Say("auction_number").Replace(":", "s:", StringComparison.Ordinal) : Say("auction_number");
        text_num.Content = data.Top.ToString(CultureInfo.InvariantCulture);
        text_low.Content = RoomIntegrateLogic.Plain(data.CallMin);
        RefreshPoints();
        var now = TimeHelper.ServerSeconds;
        btn_bid.Node.SetActive(data.BeginTime <= now && now < data.EndTime);
        btn_end.SetActive(data.EndTime <= now);
        auctionStart.SetActive(now < data.BeginTime);
        text_startTime.Content = UIAuction.TimeOf(data.BeginTime);
        timeDisplay.Node.SetActive(data.BeginTime <= now);
        timeDisplay.ResetData();
        ends_in.SetActive(now < data.EndTime);
        if (now < data.EndTime)
        {
            timeDisplay.time = data.EndTime;
            timeDisplay.PlayCountDown(() => After(1, End));
        }
        else
        {
            text_time.Content = Say("auction_finished");
            Slide(false);
        }
        empty.Key = now < data.EndTime ? "auction_first_bid" : "auction_nobody";
        view.Refresh();
    }

    void End()
    {
        ends_in.SetActive(false);
        text_time.Content = Say("auction_finished");
        Slide(false);
        RequestData();
    }

    public void RefreshPoints() => text_score.Content = RoomIntegrateLogic.Describe(Points.Value);

    /// <summary>All bids, and null where the places end.</summary>
    List<Web.AuctionCallInfo?>? Lines
    {
        get
        {
            if (data == null)
                return null;
            List<Web.AuctionCallInfo?> lines = [.. data.CallLists];
            if (data.CallLists.FindIndex(static call => call.Status == 0) is >= 0 and var end)
                lines.Insert(end, null);
            return lines;
        }
    }

    // The player's own bid

    void Slide(bool isIn)
    {
        if (isBidding == isIn)
            return;
        isBidding = isIn;
        btn_bidMask.Node.SetActive(isIn);
        bid.MoveTo(bid.AnchoredPosition with { Y = isIn ? 0 : -bid.Size.Y }, SlideTime).With(isIn ? Eases.OutCubic : Eases.InQuad);
    }

    void Change(int step) => SetPrice(Math.Clamp((long)(Price ?? 0) + step, 0, int.MaxValue));

    void SetPrice(long price)
    {
        btn_submit.About = price;
        inputField_Price.SetWithoutEvent(price.ToString(CultureInfo.InvariantCulture));
        Centre();
    }

    /// <summary>The number stands in the middle of its field.</summary>
    void Centre() => inputField_Price.Lead = Math.Max(0, (inputField_Price.Node.Size.X - (inputField_Price.Label?.PreferredWidth ?? 0)) / 2 - FieldMargin);

    void Submit()
    {
        if (data == null)
            return;
        inputField_Price.Unfocus();
        if (Price is not { } price)
            UIHelper.Toast("bid_invalid");
        else if (Points.Value + OwnBid < price)
            UIHelper.Toast("st_insufficient");
        else if (price < data.Begin)
            UIHelper.Toast("bid_again");
        else if (price < data.CallMin && price >= data.CallMin - AuctionRounds.Step + 1)
            UIHelper.Toast("bid_increment");
        else if (!PlayerPrefsUtil.IsKeySameDay(AskedToday, "_"))
            ShowBinConfirm(price);
        else if (data.CallLists.FirstOrDefault() is { Status: Standing } first && first.UserId == PlayerData.Inst.id)
            Ask("auction_goods_highest_bidder_tips", price, null);
        else
            Bid(price);
    }

    public void ShowBinConfirm(int price) => Ask("bid_sure", price, static isSet =>
    {
        if (isSet)
            PlayerPrefsUtil.SetKeyTime(AskedToday, "_");
    });

    void Ask(string question, int price, Action<bool>? neverAgain) => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData
    {
        title = Say("note"),
        content = Say(question, RoomIntegrateLogic.Plain(price)),
        yes = Say("confirm"),
        no = Say("cancel"),
        OnDontPromptAgain = neverAgain,
        OnYes = () =>
        {
            Bid(price);
            return true;
        },
    });

    /// <summary>What he has agreed to is bid, whatever stands in the field by then.</summary>
    public void Bid(int price)
    {
        if (auctionItem is not { } item)
            return;
        RoomLogic.AuctionCall(item.AuctionId, price, reply =>
        {
            string[] results = ["bid_failed", "bid_successfuly", "bid_not", "st_insufficient", "bid_again", "bid_invalid"];
            if (results.ElementAtOrDefault(reply.Result) is not { } result)
                return;
            UIHelper.Toast(result);
            Points.Value = reply.MyPoints;
            if (reply.Result == 1)
                MusicManager.Inst.PlaySoundCleverly(SoundDefine.addbet);
            if (IsDestroyed)
                return;
            if (reply.Result == 1)
            {
                // It goes as he has filled it in: what the next bid costs stands there when it comes back.
                Slide(false);
                After(SlideTime, () => RequestData());
            }
            else
                RequestData();
            // He would read that a second one is too little, although the first one counts.
        }, btn_submit.AwaitAnswer());
    }

    public void NotifyAuctionBidAction(NotifyAuctionBidAction notice)
    {
        if (!long.TryParse(notice.Uuid, NumberStyles.None, CultureInfo.InvariantCulture, out var lot) || lot != auctionItem?.AuctionId)
            return;
        After(Pause, () => RequestData());
        if (data == null)
            return;
        data.CallLists = [.. notice.Records.Select(static record => new Web.AuctionCallInfo { Status = record.Status, CallScore = record.CallScore, UserId = record.UserId, UserName = record.UserName })];
        Refresh();
    }

    public static string Describe(long price) => price >= LargestBid ? $"{LargestBid - 1}+" : RoomIntegrateLogic.Plain(price);

    /// <summary>Whoever has come from there finds the other things where he was.</summary>
    protected override void OnCloseBtnDown()
    {
        base.OnCloseBtnDown();
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIAuction))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
    }
}

/// <summary>A bid: whose, how much, and whether it still holds.</summary>
public sealed class AuctionBidRow : Component
{
    [Bind] readonly Image state = null!;
    [Bind] readonly Text text_state = null!;
    [Bind] readonly Text text_name = null!;
    [Bind] readonly Text text_price = null!;
    [Bind] readonly Node img_select = null!;

    public void Show(Web.AuctionCallInfo call)
    {
        var holds = call.Status != 0;
        state.Style = holds ? "tag green" : "tag";
        text_state.Content = LocalizationManager.GetLocalizationData(holds ? "auction_bid" : "auction_bid_returned");
        text_name.Content = Text.Literal(call.UserName ?? "");
        text_price.Content = UIAuctionGoods.Describe(call.CallScore);
        text_name.Color = text_price.Color = StyleSheet.Colour(holds ? "ink" : "ink-faint");
        img_select.SetActive(call.UserId == PlayerData.Inst.id);
    }
}
