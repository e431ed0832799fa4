using GameHall;
using VornaSwagger;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>"You won't hear or read them any more" holds whatever the other one's client does.</summary>
public sealed class BlockTests : ServerTests
{
    const int Success = 1000;
    const long Room = 100_001;

    protected override ServerOptions Options => base.Options with { Speed = 0 };

    Task Block(TestClient player, int other) => player.Post(VornaSwaggerProtocal.BlockPlayer, new() { ["playerId"] = other, ["isBlocked"] = true });

    [Fact]
    public async Task Whoever_is_blocked_can_not_invite_or_ask_for_friendship()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        var (ben, _) = await TestClient.InHall(host, "device B");
        using (ann)
        using (ben)
        {
            await Block(ben, ann.Id);
            ann.Send(new MatchGameRequest { gameId = 10019, playerNum = 4, isPrivate = 1 });
            await ann.Next<MatchGameInfoResponse>();
            ann.Send(new MessageInviteGame { inviteIdx = ben.Id });
            Assert.Equal(OperateResult.Failed, (await ann.Next<MessageInviteGameResponse>()).Result);
            ann.Send(new AddFriendMsgRequest { Toidx = ben.Id });
            Assert.Equal(OperateResult.Failed, (await ann.Next<AddFriendMsgResponse>()).Result);
            ben.Send(new AddFriendMsgRequest { Toidx = ann.Id });
            await ann.Next<AddFriendMsgResponse>();
        }
    }

    [Fact]
    public async Task Whoever_has_blocked_somebody_since_he_asked_him_for_friendship_does_not_get_it()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        var (ben, _) = await TestClient.InHall(host, "device B");
        using (ann)
        using (ben)
        {
            ann.Send(new AddFriendMsgRequest { Toidx = ben.Id });
            await ben.Next<AddFriendMsgResponse>();
            await Block(ann, ben.Id);
            ben.Send(new AddFriendRequest { Idx = ann.Id });
            Assert.Equal(ErrorCode.SetInfoFaildForbidden, (await ben.Next<AddFriendResponse>()).Code);
            ben.Send(new FriendAddListRequest());
            Assert.Empty((await ben.Next<FriendAddListResponse>()).msgLists);
        }
    }

    [Fact]
    public async Task Whoever_asks_somebody_for_friendship_whom_he_has_blocked_hears_him_again()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        var (ben, _) = await TestClient.InHall(host, "device B");
        using (ann)
        using (ben)
        {
            await Block(ann, ben.Id);
            ann.Send(new AddFriendMsgRequest { Toidx = ben.Id });
            await ben.Next<AddFriendMsgResponse>();
            ben.Send(new AddFriendRequest { Idx = ann.Id });
            Assert.Equal(OperateResult.Success, (await ben.Next<AddFriendResponse>()).Result);
            Assert.False(host.Play((Blocks blocks) => blocks.Has(ann.Id, ben.Id)));
        }
    }

    /// <summary>Somebody's own client can name millions, and all of it would stay.</summary>
    [Fact]
    public async Task Nothing_is_kept_of_players_who_do_not_exist()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        using (ann)
        {
            for (var other = 1; other <= 20; other++)
                await ann.Post(VornaSwaggerProtocal.BlockPlayer, new() { ["playerId"] = 900_000_000 + other, ["isBlocked"] = false });
            Assert.Equal(0, host.Play((Database database) => database.Number($"SELECT count(*) FROM blocked_players")));
            ann.Send(new MatchGameRequest { gameId = 10019, playerNum = 4, isPrivate = 1 });
            await ann.Next<MatchGameInfoResponse>();
            ann.Send(new MessageInviteGame { inviteIdx = 900_000_000 });
            Assert.Equal(OperateResult.Failed, (await ann.Next<MessageInviteGameResponse>()).Result);
        }
    }

    [Fact]
    public async Task In_a_room_the_others_hear_him_and_he_gives_no_gifts()
    {
        using var ann = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        using var cem = await RoomClient.Open(host, "device C");
        using var login = await TestClient.Guest(host, "device B");
        await Block(login, ann.Id);
        foreach (var guest in (RoomClient[])[ann, ben, cem])
            await guest.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room });

        await ann.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "Can you hear me?" });
        await cem.Next<NotifySayText>(Pck.RoomNoticeSayText);
        await cem.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "Yes" });
        Assert.Equal("Yes", (await ben.Next<NotifySayText>(Pck.RoomNoticeSayText)).Text);

        host.Play((Database database) => database.Execute($"INSERT INTO mails VALUES ({ann.Id}, 'ann@example.com')"));
        Assert.True(host.Play((Purse purse) => purse.Give(ann.Id, "test", Reason.Welcome, Amount.Coins(100_000))));
        var gift = host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomGifts).First(static gift => gift is { Coins: > 0, Royal: 0, Gift: { Most: 0, Club: 0, IsPrize: false } }).Id);
        Assert.Equal((int)Enums.Code.PchatNotAllow, await ann.AskForCode(Pck.RoomCoinGift, new SendGiftReq { toId = ben.Id, giftId = gift, Number = 1 }));
        var grown = host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomGifts).First(static gift => gift.Gift!.Most > 0).Id);
        Assert.Equal((int)Enums.Code.PchatNotAllow, await ann.AskForCode(Pck.RoomFakeGiftSend, new SendFakeGiftReq { toId = ben.Id, giftId = grown, Number = 1 }));
        Assert.Equal(Success, await ann.AskForCode(Pck.RoomCoinGift, new SendGiftReq { toId = cem.Id, giftId = gift, Number = 1 }));
    }

    [Fact]
    public async Task Nobody_hears_in_another_room_of_the_gifts_of_whom_he_has_blocked()
    {
        using var ann = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        using var cem = await RoomClient.Open(host, "device C");
        using var login = await TestClient.Guest(host, "device B");
        await Block(login, ann.Id);
        await ann.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room });
        foreach (var guest in (RoomClient[])[ben, cem])
            await guest.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room + 1 });
        var castle = host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomGifts).First(static gift => gift.Diamonds >= 500 && gift.Gift is { IsBox: false }));
        var giver = host.Play((Rooms rooms) => rooms.GuestOf(ann.Id)!);
        host.Play((RoomGifts gifts) => gifts.Give(giver, giver.Room.Guests.First(static guest => guest.Person.IsComputer), castle, 1));
        await cem.Next<NotifySendDiamondGift>(Pck.RoomNoticeDiamondGift);
        Assert.Empty((await ben.Ask<PullWorldChannelMsgRes>(Pck.ROOMWCPullMsg, new PullWorldChannelMsgReq())).Messages);
        Assert.Single((await cem.Ask<PullWorldChannelMsgRes>(Pck.ROOMWCPullMsg, new PullWorldChannelMsgReq())).Messages);
        Assert.DoesNotContain(Pck.RoomNoticeDiamondGift, ben.Heard);
    }

    /// <summary>He would read half of what they talk about.</summary>
    [Fact]
    public async Task Guests_of_the_house_do_not_talk_with_somebody_whom_a_person_there_has_blocked()
    {
        using var ann = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        using var login = await TestClient.Guest(host, "device B");
        var blocked = host.Play((Rooms rooms) => rooms.Find(Room)!.Owner);
        await Block(login, blocked);
        foreach (var guest in (RoomClient[])[ann, ben])
            await guest.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room });
        for (var minute = 0; minute < 20; minute++)
        {
            host.Advance(TimeSpan.FromMinutes(1));
            await ann.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq());
        }
        Assert.NotEmpty(ann.Lines);
        Assert.DoesNotContain(ann.Lines, line => line.User.Userid == blocked);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public async Task Friends_whom_the_server_plays_answer_only_whoever_wants_to_read_them(bool isBlocked, int answers)
    {
        using var ann = await TestClient.Guest(host, "device A");
        var friend = host.Play((ComputerPlayers computers) => computers.All()[0].Id);
        host.Play((Friendships friendships) => friendships.Join(ann.Id, friend));
        if (isBlocked)
            await Block(ann, friend);
        host.Play((Happenings happenings) => happenings.Tell(new WrotePrivately(ann.Id, friend, ChatMessageType.SYSTEM_TEXT, "")));
        host.Advance(TimeSpan.FromMinutes(2));
        Assert.Equal(answers, host.Play((Database database) => database.Number($"SELECT count(*) FROM private_messages WHERE player = {ann.Id} AND sender = {friend}")));
    }
}
