using Game.Hall.PlayerInfo;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using ChessGame;

namespace Vorna.Tests;

/// <summary>Who somebody is: what he tells of himself, and what the others see of it.</summary>
public sealed class ProfilePageTests : IDisposable
{
    const int Hunter = 3;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static void OpenPageOf(int player)
    {
        TestApp.Until(static () => Game.GameHallMgr.Inst?.GameInfoMgr != null);
        Game.GameHallMgr.Inst!.GameInfoMgr!.ShowPlayerInfo(new BasicPlayerInfoData { PlayerId = player }, false);
    }

    /// <summary>What the server says in the player's language.</summary>
    static string Said(string english, string arabic) => Direction.RightToLeft ? arabic : english;

    static Node Medal(UIData wall, int id) => UIManager.Inst.GetUI(wall)!.Node.GetComponentsInChildren<MedalWidget>()
        .First(medal => medal.Node.FindBelow("TxtName")!.GetComponent<Text>()!.Content == MedalLogic.Inst.GetSelfMedalValue(id)!.MedalText!.Name).Node;

    [Fact]
    public void A_name_that_was_lost_with_the_line_can_be_saved_again()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UINameEdit);
        var box = UIManager.Inst.GetUI(UIDataMgr.UINameEdit)!.Node;
        box.GetComponentInChildren<EmojiText.EM_EmojiInputFiled>()!.SetInputText("");
        Keys.Type("Ana Lucía");
        client.StopServer();
        Hand.Tap(UIDataMgr.UINameEdit, "btn_save");
        client.StartServer();
        TestApp.Until(() => HallNet.Inst.IsOpen() && box.FindBelow("btn_save")!.GetComponent<Button>()!.CanUse);
        Assert.NotEqual("Ana Lucía", PlayerData.Inst.name);
        Hand.Tap(UIDataMgr.UINameEdit, "btn_save");
        TestApp.Until(() => PlayerData.Inst.name == "Ana Lucía");
    }

    [Fact]
    public void A_choice_that_was_lost_with_the_line_can_be_saved_again()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISexEdit);
        Hand.Tap(UIDataMgr.UISexEdit, "female");
        SaveTwice(UIDataMgr.UISexEdit);
        Assert.Equal(2, PlayerData.Inst.GenderValue);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIConstellationEdit);
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIConstellationEdit)!.Node.GetComponentsInChildren<ChoiceRow>().First().Node);
        SaveTwice(UIDataMgr.UIConstellationEdit);

        void SaveTwice(UIData window)
        {
            client.StopServer();
            Hand.Tap(window, "btn_save");
            client.StartServer();
            TestApp.Until(() => HallNet.Inst.IsOpen() && Hand.Part(window, "btn_save")!.GetComponent<Button>()!.CanUse);
            Hand.Tap(window, "btn_save");
            TestApp.Until(() => !UIManager.Inst.ExistUI(window));
        }
    }

    [Fact]
    public void The_name_that_he_writes_stays_when_he_hears_that_something_else_is_saved()
    {
        TestClient.LogIn();
        TestClient.Settle();
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Hall)));
        HallNet.Inst.SendPlayerSet("", gender: 2);
        UIManager.Inst.ShowUIForms(UIDataMgr.UINameEdit);
        Keys.Press("End");
        Keys.Type("!");
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Hall)));
        TestApp.Until(static () => PlayerData.Inst.GenderValue == 2);
        TestApp.Run(1);
        Hand.Tap(UIDataMgr.UINameEdit, "btn_save");
        TestApp.Until(static () => PlayerData.Inst.name.EndsWith('!'));
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UINameEdit));
    }

    /// <summary>The login that his device keeps is older than both.</summary>
    [Fact]
    public void Whoever_comes_back_keeps_his_new_face_and_country_when_he_changes_the_language()
    {
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        var face = GameData.Inst.HeadList.Find(static head => head.serverUrl != PlayerData.Inst.avatarUrl)!.serverUrl;
        var country = PlayerData.Inst.countryDatas.Find(static country => country.id != PlayerData.Inst.Country?.id && country.name != "World")!.id;
        HallNet.Inst.SendPlayerSet("", country, face);
        TestApp.Until(() => PlayerData.Inst.avatarUrl == face && PlayerData.Inst.Country?.id == country);
        var chosen = OnServer();
        HallManager.Inst.LogOut(true);
        TestApp.Run(2);
        TestClient.LogIn();
        LoginHttpRequest.TellLanguage();
        TestClient.Settle();
        Assert.Equal(chosen, OnServer());

        (string Face, int Country) OnServer() => client.Server.Play((Accounts accounts) => (accounts.Find(me)!.Face, accounts.Find(me)!.Country));
    }

    [Fact]
    public void The_flag_that_gave_way_to_a_long_name_stands_beside_a_short_one_again()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.See(UIDataMgr.UIPlayerInfoPage, "imgCountry");
        HallNet.Inst.SendPlayerSet("MMMMMMMMMMMMMMMM");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIPlayerInfoPage, "imgCountry"));
        HallNet.Inst.SendPlayerSet("Ana");
        Hand.See(UIDataMgr.UIPlayerInfoPage, "imgCountry");
    }

    [Fact]
    public void His_own_card_shows_a_new_country_and_all_else_that_he_changes()
    {
        TestClient.LogIn();
        var own = PlayerData.Inst;
        var country = own.countryDatas.First(country => country.id > 1 && country.id != own.Country!.id).id;
        HallNet.Inst.SendPlayerSet("", countryID: country, gender: 2, signature: "Blue always wins.");
        TestApp.Until(static () => PlayerData.Inst.Signature.Length > 0);
        var card = own.m_playershowInfo!;
        Assert.Equal((country, 2, "Blue always wins."), (card.GetCountry(), card.GetSex(), card.GetSignature()));
    }

    [Fact]
    public void Who_has_nothing_more_to_say_of_himself_empties_his_signature()
    {
        TestClient.LogIn();
        HallNet.Inst.SendPlayerSet("", signature: "Blue always wins.");
        TestApp.Until(static () => PlayerData.Inst.Signature.Length > 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISignatureEdit);
        UIManager.Inst.GetUI(UIDataMgr.UISignatureEdit)!.Node.GetComponentInChildren<EmojiText.EM_EmojiInputFiled>()!.SetInputText("");
        Hand.Tap(UIDataMgr.UISignatureEdit, "btn_save");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UISignatureEdit));
        Assert.Equal("", client.Server.Play((Profiles profiles) => profiles.MoreOf(PlayerData.Inst.id).Signature));
        HallNet.Inst.SendPlayerSet("", gender: 1);
        TestApp.Until(static () => PlayerData.Inst.GenderValue == 1);
        Assert.Equal("", PlayerData.Inst.Signature);
    }

    /// <summary>Others would lose track of who is who.</summary>
    [Fact]
    public void The_first_name_can_be_changed_at_once_and_the_next_one_stays_for_a_day()
    {
        TestClient.LogIn();
        Write("Ana");
        TestApp.Until(static () => PlayerData.Inst is { name: "Ana", EditNameCd: > 0 });
        Write("Ana Clara");
        Hand.Tap(UIDataMgr.UITripleMsgBoxWarn, "btn_ok");
        TestApp.Until(static () => PlayerData.Inst.name == "Ana Clara");
        TestClient.Settle();
        Assert.InRange(PlayerData.Inst.NextEditNameTime - TimeHelper.ServerMilliseconds, 23 * 3_600_000L, 25 * 3_600_000L);

        HallNet.Inst.SendPlayerSet("Somebody else");
        TestClient.Settle();
        Assert.Equal("Ana Clara", PlayerData.Inst.name);
        client.StayAway(TimeSpan.FromHours(25));
        client.Open("first");
        TestClient.LogIn();
        HallNet.Inst.SendPlayerSet("Clara");
        TestApp.Until(static () => PlayerData.Inst.name == "Clara");

        static void Write(string name)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UINameEdit);
            UIManager.Inst.GetUI(UIDataMgr.UINameEdit)!.Node.GetComponentInChildren<EmojiText.EM_EmojiInputFiled>()!.SetInputText("");
            Keys.Type(name);
            Hand.Tap(UIDataMgr.UINameEdit, "btn_save");
        }
    }

    [Theory]
    [InlineData("VORNA Admin")]
    [InlineData("the mod\u200Berator")]
    public void Nobody_passes_for_one_of_the_house_whatever_client_he_has(string name)
    {
        TestClient.LogIn();
        var results = new List<bool>();
        EventManager.Inst.EditPlayerResult += results.Add;
        HallNet.Inst.SendPlayerSet(name);
        TestApp.Until(() => results.Count == 1);
        HallNet.Inst.SendPlayerSet("", signature: "I am a mod\u200Berator");
        TestApp.Until(() => results.Count == 2);
        HallNet.Inst.SendPlayerSet("", signature: new string('x', 300));
        TestApp.Until(() => results.Count == 3);
        Assert.DoesNotContain(true, results);
        var kept = client.Server.Play((Accounts accounts) => accounts.Find(PlayerData.Inst.id)!.Name);
        Assert.Equal((PlayerData.Inst.name, ""), (kept, PlayerData.Inst.Signature));
        Assert.DoesNotContain("admin", kept, StringComparison.OrdinalIgnoreCase);
        Assert.DoesNotContain("moderator", kept);
    }

    [Fact]
    public void What_a_player_tells_of_himself_is_what_the_others_see()
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnEditInfo");
        Hand.Tap(UIDataMgr.UIEditPlayerInfo, "btnNameEdit");
        Hand.Tap(UIDataMgr.UINameEdit, "InputField");
        UIManager.Inst.GetUI(UIDataMgr.UINameEdit)!.Node.GetComponentInChildren<EmojiText.EM_EmojiInputFiled>()!.SetInputText("");
        Keys.Type("Ana Lucía");
        Keys.Press("Return");
        TestApp.Until(() => PlayerData.Inst.name == "Ana Lucía");
        Hand.Tap(UIDataMgr.UIEditPlayerInfo, "btnSexEdit");
        Assert.True(Hand.Part(UIDataMgr.UISexEdit, "unknown")!.GetComponent<Toggle>()!.IsOn);
        Hand.Tap(UIDataMgr.UISexEdit, "female");
        Hand.Tap(UIDataMgr.UISexEdit, "btn_save");
        TestApp.Until(() => PlayerData.Inst.GenderValue == 2);
        Hand.Tap(UIDataMgr.UIEditPlayerInfo, "btnConstellationEdit");
        Hand.Draw("signs");
        Assert.Contains("22 Nov – 21 Dec", UIManager.Inst.GetUI(UIDataMgr.UIConstellationEdit)!.Node.GetComponentsInChildren<ChoiceRow>().Select(static row => row.Detail.Content));
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIConstellationEdit)!.Node.GetComponentsInChildren<ChoiceRow>().First().Node);
        Hand.Tap(UIDataMgr.UIConstellationEdit, "btn_save");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIConstellationEdit));
        Hand.Tap(UIDataMgr.UIEditPlayerInfo, "btnNationEdit");
        Hand.Tap(UIDataMgr.UICountryEdit, "Close");
        Hand.Tap(UIDataMgr.UIEditPlayerInfo, "btnSignatureEdit");
        Keys.Type("Coffee first, then we play.");
        Hand.Tap(UIDataMgr.UISignatureEdit, "btn_save");
        TestApp.Until(() => PlayerData.Inst.Signature.Length > 0);
        Hand.See(UIDataMgr.UIEditPlayerInfo, "txtSignature");
        Hand.Tap(UIDataMgr.UIEditPlayerInfo, "Close");
        Hand.See(UIDataMgr.UIPlayerInfoPage, "txtSignature");

        client.Server.Play((Accounts accounts) => accounts.CountGame(ana, true));
        client.Open("second");
        TestClient.LogIn();
        OpenPageOf(ana);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "txtSignature") == "Coffee first, then we play.");
        TestApp.Until(() => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "txtPelmarWinRate") == "100.0%");
        TestClient.Settle();
        client.Server.Play((Accounts accounts) => accounts.Rename(ana, "Ana Clara"));
        client.Server.Play((Purse purse) => purse.Give(ana, "a present", Reason.Welcome, new Amount(GoodsKind.Covers, 30005)));
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(ana, GoodsKind.Covers, 30005));
        TestApp.Until(() => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "who/name") == "Ana Clara");
        Assert.Equal("100.0%", Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "txtPelmarWinRate"));
        Hand.Tap(UIDataMgr.UIPlayerInfoPagePopUp, "btnLike");
        TestApp.Until(() => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "txtLikeNum") == "1");
        Hand.Tap(UIDataMgr.UIPlayerInfoPagePopUp, "btnOtherSet");
        Hand.See(UIDataMgr.UIPlayerInfoPagePopUp, "btnReport");

        client.Open("first");
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIPlayerInfoPage, "txtNewLike") == "+1");
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnLike");
        TestApp.Until(() => Hand.Shows(UIDataMgr.UILike, "txtDate"));
        Hand.See(UIDataMgr.UILike, "txtDate");
    }

    /// <summary>Also where nobody has any yet: the row belongs to the league.</summary>
    [Theory]
    [InlineData(3, 0, "")]
    [InlineData(4, 0, "0")]
    [InlineData(6, 12, "12")]
    public void From_the_gold_league_on_a_page_tells_how_many_stars_somebody_has(int league, int stars, string told)
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        var games = UIManager.Inst.GetUI(UIDataMgr.UIPlayerInfoPage)!.Node.GetComponentInChildren<PlayerGameInfoModule>()!;
        games.LoadOther(new GameHall.PlayerShowInfo { Level = 10, segData = new() { segId = league, Star = stars } });
        Assert.Equal(told, string.Concat(Hand.Text(UIDataMgr.UIPlayerInfoPage, "txtLeague").Where(char.IsAsciiDigit)));
    }

    [Fact]
    public void Three_quick_taps_on_the_heart_of_somebody_are_three_likes()
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        client.Open("second");
        TestClient.LogIn();
        OpenPageOf(ana);
        TestClient.Settle();
        var heart = Hand.Part(UIDataMgr.UIPlayerInfoPagePopUp, "btnLike")!;
        var place = heart.LocalToWorld(heart.Rect.Centre);
        TestApp.Run(1);
        for (var tap = 0; tap < 3; tap++)
        {
            Pointer.Tap(place);
            TestApp.Run(0.15);
        }
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "txtLikeNum") == "3");
    }

    [Fact]
    public void Whom_he_has_asked_to_be_his_friend_he_is_not_offered_to_ask_again()
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        client.Open("second");
        TestClient.LogIn();
        OpenPageOf(ana);
        TestClient.Settle();
        Assert.True(Ask().Interactable);
        Hand.Tap(UIDataMgr.UIPlayerInfoPagePopUp, "btnAddFriend");
        TestClient.Settle();
        Assert.False(Ask().Interactable);
        Hand.Tap(UIDataMgr.UIPlayerInfoPagePopUp, "btnClose");
        TestClient.Settle();
        OpenPageOf(ana);
        TestClient.Settle();
        Assert.False(Ask().Interactable);

        static Button Ask() => Hand.Part(UIDataMgr.UIPlayerInfoPagePopUp, "btnAddFriend")!.GetComponent<Button>()!;
    }

    /// <summary>The other one can have taken back meanwhile what was in the way.</summary>
    [Theory]
    [InlineData(PlayerInfoStyle.Hall)]
    [InlineData(PlayerInfoStyle.Game)]
    public void Whoever_is_refused_as_a_friend_can_ask_again_at_once(PlayerInfoStyle style)
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        client.Open("second");
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        client.Server.Play((Database database) => database.Execute($"INSERT INTO blocked_players VALUES ({ana}, {me}, 1)"));
        TestApp.Until(static () => Game.GameHallMgr.Inst?.GameInfoMgr != null);
        Game.GameHallMgr.Inst!.GameInfoMgr!.ShowPlayerInfo(new BasicPlayerInfoData { PlayerId = ana, PlayerInfoStyle = style, isShowAddFriendBtn = true }, true);
        var card = style == PlayerInfoStyle.Game ? (UIData)UIDataMgr.UIGamePlayerInfo : UIDataMgr.UIPlayerInfoPagePopUp;
        Hand.Tap(card, "btnAddFriend");
        TestClient.Settle();
        Assert.False(GameData.Inst.IsAsked(ana));
        Assert.True(Hand.Part(card, "btnAddFriend")!.GetComponent<Button>()!.Interactable);
    }

    /// <summary>The one button lies where the other was.</summary>
    [Theory]
    [InlineData(PlayerInfoStyle.Hall, "btnChat")]
    [InlineData(PlayerInfoStyle.Game, "btnPrivate")]
    public void Whoever_wants_to_write_to_a_friend_just_when_he_is_none_any_more_doesnt_ask_him_to_be_one(PlayerInfoStyle style, string button)
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        client.Open("second");
        TestClient.LogIn();
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, ana));
        client.Open("second");
        TestClient.LogIn();
        TestApp.Until(() => Game.GameHallMgr.Inst?.GameInfoMgr != null && GameData.Inst.IsFriend(ana, false));
        Game.GameHallMgr.Inst!.GameInfoMgr!.ShowPlayerInfo(new BasicPlayerInfoData { PlayerId = ana, PlayerInfoStyle = style, isShowAddFriendBtn = true }, true);
        var card = style == PlayerInfoStyle.Game ? (UIData)UIDataMgr.UIGamePlayerInfo : UIDataMgr.UIPlayerInfoPagePopUp;
        Hand.See(card, button);
        var write = Hand.Part(card, button)!;
        var place = write.LocalToWorld(write.Rect.Centre);
        client.Server.Play((Friendships friendships) => friendships.Part(ana, PlayerData.Inst.id));
        Surprise.Follow(0, () => GameData.Inst.RemoveFriend(ana));
        TestApp.Run(0.1);
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.False(GameData.Inst.IsAsked(ana));
        TestApp.Run(0.6);
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.True(GameData.Inst.IsAsked(ana));
    }

    [Fact]
    public void That_somebody_has_nothing_is_said_once_it_is_known()
    {
        string[] kinds = ["playerMedalInfoModule/goEmptyTip", "playerRoomInfoModule/VBox/goGiftEmpty"], lines = [nameof(SocketKind.Hall), RoomApiProtocal.RoomGiftExhibition];
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        client.Open("second");
        TestClient.LogIn();
        TestClient.Settle();
        foreach (var line in lines)
            client.Server.Play((LateAnswers late) => late.Hold(line));
        OpenPageOf(ana);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp) && client.Server.Play(static (LateAnswers late) => late.Waiting == 2));
        Assert.All(kinds, static kind => Assert.False(IsRead(kind)));
        foreach (var line in lines)
            client.Server.Play((LateAnswers late) => late.Release(line));
        TestApp.Until(() => kinds.All(IsRead));

        // It has its place already, so that nothing moves when it comes.
        static bool IsRead(string kind) => Hand.Part(UIDataMgr.UIPlayerInfoPagePopUp, kind)?.GetComponentInParent<AlphaGroup>() is { Alpha: 1 };
    }

    [Fact]
    public void The_way_to_his_room_is_seen_also_when_his_gifts_cannot_be_read()
    {
        TestClient.LogIn();
        TestClient.Settle();
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.RoomGiftExhibition));
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        TestApp.Until(static () => Hand.Part(UIDataMgr.UIPlayerInfoPage, "btnCreateRoom")?.GetComponentInParent<AlphaGroup>() is { Alpha: 1 });
        Assert.False(Hand.Shows(UIDataMgr.UIPlayerInfoPage, "goGiftEmpty"));
    }

    [Fact]
    public void A_medal_of_the_month_leads_to_its_page_and_on_to_a_table()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnViewMore");
        var wall = UIDataMgr.UIMedalMyselfWithRank;
        TestApp.Until(() => Hand.Shows(wall, "TxtName"));
        UIManager.Inst.GetUI(wall)!.Node.GetComponentInChildren<TabGroup>()!.index = 2;
        TestApp.Run(0.5);
        Pointer.Tap(UIManager.Inst.GetUI(wall)!.Node.GetComponentsInChildren<MedalWidget>().First().Node);
        Hand.Tap(wall, "btnGo");
        Hand.See(UIDataMgr.UIWebAct, "foot");
        Pointer.Tap(Hand.Part(UIDataMgr.UIWebAct, "foot")!.GetComponentInChildren<Button>()!.Node);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIWebAct));
        TestApp.Run(0.5);
        Hand.Draw("medal-led-to");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Each_month_has_new_medals_also_where_the_game_stays_open_and_those_that_were_won_stay()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        Look();
        client.Server.Play((Happenings happenings) => happenings.Tell(new GameEnded(PlayerData.Inst.id, new TableRequest(RoomType.Normal, TableMode.Public, 100, []), 1, true, 200) { Captures = 60 }));
        client.Server.Advance(TimeSpan.FromDays(30));
        TestApp.Run(11);
        Look();
        var won = Assert.Single(MedalLogic.Inst.GetActivityMedalAvailable(), static medal => medal.unlock);

        // It can be won anew, and he sees how far he is.
        UIManager.Inst.ShowUIMedal(PlayerData.Inst.id, false);
        var wall = UIDataMgr.UIMedalMyselfWithRank;
        Hand.See(wall, "TxtName");
        UIManager.Inst.GetUI(wall)!.Node.GetComponentInChildren<TabGroup>()!.index = 2;
        TestClient.Settle();
        Hand.Draw("won-last-month");
        var medal = Medal(wall, won.medalConfigId);
        Assert.Equal("0 / 60", medal.Find("progress/text")!.GetComponent<Text>()!.Content);
        Pointer.Tap(medal);
        Hand.See(wall, "unlockTip");
        Assert.EndsWith("0 / 60", Hand.Text(wall, "txtProgress"));
        Hand.See(wall, "btnGo");

        static void Look()
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
            Hand.See(UIDataMgr.UIPlayerInfoPage, "goNewActivityMedal");
            UIManager.Inst.DestoryUIForms(UIDataMgr.UIPlayerInfoPage);
        }
    }

    [Fact]
    public void A_medal_is_won_by_a_deed_worn_and_seen_by_the_others()
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        client.Server.Play((Happenings happenings) => happenings.Tell(new GameEnded(ana, new TableRequest(RoomType.Normal, TableMode.Public, 100, []), 1, true, 200) { Captures = 3 }));
        TestApp.Until(() => MedalLogic.Inst.GetSelfMedalValue(Hunter) is { medalLevel: 1 });

        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnViewMore");
        var wall = UIDataMgr.UIMedalMyselfWithRank;
        TestApp.Until(() => Hand.Shows(wall, "TxtName"));
        Hand.See(wall, "TxtName");
        Pointer.Tap(Medal(wall, Hunter));
        Hand.Tap(wall, "btn_exit");
        PutOn(wall);
        Hand.Tap(wall, "Panel/Close");
        Hand.See(UIDataMgr.UIPlayerInfoPage, "imgMedal");

        client.Open("second");
        TestClient.LogIn();
        OpenPageOf(ana);
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIPlayerInfoPagePopUp, "imgMedal"));
        Hand.See(UIDataMgr.UIPlayerInfoPagePopUp, "imgMedal");
    }

    [Fact]
    public void A_new_medal_is_marked_until_he_has_looked_at_it()
    {
        const int Treasurer = 7;
        TestClient.LogIn();
        client.Server.Play((Happenings happenings) => happenings.Tell(new GameEnded(PlayerData.Inst.id, new TableRequest(RoomType.Normal, TableMode.Public, 100, []), 1, true, 1_000) { Captures = 3 }));
        var wall = UIDataMgr.UIMedalMyselfWithRank;
        UIManager.Inst.ShowUIMedal(PlayerData.Inst.id, false);
        Hand.See(wall, "TxtName");
        Assert.Equal((true, true), (IsMarked(Hunter), IsMarked(Treasurer)));
        Pointer.Tap(Medal(wall, Hunter));
        Hand.Tap(wall, "node_medal_details/btn_exit");
        TestApp.Run(0.5);
        Hand.Draw("medal-seen");
        Assert.Equal((false, true), (IsMarked(Hunter), IsMarked(Treasurer)));

        bool IsMarked(int medal) => Medal(wall, medal).FindBelow("RedDot")!.ActiveInHierarchy;
    }

    static void PutOn(UIData wall)
    {
        Pointer.Tap(UIManager.Inst.GetUI(wall)!.Node.GetComponentsInChildren<MedalSite>().First().Node);
        TestApp.Until(() => Hand.Shows(wall, "node_medal/list"));
        TestApp.Run(0.5);
        Hand.See(wall, "node_medal/list");
        Pointer.Tap(Hand.Part(wall, "node_medal/list")!.GetComponentsInChildren<MedalWidget>().First().Node);
        TestApp.Until(() => MedalLogic.Inst.GetSelfWearedMedals() is { Count: 1 });
    }

    [Fact]
    public void Whoever_puts_on_a_medal_sees_it_in_the_ranking_from_which_he_came()
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        client.Server.Play((Happenings happenings) => happenings.Tell(new GameEnded(ana, new TableRequest(RoomType.Normal, TableMode.Public, 100, []), 1, true, 200) { Captures = 3 }));
        var (wall, ranking) = (UIDataMgr.UIMedalMyselfWithRank, UIDataMgr.UIMedalRank);
        UIManager.Inst.ShowUIMedal(ana, false);
        Hand.Tap(wall, "btn_view");
        TestApp.Until(() => Hand.Text(ranking, "myself/txtRank") is { Length: 2 });
        Assert.False(Hand.Shows(ranking, "myself/nodeMedal"));

        Hand.Tap(ranking, "myself");
        Hand.Tap(UIDataMgr.UIPlayerInfoPagePopUp, "btnViewMore");
        TestApp.Until(() => Hand.Shows(wall, "TxtName"));
        TestApp.Run(0.5);
        PutOn(wall);
        Hand.Tap(wall, "Panel/Close");
        TestApp.Until(() => Hand.Shows(ranking, "myself/nodeMedal"));

        // On a slow line he is back before the answer.
        MedalLogic.TakeOff(MedalLogic.Inst.GetSelfWearedMedals()!.WearedList[0].medalConfigId);
        TestApp.Until(() => !Hand.Shows(ranking, "myself/nodeMedal"));
    }

    /// <summary>Nothing asks anew when the line is back but the line itself.</summary>
    [Fact]
    public void Whoever_looks_at_somebody_while_the_hall_is_away_reads_all_of_him_as_soon_as_it_is_back()
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        client.Server.Play((Accounts accounts) => accounts.CountGame(ana, true));
        client.Open("second");
        TestClient.LogIn();
        HallNet.Inst.WebSocket.DisConnect();
        OpenPageOf(ana);
        TestApp.Run(0.5);
        HallNet.Inst.StartReconnect();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "txtPelmarWinRate") == "100.0%");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "HBox/all").Any(char.IsDigit));
    }

    [Fact]
    public void The_ranking_by_medals_shows_the_first_and_the_own_place()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIMedal(PlayerData.Inst.id, false);
        Hand.Tap(UIDataMgr.UIMedalMyselfWithRank, "btn_view");
        var window = UIDataMgr.UIMedalRank;
        Hand.See(window, "podium");
        var page = UIManager.Inst.GetUI(window)!.Node;
        var list = page.FindBelow("loopList")!.GetComponent<List>()!;
        TestApp.Until(() => list.Shown.Count > 3);
        Hand.See(window, "podium");
        Assert.Equal("100+", page.FindBelow("myself")!.FindBelow("txtRank")!.GetComponent<Text>()!.Content);
        int[] stars = [.. list.Shown.Select(static row => Stars(row.Node)).Prepend(page.GetComponentsInChildren<RankTop3Widget>().Min(static place => Stars(place.Node)))];
        Assert.Equal(stars.OrderDescending(), stars);

        var first = UIManager.Inst.GetUI(window)!.Node.GetComponentsInChildren<RankTop3Widget>().First();
        var name = first.Node.FindBelow("who")!.FindBelow("name")!.GetComponent<Text>()!.Content;
        Pointer.Tap(first.Node);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "who/name") == name);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIPlayerInfoPagePopUp, "head/level"));
        Hand.Tap(UIDataMgr.UIPlayerInfoPagePopUp, "btnViewMore");
        Hand.See(UIDataMgr.UIMedalWithOutRank, "btn_my_badge");
        Assert.False(Hand.Shows(UIDataMgr.UIMedalWithOutRank, "btn_view"));

        static int Stars(Node player) => int.Parse(player.FindBelow("number")!.GetComponent<Text>()!.Content, System.Globalization.CultureInfo.InvariantCulture);
    }

    [Fact]
    public void A_swipe_turns_from_one_medal_to_the_next()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIMedal(PlayerData.Inst.id, false);
        var window = UIDataMgr.UIMedalMyselfWithRank;
        TestApp.Until(() => Hand.Part(window, "ScrollView")?.GetComponent<List>()!.Shown.Count > 0);
        TestApp.Run(0.5);
        Pointer.Tap(Hand.Part(window, "ScrollView")!.GetComponentInChildren<MedalWidget>()!.Node);
        Hand.See(window, "node_medal_details/box");
        var first = Hand.Text(window, "Title");
        Hand.Swipe(window, "node_medal_details/box", +1);
        Assert.NotEqual(first, Hand.Text(window, "Title"));
        Hand.Swipe(window, "node_medal_details/box", -1);
        Assert.Equal(first, Hand.Text(window, "Title"));
        // Before the first there is none.
        Hand.Swipe(window, "node_medal_details/box", -1);
        Assert.Equal(first, Hand.Text(window, "Title"));
    }

    [Fact]
    public void The_records_tell_what_coins_and_diamonds_came_from()
    {
        TestClient.LogIn();
        TestApp.Until(static () => Game.GameHallMgr.Inst?.GameInfoMgr != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRecordInfo);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRecordInfo, "txt_task"));
        Hand.See(UIDataMgr.UIRecordInfo, "txt_balance");
        Assert.Equal(Said("Welcome gift", "هدية الترحيب"), Hand.Text(UIDataMgr.UIRecordInfo, "txt_task"));
        Assert.StartsWith("+", Hand.Text(UIDataMgr.UIRecordInfo, "txt_cost"));
        Hand.See(UIDataMgr.UIRecordInfo, "txt_balance");

        // What he reads stays open when a broken line is back.
        var isBack = false;
        EventManager.AddEvent<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, this, _ => isBack = true);
        HallNet.Inst.StartReconnect();
        TestApp.Until(() => isBack);
        TestClient.Settle();
        Assert.True(Hand.Shows(UIDataMgr.UIRecordInfo, "txt_task"));
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIRecordInfo)!.Node.GetComponentsInChildren<RecordItemType>().First(static group => group.Node.FindBelow("txtTitle")!.GetComponent<Text>()!.Content == Said("Games and more", "الألعاب والمزيد")).Node);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIRecordInfo, "txt_task"));
    }

    [Fact]
    public void The_records_name_what_he_has_been_paid_since_he_looked_last()
    {
        TestClient.LogIn();
        TestApp.Until(static () => Game.GameHallMgr.Inst?.GameInfoMgr != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRecordInfo);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRecordInfo, "txt_task"));
        Hand.Tap(UIDataMgr.UIRecordInfo, "Close");
        client.Server.Play(static (Purse purse) => purse.Give(PlayerData.Inst.id, "a present", Reason.Welcome, Amount.Coins(300)));
        TestClient.Settle();
        TestApp.Run(6);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRecordInfo);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIRecordInfo, "txt_cost") == "+300");
    }

    [Fact]
    public void Likes_that_come_while_he_looks_at_his_page_are_not_new_any_more_and_stand_in_the_list()
    {
        TestClient.LogIn();
        Win(0);
        OpenOwn();
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnLike");
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UILike, "txtDate"));
        var before = Fans();
        Hand.Tap(UIDataMgr.UILike, "Close");
        TestApp.Run(1);
        Win(20);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIPlayerInfoPage, "goNewLikeNode"));
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnClose");
        TestClient.Settle();
        OpenOwn();
        Assert.False(Hand.Shows(UIDataMgr.UIPlayerInfoPage, "goNewLikeNode"));
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnLike");
        TestApp.Until(() => Fans() > before);

        static int Fans() => PlayerData.Inst.LikeData.historys.Count;

        static void OpenOwn()
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
            TestClient.Settle();
        }

        // Until one of twenty others likes him, which each does only now and then.
        void Win(int skipped)
        {
            var others = client.Server.Play(static (ComputerPlayers all) => all.All()).Skip(skipped).Take(20);
            var known = PlayerData.Inst.LikeData.TotalLikes;
            for (var round = 0; round < 10 && PlayerData.Inst.LikeData.TotalLikes == known; round++)
            {
                client.Server.Play((Happenings happenings) =>
                {
                    foreach (var computer in others)
                        happenings.Tell(new GameEnded(PlayerData.Inst.id, new TableRequest(RoomType.Normal, TableMode.Public, 500, [computer]), 1, true, 900));
                });
                client.Server.Advance(TimeSpan.FromSeconds(25));
                TestClient.Settle();
            }
        }
    }

    [Fact]
    public void A_victory_becomes_a_picture_to_keep()
    {
        TestClient.LogIn();
        PlayerData.Inst.LastWinMoney = 4000;
        UIShareTools.Gallery = Path.Combine(Device.PersistentDataPath, "Pictures");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools, (ShareType.Win, true));
        Assert.Equal("+4,000", Hand.Text(UIDataMgr.UIShareTools, "m_txtGold"));
        Hand.Tap(UIDataMgr.UIShareTools, "saveImageToGalleryButton");
        TestApp.Until(static () => Directory.Exists(Path.Combine(UIShareTools.Gallery, "Vorna")) && Directory.GetFiles(Path.Combine(UIShareTools.Gallery, "Vorna")).Length > 0);
        var saved = Assert.Single(Directory.GetFiles(Path.Combine(UIShareTools.Gallery, "Vorna")));
        using var picture = Pictures.Open(File.ReadAllBytes(saved), "saved", 2000);
        Assert.Equal((1080, 674), (picture.Width, picture.Height));
        Hand.Tap(UIDataMgr.UIShareTools, "facebookButton");
        Hand.Tap(UIDataMgr.UIShareTools, "Close");
        if (Environment.GetEnvironmentVariable("VORNA_PICTURES") is { } folder)
            File.Copy(saved, Path.Combine(folder, "victory.jpg"), true);
    }

    [Fact]
    public void A_long_name_leaves_room_for_the_words_on_a_shared_picture()
    {
        TestClient.LogIn();
        PlayerData.Inst.name = new string('W', 24);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools, (ShareType.Win, true));
        TestClient.Settle();
        Hand.Draw("long name");
        var (name, words) = (Hand.Part(UIDataMgr.UIShareTools, "m_txtName")!, Hand.Part(UIDataMgr.UIShareTools, "words")!);
        Assert.InRange(MathF.Abs(name.LocalToWorld(name.Rect.Centre).X - words.LocalToWorld(words.Rect.Centre).X), (WidthOf(name) + WidthOf(words)) / 2, 1080);

        // A new level is no place for numbers of another kind.
        UIManager.Inst.ShowUIForms(UIDataMgr.UIShareTools, (ShareType.LevelUp, true));
        TestClient.Settle();
        Hand.Draw("level");
        Assert.False(Hand.Shows(UIDataMgr.UIShareTools, "m_txtPlayerId"));

        static float WidthOf(Node part) => part.LocalToWorld(part.Rect.Max).X - part.LocalToWorld(part.Rect.Min).X;
    }

    [Fact]
    public void The_game_and_an_invitation_are_told_to_friends()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        Hand.Tap(UIDataMgr.UISetting, "Share/button");
        Hand.Tap(UIDataMgr.UIShareTools, "ohterButton");
        TestApp.Until(static () => Clipboard.Text == LocalizationManager.GetLocalizationData("sharedes_01") + ShareDefine.DefaultShareLink);
        Hand.Tap(UIDataMgr.UIShareTools, "Close");

        var isShared = false;
        UIManager.Inst.ShowUIForms(UIDataMgr.UISharePullNew, new ShareInfo { shareText = "Come and play: https://vorna.example/i/77", shareCallback = () => isShared = true });
        Hand.Tap(UIDataMgr.UISharePullNew, "facebookButton");
        TestApp.Until(() => isShared);
        Assert.Equal("Come and play: https://vorna.example/i/77", Clipboard.Text);
    }

    [Fact]
    public void The_own_card_shows_what_one_has_and_leads_on()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnSet");
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnCard");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIBasicInfo, "txt_gold") == "20,000");
        Hand.Tap(UIDataMgr.UIBasicInfo, "record");
        Hand.Tap(UIDataMgr.UIRecordInfo, "Close");
        Hand.Tap(UIDataMgr.UIBasicInfo, "sex");
        Hand.Tap(UIDataMgr.UISexEdit, "female");
        Hand.Tap(UIDataMgr.UISexEdit, "btn_save");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIBasicInfo, "sex/label") == LocalizationManager.GetLocalizationData("gender_female"));
        Hand.See(UIDataMgr.UIBasicInfo, "sex/label");
    }

    [Fact]
    public void A_VIP_gives_his_card_another_look_and_is_asked_only_as_long_as_he_wants()
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Give(ana, "a present", Reason.Welcome, new Amount(GoodsKind.Vip, 3, For: TimeSpan.FromDays(30))));
        MessageHost.OwnVipLevel = static () => VIPLevel.VIP3;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBasicInfo);
        Hand.Tap(UIDataMgr.UIBasicInfo, "btnUI2VIP");
        Hand.Tap(UIDataMgr.UIMsgBox, "DontPromptAgain/Text");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => PlayerData.Inst.IsVipShow());
        Assert.Equal(LocalizationManager.GetLocalizationData("card_usual_look"), Hand.Text(UIDataMgr.UIBasicInfo, "btnUI2VIP/Label/Text"));
        Hand.See(UIDataMgr.UIBasicInfo, "btnUI2VIP");
        Hand.Tap(UIDataMgr.UIBasicInfo, "btnUI2VIP");
        TestApp.Until(static () => !PlayerData.Inst.IsVipShow());
    }

    [Fact]
    public void An_account_on_hold_says_what_is_owed_until_it_is_free_again()
    {
        TestClient.LogIn();
        var isTold = false;
        EventManager.Inst.OnAccountFrozenStateUpdate += _ => isTold = true;
        HallNet.Inst.SendPlayerDebtStatus();
        TestApp.Until(() => isTold);
        TestApp.Run(1);
        PlayerData.Inst.AccountStatus = GameHall.AccountStatusType.AccountFrozenStatus;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFrozenMarquee);
        Hand.See(UIDataMgr.UIFrozenMarquee, "txt");
        EventManager.Inst.OnAccountFrozenUpdate.Invoke(120, 0);
        Assert.Equal("Your account is on hold until 120 coins are paid back.", Hand.Text(UIDataMgr.UIFrozenMarquee, "txt"));
        Hand.Tap(UIDataMgr.UIFrozenMarquee, "btn_close");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIFrozenMarquee));
        HallNet.Inst.SendPlayerDebtStatus();
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIFrozenMarquee));
    }

    [Fact]
    public void The_card_at_the_table_shows_the_same_facts()
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        HallNet.Inst.SendPlayerSet("", signature: "Blue always wins.");
        TestApp.Until(static () => PlayerData.Inst.Signature.Length > 0);
        ShowCardOf(ana);
        Hand.See(UIDataMgr.UIGamePlayerInfo, "txtGold");
        // The game goes on behind it.
        Assert.True(client.Server.Play((Purse purse) => purse.Give(ana, "won", Reason.TablePrize, Amount.Coins(5_000_000))));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIGamePlayerInfo, "txtGold") == "5.0M");
        client.Open("second");
        TestClient.LogIn();
        TestApp.Until(static () => Game.GameHallMgr.Inst?.GameInfoMgr != null);
        ShowCardOf(ana);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIGamePlayerInfo, "txtSignature") == "Blue always wins.");
        // He is asked once.
        Hand.Tap(UIDataMgr.UIGamePlayerInfo, "btnAddFriend");
        Assert.False(UIManager.Inst.GetUI(UIDataMgr.UIGamePlayerInfo)!.Node.FindBelow("btnAddFriend")!.GetComponent<Button>()!.Interactable);

        static void ShowCardOf(int player) => Game.GameHallMgr.Inst!.GameInfoMgr!.ShowPlayerInfo(
            new BasicPlayerInfoData { PlayerId = player, PlayerInfoStyle = PlayerInfoStyle.Game, isShowMute = true, isShowAddFriendBtn = true }, true);
    }

    [Fact]
    public void A_page_has_the_cover_and_the_colours_that_its_owner_chose()
    {
        TestClient.LogIn();
        var ana = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Give(ana, "test", Reason.Welcome,
            new Amount(GoodsKind.Covers, 30005), new Amount(GoodsKind.Adornments, 31003), new Amount(GoodsKind.PageStyles, 32002)));
        SkinLogic.Inst.RequestUseSkin(GameHall.SkinType.Cover, 30005);
        SkinLogic.Inst.RequestUseSkin(GameHall.SkinType.Decoration, 31003);
        SkinLogic.Inst.RequestUseSkin(GameHall.SkinType.PlayerInfoTheme, 32002);
        TestApp.Until(static () => SkinLogic.Inst.GetWearedSkinId(GameHall.SkinType.PlayerInfoTheme) == 32002);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnSet");
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnCover");
        Hand.See(UIDataMgr.UIGameTheme, "tiles");

        client.Open("second");
        TestClient.LogIn();
        OpenPageOf(ana);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIPlayerInfoPagePopUp, "cover/picture"));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIPlayerInfoPagePopUp, "adornment/picture"));
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UIPlayerInfoPagePopUp)!.Node.FindBelow("sheet")!.GetComponent<Image>()!.Fill.StartsWith('#'));
        Hand.See(UIDataMgr.UIPlayerInfoPagePopUp, "cover/picture");
    }

    [Fact]
    public void The_colours_of_names_open_by_themselves_only_for_whoever_comes_back_to_them()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnSet");
        Hand.Tap(UIDataMgr.UIPlayerInfoPage, "btnNameEffect");
        Hand.See(UIDataMgr.UINameEffectEdit, "btnLock");
        Visit();
        Hand.See(UIDataMgr.UINameEffectEdit, "btnLock");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        Hand.See(UIDataMgr.UIPlayerInfoPage, "btnSet");
        Visit();
        Hand.See(UIDataMgr.UIPlayerInfoPage, "btnSet");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UINameEffectEdit));

        static void Visit()
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
            Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        }
    }
}
