using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Tests.Travel;

public sealed class TravelLoginTests : ServerTests
{
    protected override ServerOptions Options => base.Options with { Speed = 0 };

    [Fact]
    public async Task Only_a_login_that_the_player_has_just_signed_opens_the_road()
    {
        using var ana = await TravelLine.Enter(host, "ana");
        using var ben = new TravelLine((await TestClient.InHall(host, "ben")).Client);
        await ben.Call(host);
        var forged = ben.Login(host);
        forged.Sign = forged.Sign[..^1] + (forged.Sign[^1] == '0' ? '1' : '0');
        var changed = ben.Login(host);
        changed.Time = ben.Login(host, TimeSpan.FromSeconds(1)).Time;
        foreach (var login in (LoginRequest[])[forged, changed, ana.Login(host), ben.Login(host, TimeSpan.FromMinutes(6)), ben.Login(host, TimeSpan.FromDays(-1))])
        {
            var reply = await ben.Ask<LoginResponse>(login);
            Assert.Equal((OperateResult.Failed, ErrorCode.TravelFunNeedLogin), (reply.Result, reply.Code));
            Assert.Equal(OperateResult.Failed, (await ben.Ask<TurnSlotMachineResponse>(new TurnSlotMachineRequest { Rate = 1 })).Result);
        }
        Assert.Equal(OperateResult.Success, (await ben.Ask<LoginResponse>(ben.Login(host, TimeSpan.FromMinutes(1)))).Result);
    }

    [Fact]
    public async Task Whoever_comes_on_another_device_ends_the_journey_on_the_first()
    {
        var first = await TestClient.Guest(host, "ana");
        first.Device = "A";
        using var ana = await TravelLine.Enter(host, first);
        var second = await TestClient.Guest(host, "ana");
        second.Device = "B";
        using var again = await TravelLine.Enter(host, second);
        Assert.True(await ana.IsEnded());
        Assert.Equal(OperateResult.Success, (await again.Ask<TurnSlotMachineResponse>(new TurnSlotMachineRequest { Rate = 1 })).Result);
    }

    [Fact]
    public async Task A_token_that_has_ended_signs_nothing_and_its_successor_does()
    {
        using var ana = await TravelLine.Enter(host, "ana");
        var before = ana.Login(host);
        await ana.Hall.RefreshToken();
        await ana.Call(host);
        Assert.Equal(ErrorCode.TravelFunNeedLogin, (await ana.Ask<LoginResponse>(before)).Code);
        Assert.Equal(OperateResult.Success, (await ana.Ask<LoginResponse>(ana.Login(host))).Result);
    }
}
