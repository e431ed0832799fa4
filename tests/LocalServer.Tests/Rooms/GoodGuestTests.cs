using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>Guests who feel at home in a person's room.</summary>
public sealed class GoodGuestTests : ServerTests
{
    protected override ServerOptions Options => base.Options with { Speed = 0 };

    [Fact]
    public async Task A_guest_who_is_asked_belongs_to_the_room_and_thanks_whoever_makes_him_an_admin()
    {
        using var ana = await RoomClient.Open(host, "device A");
        var own = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        var words = host.Play((Phrases phrases) => phrases.In(1))!;
        List<UserModel> guests;
        do
            guests = (await Pass(10)).FindAll(user => user.Userid != ana.Id);
        while (guests.Count == 0);
        var guest = guests[0].Userid;

        await ana.Ask<RoomMemberInviteRes>(Pck.RoomMemberInvite, new RoomMemberInviteReq { userId = guest });
        await Pass(5);
        Assert.Equal(1000, (await ana.Ask<RoomMemberUpRes>(Pck.RoomMemberUp, new RoomMemberUpReq { userId = guest })).Code);
        await Pass(5);
        Assert.Contains(ana.Lines, line => line.User.Userid == guest && words.Helps.Contains(line.Text));

        async Task<List<UserModel>> Pass(int seconds)
        {
            host.Advance(TimeSpan.FromSeconds(seconds));
            return (await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Users;
        }
    }
}
