/*
 * Tests both ways of raising events. Typed events hold plain handlers that run in order and let an
 * exception through to the raiser. Named events belong to an observer object, catch and log
 * exceptions, and match handlers by the types of their parameters. Invoke returns whether a
 * handler was reached. Handlers write into one shared list, which shows who ran and in what order.
 */
using Vorna.Engine;

namespace Vorna.Tests;

public class EventManagerTests
{
    const string Name = "something";
    readonly List<string> heard = [];
    readonly object first = new(), second = new(), third = new();

    public EventManagerTests() => TestApp.Start();

    [Fact]
    public void Typed_handlers_run_in_order_and_changes_during_a_raise_count_from_the_next_one()
    {
        var raised = EventManager.Inst.nameChanged;
        raised.Invoke("nobody listens");
        raised.AddListener(A);
        raised += B;
        raised += B;
        // While this raise runs, A removes one B and adds another. The raise keeps to the handlers
        // it started with, so B is still heard twice.
        raised.Invoke("1");
        Assert.Equal(["A1", "B1", "B1"], heard);

        // Takes away one of the two registrations of B, so the second raise hears it once.
        raised -= B;
        raised.Invoke("2");
        Assert.Equal(["A1", "B1", "B1", "A2", "B2"], heard);

        void A(string text)
        {
            heard.Add("A" + text);
            raised.RemoveListener(B);
            raised.AddListener(B);
        }

        void B(string text) => heard.Add("B" + text);
    }

    [Fact]
    public void A_failing_typed_handler_reaches_the_raiser()
    {
        EventManager.Inst.lostNet += () => throw new InvalidOperationException("on purpose");
        // Never runs, because the exception of the handler before it ends the raise.
        EventManager.Inst.lostNet += () => heard.Add("never");
        Assert.Throws<InvalidOperationException>(() => EventManager.Inst.lostNet.Invoke());
        Assert.Empty(heard);
    }

    [Fact]
    public void A_failing_observer_is_logged_and_the_others_hear_of_the_event()
    {
        var log = TestApp.ListenToLog();
        EventManager.AddEvent(Name, first, () => heard.Add("first"));
        EventManager.AddEvent(Name, second, () => throw new InvalidOperationException("on purpose"));
        EventManager.AddEvent(Name, third, () => heard.Add("third"));

        // The result is true although one observer failed.
        Assert.True(EventManager.Invoke(Name));
        Assert.Equal(["first", "third"], heard);
        Assert.Contains(log, line => line.Type == LogType.Exception && line.Text.Contains($"Invoke event type : {Name} exception:") && line.Text.Contains("on purpose"));
    }

    [Fact]
    public void Handlers_of_one_observer_share_their_parameters_and_go_one_by_one_or_together()
    {
        Action a = () => heard.Add("a"), b = () => heard.Add("b");
        Assert.True(EventManager.AddEvent(Name, first, a));
        Assert.True(EventManager.AddEvent(Name, first, b));
        // The same observer and name with other parameters is refused and reported as a fault. The
        // fault is taken before the null observer is tried, so the count covers this call alone.
        Assert.False(EventManager.AddEvent<int>(Name, first, _ => { }));
        Assert.Single(WiringCheckAttribute.Take());
        Assert.False(EventManager.AddEvent(Name, null!, a));

        EventManager.RemoveEvent(Name, first, a);
        Assert.True(EventManager.Invoke(Name));
        Assert.Equal(["b"], heard);

        EventManager.AddEvent("other", first, a);
        // The set names the events to keep: first loses its handler for Name but stays with
        // "other".
        EventManager.RemoveEventObserver(first, new HashSet<string> { "other" });
        Assert.False(EventManager.Invoke(Name));
        Assert.True(EventManager.Invoke("other"));
    }

    [Fact]
    public void Stopping_keeps_later_observers_out_of_this_raise_only()
    {
        EventManager.AddEvent(Name, first, () =>
        {
            heard.Add("first");
            // The list has one entry only during the first raise, so the second raise is not
            // stopped and reaches the second observer.
            if (heard.Count == 1)
                EventManager.StopEvent(Name);
        });
        EventManager.AddEvent(Name, second, () => heard.Add("second"));
        Assert.True(EventManager.Invoke(Name));
        Assert.True(EventManager.Invoke(Name));
        Assert.Equal(["first", "first", "second"], heard);
    }

    [Fact]
    public void A_message_reaches_the_handlers_of_exactly_its_type_also_under_a_commands_name()
    {
        EventManager.AddEvent<GameHall.LoginResponse>(nameof(MessageTypeV2.AccountEmojiList), first, _ => heard.Add("login"));
        EventManager.AddEvent<object>(nameof(MessageTypeV2.AccountEmojiList), second, _ => heard.Add("any"));
        object message = new GameHall.LoginResponse();

        // With argType given, only the handler declared for exactly that type hears the message,
        // and the one for object does not.
        Assert.True(EventManager.Invoke(nameof(MessageTypeV2.AccountEmojiList), message, argType: typeof(GameHall.LoginResponse)));
        Assert.Equal(["login"], heard);

        heard.Clear();
        // Raised by the command itself, the same message reaches the handler for object too.
        Assert.True(EventManager.Invoke(MessageTypeV2.AccountEmojiList, new GameHall.LoginResponse()));
        Assert.Equal(["login", "any"], heard);
        // No handler takes an int, so the result is false. The fault names the argument type and
        // ends with the file and line of this call.
        Assert.False(EventManager.Invoke(nameof(MessageTypeV2.AccountEmojiList), 5));
        var fault = Assert.Single(WiringCheckAttribute.Take());
        Assert.Contains("\"AccountEmojiList\" was raised with (Int32)", fault);
        Assert.Matches(@"\[tests/Core\.Tests/Core/EventManagerTests\.cs:\d+\]$", fault);
    }
}
