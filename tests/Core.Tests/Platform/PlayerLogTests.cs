/*
 * Runs a client against a test server and reads the server's log to see what the player's doings,
 * errors and letters leave there. Most tests log in first, cause something on the client, and wait
 * with TestApp.Until until its text stands in client.ServerLog. Others stop the server or end the
 * client in between, to check that reports are kept for later or dropped quietly. Letters are
 * followed in the conversation that the client gets back as well.
 */
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What a player does and what goes wrong for him stands in the log of the server.</summary>
public class PlayerLogTests
{
    [Fact]
    public void The_server_s_log_tells_what_a_player_opened_and_tapped_and_what_went_wrong()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        var id = PlayerData.Inst.IDStr;

        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        // The values after the button's id are pairs of name and value. The page name moves into
        // the sentence and the mail address is masked. The escape character and the line break in
        // the price each become a space, so the value cannot begin a log line of its own.
        TrackEventManager.TagClick("shop", "buy", "100001", "page_name", "store", "mail", "ann@example.com", "price", "500\u001b[31m\nPlayer 1 left");
        // A name without its value makes the whole tap invalid, so "half" must not turn up.
        TrackEventManager.TagClick("shop", "half", "100001", "no value");
        TellTen();
        // The token is in the text twice, as "abc" in the address and as the player's real one in
        // the JSON; neither may reach the log.
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"https://x.y/?token=abc {{\"accountToken\":\"{PlayerData.Inst.token}\"}}", LogTag.HttpError, 404);

        TestApp.Until(() => client.ServerLog.Contains("HttpError") && client.ServerLog.Contains("buy"));
        var log = client.ServerLog;
        Assert.Contains($"Player {id} opened UISetting", log);
        Assert.Contains("tapped buy on store at ", log);
        Assert.Contains("(btn_id 100001, mail ***, price 500 [31m Player 1 left)", log);
        Assert.DoesNotContain("half", log);
        Assert.Contains($"Player {id} met a problem, HttpError 404: https://x.y/?token=***", log);
        Assert.DoesNotContain(PlayerData.Inst.token, log);
    }

    [Fact]
    public void What_happens_while_the_server_is_away_is_told_later_and_without_end()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        client.StopServer();

        // The oldest entry, which the 500 taps after it must push out of the limited store.
        TrackEventManager.TagClick("shop", "too old", "1");
        // The dot ends the number, so that a search for one tap cannot match another that begins
        // with the same digits.
        for (var count = 0; count < 500; count++)
            TrackEventManager.TagClick("shop", $"tap{count}.", "1");
        CLogPost.Inst.PostLog(HttpLogLevel.Error, "the line went dead", LogTag.WebSocket);
        // Gives the client three seconds to try its reports on a server that is not there; they
        // must survive those failures.
        TestApp.Run(3);
        // What is still on its way would find the next server.
        TestApp.Settle();

        client.StartServer();
        TellTen();
        TestApp.Until(() => client.ServerLog.Contains("tap499.") && client.ServerLog.Contains("the line went dead"));
        Assert.DoesNotContain("too old", client.ServerLog);
    }

    [Fact]
    public void What_a_player_writes_to_those_who_run_the_server_stands_in_its_log()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        var (sent, listed) = (false, false);
        // Nothing here asks for the list; it has to come by itself after a letter was added.
        EventManager.Inst.onFeedbackMsgList += _ => listed = true;

        PlazaHttpRequest.Inst.FeedbackMsgAdd(0, "The dice are too small", "", () => sent = true);
        PlazaHttpRequest.Inst.LoginFeedbackMsgAdd("ann@example.com", "I can't log in", "");
        PlazaHttpRequest.Inst.SendReport(new() { userList = [1234], content = "He swears" }, "");

        TestApp.Until(() => sent && listed && client.ServerLog.Contains("He swears") && client.ServerLog.Contains("I can't log in"));
        Assert.Contains("writes to you: The dice are too small", client.ServerLog);
        // The reports are numbered from 1 on this fresh server.
        Assert.Contains("reports 1234 (report 1, ", client.ServerLog);
        Assert.DoesNotContain("ann@example.com", client.ServerLog);
    }

    [Fact]
    public void A_letter_stays_in_the_conversation_and_is_thanked_for_once()
    {
        using var client = new TestClient();
        TestClient.LogIn();
        List<FeedbackMsgModelV2> shown = [];
        EventManager.Inst.onFeedbackMsgList += list => shown = list;
        PlazaHttpRequest.Inst.FeedbackMsgAdd(0, "The dice are too small", "");
        TestApp.Until(() => shown.Count == 1);
        Assert.Equal((PlayerData.Inst.id, "The dice are too small"), (shown[0].accountId, shown[0].content));

        // The question is repeated while waiting, since the flag changes only with an answer from
        // the server. It is the letter of thanks that makes it true.
        TestApp.Until(() => HallData.Inst.feedbackHasNew, meanwhile: PlazaHttpRequest.Inst.FeedbackMsgHasNew);
        PlazaHttpRequest.Inst.FeedbackMsgAdd(0, "And too red", "");
        // The three are the first letter, the thanks and the second letter.
        TestApp.Until(() => shown.Count == 3);
        // Leaves time for a second letter of thanks, which the list fetched next would then show.
        TestApp.Run(5);
        PlazaHttpRequest.Inst.FeedbackMsgList(0, 10);
        TestApp.Run(1);
        // Account 0 stands for those who run the server, in contrast to the player's own id above.
        Assert.Single(shown, letter => letter.accountId == 0 && letter.content.StartsWith("Thank you"));
        // Fetching the list counts as reading it, so the flag has to fall again.
        TestApp.Until(() => !HallData.Inst.feedbackHasNew, meanwhile: PlazaHttpRequest.Inst.FeedbackMsgHasNew);
    }

    [Fact]
    public void A_client_that_has_ended_tells_nothing_and_harms_nothing()
    {
        TestApp.Start();
        var log = TestApp.ListenToLog();
        // The reports below come after the end of the scene; they may be lost, but must log
        // neither an error nor an exception.
        Scene.Current.Quit();
        TrackEventManager.TagExpo("3000003", "hallnet_disconnet", "hallnet");
        TrackEventManager.TagNoLoginExpoImmediately("1", "news", "start");
        Assert.DoesNotContain(log, entry => entry.Type is LogType.Exception or LogType.Error);
    }

    [Fact]
    public void The_line_can_be_measured_in_both_directions()
    {
        using var client = new TestClient();
        var (size, isSent) = (0, false);
        // 0 means no answer yet and -1 a failed one, so the wait ends in both cases and the range
        // check reports the failure.
        EventManager.Inst.MeshNetworkDownloadSpeed += (_, passed, bytes) => size = passed ? bytes : -1;
        EventManager.Inst.MeshNetworkUploadSpeed += (_, passed) => isSent = passed;
        PlazaHttpRequest.Inst.SendMeshNetworkDownloadSpeed();
        TestApp.Until(() => size != 0);
        Assert.InRange(size, 100_000, 200_000);
        PlazaHttpRequest.Inst.SendMeshNetworkUploadSpeed();
        TestApp.Until(() => isSent);
    }

    static void TellTen()
    {
        for (var count = 0; count < 10; count++)
            TrackEventManager.TagExpo("1", "news", "hall");
    }
}
