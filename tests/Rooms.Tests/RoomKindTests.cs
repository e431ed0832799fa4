using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>An owner moves from a hut into a palace, and builds a castle on it.</summary>
public sealed class RoomKindTests : IDisposable
{
    const int Palace = 4, Castle = 5;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;

    /// <summary>Without those from letters, of which many come in a month.</summary>
    long Diamonds => client.Server.Play((Purse purse) => purse.BalanceOf(PlayerData.Inst.id).Diamonds
        - purse.RecordsOf(PlayerData.Inst.id, GoodsKind.Diamonds, 50).Where(static record => record.Reason == Reason.Mail).Sum(static record => record.Count));

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    void EnterOwnRoom(int diamonds)
    {
        TestClient.LogIn();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "a present", Reason.Welcome, Amount.Diamonds(diamonds)));
        var own = Door.Furnish();
        TestApp.Until(() => PlayerData.Inst.diamond == Diamonds);
        Door.Enter(own);
    }

    /// <summary>He is away meanwhile: with somebody in the room its guests would talk for all that time.</summary>
    void ComeBackAfter(int days)
    {
        var room = Room.roomId;
        UIHelper.ExitChatRoom(true, true, true, true, LeaveRoomReason.LeaveRoom);
        TestApp.Run(1);
        client.Server.Advance(TimeSpan.FromDays(days));
        Door.Enter(room);
    }

    [Fact]
    public void He_pays_the_difference_to_a_palace_and_then_a_month_of_castle()
    {
        EnterOwnRoom(diamonds: 9000);
        var before = Diamonds;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomUpgrade);
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIRoomUpgrade, "UpgradeBtn"));
        Hand.Tap(UIDataMgr.UIRoomUpgrade, "Item4");
        Hand.Tap(UIDataMgr.UIRoomUpgrade, "UpgradeBtn");
        // He hears of his new balance first.
        client.Server.Play((LateAnswers late) => late.Hold(RoomApiProtocal.RoomUpgrade));
        Hand.Tap(static () => Hand.Part(UIDataMgr.UIMsgBox, "btn_ok"));
        TestApp.Until(() => PlayerData.Inst.diamond < before);
        client.Server.Play((LateAnswers late) => late.Release(RoomApiProtocal.RoomUpgrade));
        TestApp.Until(() => Room.webRoomInfo.Value!.GetRoomType() == Palace);
        Assert.Equal((before - 5000, before - 5000), (Diamonds, PlayerData.Inst.diamond));

        TestApp.Until(() => Hand.Shows(UIDataMgr.UIRoomUpgradeKnight, "premierObject"));
        Hand.Tap(UIDataMgr.UIRoomUpgradeKnight, "knight");
        Hand.See(UIDataMgr.UIRoomUpgradeKnight, "btn_knight_buy");
        // The cake isn't the gift for rooms that looks like it.
        Hand.Tap(UIDataMgr.UIRoomUpgradeKnight, "item2");
        TestApp.Until(static () => Vorna.Engine.Scene.FindComponent<Toast>()?.GetComponentInChildren<Vorna.Engine.Text>()?.Content == "To throw at the others at a table");
        Hand.Draw("what comes with a castle");
        Hand.Tap(UIDataMgr.UIRoomUpgradeKnight, "btn_knight_buy");
        Hand.Tap(UIDataMgr.UIKnightTips, "btn_yes");
        TestApp.Until(() => Room.webRoomInfo.Value!.GetRoomType() == Castle);
        Hand.See(UIDataMgr.UIKnightTips, "itemObject");
        Assert.Equal(before - 7000, Diamonds);
        Assert.Equal(1, client.Server.Play((Purse purse) => purse.CountOf(PlayerData.Inst.id, GoodsKind.Frames, 100_021)));
        // He has no VIP, and can throw all that has come with it.
        var thrown = client.Server.Play((Purse purse) => purse.ListOf(PlayerData.Inst.id, GoodsKind.Throws));
        Assert.NotEmpty(thrown);
        Assert.All(thrown, thing => Assert.Equal(0, client.Server.Play((GoodsCatalogue goods) => goods.Find(GoodsKind.Throws, thing.Id)!.Vip)));
        Hand.Tap(UIDataMgr.UIKnightTips, "btn_yes");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMail) && MailLogic.Inst.Mails.Exists(static letter => letter.title == "Your castle"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_castle_brings_nothing_that_is_his_for_ever_and_shows_what_comes_in_its_place()
    {
        const int dragon = 100_021;
        EnterOwnRoom(diamonds: 9000);
        var dice = client.Server.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.Dice).Select(static dice => new Amount(GoodsKind.Dice, dice.Id)).ToArray());
        Assert.True(client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "has them already", Reason.Bought, [new Amount(GoodsKind.Frames, dragon), .. dice])));
        var isPalace = false;
        RoomLogic.Inst.RequestRoomUpgrade(Palace, _ => isPalace = true);
        TestApp.Until(() => isPalace);
        var before = Diamonds;

        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomUpgradeKnight);
        Hand.Tap(UIDataMgr.UIRoomUpgradeKnight, "knight");
        Hand.See(UIDataMgr.UIRoomUpgradeKnight, "item1/picture");
        Hand.Draw("castle, its dice as diamonds");
        Web.RespSubscribeRoomType? bought = null;
        RoomLogic.Inst.KnightSubscribe(reply => bought = reply);
        TestApp.Until(() => bought != null);
        var (frame, diamonds) = (bought!.PropLists[0], bought.PropLists[1]);
        Assert.NotNull(client.Server.Play((Purse purse) => purse.Find(PlayerData.Inst.id, GoodsKind.Frames, (int)frame.GoodsId))!.Until);
        Assert.Equal(before - 2000 + diamonds.Num, Diamonds);
    }

    [Fact]
    public void Only_a_castle_locks_more_than_four_seats()
    {
        EnterOwnRoom(diamonds: 7000);
        var seats = RoomMicLogic.Inst.LogicData;
        for (var seat = 3; seat < 8; seat++)
            RoomMicLogic.RequestMicLock(seat);
        Hand.Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIRoomUpgradeKnight));
        Assert.Equal(4, seats.GetLockedSeatCnt());

        RoomLogic.Inst.RequestRoomUpgrade(Palace, _ => RoomLogic.Inst.KnightSubscribe(_ => RoomMicLogic.RequestMicLock(7)));
        TestApp.Until(() => seats.GetLockedSeatCnt() == 5);
    }

    [Fact]
    public void The_list_of_a_castle_can_be_cleared_of_members_who_were_away_for_long()
    {
        EnterOwnRoom(diamonds: 8000);
        int member;
        using (var ben = Wait(() => Visitor.Open(client.Server, "device of Ben")))
        {
            member = ben.Id;
            Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));
            client.LinkPhone(ben.Id);
            Wait(() => ben.Ask<RoomMemberJoinRes>(Pck.RoomJoin, new RoomMemberJoinReq()));
        }
        ComeBackAfter(days: 31);
        Web.RespClearRoomMemberList? answer = null;
        RoomLogic.Inst.RequestRoomUpgrade(Palace, _ => RoomLogic.Inst.KnightSubscribe(_ => RoomLogic.Inst.ClearMemberList(1, reply => answer = reply)));
        TestApp.Until(() => answer is { Status: 0 });
        client.KillServer();
        client.StartServer();
        ServerTime.Follow(client);
        TestApp.Until(() => client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id) is { Connection: not null }));
        client.Server.Advance(TimeSpan.FromMinutes(2));
        GuideManager.Inst.FinishGuide(GuideType.ROOM_TEXTURE_GUIDE);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        Hand.See(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        Assert.Contains("1", Hand.Text(UIDataMgr.UIYesAndNoTips1, "text_content"));
        // He finds the way back.
        Assert.Equal([Room.roomId], client.Server.Play((RoomBook book) => book.FollowedBy(member)));
    }

    [Fact]
    public void A_castle_that_renews_itself_says_so_also_when_an_older_answer_comes_late()
    {
        EnterOwnRoom(diamonds: 8000);
        var (isCastle, renews) = (false, false);
        RoomLogic.Inst.RequestRoomUpgrade(Palace, _ => RoomLogic.Inst.KnightSubscribe(_ => isCastle = true));
        TestApp.Until(() => isCastle);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.knight_data));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomUpgradeKnight);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        RoomLogic.KnightServiceAutoPay(true, _ => renews = true);
        TestApp.Until(() => renews);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.knight_data));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomUpgradeKnight, "renewal"));
        Assert.Equal(LocalizationManager.GetLocalizationData("kinight_auto_on"), Hand.Text(UIDataMgr.UIRoomUpgradeKnight, "autoText"));
    }

    [Fact]
    public void Whoever_sees_his_castle_end_can_pay_for_the_next_month()
    {
        EnterOwnRoom(diamonds: 9000);
        RoomLogic.Inst.RequestRoomUpgrade(Palace, _ => RoomLogic.Inst.KnightSubscribe(null));
        TestApp.Until(() => Room.webRoomInfo.Value!.GetRoomType() == Castle);
        TestApp.Run(2);
        var now = client.Server.Play((ServerClock clock) => clock.Now);
        client.Server.Play((LocalServer.Rooms rooms) => { rooms.Find(Room.roomId)!.CastleUntil = now; });
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomUpgradeKnight);
        TestApp.Until(() => Room.webRoomInfo.Value!.GetRoomType() == Palace);
        Hand.Tap(UIDataMgr.UIRoomUpgradeKnight, "knight");
        Hand.See(UIDataMgr.UIRoomUpgradeKnight, "btn_knight_buy");
    }

    [Fact]
    public void The_next_month_of_a_castle_is_added_when_he_is_reminded_and_pays_it_before_the_end()
    {
        EnterOwnRoom(diamonds: 9000);
        var rest = Diamonds - 9000;
        RoomLogic.Inst.RequestRoomUpgrade(Palace, _ => RoomLogic.Inst.KnightSubscribe(null));
        TestApp.Until(() => Room.webRoomInfo.Value!.GetRoomType() == Castle);
        ComeBackAfter(days: 28);
        Hand.Tap(UIDataMgr.UIKnightTips, "btn_yes");
        Hand.Tap(UIDataMgr.UIKnightTips, "btn_yes");
        TestApp.Until(() => Diamonds == rest);
        Web.RespRoomTypeKnightData? castle = null;
        RoomLogic.Inst.RequestKnight(reply => castle = reply, false);
        TestApp.Until(() => castle != null);
        Assert.InRange(castle!.LeftSec / 3600.0 / 24, 31, 32);
    }

    [Fact]
    public void The_reminder_of_his_castle_waits_until_he_has_written()
    {
        EnterOwnRoom(diamonds: 7000);
        RoomLogic.Inst.RequestRoomUpgrade(Palace, _ => RoomLogic.Inst.KnightSubscribe(null));
        TestApp.Until(() => Room.webRoomInfo.Value!.GetRoomType() == Castle);
        // His client asks for it by itself a moment after he has come in, and that has to be answered.
        TestApp.Run(1);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.knight_data));
        ComeBackAfter(days: 28);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "bar/say")!);
        Keys.Type("Good evening");
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.knight_data));
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIKnightTips));
        Keys.Press("Return");
        Hand.See(UIDataMgr.UIKnightTips, "btn_yes");
    }

    [Fact]
    public void On_the_last_day_of_his_castle_he_reads_how_many_hours_are_left()
    {
        EnterOwnRoom(diamonds: 7000);
        RoomLogic.Inst.RequestRoomUpgrade(Palace, _ => RoomLogic.Inst.KnightSubscribe(null));
        TestApp.Until(() => Room.webRoomInfo.Value!.GetRoomType() == Castle);
        ComeBackAfter(days: 29);
        Hand.See(UIDataMgr.UIKnightTips, "btn_yes");
        Assert.Contains(" another 23 h ", Hand.Text(UIDataMgr.UIKnightTips, "text_content1").Replace('\u202F', ' ').Replace('\u00A0', ' '));
    }

    [Fact]
    public void The_frame_of_a_castle_that_renews_itself_stays_round_his_head()
    {
        const int dragon = 100_021;
        EnterOwnRoom(diamonds: 11_000);
        var renews = false;
        RoomLogic.Inst.RequestRoomUpgrade(Palace, _ => RoomLogic.Inst.KnightSubscribe(_ => RoomLogic.KnightServiceAutoPay(true, _ => renews = true)));
        TestApp.Until(() => renews);
        SkinLogic.Inst.SendOrnamentsRequest(FrameOp.Wear, dragon);
        TestApp.Until(static () => PlayerData.Inst.faceId == dragon);
        TestClient.Settle();
        ServerTime.Follow(client);
        var before = Diamonds;
        ComeBackAfter(days: 31);
        TestClient.Settle();
        Assert.Equal((before - 2000, dragon, dragon), (Diamonds, PlayerData.Inst.faceId, client.Server.Play((Wardrobe wardrobe) => wardrobe.WornBy(PlayerData.Inst.id, GoodsKind.Frames))));
    }

    [Theory]
    [InlineData(true, 4000, Castle)]
    [InlineData(true, 0, Palace)]
    [InlineData(false, 4000, Palace)]
    public void A_castle_renews_itself_only_if_he_wants_it_and_can_pay(bool renews, int left, int then)
    {
        EnterOwnRoom(diamonds: 7000 + left);
        var (rest, kind) = (Diamonds - 7000, 0);
        RoomLogic.Inst.RequestRoomUpgrade(Palace, _ => RoomLogic.Inst.KnightSubscribe(_ => RoomLogic.KnightServiceAutoPay(renews, _ => kind = Castle)));
        TestApp.Until(() => kind == Castle);
        ComeBackAfter(days: 31);
        RoomLogic.Inst.RequestKnight(reply => kind = -reply.RoomType, false);
        TestApp.Until(() => kind < 0);
        Assert.Equal((then, then == Castle ? rest - 2000 : rest), (-kind, Diamonds));
    }
}
