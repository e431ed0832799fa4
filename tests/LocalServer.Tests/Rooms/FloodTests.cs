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
