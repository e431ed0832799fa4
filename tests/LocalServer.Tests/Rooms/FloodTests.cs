using GameHall;
using Web;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>Somebody's own client is faster than any hand, and asks for what ours doesn't offer. The server's time stands meanwhile.</summary>
public sealed class FloodTests : ServerTests
{
    const int Success = 1000;
    const long Room = 100_001;

    protected override ServerOptions Options => base.Options with { Speed = 0 };

    async Task<RoomClient> Enter(string device, bool looksIn = false)
    {
        var client = await RoomClient.Open(host, device);
        Assert.Equal(Success, (await client.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room, preEnter = looksIn })).Code);
        return client;
    }

    int Find(Func<Good, bool> wanted) => host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.Stickers).First(wanted).Id);

    [Fact]
    public async Task Nobody_comes_and_goes_all_the_time()
    {
        using var ana = await Enter("device A");
        using var ben = await RoomClient.Open(host, "device B");
        var entries = 0;
        for (var times = 0; times < 100; times++)
        {
            if (await ben.AskForCode(Pck.RoomLogin, new LogInReq { roomId = Room }) == Success)
                entries++;
            await ben.AskForCode(Pck.RoomLogout, new LogOutReq());
        }
        Assert.InRange(entries, 1, 20);
        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(Success, await ben.AskForCode(Pck.RoomLogin, new LogInReq { roomId = Room }));
    }

    [Fact]
    public async Task Sixty_dice_do_not_fall_at_once()
    {
        using var ana = await Enter("device A");
        var fallen = 0;
        for (var times = 0; times < 50; times++)
            if (await ana.AskForCode(Pck.RoomRecCenterRoll, new RecCenterRollReq()) == Success)
                fallen++;
        Assert.InRange(fallen, 1, 10);
    }

    /// <summary>Each opens a window over the last one, and he would never get to the door.</summary>
    [Fact]
    public async Task Nobody_is_called_to_seats_and_games_all_the_time()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var room = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        for (var times = 0; times < 10; times++)
        {
            await ana.AskForCode(Pck.RoomMicInvite, new InviteMicReq { Invitee = ben.Id, micOrder = 2 });
            await ana.AskForCode(Pck.RoomMemberInvite, new RoomMemberInviteReq { userId = ben.Id });
            await ana.AskForCode(Pck.RoomTurntableEnd, new TurntableEndReq { turntableUuid = (await ana.Ask<TurntableCreateRes>(Pck.RoomTurntableCreate, new TurntableCreateReq { maxPlayers = 10, Duration = 10 })).Turntable?.Uuid ?? "" });
            await ana.AskForCode(Pck.ROOMBINGOReturn, new BingoGameConfigReturnReq { bingoId = (await ana.Ask<BingoGameConfigSubmitRes>(Pck.ROOMBINGOConfig, new BingoGameConfigSubmitReq { Conf = new() { maxUser = 50 } })).bingoId });
            host.Advance(TimeSpan.FromSeconds(0.5));
        }
        await ana.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "Play!" });
        Assert.InRange((await ben.HeardUntilLine()).Count(static news => news is Pck.RoomNoticMicInvite or Pck.RoomNoticeMemberInvite or Pck.RoomNoticeTurntableCreate or Pck.ROOMBINGONOTIFYEntrance), 4, 20);
    }

    [Fact]
    public async Task Nobody_is_called_to_dares_and_votes_all_the_time()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var room = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        for (var times = 0; times < 20; times++)
        {
            await ana.AskForCode(Pck.RoomTdSpin, new TruthDareGameSpinReq());
            await ana.AskForCode(Pck.RoomTdEnd, new TruthDareGameEndReq { Uuid = (await ana.Ask<TruthDareGameViewRes>(Pck.RoomTdView, new TruthDareGameViewReq())).Game?.Uuid ?? "" });
            var vote = (await ana.Ask<EnableVoteRes>(Pck.ROOMVoteEnable, new EnableVoteReq())).Uuid;
            await ana.AskForCode(Pck.ROOMVoteStart, new StartVoteReq { Uuid = vote, Duration = 60 });
            await ana.AskForCode(Pck.ROOMVoteEnd, new EndVoteReq { Uuid = vote });
            host.Advance(TimeSpan.FromSeconds(0.5));
        }
        await ana.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "Play!" });
        Assert.InRange((await ben.HeardUntilLine()).Count(static news => news is Pck.RoomTdNotifyLotteryShow or Pck.ROOMVoteNotifyStart), 4, 20);
    }

    /// <summary>The play of everybody stood still for half a minute.</summary>
    [Fact]
    public async Task Whoever_is_named_many_times_in_one_request_is_meant_once()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var room = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        var before = Changes();
        long[] named = [.. Enumerable.Repeat((long)ben.Id, 10_000)];
        Assert.True((await ana.Ask<RespDeckLabelEdit>("/room/deck_label_edit", new ReqDeckLabelEdit { UserIds = named, Label = 1 }))!.Succ);
        Assert.Single((await ana.Ask<GhostKickRes>(Pck.RoomGhostKick, new GhostKickReq { userIds = named })).Kicks);
        Assert.InRange(Changes() - before, 2, 1_000);

        long Changes() => host.Play((Database database) => database.Number($"SELECT total_changes()"));
    }

    /// <summary>Each was written down by itself while everybody waited.</summary>
    [Fact]
    public async Task Two_hundred_boxes_are_opened_together()
    {
        const int FableBox = 80_071;
        using var ana = await Enter("device A");
        using var ben = await Enter("device B");
        host.Play((Database database) => database.Execute($"INSERT INTO mails VALUES ({ana.Id}, 'ana@example.com')"));
        host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, Amount.Diamonds(100_000_000)));
        var before = Changes();
        Assert.Equal(Success, await ana.AskForCode(Pck.RoomDiamondGift, new SendDiamondGiftReq { giftId = FableBox, toId = ben.Id, Number = 199 }));
        host.Advance(TimeSpan.FromSeconds(0.1));
        Assert.NotEmpty((await ben.Next<NotifyUnpackBoxGift>(Pck.ROOMNOTICEUnpackBoxGift)).Details);
        Assert.InRange(Changes() - before, 5, 100);

        long Changes() => host.Play((Database database) => database.Number($"SELECT total_changes()"));
    }

    [Fact]
    public async Task Nobody_fills_the_disk_with_reports()
    {
        using var ana = await RoomClient.Open(host, "device A");
        for (var times = 0; times < 50; times++)
            await ana.Ask<ReportRsp>("/search/report", new ReportReq { Source = 1, SourceId = Room, Content = "Rude", imgUrl = new string('!', 60_000) });
        Assert.InRange(host.Play((Database database) => database.Number($"SELECT count(*) FROM room_reports")), 5, 25);
    }

    [Fact]
    public async Task No_line_pushes_all_others_out_of_sight()
    {
        using var ana = await Enter("device A");
        using var ben = await Enter("device B");
        await ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = string.Join("\n", Enumerable.Repeat("!", 250)) });
        Assert.InRange((await ana.Next<NotifySayText>(Pck.RoomNoticeSayText)).Text.Count('\n'), 1, 10);
        var words = new ReqBackpackGoodsUse { RoomId = Room, GoodsId = 1, GoodsType = FlyingWords.CardType, Num = 1, Extra = new() { Msg = "Over\r\nthe\nroom" } };
        Assert.Equal(1, (await ben.Ask<RespBackpackItemsUse>("/room/goods_use", words))!.Succ);
        Assert.Equal("Over the room", (await ana.Next<NotifyShotBarrage>(Pck.RoomNotifyBarrage)).Barrage.Message);
    }

    [Fact]
    public async Task Whoever_only_looks_in_lets_no_words_fly()
    {
        using var ana = await Enter("device A", looksIn: true);
        var words = new ReqBackpackGoodsUse { RoomId = Room, GoodsId = 1, GoodsType = FlyingWords.CardType, Num = 1, Extra = new() { Msg = "Unseen" } };
        Assert.NotEqual(1, (await ana.Ask<RespBackpackItemsUse>("/room/goods_use", words))!.Succ);
        await ana.Ask<ConfirmPreviewEnterRes>(Pck.RoomComfirmPreEnter, new ConfirmPreviewEnterReq());
        Assert.Equal(1, (await ana.Ask<RespBackpackItemsUse>("/room/goods_use", words))!.Succ);
    }

    [Fact]
    public async Task Where_nobody_may_write_nobody_sends_pictures()
    {
        using var ana = await Enter("device A");
        var sticker = Find(static sticker => sticker.Royal == 0);
        Assert.Equal(Success, await ana.AskForCode(Pck.ROOMSENDSTICKERSpec, new SendSpecStickerReq { sId = sticker }));
        host.Play((Database database) => database.Execute($"INSERT INTO room_chat_limits VALUES ({Room}, {(int)ChatLimit.Nobody})"));
        Assert.Equal((int)Code.ChatAllLimit, await ana.AskForCode(Pck.ROOMSENDSTICKERSpec, new SendSpecStickerReq { sId = sticker }));
    }

    [Fact]
    public async Task Royal_pictures_go_to_all_rooms_from_royals_only()
    {
        using var ana = await Enter("device A");
        foreach (var sticker in (int[])[Find(static sticker => sticker.Royal > 0), 987_654])
            Assert.NotEqual(Success, await ana.AskForCode(Pck.ROOMWCSendRoyalSticker, new SendWorldChannelRoyalStickerReq { sId = sticker }));
        Assert.NotEqual(Success, await ana.AskForCode(Pck.ROOMWCSendSticker, new SendWorldChannelStickerReq { sId = 987_654 }));
    }

    [Fact]
    public async Task A_stranger_is_not_called_to_a_table_without_end()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        var (ben, _) = await TestClient.InHall(host, "device B");
        using (ann)
        using (ben)
        {
            ann.Send(new MatchGameRequest { gameId = 10019, playerNum = 4, isPrivate = 1 });
            await ann.Next<MatchGameInfoResponse>();
            var sent = 0;
            for (var times = 0; times < 50; times++)
            {
                ann.Send(new MessageInviteGame { inviteIdx = ben.Id });
                if ((await ann.Next<MessageInviteGameResponse>()).Result == OperateResult.Success)
                    sent++;
            }
            Assert.InRange(sent, 1, 5);
        }
    }
}
