using System.Collections.Concurrent;
using System.Net;
using System.Text.Json.Nodes;

namespace Vorna.LocalServer.Tests;

public sealed class PhoneTests : ServerTests
{
    const string Account = "/VornaGame/AccountRelation/";
    const string Account2 = "/VornaGame/V2/AccountRelation/";
    const string Password = "8f08ece610f24cb3bcc886f76ec7c92c";
    const string OtherPassword = "00000000000000000000000000000000";

    readonly ConcurrentDictionary<string, string> codes = new();

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        host.Messages.CodeSent += (address, code) => codes[address] = code;
    }

    [Fact]
    public async Task A_number_signs_up_with_its_code_and_gets_in_with_its_password_from_everywhere()
    {
        using var client = new TestClient(host.Settings);
        Assert.False((await client.Post(Account + "CheckVisitorAccount", Number("0612345")))["data"]!["isBind"]!.GetValue<bool>());
        Assert.Equal(303, await Code(client, "MobileIsRegister", Number("0612345")));

        await client.Post(Account2 + "GeeTestJudAdd", With(Number("0612345"), "codeType", 1));
        var code = codes["+49 612345"];
        Assert.Equal(103, await Code(client, "SmsCodeJudgment", With(With(Number("612345"), "codeType", 1), "smsCode", "x")));
        Assert.Equal(200, await Code(client, "SmsCodeJudgment", With(With(Number("612345"), "codeType", 1), "smsCode", code)));
        var signUp = With(With(Number("612345"), "smsCode", code), "password", Password);
        var account = (await client.Post(Account + "MobileRegisterBySmsCode", signUp))["data"]!;
        Assert.Equal((1, 1, true), (account["registerType"]!.GetValue<int>(), account["loginType"]!.GetValue<int>(), account["isRegister"]!.GetValue<bool>()));

        Assert.Equal(302, await Code(client, "MobileIsRegister", Number("612345")));
        Assert.Equal(302, await Code(client, "MobileRegisterBySmsCode", (JsonObject)signUp.DeepClone()));
        Assert.Equal(106, await Code(client, "LoginByMobilePwd", With(Number("612345"), "password", OtherPassword)));
        Assert.Equal(102, await Code(client, "LoginByMobilePwd", With(Number("612346"), "password", Password)));
        var again = (await client.Post(Account + "LoginByMobilePwd", With(Number("0612345"), "password", Password)))["data"]!;
        Assert.Equal(account["id"]!.GetValue<int>(), again["id"]!.GetValue<int>());
    }

    [Fact]
    public async Task A_forgotten_password_is_set_anew_and_ends_the_other_logins()
    {
        using var client = await WithPhone("612345");
        await client.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 3));
        var reset = With(With(Number("612345"), "smsCode", codes["+49 612345"]), "newPwd", OtherPassword);
        Assert.Equal(client.Id, (await client.Post(Account + "SetPwdBySmsCode", reset))["data"]!["id"]!.GetValue<int>());
        Assert.Equal(200, await Code(client, "LoginByMobilePwd", With(Number("612345"), "password", OtherPassword)));
        Assert.Equal(207, await Code(client, "AccountRelateInfo", []));
    }

    [Fact]
    public async Task A_code_is_good_for_five_tries()
    {
        using var client = new TestClient(host.Settings);
        await client.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 1));
        for (var attempt = 0; attempt < 5; attempt++)
            Assert.Equal(103, await Code(client, "SmsCodeJudgment", With(With(Number("612345"), "codeType", 1), "smsCode", "wrong")));
        Assert.Equal(103, await Code(client, "SmsCodeJudgment", With(With(Number("612345"), "codeType", 1), "smsCode", codes["+49 612345"])));
    }

    [Fact]
    public async Task Whoever_asks_again_within_a_minute_sees_the_same_code_again()
    {
        using var client = new TestClient(host.Settings);
        await client.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 1));
        Assert.True(codes.Remove("+49 612345", out var code));
        host.Advance(TimeSpan.FromSeconds(20));
        await client.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 1));
        Assert.Equal(code, codes["+49 612345"]);
    }

    /// <summary>A guesser would ask for one after the other.</summary>
    [Fact]
    public async Task Whoever_has_tried_a_code_too_often_gets_another_one_at_once_and_then_waits()
    {
        using var client = new TestClient(host.Settings);
        Assert.Equal(200, await Ask());
        var first = codes["+49 612345"];
        await Guess();
        Assert.Equal(200, await Ask());
        var second = codes["+49 612345"];
        Assert.NotEqual(first, second);
        Assert.Equal(200, await Code(client, "SmsCodeJudgment", With(With(Number("612345"), "codeType", 1), "smsCode", second)));
        await Guess();
        Assert.Equal(2006, await Ask());
        host.Advance(TimeSpan.FromSeconds(VerificationCodes.Pause));
        Assert.Equal(200, await Ask());
        Assert.NotEqual(second, codes["+49 612345"]);

        async Task<int> Ask() => (await client.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 1)))["resultCode"]!.GetValue<int>();

        async Task Guess()
        {
            for (var attempt = 0; attempt < 5; attempt++)
                await Code(client, "SmsCodeJudgment", With(With(Number("612345"), "codeType", 1), "smsCode", "wrong"));
        }
    }

    [Fact]
    public async Task Whoever_asks_again_when_the_server_has_begun_anew_sees_a_code_that_is_right()
    {
        using (var client = new TestClient(host.Settings))
            await client.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 1));
        codes.Clear();
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        host.Messages.CodeSent += (address, code) => codes[address] = code;
        using var again = new TestClient(host.Settings);
        await again.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 1));
        Assert.Equal(200, await Code(again, "SmsCodeJudgment", With(With(Number("612345"), "codeType", 1), "smsCode", codes.GetValueOrDefault("+49 612345") ?? "none")));
    }

    [Fact]
    public async Task A_code_that_was_sent_while_the_clock_was_wrong_keeps_nobody_from_another_one()
    {
        using var client = new TestClient(host.Settings);
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(1)));
        await client.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 1));
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(-1)));
        host.Advance(TimeSpan.FromMinutes(11));
        codes.Clear();
        await client.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 1));
        Assert.Single(codes);
    }

    [Fact]
    public async Task A_code_outlives_a_restart_of_the_server_but_not_its_ten_minutes()
    {
        using (var before = new TestClient(host.Settings))
        {
            await before.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 1));
            await before.Post(Account2 + "GeeTestJudAdd", With(Number("712345"), "codeType", 1));
        }
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);

        using var client = new TestClient(host.Settings);
        JsonObject SignUp(string number) => With(With(Number(number), "smsCode", codes[$"+49 {number}"]), "password", Password);
        Assert.Equal(200, await Code(client, "MobileRegisterBySmsCode", SignUp("612345")));
        host.Advance(TimeSpan.FromMinutes(11));
        Assert.Equal(103, await Code(client, "MobileRegisterBySmsCode", SignUp("712345")));
    }

    [Fact]
    public async Task Who_asks_for_a_thousand_codes_gets_a_few_and_takes_nobody_elses()
    {
        using var flood = new TestClient(host.Settings);
        var results = new List<int>();
        for (var number = 0; number < 30; number++)
            results.Add((await flood.Post(Account2 + "GeeTestJudAdd", With(Number($"{700_000 + number}"), "codeType", 1)))["resultCode"]!.GetValue<int>());
        Assert.Equal((200, 2006, 20), (results[0], results[^1], codes.Count));
        Assert.True(host.Play((VerificationCodes codes) => codes.Send("+49 612345", CodeType.REGISTER, "another address")));
        host.Advance(TimeSpan.FromMinutes(11));
        Assert.Equal(200, (await flood.Post(Account2 + "GeeTestJudAdd", With(Number("700001"), "codeType", 1)))["resultCode"]!.GetValue<int>());
    }

    [Fact]
    public async Task Guessing_passwords_ends_after_ten_and_goes_on_later()
    {
        using var client = await WithPhone("612345");
        for (var guess = 0; guess < 10; guess++)
            Assert.Equal(106, await Code(client, "LoginByMobilePwd", With(Number("612345"), "password", OtherPassword)));
        Assert.Equal(2006, await Code(client, "LoginByMobilePwd", With(Number("612345"), "password", Password)));
        host.Advance(TimeSpan.FromMinutes(11));
        for (var login = 0; login < 12; login++)
            Assert.Equal(200, await Code(client, "LoginByMobilePwd", With(Number("612345"), "password", Password)));
    }

    [Theory]
    [InlineData("ana\u001b[2J@example.org")]
    [InlineData("ana@example.org\n")]
    [InlineData("ana\u202e@example.org")]
    public async Task An_address_that_would_write_into_the_hosts_console_gets_no_code(string mail)
    {
        using var client = await TestClient.Guest(host, "device A");
        await client.Post(Account + "SendEmailCodeNew", new() { ["email"] = mail, ["verificationCodeTypeEnum"] = 3 });
        Assert.Empty(codes);
    }

    [Fact]
    public async Task A_mail_box_is_linked_and_then_proves_a_change_of_the_phone()
    {
        using var client = await WithPhone("612345");
        JsonObject Mail(int purpose) => new() { ["email"] = "ana@example.org", ["verificationCodeTypeEnum"] = purpose };
        Assert.Equal(200, await Inner(client, "SendEmailCodeNew", Mail(3)));
        Assert.Equal(103, await Inner(client, "VerificationEmailCode", With(Mail(3), "emailCode", "wrong")));
        Assert.Equal(200, await Inner(client, "SmsCodeJudAddNew", With(Number("612345"), "codeType", 10)));
        Assert.Equal(200, await Inner(client, "SmsCodeJudgmentNew", With(With(Number("612345"), "codeType", 10), "smsCode", codes["+49 612345"])));
        Assert.Equal(200, await Inner(client, "VerificationEmailCode", With(Mail(3), "emailCode", codes["ana@example.org"])));
        var link = (await client.Post(Account + "AccountRelateInfo", []))["data"]![0]!;
        Assert.Equal(("612345", "49", "ana@example.org"), (link["mobile"]!.GetValue<string>(), link["areaCode"]!.GetValue<string>(), link["email"]!.GetValue<string>()));

        Assert.Equal(200, await Inner(client, "SendEmailCodeNew", Mail(5)));
        Assert.Equal(200, await Inner(client, "SmsCodeJudAddNew", With(Number("777777"), "codeType", 8)));
        var change = With(With(With(Number("777777"), "smsCode", codes["+49 777777"]), "verificationType", 2), "firstVerifyCode", "wrong");
        Assert.Equal(103, await Inner(client, "AccounChangeMobileAndJudgment", (JsonObject)change.DeepClone()));
        Assert.Equal(200, await Inner(client, "AccounChangeMobileAndJudgment", With(change, "firstVerifyCode", codes["ana@example.org"])));
        Assert.Equal(200, await Code(client, "LoginByMobilePwd", With(Number("777777"), "password", Password)));
    }

    [Fact]
    public async Task Who_leaves_can_come_back()
    {
        using var client = await WithPhone("612345");
        Assert.Equal(103, await Code(client, "StopUseAccount", new() { ["type"] = 1, ["smsCode"] = "wrong" }));
        Assert.Equal(711, await Code(client, "StopUseAccount", new() { ["type"] = 0 }));
        await client.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 7));
        Assert.Equal(200, await Code(client, "StopUseAccount", new() { ["type"] = 1, ["smsCode"] = codes["+49 612345"] }));

        using var back = await ByPhone();
        Assert.Equal(client.Id, back.Id);
        Assert.Equal(GameHall.ErrorCode.LoginFaildForbidden, (await back.EnterHall(host)).Code);
        Assert.Equal(200, await Code(back, "ResumeAccount", []));
        using var again = await ByPhone();
        Assert.Equal(GameHall.OperateResult.Success, (await again.EnterHall(host)).Result);

        Task<TestClient> ByPhone() => TestClient.LogIn(host, "LoginByMobilePwd", With(Number("612345"), "password", Password));
    }

    [Fact]
    public async Task An_account_with_a_number_is_open_to_nobody_without_it()
    {
        using var client = await WithPhone("612345");
        using var next = await TestClient.Guest(host, "device A");
        Assert.NotEqual(client.Id, next.Id);

        await client.Post(Account2 + "GeeTestJudAdd", With(Number("777777"), "codeType", 6));
        await Code(client, "AccountRelateMobileAndJudgment", With(With(Number("777777"), "smsCode", codes["+49 777777"]), "password", Password));
        Assert.Equal(102, await Code(client, "LoginByMobilePwd", With(Number("777777"), "password", Password)));
    }

    [Fact]
    public async Task Who_missed_the_answer_links_his_number_again()
    {
        using var client = await WithPhone("612345");
        var again = With(With(Number("612345"), "smsCode", codes["+49 612345"]), "password", Password);
        Assert.Equal(200, await Code(client, "VisitorBindMobileAndJudgment", (JsonObject)again.DeepClone()));
        again["password"] = OtherPassword;
        Assert.Equal(106, await Code(client, "VisitorBindMobileAndJudgment", again));
    }

    /// <summary>A slow line sends his wish once more while the first one is still being worked on.</summary>
    [Fact]
    public async Task A_number_that_is_linked_twice_at_once_is_linked()
    {
        using var client = await TestClient.Guest(host, "device A");
        await client.Post(Account2 + "GeeTestJudAdd", With(Number("612345"), "codeType", 6));
        var link = With(With(Number("612345"), "smsCode", codes["+49 612345"]), "password", Password);
        var results = await Task.WhenAll(Enumerable.Range(0, 2).Select(_ => Code(client, "AccountRelateMobileAndJudgment", (JsonObject)link.DeepClone())));
        Assert.Equal([200, 200], results);
    }

    [Fact]
    public async Task Nobody_takes_away_the_only_way_into_his_account()
    {
        using var client = await WithPhone("612345");
        await client.Post(Account2 + "GeeTestJudAddNew", With(Number("612345"), "codeType", 9));
        Assert.NotEqual(200, await Inner(client, "AccounUnbindMobileAndJudgment", With(Number("612345"), "smsCode", codes["+49 612345"])));
        Assert.Equal(200, await Code(client, "LoginByMobilePwd", With(Number("612345"), "password", Password)));
    }

    [Fact]
    public async Task Who_has_no_game_at_hand_deletes_his_account_on_the_web_page()
    {
        using var client = await WithPhone("612345");
        await client.EnterHall(host);
        var pin = (await client.Post(Account + "GeneratePinCode", []))["data"]!["pinCode"]!.GetValue<string>();
        using var browser = new HttpClient();
        Assert.Contains("Eliminar mi cuenta", await browser.GetStringAsync(host.Settings.PageUrl + "/accountDel/index.html?lang=3", TestContext.Current.CancellationToken));
        Assert.Equal(HttpStatusCode.NotFound, await Enter("12"));
        Assert.Equal(HttpStatusCode.OK, await Enter(pin));
        Assert.Contains("7 days", (await client.Next<GameHall.OutGameResponse>()).statusReasonJson);
        Assert.Equal(HttpStatusCode.NotFound, await Enter(pin));
        var account = (await client.Post(Account + "LoginByMobilePwd", With(Number("612345"), "password", Password)))["data"]!;
        Assert.True(account["isStop"]!.GetValue<bool>());

        for (var guesses = 0; guesses < 9; guesses++)
            await Enter("12");
        Assert.Equal(HttpStatusCode.TooManyRequests, await Enter("12"));

        async Task<HttpStatusCode> Enter(string typed) =>
            (await browser.PutAsync($"{host.Settings.PageUrl}/accountDel/{typed}", null, TestContext.Current.CancellationToken)).StatusCode;
    }

    async Task<TestClient> WithPhone(string number)
    {
        var client = await TestClient.Guest(host, "device A");
        await client.Post(Account2 + "GeeTestJudAdd", With(Number(number), "codeType", 6));
        Assert.Equal(200, await Code(client, "AccountRelateMobileAndJudgment", With(With(Number(number), "smsCode", codes[$"+49 {number}"]), "password", Password)));
        return client;
    }

    /// <summary>The country's code comes as a text or as a number.</summary>
    static JsonObject Number(string number) => new() { ["mobile"] = number, ["areaCode"] = number.StartsWith('0') ? 49 : "49" };

    static JsonObject With(JsonObject body, string name, JsonNode value)
    {
        body[name] = value;
        return body;
    }

    static async Task<int> Code(TestClient client, string path, JsonObject body) =>
        (await client.Post(Account + path, body))["resultCode"]!.GetValue<int>();

    static async Task<int> Inner(TestClient client, string path, JsonObject body) =>
        (await client.Post(Account + path, body))["data"]!["resultCodeEnum"]!.GetValue<int>();
}
