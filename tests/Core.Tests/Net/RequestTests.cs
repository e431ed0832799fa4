using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests;

public sealed class RequestTests : IDisposable
{
    /// <summary>In place of a status: the line breaks before the answer has come.</summary>
    const int Lost = 0;

    readonly RSA key = RSA.Create(2048);
    readonly ConcurrentQueue<(string Path, JsonObject Body)> heard = [];
    Func<string, (int Status, string Body)> answer = _ => (200, """{"resultCode":200}""");
    readonly Peer peer;

    public RequestTests()
    {
        App.Restart();
        peer = Peer.Start(Answer);
        DeploymentSettings.Current = new DeploymentSettings
        {
            AccountUrl = peer.Web,
            ActivityUrl = peer.Web,
            LogUrl = peer.Web,
            MailUrl = peer.Web,
            RestPublicKey = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo()),
        };
        var root = new Node("GameMain", Scene.Current.Root);
        root.AddComponent<MonoContext>();
        Loom.Initialize();
        PlayerData.Inst.SetPlayerID(1007);
        PlayerData.Inst.UpdateToken("old");
    }

    public void Dispose()
    {
        Scene.Current.Quit();
        peer.Dispose();
    }

    async Task Answer(HttpContext context)
    {
        using var reader = new StreamReader(context.Request.Body);
        var text = await reader.ReadToEndAsync();
        heard.Enqueue((context.Request.Path, text.Length == 0 ? [] : Open(text, context.Request.Headers["BlowFishString"]!)));
        var (status, body) = answer(context.Request.Path);
        if (status == Lost)
        {
            context.Abort();
            return;
        }
        context.Response.StatusCode = status;
        await context.Response.WriteAsync(body);
    }

    /// <summary>What a server does with a body.</summary>
    JsonObject Open(string body, string sealedKey)
    {
        var bytes = Convert.FromBase64String((string)JsonNode.Parse(body)!["paramJsonString"]!);
        using var aes = Aes.Create();
        aes.Key = key.Decrypt(Convert.FromBase64String(sealedKey), RSAEncryptionPadding.Pkcs1);
        return JsonNode.Parse(Encoding.UTF8.GetString(aes.DecryptCbc(bytes[16..], bytes[..16])))!.AsObject();
    }

    int Count(string path) => heard.Count(request => request.Path.Contains(path));

    [Fact]
    public void Bodies_arrive_sealed_and_signed()
    {
        string? reply = null;
        HttpRequestManager.Inst.StartHttpRequest(peer.Web + "/VornaGame/Test/Say", """{"word":"hello","token":"forged"}""", text => reply = text, null);
        TestApp.Until(() => reply != null);

        var body = heard.Single(request => request.Path.EndsWith("Say")).Body;
        Assert.Equal(["word", "token", "version", "timeSpan", "sign"], body.Select(member => member.Key));
        Assert.Equal("hello", (string)body["word"]!);
        Assert.Equal("old", (string)body["token"]!);
        var signed = $"old|{body["timeSpan"]}|{DeploymentSettings.Current.HttpProof}";
        Assert.Equal(Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(signed))), (string)body["sign"]!);
    }

    [Fact]
    public void Of_two_equal_requests_one_goes_out_and_both_callers_hear_of_its_end()
    {
        answer = _ => (200, """{"resultCode":200,"data":5}""");
        var ends = new List<string>();
        foreach (var name in new[] { "first", "second" })
        {
            VornaSwaggerClient.CreatePromise<object, int>(null, peer.Web, "/VornaGame/Test/Ask", RequestType.Post)
                .Then(value => ends.Add($"{name} {value}"))
                .Catch(x => ends.Add($"{name} {x.Message}"));
        }
        TestApp.Until(() => ends.Count == 2);
        Assert.Equal(["first 512", "second 5"], ends);
        Assert.Equal(1, Count("Ask"));
    }

    /// <summary>Much is asked only once, when he comes into the hall: he would have no skins all evening. A code by SMS may have gone out.</summary>
    [Theory]
    [InlineData(VornaSwaggerProtocal.CashierMoney, 2)]
    [InlineData(VornaSwaggerProtocal.SmsCodeJudAddNewV2, 1)]
    public void A_question_whose_answer_got_lost_is_asked_again_and_nothing_is_sent_twice(string path, int times)
    {
        answer = _ => (Count(path) > 1 ? 200 : Lost, """{"resultCode":200,"data":"here"}""");
        var end = "";
        Ask(path).Then(value => end = value).Catch(x => end = x.Message);
        TestApp.Until(() => end.Length > 0);
        Assert.Equal((times, times > 1), (Count(path), end == "here"));
    }

    /// <summary>The first question is still on its way when the player changes what it asks for.</summary>
    [Fact]
    public void Whoever_asks_after_a_change_gets_the_answer_from_after_it()
    {
        var state = "old";
        using var isFound = new ManualResetEventSlim();
        using var isAnswered = new ManualResetEventSlim();
        answer = path =>
        {
            var found = state;
            if (path.EndsWith("Change"))
                state = "new";
            else if (path.EndsWith("Ask") && found == "old")
            {
                isFound.Set();
                isAnswered.Wait(TimeSpan.FromMinutes(1));
            }
            return (200, $$"""{"resultCode":200,"data":"{{found}}"}""");
        };
        var (heardAnswers, isChanged, wasReplaced) = (new List<string>(), false, false);
        Ask("/VornaGame/Test/Ask").Then(heardAnswers.Add).Catch(_ => wasReplaced = true);
        TestApp.Until(() => isFound.IsSet);
        Ask("/VornaGame/Test/Change").Then(_ => isChanged = true);
        TestApp.Until(() => isChanged);
        Ask("/VornaGame/Test/Ask").Then(heardAnswers.Add);
        TestApp.Until(() => heardAnswers.Count > 0);
        isAnswered.Set();
        TestApp.Run(0.5);
        Assert.Equal(["new"], heardAnswers);
        Assert.True(wasReplaced);
    }

    /// <summary>The letters were asked for before one of them was read, and the answer comes after that.</summary>
    [Fact]
    public void An_answer_that_is_older_than_a_change_is_asked_for_again()
    {
        var state = "old";
        using var isAnswered = new ManualResetEventSlim();
        answer = path =>
        {
            var found = state;
            if (path == VornaSwaggerProtocal.ReadMail)
                state = "new";
            else if (path == VornaSwaggerProtocal.MailList && found == "old")
                isAnswered.Wait(TimeSpan.FromSeconds(10));
            return (200, $$"""{"resultCode":200,"data":"{{found}}"}""");
        };
        var (heardAnswers, isChanged) = (new List<string>(), false);
        Ask(VornaSwaggerProtocal.MailList).Then(heardAnswers.Add);
        TestApp.Until(() => Count("MailList") == 1);
        Ask(VornaSwaggerProtocal.ReadMail).Then(_ => isChanged = true);
        TestApp.Until(() => isChanged);
        isAnswered.Set();
        TestApp.Until(() => heardAnswers.Count > 0);
        Assert.Equal(["new"], heardAnswers);
    }

    /// <summary>The first one brings a present, the second one is refused.</summary>
    [Fact]
    public void Whoever_makes_a_change_twice_hears_what_each_has_brought()
    {
        using var isAnswered = new ManualResetEventSlim();
        var times = 0;
        answer = path =>
        {
            if (path != VornaSwaggerProtocal.SignInRecordAdd)
                return (200, """{"resultCode":200}""");
            var isFirst = Interlocked.Increment(ref times) == 1;
            isAnswered.Wait(TimeSpan.FromSeconds(10));
            return (200, isFirst ? """{"resultCode":200,"data":"present"}""" : """{"resultCode":512}""");
        };
        var heardAnswers = new List<string>();
        for (var tap = 0; tap < 2; tap++)
        {
            Ask(VornaSwaggerProtocal.SignInRecordAdd).Then(heardAnswers.Add).Catch(x => heardAnswers.Add(x.Message));
            Ask(VornaSwaggerProtocal.MailList);
            TestApp.Until(() => times == tap + 1);
        }
        isAnswered.Set();
        TestApp.Until(() => heardAnswers.Count == 2);
        Assert.Equal(["512", "present"], heardAnswers.Order());
    }

    [Fact]
    public void What_somebody_wanted_who_has_left_is_not_done_to_the_next_player()
    {
        const string path = RoomApiProtocal.RoomSettingUp;
        var sent = new List<string>();
        KnownChanges.InTurn(path, () => sent.Add("his"));
        var end = KnownChanges.Begin(path);
        KnownChanges.InTurn(path, () => sent.Add("his too"));
        PlayerData.Inst.SetPlayerID(1008);
        KnownChanges.InTurn(path, () => sent.Add("hers"));
        end();
        Assert.Equal(["his", "hers"], sent);
    }

    [Fact]
    public void Letters_and_links_of_somebody_who_has_left_are_not_shown_to_the_next_player()
    {
        using var isAnswered = new ManualResetEventSlim();
        var times = new ConcurrentDictionary<string, int>();
        answer = path =>
        {
            var whose = times.AddOrUpdate(path, 1, static (_, count) => count + 1) == 1 ? "his" : "hers";
            if (path is not (VornaSwaggerProtocal.MailList or VornaSwaggerProtocal.AccountRelateInfo))
                return (200, """{"resultCode":200}""");
            if (whose == "his")
                isAnswered.Wait(TimeSpan.FromSeconds(10));
            return (200, $$"""{"resultCode":200,"data":[{"title":"{{whose}}","registerType":1,"email":"{{whose}}"}]}""");
        };
        Ask();
        TestApp.Until(() => times.Count == 2);
        PlayerData.Inst.SetPlayerID(1008);
        PlayerData.Inst.UpdateToken("hers");
        Ask();
        TestApp.Until(static () => MailLogic.Inst.Mails.Count > 0 && PlayerData.Inst.AccuntBindMail.Length > 0);
        isAnswered.Set();
        TestApp.Until(static () => HttpRequestManager.Inst.IsIdle);
        Assert.Equal(("hers", "hers"), (MailLogic.Inst.Mails.Single().title, PlayerData.Inst.AccuntBindMail));

        static void Ask()
        {
            MailLogic.Inst.RequestMailList(true);
            PlazaHttpRequest.Inst.SendAccountRelateInfoRequest();
        }
    }

    Vorna.Promise.Promise<string> Ask(string path) => VornaSwaggerClient.CreatePromise<object, string>(null, peer.Web, path, RequestType.Post);

    [Fact]
    public void A_caller_who_fails_spoils_the_answer_for_nobody_else()
    {
        const string path = "/VornaGame/Test/Ask";
        answer = _ => (200, """{"resultCode":200,"data":5}""");
        var log = TestApp.ListenToLog();
        var heardOf = new List<string>();
        EventManager.AddEvent<int>(path, this, value => heardOf.Add($"{value}"));
        EventManager.AddEvent<string>(path + "Error", this, heardOf.Add);
        VornaSwaggerClient.CreatePromise<object, int>(null, peer.Web, path, RequestType.Post).Then(_ => throw new InvalidOperationException("on purpose")).Catch(x => heardOf.Add(x.Message));
        TestApp.Until(() => heardOf.Count > 0);
        Assert.Equal(["5"], heardOf);
        Assert.Contains("on purpose", Assert.Single(log, entry => entry.Type == LogType.Exception).Text);
        Assert.DoesNotContain(log, entry => entry.Text.Contains("deserialize"));
    }

    [Fact]
    public void A_refused_token_is_refreshed_once()
    {
        using var othersHaveFailed = new ManualResetEventSlim();
        answer = path =>
        {
            if (path.Contains("RefreshAccountToken"))
                othersHaveFailed.Wait();
            return path.Contains("LoggerWrite") ? (200, """{"resultCode":200}""") : (401, "");
        };
        var isRefused = false;
        EventManager.AddEvent<string>(VornaSwaggerProtocal.RefreshAccountTokenV2 + "Error", this, _ => isRefused = true);
        var failed = 0;
        for (var i = 0; i < 3; i++)
            HttpRequestManager.Inst.StartHttpRequest($"{peer.Web}/VornaGame/Test/Ask{i}", "", null, _ => failed++);
        TestApp.Until(() => failed == 3);
        othersHaveFailed.Set();
        TestApp.Until(() => isRefused);
        TestApp.Run(1);
        Assert.Equal(1, Count("RefreshAccountToken"));

        answer = path => path.Contains("RefreshAccountToken") ? (200, """{"resultCode":200,"data":{"token":"new"}}""") : (401, "");
        HttpRequestManager.Inst.StartHttpRequest($"{peer.Web}/VornaGame/Test/Ask", "", null, null);
        TestApp.Until(() => PlayerData.Inst.token == "new");
    }

    [Theory]
    [InlineData(200, "<html>")]
    [InlineData(200, "")]
    [InlineData(200, """{"data":5}""")]
    [InlineData(200, """{"resultCode":200,"data":"five"}""")]
    [InlineData(200, """{"resultCode":200,"resultCode":200,"data":5}""")]
    [InlineData(200, """{"resultCode":512}""")]
    [InlineData(404, "")]
    public void Whatever_comes_back_settles_the_call(int status, string body)
    {
        answer = _ => (status, body);
        var failures = new List<string>();
        var events = new List<string>();
        EventManager.AddEvent<string>("/VornaGame/Test/AskError", this, events.Add);
        VornaSwaggerClient.CreatePromise<object, int>(null, peer.Web, "/VornaGame/Test/Ask", RequestType.Post)
            .Then(_ => failures.Add("success"))
            .Catch(x => failures.Add(x.Message));
        TestApp.Until(() => events.Count > 0);
        Assert.Equal(failures, events);
        Assert.DoesNotContain("success", failures);
    }

    [Fact]
    public void A_server_list_without_a_time_leaves_the_clock_alone()
    {
        TimeHelper.SyncServerTime(1_900_000_000_000);
        answer = _ => (200, """{"resultCode":200,"data":{"serverNode":[{"host":"ws://127.0.0.1:1"}]}}""");
        var isDone = false;
        LoginHttpRequest.Inst.RequestGatewayUrl(() => isDone = true);
        TestApp.Until(() => isDone);
        Assert.InRange(TimeHelper.ServerMilliseconds, 1_900_000_000_000, 1_900_000_060_000);

        answer = _ => (200, """{"resultCode":200}""");
        isDone = false;
        LoginHttpRequest.Inst.RequestGatewayUrl(() => isDone = true);
        TestApp.Until(() => isDone);
        Assert.InRange(TimeHelper.ServerMilliseconds, 1_900_000_000_000, 1_900_000_060_000);
        Assert.Contains("ws://127.0.0.1:1", PlayerPrefs.GetString("GatewayServerCache"));
    }

    [Fact]
    public void Offers_are_asked_for_once_in_half_an_hour()
    {
        Clock.MoveByHand();
        PlazaHttpRequest.Inst.RequestPopupInfoModels(true);
        PlayerData.Inst.SetLudoWins(0, 1);
        PlazaHttpRequest.Inst.RequestPopupInfoModels(false);
        TestApp.Until(() => Count("ActivityPopupInfoModels") == 1);
        PlazaHttpRequest.Inst.RequestPopupInfoModels(false);
        TestApp.Run(60);
        Assert.False(PlazaHttpRequest.Inst.PopInfoExpired);
        Clock.Advance(1800);
        Assert.True(PlazaHttpRequest.Inst.PopInfoExpired);
        // While the first answer is on its way the same question is not sent again.
        TestApp.Until(() =>
        {
            Clock.Advance(1800);
            PlazaHttpRequest.Inst.RequestPopupInfoModels(false);
            return Count("ActivityPopupInfoModels") == 2;
        });
    }

    [Fact]
    public void Masked_texts_hold_no_secret()
    {
        var text = Secrets.Mask("""{"data":{"id":5,"token":"abc\"d","accountToken": "x","mobile":123,"email":"a@b","pinCode":null,"name":"Ann"},"sign":"cut""");
        Assert.Equal("""{"data":{"id":5,"token":"***","accountToken": "***","mobile":"***","email":"***","pinCode":"***","name":"Ann"},"sign":"***""" + "\"", text);
    }

    [Theory]
    [InlineData("""{\"token\":\"abc\",\"id\":5}""", """{\"token\":"***",\"id\":5}""")]
    [InlineData("GET /a?id=5&myTokens=abc&Sign=x y", "GET /a?id=5&myTokens=***&Sign=*** y")]
    [InlineData("a.b+c@d.example.org,e@f.gh+i@j.kl and m@n", "***,****** and m@n")]
    public void Secrets_are_found_wherever_they_stand(string text, string masked) => Assert.Equal(masked, Secrets.Mask(text));

    [Theory]
    [InlineData("token")]
    [InlineData("a.b")]
    [InlineData("\\")]
    [InlineData("a@")]
    [InlineData("&token")]
    public void A_long_text_without_secrets_is_soon_looked_through(string part)
    {
        var text = "\"" + string.Concat(Enumerable.Repeat(part, 200_000));
        Assert.Equal(text, Secrets.Mask(text));
    }
}
