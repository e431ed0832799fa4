using Enums;
using Net.Message;
using Net.Message.Handle;
using Vorna.Engine;
using Xclient;

namespace Vorna.Tests;

public sealed class RoomNetTests : IDisposable
{
    const long Room = 100_001;

    readonly TestClient client = new();
    readonly Heard heard = new();

    public RoomNetTests()
    {
        MessageManager.Inst.RegisterHandler(heard);
        TestClient.LogIn();
        TestApp.Until(() => RoomNet.Inst.Authed);
    }

    public void Dispose() => client.Dispose();

    sealed class Heard : IBaseHandler
    {
        public readonly List<string> Lines = [];

        [RoomMessageBody(Pck.RoomLogin)]
        void OnLogin(LogInRes reply) => Lines.Add($"in {reply.Room?.Roomid}");

        [RoomMessageBody(Pck.RoomSayText)]
        void OnSaid(SayTextRes reply, int code) => Lines.Add($"said {reply.Text} {code}");
    }

    [Fact]
    public void Handler_event_and_caller_hear_an_answer_in_this_order()
    {
        EventManager.AddEvent<LogInRes>(nameof(Pck.RoomLogin), this, reply => heard.Lines.Add($"event {reply.Code}"));
        RoomNet.Inst.SendMsg<LogInReq, LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room }, reply => heard.Lines.Add($"caller {reply?.Online > 0}"));
        TestApp.Until(() => heard.Lines.Count == 3);
        Assert.Equal([$"in {Room}", "event 1000", "caller True"], heard.Lines);
    }

    [Fact]
    public void The_line_comes_back_with_the_server_and_goes_with_the_player()
    {
        var lost = 0;
        EventManager.Inst.RoomNetDisConnect += () => lost++;
        client.StopServer();
        TestApp.Until(() => !RoomNet.Inst.Authed && lost > 0);
        client.StartServer();
        TestApp.Until(() => RoomNet.Inst.Authed);

        HallManager.m_inst.LogOut(false);
        Assert.True(RoomNet.Inst.IsDispose);
        Assert.False(RoomNet.Inst.Authed);
    }
}
