using GameHall;
using Net.Message;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class MessageManagerTests
{
    readonly MessageManager manager;

    public MessageManagerTests()
    {
        App.Restart();
        manager = new MessageManager();
    }

    [Fact]
    public void The_handler_gets_the_message_before_the_event()
    {
        var handler = new Handler();
        manager.RegisterHandler(handler);
        EventManager.AddEvent<MatchGameResponse>("MatchGame", this, message => handler.Calls.Add($"event {message.Idx}"));

        var message = Dispatch(Command.MatchGame, Messages.Encode(new MatchGameResponse { Idx = 7 }));

        Assert.IsType<MatchGameResponse>(message);
        Assert.Equal(["handler 7", "event 7"], handler.Calls);
    }

    [Fact]
    public void A_damaged_message_reaches_nobody()
    {
        var handler = new Handler();
        manager.RegisterHandler(handler);
        EventManager.AddEvent<MatchGameResponse>("MatchGame", this, _ => handler.Calls.Add("event"));

        Assert.Null(Dispatch(Command.MatchGame, [0x10, 0xff, 0xff]));
        Assert.Empty(handler.Calls);

        Assert.NotNull(Dispatch(Command.MatchGame, []));
        Assert.Equal(["handler 0", "event"], handler.Calls);
    }

    [Fact]
    public void Only_handlers_with_a_code_hear_of_an_error()
    {
        var handler = new Handler();
        manager.RegisterHandler(handler);
        manager.DispatchGatewayError<HallMessageBody>((int)Command.MatchGame, 5, "MatchGame");
        manager.DispatchGatewayError<HallMessageBody>((int)Command.MatchCancel, 5, "MatchCancel");
        Assert.Equal(["code 5"], handler.Calls);
    }

    [Fact]
    public void Every_command_has_one_handler()
    {
        var errors = new List<string>();
        Log.Written += (text, type, _) =>
        {
            if (type is LogType.Error or LogType.Exception)
                errors.Add(text);
        };
        _ = new Node("GameMain", Scene.Current.Root);
        manager.RegisterHandlers();
        Assert.DoesNotContain(errors, text => text.Contains("two handlers"));
        Assert.DoesNotContain(errors, text => text.Contains("handler "));
    }

    object? Dispatch(Command command, byte[] body) => manager.DispatchMessage<HallMessageBody>((int)command, body, out _, 0, 0, command.ToString());

    // Not marked as a handler of the app: only these tests register it.
    sealed class Handler
    {
        public readonly List<string> Calls = [];

        [HallMessageBody(Command.MatchGame)]
        void OnMatch(MatchGameResponse message) => Calls.Add($"handler {message.Idx}");

        [HallMessageBody(Command.MatchCancel)]
        void OnCancel(MatchGameCancelResponse? message, int code) => Calls.Add($"code {code}");
    }
}
