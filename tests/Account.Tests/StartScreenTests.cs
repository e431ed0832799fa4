using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

public sealed class StartScreenTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static Node? Part(UIData window, string name) => UIManager.Inst.ExistUI(window) ? UIManager.Inst.GetUI(window)!.Node.FindBelow(name) : null;

    static bool Shows(UIData window, string name) => Part(window, name) is { ActiveInHierarchy: true };

    /// <summary>Waits for the button, and for the window to have come in.</summary>
    static void Tap(UIData window, string name)
    {
        TestApp.Until(() => Shows(window, name));
        TestApp.Run(0.8);
        Pointer.Tap(Part(window, name)!);
        TestApp.Run(0.1);
    }

    static void UntilInHall() => TestApp.Until(() => PlayerData.Inst.IsLogined && UIManager.Inst.ExistUI(UIDataMgr.UIMain));

    [Fact]
    public void Who_agrees_is_in_the_hall_at_once_and_is_never_asked_again()
    {
        client.Open("new", withStart: true);
        Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        UntilInHall();
        var player = PlayerData.Inst.id;

        client.Open("new", withStart: true);
        UntilInHall();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIPrivacyAsk));
        Assert.Equal(player, PlayerData.Inst.id);
    }

    [Fact]
    public void Whose_login_has_ended_reads_so_and_not_that_there_is_no_connection()
    {
        TestClient.LogIn();
        client.Server.Play((LocalServer.Tokens tokens) => tokens.EndAll(PlayerData.Inst.id));
        client.Open("first", withStart: true);
        var (hasAsked, isLost) = (false, false);
        HallNet.Inst.OnConnectEvent += () => hasAsked = true;
        EventManager.Inst.HallNetConnectError += () => isLost = true;
        // On a busy machine the answer and the end of the line come in the same frame.
        HallNet.Inst.PauseMsgCenter();
        TestApp.Until(() => hasAsked && !HallNet.Inst.WebSocket.IsConnected);
        HallNet.Inst.ResumeMsgCenter();
        TestApp.Until(() => Shows(UIDataMgr.UIStart, "Guest"));
        Assert.False(isLost);
    }

    [Fact]
    public void Who_does_not_agree_chooses_and_is_asked_before_signing_in()
    {
        client.Open("careful", withStart: true);
        Tap(UIDataMgr.UIPrivacyAsk, "btn_cancel");
        TestApp.Until(() => Shows(UIDataMgr.UIStart, "Guest"));
        Assert.False(PlayerData.Inst.IsLogined);

        // Where there are other accounts to sign in with, they are offered first.
        DeploymentSettings.Current = DeploymentSettings.Current with { SignInServices = "facebook" };
        Tap(UIDataMgr.UIStart, "Guest");
        Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        Tap(UIDataMgr.UIFaceBookLogin, "Guest");
        UntilInHall();
    }

    [Fact]
    public void The_back_key_closes_one_window_after_the_other()
    {
        client.Open("new", withStart: true);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIPrivacyAsk));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreement, AgreementType.Terms);
        GoBack();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIAgreement));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIPrivacyAsk));
        GoBack();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIPrivacyAsk));

        static void GoBack()
        {
            TestApp.Run(0.8);
            Keys.Press("Escape");
            TestApp.Run(0.1);
        }
    }

    [Fact]
    public void A_changed_notice_is_agreed_to_or_ends_the_login()
    {
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreementAuto);
        Tap(UIDataMgr.UIAgreementAuto, "agree");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIAgreementAuto));
        Assert.True(PlayerData.Inst.IsLogined);
        Assert.True(PlayerPrefsUtil.GetBool(PPDefine.PrivacyToggle, false));

        UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreementAuto);
        Tap(UIDataMgr.UIAgreementAuto, "refuse");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIStart));
        Assert.False(PlayerData.Inst.IsLogined);
        Assert.False(PlayerPrefsUtil.GetBool(PPDefine.PrivacyToggle, true));
    }

    [Fact]
    public void The_back_key_refuses_a_changed_notice_only_when_nothing_lies_over_it()
    {
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreementAuto);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAgreement, AgreementType.Terms);
        TestApp.Run(0.8);
        Keys.Press("Escape");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIAgreement));
        Assert.True(PlayerData.Inst.IsLogined);
        TestApp.Run(0.3);
        Keys.Press("Escape");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIStart));
    }

    [Fact]
    public void The_chosen_language_stays()
    {
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        UIManager.Inst.ShowUIForms(UIDataMgr.UILanguage);
        Tap(UIDataMgr.UILanguage, "Arbic");
        var isStored = false;
        EventManager.AddEvent<bool>(VornaSwaggerProtocal.ProfileEdit, this, stored => isStored = stored);
        Tap(UIDataMgr.UILanguage, "Confrim");
        TestApp.Until(() => isStored);

        // The hall tells the language at each login.
        client.Open("first");
        TestClient.LogIn();
        Assert.Equal(GameLanguageId.Arabic, LanguageManager.Inst.Language);
    }

    [Fact]
    public void A_language_that_was_chosen_while_the_server_was_away_stays_too()
    {
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        client.StopServer();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILanguage);
        Tap(UIDataMgr.UILanguage, "Spanish");
        Tap(UIDataMgr.UILanguage, "Confrim");
        TestClient.Close();

        client.StartServer();
        for (var start = 0; start < 2; start++)
        {
            client.Open("first");
            TestClient.LogIn();
            Assert.Equal(GameLanguageId.Spanish, LanguageManager.Inst.Language);
            TestApp.Until(() => !PlayerPrefs.HasKey("UnheardLanguage"));
        }
    }

    /// <summary>What the server writes itself, like the signs in a room, is in the language of the program too.</summary>
    [Fact]
    public void A_language_asked_for_at_the_start_reaches_the_server()
    {
        TestClient.LogIn();
        var player = PlayerData.Inst.id;
        var usual = Launch.Language;
        try
        {
            Launch.Language = "es";
            client.Open("first");
            TestClient.LogIn();
            TestApp.Until(() => client.Server.Play((LocalServer.Accounts accounts) => accounts.LanguageOf(player)) == (int)GameLanguageId.Spanish);
        }
        finally
        {
            Launch.Language = usual;
        }
    }

    [Fact]
    public void A_guest_who_logs_out_finds_the_way_back_to_his_account()
    {
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        GameData.Inst.AgreePrivacy();
        var player = PlayerData.Inst.id;
        PlayerPrefs.SetInt("GuestLogined", 1);
        LoginHttpRequest.Inst.LoginOut();

        Tap(UIDataMgr.UIStart, "Guest");
        UntilInHall();
        Assert.Equal(player, PlayerData.Inst.id);
    }

    [Fact]
    public void Whoever_logs_out_and_comes_right_back_still_finds_the_films_that_pay()
    {
        client.Open("new", withStart: true);
        Tap(UIDataMgr.UIPrivacyAsk, "btn_ok");
        UntilInHall();
        TestApp.Until(OffersFilms);
        LoginHttpRequest.Inst.LoginOut();
        Tap(UIDataMgr.UIStart, "Guest");
        UntilInHall();
        TestApp.Until(OffersFilms);

        static bool OffersFilms() => UIManager.Inst.GetUI(UIDataMgr.UIMain)!.Node.GetComponentsInChildren<Text>().Any(static text => text.Content == "Free coins");
    }

    [Fact]
    public void A_hall_that_is_gone_is_tried_again_and_then_the_player_decides()
    {
        TestClient.LogIn();
        GameData.Inst.AgreePrivacy();
        TestClient.Close();
        client.StopServer();
        client.Open("first", withStart: true);
        TestApp.Until(() => Shows(UIDataMgr.UIStart, "Guest"));
        Assert.True(Shows(UIDataMgr.UIStart, "Trouble"));

        client.StartServer();
        Tap(UIDataMgr.UIStart, "Guest");
        UntilInHall();
    }

    [Fact]
    public void A_hall_that_takes_the_line_and_says_nothing_keeps_nobody_waiting_for_ever()
    {
        TestClient.LogIn();
        GameData.Inst.AgreePrivacy();
        TestClient.Close();
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold($"{LocalServer.SocketKind.Hall}"));
        client.Open("first", withStart: true);
        var later = Clock.RealTime + 90;
        TestApp.Until(() => Clock.RealTime > later);
        Assert.True(Shows(UIDataMgr.UIStart, "Guest") && Shows(UIDataMgr.UIStart, "Trouble"));

        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release($"{LocalServer.SocketKind.Hall}"));
        Tap(UIDataMgr.UIStart, "Guest");
        UntilInHall();
    }

    [Fact]
    public void Without_a_network_the_hall_opens_all_the_same_and_is_connected_when_it_is_back()
    {
        var player = PlayOnce(won: 5_000);
        client.StopServer();
        foreach (var _ in (int[])[1, 2])
        {
            client.Open("first", withStart: true);
            Intel.Refresh(NetworkReachability.None);
            UntilInHall();
            Assert.Equal((player, 25_000), (PlayerData.Inst.id, PlayerData.Inst.gold));
        }

        client.StartServer();
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(() => HallNet.Inst.IsOpen());
    }

    [Fact]
    public void Without_a_network_and_a_hall_that_was_seen_before_the_player_can_try_again()
    {
        PlayOnce();
        client.StopServer();
        client.Open("first", withStart: true, before: () => Utils.WriteBytesToCache(PersistPathFile.PlazaInfos, []));
        Intel.Refresh(NetworkReachability.None);
        TestApp.Until(() => Shows(UIDataMgr.UIStart, "Guest"));
        Assert.False(Shows(UIDataMgr.UIStart, "loading"));
    }

    // What can have happened to the machine since the last time

    int PlayOnce(int won = 0)
    {
        TestClient.LogIn();
        GameData.Inst.AgreePrivacy();
        var player = PlayerData.Inst.id;
        var gold = PlayerData.Inst.gold + won;
        client.Server.Play((Purse purse) => purse.Give(player, "won", Reason.Welcome, Amount.Coins(won)));
        TestApp.Until(() => PlayerData.Inst.gold == gold);
        TestClient.Close();
        return player;
    }

    /// <summary>By itself, or with the buttons that are offered instead.</summary>
    static void Enter()
    {
        TestApp.Until(() => PlayerData.Inst.IsLogined || Shows(UIDataMgr.UIStart, "Guest"));
        if (!PlayerData.Inst.IsLogined)
            Tap(UIDataMgr.UIStart, "Guest");
        UntilInHall();
    }

    [Fact]
    public void A_server_that_has_lost_its_players_lets_the_guest_in_anew()
    {
        PlayOnce();
        client.StopServer();
        client.ForgetPlayers();
        client.StartServer();
        client.Open("first", withStart: true);
        Enter();
    }

    [Theory]
    [InlineData("v2:")]
    [InlineData("v2:AAAA")]
    [InlineData("nonsense")]
    [InlineData("""{"resultCode":200,"data":{"id":""")]
    [InlineData("""{"resultCode":200,"data":{"id":7}}""")]
    public void A_damaged_login_leads_back_to_the_same_account(string stored)
    {
        var player = PlayOnce();
        client.Open("first", withStart: true, before: () => PlayerPrefs.SetString("UserLoginInfo", stored));
        Enter();
        Assert.Equal(player, PlayerData.Inst.id);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_clock_that_is_a_day_off_keeps_nobody_out(int days)
    {
        var player = PlayOnce();
        client.Open("first", withStart: true, before: () => Device.Clock = new HandClock(DateTimeOffset.UtcNow.AddDays(days)));
        Enter();
        Assert.Equal(player, PlayerData.Inst.id);
    }
}
