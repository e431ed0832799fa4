using System.Globalization;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>The player collects points for having been there, and bids them against somebody else.</summary>
public sealed class RoomPointsWindowTests : EveningInRoom
{
    const int Spare = 50_000, Castle = 80008;

    public RoomPointsWindowTests() : base(areSeated: false)
    {
        foreach (var player in (int[])[PlayerData.Inst.id, ben.Id])
            Assert.True(client.Server.Play((Purse purse) => purse.Give(player, "test", Reason.Welcome, new Amount(GoodsKind.RoomPoints, Count: Spare))));
    }

    static string TextIn(UIData window, string node) => UIManager.Inst.GetUI(window)!.Node.FindBelow(node)!.GetComponent<Text>()!.Content;

    int Bid(long lot, long price) => Wait(() => ben.Ask<Web.RespAuctionCall>("/room/auction_call", new Web.ReqAuctionCall { AuctionId = lot, Price = price }))!.Result;

    [Fact]
    public void Two_people_bid_against_each_other_and_each_sees_it()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "tools");
        Hand.Tap(UIDataMgr.UIRoomMiscEntra, "btnIntegrate");
        TestApp.Until(static () => TextIn(UIDataMgr.UIRoomIntegrate, "text_total").StartsWith("52", StringComparison.Ordinal));
        TestApp.Run(1);
        Hand.Draw("points");
        Hand.Tap(UIDataMgr.UIRoomIntegrate, "btn_auction");
        Hand.See(UIDataMgr.UIAuction, "item");
        TestApp.Run(1);
        Hand.Draw("auction");
        // "Noble" alone would say nothing.
        Assert.Contains(UIManager.Inst.GetUI(UIDataMgr.UIAuction)!.Node.GetComponentsInChildren<AuctionCell>(), static cell => cell.Item?.Prop.Desc == "A frame for your picture\nYours for 7 days");
        // One piece of it, so that only one can lead.
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIAuction)!.Node.GetComponentsInChildren<AuctionCell>().Where(static cell => cell.Item != null).OrderBy(static cell => cell.Item!.AuctionId).ElementAt(3).Node);
        Hand.See(UIDataMgr.UIAuctionGoods, "text_low");
        TestApp.Until(static () => TextIn(UIDataMgr.UIAuctionGoods, "text_low").Length > 0);
        TestApp.Run(1);
        Hand.Draw("goods");

        // More than any guest gives, in place of the least price that stands there.
        Hand.Type(UIDataMgr.UIAuctionGoods, "inputField_Price", "8000");
        Hand.Tap(UIDataMgr.UIAuctionGoods, "btn_submit");
        Hand.Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        var lot = long.Parse(TextIn(UIDataMgr.UIAuctionGoods, "text_id"), CultureInfo.InvariantCulture);
        TestApp.Until(() => TextIn(UIDataMgr.UIAuctionGoods, "text_low") == "8,010" && RoomIntegrateLogic.Inst.LogicData.myTotalIntegrate.Value < Spare + 2000);

        // What his first bid has taken counts for the second, which is more than he has left.
        Hand.Tap(UIDataMgr.UIAuctionGoods, "btn_bid");
        Hand.Type(UIDataMgr.UIAuctionGoods, "inputField_Price", "45000");
        Hand.Tap(UIDataMgr.UIAuctionGoods, "btn_submit");
        Hand.Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        TestApp.Until(static () => RoomIntegrateLogic.Inst.LogicData.myTotalIntegrate.Value == Spare + 2000 - 45_000);
        TestClient.Settle();
        Assert.Equal(1, Bid(lot, 46_000));
        TestApp.Until(() => TextIn(UIDataMgr.UIAuctionGoods, "text_low") == "46,010" && RoomIntegrateLogic.Inst.LogicData.myTotalIntegrate.Value == Spare + 2000);
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == "Somebody went higher at the auction. Your 45,000 points are back.");
        Hand.Draw("outbid");
        Hand.Tap(UIDataMgr.UIAuctionGoods, "Close");
        Hand.Tap(UIDataMgr.UIAuction, "btn_record");
        Hand.See(UIDataMgr.UIAuctionRecord, "text_string");
        TestApp.Run(1);
        Hand.Draw("my bids");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIAuctionRecord);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_bid_that_is_on_its_way_is_not_sent_twice()
    {
        var round = client.Server.Play((ServerClock clock) => AuctionRounds.RoundAt(clock.Seconds));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuctionGoods, new Web.AuctionItem { AuctionId = AuctionRounds.LotOf(round, 3), Prop = new() });
        Hand.Type(UIDataMgr.UIAuctionGoods, "inputField_Price", "40000");
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.auction_call));
        Hand.Tap(UIDataMgr.UIAuctionGoods, "btn_submit");
        Hand.See(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        Pointer.Tap(Hand.Part(UIDataMgr.UIYesAndNoTips1, "btn_yes")!);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        Assert.False(Hand.Part(UIDataMgr.UIAuctionGoods, "btn_submit")!.GetComponent<Button>()!.Interactable);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.auction_call));
        TestApp.Until(static () => TextIn(UIDataMgr.UIAuctionGoods, "text_low") == "40,010");
        Hand.Tap(UIDataMgr.UIAuctionGoods, "btn_bid");
        Hand.Tap(UIDataMgr.UIAuctionGoods, "btn_submit");
        Hand.See(UIDataMgr.UIYesAndNoTips1, "btn_yes");
    }

    [Fact]
    public void The_price_that_somebody_has_chosen_stays_when_the_news_of_the_auction_come_late()
    {
        var lot = new Web.AuctionItem { AuctionId = AuctionRounds.LotOf(client.Server.Play((ServerClock clock) => AuctionRounds.RoundAt(clock.Seconds)), 3), Prop = new() };
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuctionGoods, lot);
        Hand.See(UIDataMgr.UIAuctionGoods, "btn_submit");
        var field = Hand.Part(UIDataMgr.UIAuctionGoods, "inputField_Price")!.GetComponent<InputField>()!;
        var least = int.Parse(field.Content, CultureInfo.InvariantCulture);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIAuctionGoods);
        TestClient.Settle();

        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.auction_detail));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuctionGoods, lot);
        foreach (var button in (string[])["btn_bid", "btn_add"])
        {
            var soon = Clock.RealTime + 1;
            TestApp.Until(() => Clock.RealTime > soon);
            Pointer.Tap(Hand.Part(UIDataMgr.UIAuctionGoods, button)!);
        }
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.auction_detail));
        TestClient.Settle();
        Assert.Equal(least + AuctionRounds.Step, int.Parse(field.Content, CultureInfo.InvariantCulture));
    }

    [Fact]
    public void Whoever_bids_just_when_somebody_goes_higher_doesnt_bid_more_than_he_has_read()
    {
        var lot = AuctionRounds.LotOf(client.Server.Play((ServerClock clock) => AuctionRounds.RoundAt(clock.Seconds)), 3);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuctionGoods, new Web.AuctionItem { AuctionId = lot, Prop = new() });
        Hand.See(UIDataMgr.UIAuctionGoods, "btn_submit");
        TestApp.Run(1);
        Assert.Equal(1, Bid(lot, 30_000));
        TestApp.Until(static () => Hand.Part(UIDataMgr.UIAuctionGoods, "inputField_Price")!.GetComponent<InputField>()!.Content == "30010");
        var submit = Hand.Part(UIDataMgr.UIAuctionGoods, "btn_submit")!;
        Pointer.Tap(submit.LocalToWorld(submit.Rect.Centre));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips1));
        TestApp.Run(1);
        Pointer.Tap(submit.LocalToWorld(submit.Rect.Centre));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips1));
    }

    [Fact]
    public void Whoever_has_turned_away_from_the_auction_hears_in_the_hall_what_he_has_won()
    {
        var round = client.Server.Play((ServerClock clock) => AuctionRounds.RoundAt(clock.Seconds));
        Assert.Equal(1, client.Server.Play((Auctions auctions) => auctions.Place(PlayerData.Inst.id, AuctionRounds.LotOf(round, 3), 40_000)));
        client.Server.Advance(TimeSpan.FromSeconds(AuctionRounds.EndOf(round) + 1 - client.Server.Play((ServerClock clock) => clock.Seconds)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
        Scene.Current.Step();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIAuction);
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGetObjectOneByOne));
        Assert.Equal(1, UIManager.Inst.GetPopSequenceCount(static waiting => waiting.uiData == UIDataMgr.UIGetObjectOneByOne));
    }

    [Fact]
    public void Whoever_talks_in_the_room_when_the_auction_ends_is_told_that_he_has_won()
    {
        var round = client.Server.Play((ServerClock clock) => AuctionRounds.RoundAt(clock.Seconds));
        Assert.Equal(1, client.Server.Play((Auctions auctions) => auctions.Place(PlayerData.Inst.id, AuctionRounds.LotOf(round, 3), 40_000)));
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromSeconds(AuctionRounds.EndOf(round) + 1 - client.Server.Play((ServerClock clock) => clock.Seconds)));
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == "You won at the auction! Your mail says where it is.");
        Hand.Draw("won at the auction");
        TestApp.Until(static () => MailLogic.Inst.Mails.Exists(static mail => mail.title == "Sold to you!"));
    }

    [Fact]
    public void Whoever_has_left_the_room_is_told_in_the_hall_that_somebody_went_higher()
    {
        var lot = AuctionRounds.LotOf(client.Server.Play((ServerClock clock) => AuctionRounds.RoundAt(clock.Seconds)), 3);
        Assert.Equal(1, client.Server.Play((Auctions auctions) => auctions.Place(PlayerData.Inst.id, lot, 40_000)));
        TestClient.Settle();
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        TestClient.Settle();
        Assert.Null(client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)));
        Assert.Equal(1, client.Server.Play((Auctions auctions) => auctions.Place(ben.Id, lot, 41_000)));
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == "Somebody went higher at the auction. Your 40,000 points are back.");
    }

    [Fact]
    public void An_auction_that_is_over_says_so_and_invites_nobody_to_bid()
    {
        var last = client.Server.Play((ServerClock clock) => AuctionRounds.RoundAt(clock.Seconds)) - 1;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuctionGoods, new Web.AuctionItem { AuctionId = AuctionRounds.LotOf(last, 3), Prop = new() });
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIAuctionGoods, "empty"));
        Assert.Equal(LocalizationManager.GetLocalizationData("auction_nobody"), TextIn(UIDataMgr.UIAuctionGoods, "empty"));
        Assert.True(Hand.Shows(UIDataMgr.UIAuctionGoods, "text_time"));
        Assert.False(Hand.Shows(UIDataMgr.UIAuctionGoods, "ends_in"));
        Hand.Draw("auction is over");
    }

    [Fact]
    public void The_news_of_a_last_bid_ends_the_bidding_when_it_comes_after_the_end()
    {
        var round = client.Server.Play((ServerClock clock) => AuctionRounds.RoundAt(clock.Seconds));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuctionGoods, new Web.AuctionItem { AuctionId = AuctionRounds.LotOf(round, 3), Prop = new() });
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIAuctionGoods, "btn_bidMask"));
        TimeHelper.SyncServerTime((AuctionRounds.EndOf(round) + 2) * 1000L);
        ((UIAuctionGoods)UIManager.Inst.GetUI(UIDataMgr.UIAuctionGoods)!).Refresh();
        TestApp.Run(0.5);
        Assert.False(Hand.Shows(UIDataMgr.UIAuctionGoods, "btn_bidMask"));
    }

    [Fact]
    public void Yesterdays_points_are_collected_and_told()
    {
        client.Server.Play((RoomDeeds deeds) => deeds.Add(client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.Room), PlayerData.Inst.id, RoomDeed.Activity, 180, client.Server.Play((ServerClock clock) => clock.Today.AddDays(-1))));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomIntegrate, null);
        Hand.See(UIDataMgr.UIIntegratePrivateSettlement, "btn_collect");
        TestApp.Run(1);
        Hand.Draw("settlement");
        Hand.Tap(UIDataMgr.UIIntegratePrivateSettlement, "btn_collect");
        TestApp.Until(static () => TextIn(UIDataMgr.UIRoomIntegrate, "text_total") == "53,260");
        Hand.Tap(UIDataMgr.UIRoomIntegrate, "btn_record");
        Hand.See(UIDataMgr.UIRoomIntegrateRecord, "text_num");
        TestApp.Run(1);
        Hand.Draw("records");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomIntegrateRecord);
        Hand.Tap(UIDataMgr.UIRoomIntegrate, "btn_description");
        TestApp.Run(2);
        Hand.Draw("shares");
        Assert.NotEqual("", TextIn(UIDataMgr.UIRoomIntegrateDescription, "text_time"));
        Hand.Draw("shares");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_looks_again_where_his_points_came_from_and_for_what_he_has_bid_begins_with_the_latest()
    {
        var round = AuctionRounds.RoundAt(TimeHelper.ServerSeconds);
        for (var time = 1; time <= 30; time++)
        {
            Assert.True(client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, $"day {time}", Reason.Activity, new Amount(GoodsKind.RoomPoints, Count: time))));
            client.Server.Play((Database database) => database.Execute($"INSERT INTO auction_bids VALUES ({AuctionRounds.LotOf(round - time, 0)}, {PlayerData.Inst.id}, {time}, {time}, 1, 1)"));
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomIntegrate, null);
        LookTwice(UIDataMgr.UIRoomIntegrate, UIDataMgr.UIRoomIntegrateRecord, "+30");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
        LookTwice(UIDataMgr.UIAuction, UIDataMgr.UIAuctionRecord, "30");
    }

    [Fact]
    public void What_can_be_bid_for_and_the_best_clubs_are_seen_from_the_first_on_also_the_second_time()
    {
        foreach (var window in (UIData[])[UIDataMgr.UIAuction, UIDataMgr.UIGlobalRoomRank])
            for (var look = 0; look < 2; look++)
            {
                UIManager.Inst.ShowUIForms(window);
                TestClient.Settle();
                TestApp.Run(1);
                var list = UIManager.Inst.GetUI(window)!.Node.GetComponentInChildren<List>()!;
                Assert.Equal(0, list.Shown.Min(static row => row.Index));
                list.MoveTo(list.Count - 1);
                TestApp.Run(1);
                Hand.Tap(window, window == UIDataMgr.UIAuction ? "btn_close" : "Close");
            }
    }

    [Fact]
    public void Whoever_has_looked_at_a_thing_of_the_auction_finds_the_others_where_he_was()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
        TestClient.Settle();
        var list = UIManager.Inst.GetUI(UIDataMgr.UIAuction)!.Node.GetComponentInChildren<List>()!;
        list.MoveToEnd();
        var place = list.View.Offset;
        Assert.NotEqual(0, place.Y);
        Hand.Tap(() => list.Shown[^1].Node.GetComponentsInChildren<AuctionCell>().First().Node);
        Hand.Tap(UIDataMgr.UIAuctionGoods, "Close");
        TestClient.Settle();
        Assert.Equal((place, true), (list.View.Offset, UIManager.Inst.ExistUI(UIDataMgr.UIAuction)));
    }

    /// <summary>That happens every few minutes, and when he taps the chosen days again.</summary>
    [Fact]
    public void Whoever_reads_on_among_somebodys_top_fans_stays_there_when_they_are_asked_for_anew()
    {
        var (givers, today) = (client.Server.Play(static (ComputerPlayers all) => all.All()).Take(40).ToArray(), client.Server.Play(static (ServerClock clock) => clock.Today.DayNumber));
        client.Server.Play((Database database) =>
        {
            foreach (var (coins, giver) in givers.Index())
                database.Execute($"INSERT INTO gift_days VALUES ({today}, 1, {giver.Id}, {PlayerData.Inst.id}, 0, {coins + 1})");
        });
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftContributeRank, RoomLogic.Inst.LogicData.userModel.Value!);
        var list = Hand.Part(UIDataMgr.UICRGiftContributeRank, "loopList")!.GetComponent<List>()!;
        TestApp.Until(() => list.Count == givers.Length);
        var days = Hand.Part(UIDataMgr.UICRGiftContributeRank, "tabGroup")!.GetComponentsInChildren<TabButton>().ToArray();
        Assert.False(BeginsAgainAfter(static () => TestApp.Run(301, frame: 0.25)));
        Assert.False(BeginsAgainAfter(() => Pointer.Tap(days[0].Node)));
        Assert.True(BeginsAgainAfter(() => Pointer.Tap(days[1].Node)));

        bool BeginsAgainAfter(Action asks)
        {
            list.MoveTo(25);
            asks();
            TestClient.Settle();
            return list.Shown.Any(static row => row.Index == 0);
        }
    }

    static void LookTwice(UIData from, UIData record, string latest)
    {
        for (var look = 0; look < 2; look++)
        {
            Hand.Tap(from, "btn_record");
            Hand.See(record, "text_num");
            var window = UIManager.Inst.GetUI(record)!.Node;
            Assert.Equal(latest, window.All().Where(static node => node is { Name: "text_num", ActiveInHierarchy: true }).MaxBy(static node => node.Position.Y)!.GetComponent<Text>()!.Content);
            var list = window.GetComponentInChildren<List>()!;
            list.MoveTo(list.Count - 1);
            TestApp.Run(1);
            Hand.Tap(record, "Close");
        }
    }

    [Fact]
    public void The_owner_sees_the_weeks_of_his_club_and_its_great_gifts()
    {
        client.LinkPhone();
        var room = client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.Room);
        foreach (var (deed, more) in ((RoomDeed, long)[])[(RoomDeed.Minutes, 60), (RoomDeed.Lines, 50), (RoomDeed.Diamonds, 300)])
            client.Server.Play((RoomDeeds deeds) => deeds.Add(room, ben.Id, deed, more));
        client.Server.Play((RoomBook book) => book.SetRole(ben.Id, room, RoomRole.Member));
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "gift", Reason.Welcome, new Amount(GoodsKind.Diamonds, Count: 50_000)));
        RoomMessageLogic.Inst.RequestSendDiamondGift(false, ben.Id, Castle, 1, 1, GiftTag.TagNormal, null);
        Wait(() => ben.Next<NotifySendDiamondGift>(Pck.RoomNoticeDiamondGift));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, null);
        // The gift has brought him a level.
        Hand.Tap(UIDataMgr.UIPlayerUpgrade, "btn_confirm");
        TestApp.Run(1);
        Hand.Draw("owner");
        var last = client.Server.Play((Weeks weeks) => weeks.Now) - 1;
        client.Server.Play((Database database) => database.Execute($"INSERT INTO club_points VALUES ({room.Id}, {last}, {ben.Id}, 880, 0)"));
        client.Server.Play((ClubBook club) => club.Keep(room, last, 2));
        Hand.Tap(UIDataMgr.UIMemberTeam, "GlobalRank");
        Hand.See(UIDataMgr.UIMemberTeamImportantEvents, "btn_detail");
        TestApp.Run(1);
        Hand.Draw("weeks");
        Hand.Tap(UIDataMgr.UIMemberTeamImportantEvents, "btn_detail");
        Hand.See(UIDataMgr.UIMemberTeamImportantEvents, "MemberTeamRankItem");
        Hand.Draw("who helped");
        Hand.Tap(UIDataMgr.UIMemberTeamImportantEvents, "Close");
        UIManager.Inst.GetUI(UIDataMgr.UIMemberTeamImportantEvents)!.Node.FindBelow("tabGroup")!.GetComponent<TabGroup>()!.index = 1;
        Hand.See(UIDataMgr.UIMemberTeamImportantEvents, "gift_icon");
        TestApp.Run(1);
        Hand.Draw("great gifts");
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_prize_of_the_draws_is_claimed_and_vouchers_arrive()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucher);
        Hand.See(UIDataMgr.UIGameVoucher, "text_prize");
        TestApp.Run(1);
        Hand.Draw("draws");
        foreach (var (type, number, tickets) in ((int, int, int)[])[(1, 2, 10), (1, 8, 20), (2, 0, 100), (3, 0, 5000)])
            client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO voucher_draws VALUES ({type}, {client.Server.Play((ServerClock clock) => clock.Today.DayNumber) - 1}, {number}, {tickets}, {PlayerData.Inst.id}, 0)"));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGameVoucher);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucher);
        Hand.Tap(UIDataMgr.UIGameVoucher, "btn_claim");
        Hand.See(UIDataMgr.UIGameVoucherGetVoucherLottery, "text_count");
        Hand.Tap(UIDataMgr.UIGameVoucherGetVoucherLottery, "btn_ok");
        UIManager.Inst.GetUI(UIDataMgr.UIGameVoucher)!.Node.FindBelow("NavigationBar")!.GetComponent<TabGroup>()!.index = 1;
        Hand.See(UIDataMgr.UIGameVoucher, "btn_weekClaim");
        TestApp.Run(1);
        Hand.Draw("week");
        // In the next draws he can still take part.
        Assert.False(Hand.Shows(UIDataMgr.UIGameVoucher, "spent/ended"));
        Hand.Tap(UIDataMgr.UIGameVoucher, "btn_weekClaim");
        Hand.Tap(UIDataMgr.UIGameVoucherWeekLottery, "gift");
        Hand.Draw("choice");
        Hand.Tap(UIDataMgr.UIGameVoucherWeekLottery, "btn_claim");
        Hand.See(UIDataMgr.UIGameVoucherWeekLottery, "btn_bag");
        Assert.Equal(10, client.Server.Play((Purse purse) => purse.CountOf(PlayerData.Inst.id, GoodsKind.Vouchers)));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGameVoucherWeekLottery);
        Hand.Tap(UIDataMgr.UIGameVoucher, "btn_giftBag");
        Hand.See(UIDataMgr.UIGameVoucherWeekGiftBag, "btn_buy");
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_claimed_prize_is_not_offered_again_by_an_answer_from_before()
    {
        client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO voucher_draws VALUES (1, {client.Server.Play((ServerClock clock) => clock.Today.DayNumber) - 1}, 2, 10, {PlayerData.Inst.id}, 0)"));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucher);
        Hand.See(UIDataMgr.UIGameVoucher, "btn_claim");
        TestClient.Settle();
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.lottery_daily));
        RoomLogic.DailyLottery(null);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        var isOffered = false;
        EventManager.AddEvent<Web.RespDailyLottery>(RoomApiProtocal.lottery_daily, this, reply => isOffered |= reply.Lotteries.Exists(static draw => draw.CanTake));
        Pointer.Tap(Hand.Part(UIDataMgr.UIGameVoucher, "btn_claim")!);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGameVoucherGetVoucherLottery));
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.lottery_daily));
        TestClient.Settle();
        Assert.False(isOffered);
    }
}
