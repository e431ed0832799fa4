using Vorna;
using Vorna.Engine;
using Web;
using Status = Web.RespAuction.ActionStatus;

namespace ChatRoom;

/// <summary>The things for which people bid their points now.</summary>
public sealed class UIAuction : FixedUIBase
{
    public const int Columns = 3;

    const int Minute = 60;

    /// <summary>Room for the line about the next round.</summary>
    const float BottomRoom = 148;

    [Bind] readonly List view = null!;
    [Bind] readonly Node empty = null!;
    [Bind] readonly Node bottom = null!;
    [Bind] readonly Node networkAbnormal = null!;
    [Bind] readonly Node head = null!;
    [Bind] readonly Button btn_record = null!;
    [Bind] readonly Button btn_rule = null!;
    [Bind] readonly Button btn_refresh = null!;
    [Bind] readonly Text text_head = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly Text text_round = null!;
    [Bind] readonly Text text_nextRoundTime = null!;
    [Bind] readonly TimeDisplay timeDisplay = null!;

    RespAuction? data;

    /// <summary>A time that others read too, with its zone.</summary>
    public static string TimeOf(long seconds, string format = "dd/MM, HH:mm") => TimeHelper.OwnDateTime(seconds, format);

    protected override void InitComponent()
    {
        Bind(btn_record, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIAuctionRecord));
        Bind(btn_rule, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIAuctionRule));
        Bind(btn_refresh, RequestData);
        Bind(networkAbnormal.FindBelow("btn_again")!.GetComponent<Button>(), RequestData);
        view.Tiles(Columns, () => data?.AuctionLists, static thing => thing.AuctionId, (AuctionCell cell, AuctionItem thing) => cell.Show(thing, data?.Status == Status.Post));
    }

    protected override void RegisterEvents()
    {
        Hear(EventManager.Inst.RoomNetDisConnect, ShowNetworkError);
        Hear(EventManager.Inst.onApplicationResume, _ => AskAgain());
        Hear<Xclient.NotifyAuctionBidAction>(Enums.Pck.ROOMNOTICERPBid, Follow);
    }

    protected override void Ask() => RequestData();

    protected override void UpdateInfo()
    {
        if (data == null)
        {
            head.SetActive(false);
            bottom.SetActive(false);
            empty.SetActive(false);
            networkAbnormal.SetActive(false);
        }
        view.MoveTo(0);
    }

    public void RequestData() => RoomLogic.Auction(reply =>
    {
        if (reply.Awards.Count > 0)
            Tell(reply.Awards);
        if (IsDestroyed)
            return;
        networkAbnormal.SetActive(false);
        data = reply;
        if (IsLive)
            Refresh();
    }, ShowNetworkError);

    /// <summary>The server says it once. Whoever has turned away meanwhile hears it when he is in the hall and does nothing else.</summary>
    void Tell(List<GoodsItem> awards)
    {
        var news = UIDataMgr.UIGetObjectOneByOne.With(new UIGetObjectData
        {
            titleType = GetObjectTitle.Congratulations,
            content = "auction_get",
            btnNameCancel = Say("ok"),
            items = [.. awards.Select(static award => new GetObjectItem { url = award.Picture })],
            ButtonOK = static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMail),
        });
        if (IsLive)
            UIManager.Inst.ShowUIForms(news);
        else
            UIManager.Inst.AddLoginPopList(news, PopIndex.JoyReward);
    }

    public void ShowNetworkError()
    {
        if (IsDestroyed)
            return;
        CancelScheduled();
        networkAbnormal.SetActive(true);
        view.SetCount(0);
        head.SetActive(false);
        empty.SetActive(false);
        bottom.SetActive(false);
    }

    /// <summary>Prices move while he looks on.</summary>
    void Follow(Xclient.NotifyAuctionBidAction bid)
    {
        if (data?.AuctionLists.Find(item => $"{item.AuctionId}" == bid.Uuid) is not { } thing || bid.Records.Count == 0)
            return;
        thing.TopScore = bid.Records[0].CallScore;
        if (bid.Records.Find(record => record.UserId == PlayerData.Inst.id) is { } own)
            thing.MyStatus = own.Status == 0 ? 0 : 1;
        view.Refresh();
    }

    public void Refresh()
    {
        CancelScheduled();
        var isThere = data != null && data.Status != Status.Invalid;
        empty.SetActive(!isThere);
        head.SetActive(isThere);
        view.Node.SetActive(isThere);
        var next = data switch
        {
            { Status: Status.Post } => data.BeginTime,
            { Status: Status.On, AuctionLists: [var running, ..] } => AuctionRounds.BeginOf(AuctionRounds.RoundOf(running.AuctionId) + 1),
            _ => 0,
        };
        var isNextKnown = next > 0;
        bottom.SetActive(isNextKnown);
        if (data == null || !isThere)
            return;
        view.Node.OffsetMin = view.Node.OffsetMin with { Y = isNextKnown ? BottomRoom : 0 };
        if (isNextKnown)
            text_nextRoundTime.Content = Say("auction_next_round", TimeOf(next));
        text_time.Node.SetActive(data.Status != Status.Post);
        text_round.Content = data.AuctionLists.FirstOrDefault() is { } first ? Say("auction_round", AuctionRounds.NumberOfDay(first.AuctionId)) : "";
        timeDisplay.ResetData();
        text_head.Content = Say(data.Status switch { Status.Post => "auction_finished", Status.On => "auction_remaining", _ => "auction_start" });
        if (data.Status == Status.On)
        {
            timeDisplay.time = data.EndTime;
            timeDisplay.PlayCountDown(RequestData);
            Every(Minute, Minute, RequestData);
        }
        else if (data.Status == Status.Pre)
            text_time.Content = TimeOf(data.BeginTime);
        else if (next > 0)
            AfterIfSeen(Math.Max(1, next - TimeHelper.ServerSeconds + 1), RequestData);
        view.Refresh();
    }
}

/// <summary>A thing of the auction in the grid.</summary>
public sealed class AuctionCell : Component
{
    [Bind] readonly Image quality = null!;
    [Bind] readonly Image Image_Background = null!;
    [Bind] readonly Image img_icon = null!;
    [Bind] readonly Text text_name = null!;
    [Bind] readonly Text text_num = null!;
    [Bind] readonly Node price = null!;
    [Bind] readonly Node Over = null!;
    [Bind] readonly Node Out = null!;

    public AuctionItem? Item { get; private set; }

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIAuctionGoods, Item));

    public void Show(AuctionItem shown, bool isOver)
    {
        Item = shown;
        quality.Fill = shown.Prop.Quality;
        shown.Prop.ShowIn(img_icon, Image_Background);
        text_name.Content = Text.Literal(shown.Prop.Name ?? "");
        text_num.Content = RoomIntegrateLogic.Plain(shown.TopScore);
        price.GetOrAddComponent<AlphaGroup>().Alpha = isOver ? 0.5f : 1;
        Over.SetActive(isOver);
        Out.SetActive(shown.MyStatus == 0);
    }
}

/// <summary>How the things of an auction look.</summary>
public static class AuctionThings
{
    /// <summary>What stands behind the seats of a room: a wide picture, and no thing.</summary>
    const int Background = 4005;

    extension(GoodsItem thing)
    {
        public string Picture => string.IsNullOrEmpty(thing.ImgH5Url) ? thing.ImgUrl : thing.ImgH5Url;

        public string Quality => $"quality-{Math.Clamp(thing.BaseValue, 1, 4)}";

        public void ShowIn(Image icon, Image background)
        {
            var isWide = thing.GoodsType == Background;
            var (shown, other) = isWide ? (background, icon) : (icon, background);
            other.Hide();
            shown.LoadUrl(isWide ? thing.ImgUrl : thing.Picture);
        }
    }
}
