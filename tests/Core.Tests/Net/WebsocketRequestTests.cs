/*
 * Checks WebsocketRequestManager, which holds requests until they are answered, removed or out of
 * time. Its clock moves only by the seconds handed to Process, so the tests need no real waiting.
 * Requests made through Ask write their name into late when their time runs out, which shows who
 * was told and how often.
 */
namespace Vorna.Tests;

public sealed class WebsocketRequestTests
{
    readonly WebsocketRequestManager requests = new();
    readonly List<string> late = [];

    WebsocketRequestHandle Ask(WebsocketRequestEnum kind, string name, float seconds = 5) => requests.AddRequest(kind, () => late.Add(name), seconds);

    [Fact]
    public void Whoever_gets_no_answer_in_time_is_told_once()
    {
        Ask(WebsocketRequestEnum.MiniGameStart, "start");
        Ask(WebsocketRequestEnum.SlotMachineSpin, "spin");
        requests.Process(2.5f);
        requests.ConfirmRequest(WebsocketRequestEnum.SlotMachineSpin);
        // A confirmed request is still listed right after its confirmation; a later Process drops
        // it without calling back.
        Assert.True(requests.HasRequest(WebsocketRequestEnum.SlotMachineSpin));
        requests.Process(2.5f);
        // Two steps of 2.5 have already reached the limit of 5, so this one only proves that
        // "start" is not told twice.
        requests.Process(5);
        Assert.Equal(["start"], late);
        Assert.False(requests.HasRequest(WebsocketRequestEnum.SlotMachineSpin, out var none));
        Assert.Equal(-1, none);
    }

    [Fact]
    public void Of_two_alike_the_older_one_is_answered_and_numbers_never_come_back()
    {
        Ask(WebsocketRequestEnum.CheckIn, "older");
        var newer = Ask(WebsocketRequestEnum.CheckIn, "newer");
        requests.RemoveRequest(WebsocketRequestEnum.CheckIn);
        Assert.True(requests.HasRequest(WebsocketRequestEnum.CheckIn, out var left));
        Assert.Equal(newer.idx, left);
        requests.ConfirmRequest(newer);
        requests.Process(9);
        Ask(WebsocketRequestEnum.Repair, "cleared");
        requests.Clear();
        // Three requests came before, numbered 1 to 3, and Clear does not set the count back, so
        // this one gets 4.
        Assert.Equal(4, Ask(WebsocketRequestEnum.Repair, "last").idx);
        Assert.Empty(late);
    }

    [Fact]
    public void A_game_may_start_over_when_the_time_is_up()
    {
        Ask(WebsocketRequestEnum.Upgrade, "upgrade");
        requests.AddRequest(WebsocketRequestEnum.MiniGameStart, () =>
        {
            // The callback empties the list and adds to it while Process is still going through
            // it. "upgrade" ran out in the same step but is never told, so the request added last
            // has its turn first. The new one starts with its full time.
            requests.Clear();
            Ask(WebsocketRequestEnum.MiniGameStart, "again");
        }, 5);
        requests.Process(5);
        Assert.True(requests.HasRequest(WebsocketRequestEnum.MiniGameStart));
        requests.Process(5);
        Assert.Equal(["again"], late);
    }
}
