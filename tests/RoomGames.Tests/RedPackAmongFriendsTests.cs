using Vorna.LocalServer;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>A red pack in a small room, in which three people want one of two parts: nobody from outside takes any.</summary>
public sealed class RedPackAmongFriendsTests : EveningInRoom
{
    const int Coins = 800, Empty = 1110;

    readonly Visitor eve;
    readonly RedPackModel pack;

    public RedPackAmongFriendsTests() : base(areSeated: false)
    {
        eve = Wait(() => Visitor.Open(client.Server, "device of Eve"));
        Wait(() => eve.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        // From here on the server's time goes on by steps only, so nobody else comes, and nobody is quicker.
        TestApp.Server = null;
        var here = client.Server.Play((LocalServer.Rooms rooms) =>
        {
            var here = rooms.Find(room)!;
            foreach (var guest in here.Guests.Where(static guest => guest.Person.IsComputer).ToArray())
                rooms.Leave(guest);
            return here;
        });
        client.Server.Play((Company company) => Assert.NotNull(company.BringSomebody(here)));
        Assert.True(client.Server.Play((RedPacks packs) => packs.Drop(here, Coins)));
        pack = Hears<NotifyRecvRedPack>(Pck.RoomRpNotifyRecv).M;
        Assert.Equal(2, pack.leftNum);
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_mail");
        // Not a moment later: whoever has come meanwhile would begin to take parts too.
        client.Server.Advance(TimeSpan.FromMilliseconds(pack.elapsedAt * 1000 - client.Server.Play((ServerClock clock) => clock.Milliseconds)));
        Hand.See(UIDataMgr.UIRedPack, "btn_open");
    }

    public override void Dispose()
    {
        eve.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    Code[] OpenAtOnce() => [.. Wait(() => Task.WhenAll(((Visitor[])[ben, eve]).Select(Open))).Order()];

    async Task<Code> Open(Visitor person) => (Code)(await person.Ask<UnpackRedPackRes>(Pck.RoomRpUnpack, new UnpackRedPackReq { Uuid = pack.Uuid })).Code;

    List<RedPackUnpackUserRecord> Parts => Asks<ShowRedPackDetailsRes>(Pck.RoomRpShowDetails, new UnpackRedPackReq { Uuid = pack.Uuid }).Records;

    [Fact]
    public void The_last_part_goes_to_one_of_two_who_want_it_at_once()
    {
        Hand.Tap(UIDataMgr.UIRedPack, "btn_open");
        Hand.See(UIDataMgr.UIRedPack, "btn_send");
        Assert.Equal([Code.Succ, (Code)Empty], OpenAtOnce());
        Assert.Equal((2, Coins), (Parts.Count, Parts.Sum(static part => part.Score)));
    }

    [Fact]
    public void Nobody_is_called_to_an_empty_pack_and_whoever_looks_at_it_sees_who_was_quicker()
    {
        Assert.Equal([Code.Succ, Code.Succ], OpenAtOnce());
        Hand.See(UIDataMgr.UIRedPack, "Empty");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "btn_mail"));
        Hand.Draw("empty");
        Hand.Tap(UIDataMgr.UIRedPack, "btn_details2");
        Hand.See(UIDataMgr.UIRedPack, "item");
        client.AssertNothingFailed();
    }
}
