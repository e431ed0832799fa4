using System.Collections.Concurrent;
using System.Numerics;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>The phone windows, as a player goes through them, against the real server.</summary>
public sealed class PhoneWindowTests : IDisposable
{
    const string Number = "5512345678";
    const string Password = "river7stones";

    static readonly UIData window = UIDataMgr.UILogin;

    readonly TestClient client = new();
    readonly ConcurrentQueue<string> codes = [];

    public PhoneWindowTests() => client.Server.Messages.CodeSent += (_, code) => codes.Enqueue(code);

    public void Dispose() => client.Dispose();

    static void UntilInHall() => TestApp.Until(() => PlayerData.Inst.IsLogined && UIManager.Inst.ExistUI(UIDataMgr.UIMain));

    static Contacts.Password SealedPassword() => Task.Run(static () => Contacts.Seal(LoginHttpRequest.HashPassword(Password))).GetAwaiter().GetResult();

    string NextCode()
    {
        string? code = null;
        TestApp.Until(() => codes.TryDequeue(out code));
        return code!;
    }

    static void ChooseCountry(string name)
    {
        Hand.Tap(window, "Input/Country");
        Hand.See(UIDataMgr.UICountry, "Confrim");
        var list = UIManager.Inst.GetUI(UIDataMgr.UICountry)!.Node.GetComponentInChildren<List>()!;
        for (var at = 0; Row() == null && at < list.Count; at += 5)
            list.MoveTo(at);
        Pointer.Tap(Row()!.Node);
        Hand.Tap(UIDataMgr.UICountry, "Confrim");

        Text? Row() => list.Node.GetComponentsInChildren<Text>().FirstOrDefault(text => text.Content == name);
    }

    void WriteToFriend(string text)
    {
        var friend = client.Server.Play((Accounts accounts) => accounts.Create("Ben", "", 81, 0).Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false) && RoomNet.Inst.Authed);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(GameData.Inst.GetGameFriendById(friend)!));
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", text);
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "btn_send");
    }

    [Fact]
    public void A_late_list_of_countries_leaves_his_number_the_code_that_stands_before_it()
    {
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.NationalityList));
        PlazaHttpRequest.Inst.RequestCountryInfo();
        PPDefine.SetUserCountryIDLogin(PlayerData.Inst.countryDatas.First(static country => country.shortName == "TR"));
        UIManager.Inst.ShowUIForms(UIDataMgr.UILogin, null);
        TestApp.Until(static () => GameData.Inst.AreaCode == 90);

        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.NationalityList));
        TestClient.Settle();

        Assert.Equal(90, GameData.Inst.AreaCode);
    }

    [Fact]
    public void A_guest_keeps_his_account_with_a_number_and_finds_it_on_another_device()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        UntilInHall();
        var (id, name) = (PlayerData.Inst.id, PlayerData.Inst.name);
        WriteToFriend("We play at eight.");
        Assert.Equal(LocalizationManager.GetLocalizationData("link_to_write"), Hand.Text(UIDataMgr.UIFaceBookLogin, "Tip"));
        Hand.Tap(UIDataMgr.UIFaceBookLogin, "Mb");
        ChooseCountry("Mexico");
        Hand.Type(window, "Input/Number", "55 12-34");
        Hand.Tap(window, "Phone/Login");
        Hand.See(window, "Input/Wrong");
        Hand.Type(window, "Input/Number", "5678");
        Hand.Tap(window, "Phone/Login");
        var code = NextCode();
        Hand.See(window, "Sub/Code");
        Keys.Type(code == "000000" ? "111111" : "000000");
        TestApp.Until(() => UIManager.Inst.GetUI(window)!.Node.GetComponentInChildren<CodeField>()!.Content == "");
        Keys.Type(code);
        Hand.See(window, "Set/Login");
        Assert.Equal("51", Hand.Part(window, "Set/Login/Label/Text")!.GetComponent<Text>()!.Key);
        Keys.Type(Password);
        Hand.Tap(window, "Set/Login");
        TestApp.Until(() => !UIManager.Inst.ExistUI(window));
        Assert.Equal((id, false), (PlayerData.Inst.id, PlayerData.Inst.IsTourist));
        // What he wanted to write when he was asked for a number goes out now.
        TestApp.Until(() => client.Server.Play((Database database) => database.Number($"SELECT count(*) FROM private_messages WHERE sender = {id}")) == 1);

        client.Open("second", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_cancel");
        Hand.Tap(UIDataMgr.UIStart, "Mb");
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        SignIn();
        UntilInHall();
        Assert.Equal((id, name), (PlayerData.Inst.id, PlayerData.Inst.name));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Of_the_sentence_beside_the_tick_the_links_open_and_the_other_words_tick()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_cancel");
        Hand.See(UIDataMgr.UIStart, "Service/Tip");
        var (words, tick) = (Hand.Part(UIDataMgr.UIStart, "Service/Tip")!, Hand.Part(UIDataMgr.UIStart, "Service/Toggle")!.GetComponent<Toggle>()!);
        var before = tick.IsOn;
        Pointer.Tap(words.LocalToWorld(new Vector2(words.Rect.Min.X + 40, words.Rect.Centre.Y)));
        Assert.Equal(!before, tick.IsOn);
        Pointer.Tap(words.LocalToWorld(new Vector2(words.Rect.Max.X - 40, words.Rect.Centre.Y)));
        Hand.See(UIDataMgr.UIAgreement, "Close");
        Assert.Equal(!before, tick.IsOn);
    }

    [Fact]
    public void Who_signs_in_with_a_number_reads_what_stays_behind_and_finds_the_way_back_to_it()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        UntilInHall();
        var guest = PlayerData.Inst.id;
        var known = client.Server.Play((Accounts accounts) => accounts.Create("Known", "", 81, 0).Id);
        var password = SealedPassword();
        client.Server.Play((Contacts contacts) => contacts.Link(new PhoneNumber("52", Number), known, password));

        LoginHttpRequest.Inst.LoginOut();
        Hand.Tap(UIDataMgr.UIStart, "Mb");
        SignIn();
        Hand.See(UIDataMgr.UISelect, "Confrim");
        Assert.Contains("level 1, 20,000 coins", Hand.Text(UIDataMgr.UISelect, "Content"));
        Hand.Tap(UIDataMgr.UISelect, "Confrim");
        UntilInHall();
        Assert.Equal(known, PlayerData.Inst.id);

        LoginHttpRequest.Inst.LoginOut();
        Hand.Tap(UIDataMgr.UIStart, "Guest");
        UntilInHall();
        Assert.Equal(guest, PlayerData.Inst.id);
    }

    [Fact]
    public void Who_signs_in_with_another_account_from_the_hall_finds_no_tasks_of_the_guest_there()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        UntilInHall();
        var known = client.Server.Play((Accounts accounts) => accounts.Create("Known", "", 81, 0).Id);
        var password = SealedPassword();
        client.Server.Play((Contacts contacts) => contacts.Link(new PhoneNumber("52", Number), known, password));
        HallNet.Inst.SendDailyTaskRequest(1, 0);
        TestApp.Until(static () => HallData.Inst.dailyTaskList.Count > 0);
        GuestWish.Inst.AskToLink(GuestWish.ToBuy);
        Hand.Tap(UIDataMgr.UIFaceBookLogin, "Mb");
        SignIn();
        Hand.Tap(UIDataMgr.UISelect, "Confrim");
        UntilInHall();
        Assert.Equal((known, 0), (PlayerData.Inst.id, HallData.Inst.dailyTaskList.Count));
    }

    [Fact]
    public void Nobody_is_asked_to_link_what_may_be_linked_already()
    {
        TestClient.LogIn();
        client.LinkPhone();
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwagger.VornaSwaggerProtocal.AccountRelateInfo));
        UIManager.Inst.ShowUIForms(UIDataMgr.UILinkAcc);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        Assert.False(Hand.Shows(UIDataMgr.UILinkAcc, "PhoneItem/Btn"));
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwagger.VornaSwaggerProtocal.AccountRelateInfo));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UILinkAcc, "PhoneItem/Btn"));
        Assert.StartsWith("+49", Hand.Text(UIDataMgr.UILinkAcc, "PhoneItem/Txt"));
    }

    [Fact]
    public void Whoever_lets_a_deleted_account_go_keeps_his_guest_with_a_new_number()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        UntilInHall();
        var guest = PlayerData.Inst.id;
        var deleted = client.Server.Play((Accounts accounts) => accounts.Create("Deleted", "", 81, 0).Id);
        var password = SealedPassword();
        client.Server.Play((Contacts contacts) => contacts.Link(new PhoneNumber("52", Number), deleted, password));
        client.Server.Play((StoppedAccounts stopped) => stopped.Stop(deleted));

        LoginHttpRequest.Inst.LoginOut();
        Hand.Tap(UIDataMgr.UIStart, "Mb");
        SignIn();
        Hand.Tap(UIDataMgr.UISelect, "Confrim");
        Hand.Tap(UIDataMgr.UIActivityAcc, "cancel");

        Hand.Tap(UIDataMgr.UIStart, "Mb");
        Hand.See(window, "Phone/Login");
        UIManager.Inst.GetUI(window)!.Node.FindBelow("Number")!.GetComponent<InputField>()!.SetWithoutEvent("");
        Hand.Type(window, "Input/Number", "5587654321");
        Hand.Tap(window, "Phone/Login");
        TypeCode(window);
        Hand.Type(window, "Set/Number", Password);
        Hand.Tap(window, "Set/Login");
        Hand.Tap(UIDataMgr.UILoginTips, "Btns/Confrim");
        UntilInHall();
        Assert.Equal((guest, false), (PlayerData.Inst.id, PlayerData.Inst.IsTourist));
    }

    [Fact]
    public void Whoever_keeps_his_guest_with_a_code_that_has_run_out_can_try_again()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        UntilInHall();
        var guest = PlayerData.Inst.id;
        LoginHttpRequest.Inst.LoginOut();
        Hand.Tap(UIDataMgr.UIStart, "Mb");
        ChoosePassword();
        client.Server.Play(static (Database database) => database.Execute($"DELETE FROM codes"));
        Hand.Tap(window, "Set/Login");
        Hand.Tap(UIDataMgr.UILoginTips, "Btns/Confrim");
        TestApp.Until(static () => Scene.FindComponent<Toast>() != null);

        Hand.Tap(UIDataMgr.UIStart, "Guest");
        UntilInHall();
        Assert.Equal((guest, true), (PlayerData.Inst.id, PlayerData.Inst.IsTourist));
    }

    [Fact]
    public void Whoever_taps_twice_before_the_answer_is_not_told_that_there_is_no_connection()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_cancel");
        Hand.Tap(UIDataMgr.UIStart, "Mb");
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        ChooseCountry("Mexico");
        Hand.Type(window, "Input/Number", Number);
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.CheckVisitorAccount));
        foreach (var _ in (int[])[1, 2])
        {
            var before = Clock.RealTime;
            Pointer.Tap(Hand.Part(window, "Phone/Login")!);
            TestApp.Until(() => Clock.RealTime > before + 0.5 && client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        }
        Assert.Null(Scene.FindComponent<Toast>());
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.CheckVisitorAccount));
        TypeCode(window);
        Hand.See(window, "Set/Number");
    }

    [Fact]
    public void Whoever_puts_his_number_right_before_the_answer_is_sent_no_code_for_it()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_cancel");
        Hand.Tap(UIDataMgr.UIStart, "Mb");
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        ChooseCountry("Mexico");
        Hand.Type(window, "Input/Number", Number);
        WhileHeld(VornaSwaggerProtocal.CheckVisitorAccount, () => Pointer.Tap(Hand.Part(window, "Phone/Login")!), static () =>
        {
            Pointer.Tap(Hand.Part(window, "Input/Number")!);
            foreach (var key in (string[])["End", "Backspace"])
                Keys.Press(key);
            Keys.Type("9");
        });
        Assert.Equal(Number[..^1] + "9", Hand.Part(window, "Input/Number")?.GetComponent<InputField>()!.Content);
        Assert.Empty(codes);
    }

    [Fact]
    public void Whoever_goes_back_while_his_code_is_looked_at_stays_with_his_number()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILogin, (false, null, LoginPanelType.LinkAcc));
        GiveNumber();
        WhileHeld(VornaSwaggerProtocal.SmsCodeJudgment, () => TypeCode(window), static () => Pointer.Tap(Hand.Part(window, "Sub/Back")!));
        Assert.True(Hand.Shows(window, "Input/Number"));
    }

    [Fact]
    public void Whoever_puts_a_digit_right_before_he_is_refused_types_on()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILogin, (false, null, LoginPanelType.LinkAcc));
        GiveNumber();
        var code = NextCode();
        var wrong = code[..^1] + (char)('0' + (code[^1] - '0' + 1) % 10);
        Hand.See(window, "Sub/Code");
        WhileHeld(VornaSwaggerProtocal.SmsCodeJudgment, () => Keys.Type(wrong), static () => Keys.Press("Backspace"));
        Keys.Type(code[^1..]);
        Hand.See(window, "Set/Number");
    }

    /// <summary>He does something else between a question and its answer.</summary>
    void WhileHeld(string path, Action ask, Action then)
    {
        client.Server.Play((LateAnswers late) => late.Hold(path));
        ask();
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        then();
        client.Server.Play((LateAnswers late) => late.Release(path));
        TestClient.Settle();
    }

    [Fact]
    public void Whoever_presses_Enter_too_early_types_on()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILogin, (false, null, LoginPanelType.LinkAcc));
        ChooseCountry("Mexico");
        Hand.Tap(window, "Input/Number");
        TypeWithEnter(Number, 2);
        Keys.Press("Return");
        var code = NextCode();
        Hand.See(window, "Sub/Code");
        TypeWithEnter(code, 4);
        Hand.See(window, "Set/Login");

        static void TypeWithEnter(string text, int after)
        {
            Keys.Type(text[..after]);
            Keys.Press("Return");
            Keys.Type(text[after..]);
        }
    }

    [Fact]
    public void The_back_key_leads_from_the_code_to_the_number_that_he_has_typed()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILogin, (false, null, LoginPanelType.LinkAcc));
        GiveNumber();
        Hand.See(window, "Sub/Code");
        Keys.Press("Escape");
        Hand.See(window, "Input/Number");
        Assert.Equal(Number, Hand.Part(window, "Input/Number")!.GetComponent<InputField>()!.Content);
    }

    [Fact]
    public void What_was_typed_stays_when_the_server_is_gone_between_code_and_password()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_cancel");
        Hand.Tap(UIDataMgr.UIStart, "Mb");
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        ChoosePassword();
        client.StopServer();
        Hand.Tap(window, "Set/Login");
        TestApp.Until(static () => Scene.FindComponent<Toast>() != null);
        Assert.Equal(Password, Hand.Part(window, "Set/Number")!.GetComponentInChildren<InputField>()!.Content);
        client.StartServer();
    }

    [Fact]
    public void A_player_links_phone_and_mail_changes_his_number_and_removes_the_mail()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        UntilInHall();
        Hand.Tap(UIDataMgr.UIMain, "Setting");
        Hand.Tap(UIDataMgr.UISetting, "Link");
        Hand.Tap(UIDataMgr.UILinkAcc, "PhoneItem/Btn");
        var country = PlayerData.Inst.Country;
        ChooseCountry("Mexico");
        Assert.Equal(country, PlayerData.Inst.Country);
        Hand.Type(window, "Input/Number", "52" + Number);
        Hand.Tap(window, "Phone/Login");
        TypeCode(window);
        Hand.Type(window, "Set/Number", Password);
        Hand.Tap(window, "Set/Login");
        TestApp.Until(() => Hand.Text(UIDataMgr.UILinkAcc, "PhoneItem/Txt") == "+52  55 1234 5678");
        Assert.False(PlayerData.Inst.IsTourist);

        const string Mail = "ana@example.org";
        Hand.Tap(UIDataMgr.UILinkAcc, "EmailItem/Btn");
        TypeCode(UIDataMgr.UILinkToMail);
        Hand.See(UIDataMgr.UILinkToMail, "emailAddress");
        UIDataMgr.UILinkToMail.Tell(LinkToMailOP.GetSMSCode, new VerificationCodeRepModel { isSuccess = true });
        // Whoever presses Enter too early writes on.
        Hand.Type(UIDataMgr.UILinkToMail, "emailAddress", Mail[..6]);
        Keys.Press("Return");
        Keys.Type($"{Mail[6..]} ");
        Hand.Tap(UIDataMgr.UILinkToMail, "BindNext");
        TypeCode(UIDataMgr.UILinkToMail);
        Hand.Tap(UIDataMgr.UILinkToMail, "Fine");
        Assert.Equal(Mail, PlayerData.Inst.AccuntBindMail);

        Hand.Tap(UIDataMgr.UILinkAcc, "PhoneItem/Btn");
        Hand.Tap(UIDataMgr.UILinkToMobile, "ChangeBind");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        NextCode();
        // He has tapped twice, and hears only now that he may.
        UIDataMgr.UILinkToMobile.Tell(LinkToMobileOP.CheckOperMobileLimit, new CheckCanUnboundResModel { canUnbound = true, operationType = 2 });
        Hand.Tap(UIDataMgr.UILinkToMobile, "btnTryMail");
        TypeCode(UIDataMgr.UILinkToMobile);
        Hand.Type(UIDataMgr.UILinkToMobile, "Input/Number", "5255");
        Keys.Press("Return");
        Keys.Type("87654321");
        Hand.Tap(UIDataMgr.UILinkToMobile, "BindNext");
        TypeCode(UIDataMgr.UILinkToMobile);
        TestApp.Until(() => Hand.Text(UIDataMgr.UILinkAcc, "PhoneItem/Txt") == "+52  55 8765 4321");

        Hand.Tap(UIDataMgr.UILinkAcc, "EmailItem/Btn");
        Hand.Tap(UIDataMgr.UILinkToMail, "UnbindMail");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TypeCode(UIDataMgr.UILinkToMail);
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UILinkToMail));
        Hand.See(UIDataMgr.UILinkAcc, "EmailItem/Btn");
        Assert.Equal("", PlayerData.Inst.AccuntBindMail);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_changed_his_number_signs_in_with_the_new_one()
    {
        var id = BecomeMember();

        Hand.Tap(UIDataMgr.UIMain, "Setting");
        Hand.Tap(UIDataMgr.UISetting, "Link");
        Hand.Tap(UIDataMgr.UILinkAcc, "PhoneItem/Btn");
        Hand.Tap(UIDataMgr.UILinkToMobile, "ChangeBind");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TypeCode(UIDataMgr.UILinkToMobile);
        Hand.Type(UIDataMgr.UILinkToMobile, "Input/Number", "5587654321");
        Hand.Tap(UIDataMgr.UILinkToMobile, "BindNext");
        TypeCode(UIDataMgr.UILinkToMobile);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UILinkToMobile));

        LoginHttpRequest.Inst.LoginOut();
        Hand.Tap(UIDataMgr.UIStart, "Mb");
        Hand.Tap(window, "Phone/Login");
        Hand.Type(window, "PassLogin/Number", Password);
        Hand.Tap(window, "PassLogin/Login");
        UntilInHall();
        Assert.Equal(id, PlayerData.Inst.id);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Who_deletes_his_account_can_take_it_back_when_he_signs_in_again()
    {
        var id = BecomeMember();

        Hand.Tap(UIDataMgr.UIMain, "Setting");
        Hand.Tap(UIDataMgr.UISetting, "DeletAccount");
        Hand.Tap(UIDataMgr.UIDeletAccPanel, "InApp");
        Hand.See(UIDataMgr.UIDeletAccountAgree, "Confirm");
        TestApp.Run(10);
        Hand.Tap(UIDataMgr.UIDeletAccountAgree, "Confirm");
        TestApp.Until(() => UIManager.Inst.GetUI(UIDataMgr.UIDeletAccreson)!.Node.GetComponentsInChildren<ReasonRow>().Any());
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIDeletAccreson)!.Node.GetComponentsInChildren<ReasonRow>().Single(row => row.Id == ReasonRow.Other).Node.Find("toggle")!);
        Hand.Type(UIDataMgr.UIDeletAccreson, "InputField", "I move to the countryside and will play on a real board.");
        Hand.Tap(UIDataMgr.UIDeletAccreson, "comfirm");
        Hand.Tap(UIDataMgr.UIDeletAccType, "phone");
        var code = NextCode();
        Hand.Type(UIDataMgr.UIDeletCheck, "Code", code);
        Hand.Tap(UIDataMgr.UIDeletAccResult, "Close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIDeletAccResult));
        Hand.Type(UIDataMgr.UIDeletCheck, "Code", code);
        Hand.See(UIDataMgr.UIDeletAccResult, "Continue");
        TestApp.Run(15);
        Hand.Tap(UIDataMgr.UIDeletAccResult, "Continue");
        Hand.Tap(UIDataMgr.UIDeletAccSure, "Continue");
        Hand.Tap(UIDataMgr.UIDeletAccLastSure, "Sure");

        Hand.Tap(UIDataMgr.UIStart, "Mb");
        Assert.Equal(0, PlayerData.Inst.id);
        Hand.See(window, "Phone/Login");
        Hand.Tap(window, "Phone/Login");
        Hand.Type(window, "PassLogin/Number", Password);
        Hand.Tap(window, "PassLogin/Login");
        Hand.Tap(UIDataMgr.UIActivityAcc, "Activity");
        UntilInHall();
        Assert.Equal(id, PlayerData.Inst.id);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_comes_back_to_the_question_for_his_code_can_read_it_again()
    {
        client.Server.Messages.CodeSent += PhoneMessages.ShowCode;
        TestClient.LogIn();
        client.LinkPhone();
        var phone = new MobileInfo("49", $"{612345 + PlayerData.Inst.id}");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletCheck, phone);
        var code = NextCode();
        TestApp.Until(() => Reads(code));
        Hand.Tap(UIDataMgr.UIDeletCheck, "Close");
        TestApp.Until(() => !Reads(code));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIDeletCheck, phone);
        TestApp.Until(() => Reads(code));
        // It lies over nothing that he reads after he has typed it.
        Hand.Type(UIDataMgr.UIDeletCheck, "Code", code);
        Hand.See(UIDataMgr.UIDeletAccResult, "Continue");
        TestApp.Until(() => !Reads(code));
        client.AssertNothingFailed();

        static bool Reads(string code) => Scene.FindComponent<UITopNotice>() is { Node.AnchoredPosition.Y: < 150 } notice && notice.GetComponentInChildren<Text>()!.Content.Contains(code);
    }

    /// <summary>A guest gives his number and a password; says who he is.</summary>
    int BecomeMember()
    {
        client.Open("first", withStart: true);
        Hand.Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        UntilInHall();
        Hand.Tap(UIDataMgr.UIMain, "Setting");
        Hand.Tap(UIDataMgr.UISetting, "Mobile");
        ChoosePassword();
        Hand.Tap(window, "Set/Login");
        TestApp.Until(static () => !PlayerData.Inst.IsTourist);
        return PlayerData.Inst.id;
    }

    void GiveNumber()
    {
        ChooseCountry("Mexico");
        Hand.Type(window, "Input/Number", Number);
        Hand.Tap(window, "Phone/Login");
    }

    /// <summary>With a number that nobody has given yet.</summary>
    void ChoosePassword()
    {
        GiveNumber();
        TypeCode(window);
        Hand.Type(window, "Set/Number", Password);
    }

    void SignIn()
    {
        GiveNumber();
        Hand.Type(window, "PassLogin/Number", Password);
        Hand.Tap(window, "PassLogin/Login");
    }

    void TypeCode(UIData where)
    {
        var next = NextCode();
        Hand.See(where, "Code");
        Keys.Type(next);
    }
}
