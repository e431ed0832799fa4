/*
 * Runs the room connection, RoomNet, against a test server and checks in which order answers are
 * heard and what becomes of the login when a line is dropped, replaced or refused. The constructor
 * logs a client in and waits for the rooms to accept it, so a test begins with a working line, and
 * Dispose ends the client. The tests then collect what callbacks report in local variables and let
 * the program run through TestApp.Until until the expected report has come.
 */
using Enums;
using Xclient;

namespace Vorna.Tests;

public sealed class RoomNetTests : IDisposable
{
    const long Room = 100_001;

    readonly TestClient client = new();

    public RoomNetTests()
    {
        TestClient.LogIn();
        // The line to the rooms logs in on its own account, so it is awaited here; without this a
        // test could send or disconnect in the middle of that login.
        TestApp.Until(() => RoomNet.Inst.Authed);
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void Handler_event_and_caller_hear_an_answer_in_this_order()
    {
        var heard = new List<string>();
        var room = ChatRoom.RoomLogic.Inst.LogicData;
        room.roomId = Room;
        // The event notes the value of roomLogined at the moment it runs, so "handled: True" shows
        // that the handler had stored the login before the event went out.
        EventManager.AddEvent<LogInRes>(nameof(Pck.RoomLogin), this, _ => heard.Add($"event, handled: {room.roomLogined.Value}"));
        // A missing reply compares as false and gives "caller False", so the test fails on it
        // instead of throwing.
        RoomNet.Inst.SendMsg<LogInReq, LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room }, reply => heard.Add($"caller {reply?.Online > 0}"));
        TestApp.Until(() => heard.Count >= 2);
        // The logic of the rooms may have entered by itself meanwhile, and been answered too.
        Assert.Equal(["event, handled: True", "caller True"], heard.Take(2));
    }

    [Fact]
    public void Each_of_two_who_ask_the_same_at_once_hears_his_answer()
    {
        var heard = new List<string>();
        void Say(string text) => RoomNet.Inst.SendMsg(Pck.RoomSayText, Messages.Encode(new SayTextReq { Text = text }), null, _ => heard.Add(text));
        Say("first");
        Say("second");
        TestApp.Until(() => heard.Contains("second"));
        // The wait above ends with the first "second". Running on a little gives a doubled
        // callback time to show up as a third entry.
        TestClient.Settle();
        Assert.Equal(["first", "second"], heard);
    }

    /// <summary>On a busy machine the thread of a line that was given up goes on for a while.</summary>
    [Fact]
    public void An_old_line_that_ends_late_does_not_take_the_new_one_with_it()
    {
        using var isHeld = new ManualResetEventSlim();
        using var goesOn = new ManualResetEventSlim();
        var opened = 0;
        EventManager.Inst.RoomNetConnectedNotCheckOnMainThread += () =>
        {
            // Only the first opening is held: the counter gives 1 for it and 2 or more for later
            // ones, which return at once and let the new line log in.
            if (Interlocked.Increment(ref opened) > 1)
                return;
            isHeld.Set();
            goesOn.Wait(TimeSpan.FromMinutes(1));
        };
        RoomNet.Inst.Reconnect();
        TestApp.Until(() => isHeld.IsSet);
        RoomNet.Inst.Disconnet();
        RoomNet.Inst.StartConnect();
        TestApp.Until(() => RoomNet.Inst.Authed);

        var ended = 0;
        // This is added only now, after the new line is in, so that the end counted below is that
        // of the held line and not of an earlier one.
        EventManager.Inst.RoomNetDisConnectNotCheckOnMainThread += () => Interlocked.Increment(ref ended);
        goesOn.Set();
        TestApp.Until(() => Volatile.Read(ref ended) > 0);
        TestApp.Run(0.5);
        Assert.True(RoomNet.Inst.Authed);
    }

    /// <summary>The hall gives a new ticket when the player comes back to it, and the rooms' line may come back a moment before with the old one.</summary>
    [Fact]
    public void Whoever_comes_with_an_old_ticket_is_not_known()
    {
        using var rooms = Peer.ForSockets(static async socket =>
        {
            await socket.Hear();
            // The outer code says success and only the AuthRes inside refuses the ticket, so the
            // client has to look at the inner code.
            await socket.Say(Messages.Encode(new BusinessRes { Msghead = (int)Pck.Authentication, Code = (int)Code.Succ, Body = Messages.Encode(new AuthRes { Code = RoomTicket.Unknown }) }));
            await socket.Stay();
        });
        RoomNet.Inst.Disconnet();
        DeploymentSettings.Current = DeploymentSettings.Current with { RoomSocket = rooms.Socket };
        bool? isKnown = null;
        EventManager.AddEvent<AuthRes>(nameof(Pck.Authentication), this, answer =>
        {
            // The first refusal fixes the value, and ??= keeps later ones from changing it. Authed
            // is read inside the event, before a further attempt could alter it.
            if (answer.Code == RoomTicket.Unknown)
                isKnown ??= RoomNet.Inst.Authed;
        });
        RoomNet.Inst.StartConnect();
        TestApp.Until(() => isKnown != null);
        Assert.False(isKnown);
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

        // No frame runs between this call and the assertions, so LogOut must have closed the line
        // by the time it returns.
        HallManager.m_inst.LogOut(false);
        Assert.True(RoomNet.Inst.IsDispose);
        Assert.False(RoomNet.Inst.Authed);
    }
}
