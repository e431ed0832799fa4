using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>What the player has bid for, and what he got.</summary>
public sealed class UIAuctionRecord : MovePopup
{
    [Bind] readonly List view = null!;

    readonly List<AuctionRecord> list = [];
    int page;

    protected override void InitComponent()
    {
        view.Rows(() => list, static record => (record.AuctionId, record.Timestamp, record.Score), static (AuctionRecordRow row, AuctionRecord record) => row.Show(record));
        view.OnPull(done => RequestData(0, done), done => RequestData(page + 1, done));
    }

    protected override void UpdateInfo() => view.Begin();

    void RequestData(int toPage, Action<int> done) => RoomLogic.AuctionRecord(this, toPage, reply =>
    {
        if (reply.Page == 0)
            list.Clear();
        // The list has begun anew meanwhile, and this page would leave a gap.
        else if (reply.Page != page + 1)
            return;
        if (reply.Page == 0 || reply.Lists.Count > 0)
            page = reply.Page;
        list.AddRange(reply.Lists.Without(list, static record => (record.AuctionId, record.Timestamp, record.Score)));
    }, done);
}

/// <summary>A thing for which the player has bid.</summary>
public sealed class AuctionRecordRow : Component
{
    [Bind] readonly Image quality = null!;
    [Bind] readonly Image Image = null!;
    [Bind] readonly Image Background = null!;
    [Bind] readonly Text text_name = null!;
    [Bind] readonly Text text_time = null!;
    [Bind] readonly Text text_num = null!;
    [Bind] readonly Image state = null!;
    [Bind] readonly Node won = null!;
    [Bind] readonly Text text_string = null!;

    public void Show(AuctionRecord record)
    {
        var isOver = AuctionRounds.EndOf(AuctionRounds.RoundOf(record.AuctionId)) <= TimeHelper.ServerSeconds;
        quality.Fill = record.Prop.Quality;
        record.Prop.ShowIn(Image, Background);
        text_name.Content = Text.Literal(record.Prop.Name ?? "");
        text_time.Content = UIAuction.TimeOf(record.Timestamp);
        text_num.Content = RoomIntegrateLogic.Plain(record.Score);
        state.Style = record.Deal ? "tag green" : "tag";
        won.SetActive(record.Deal);
        text_string.Content = LocalizationManager.GetLocalizationData(record.Deal ? "sold" : isOver && record.Score >= 1 ? "bid_returned" : "bid");
    }
}

/// <summary>How auctions work.</summary>
public sealed class UIAuctionRule : RulePage;
