using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>The switches of the settings page that the server keeps.</summary>
public sealed class SettingsTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static Toggle Switch(string row) => Hand.Part(UIDataMgr.UISetting, $"{row}/switch")!.GetComponent<Toggle>()!;

    static void Open()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        TestClient.Settle();
    }

    static void Choose(string language)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UILanguage);
        Hand.Tap(UIDataMgr.UILanguage, $"Togs/{language}");
        Hand.Tap(UIDataMgr.UILanguage, "Confrim");
    }

    /// <summary>The second tap comes before the answer to the first.</summary>
    [Theory]
    [InlineData("ShowActiveRoom")]
    [InlineData("Broadcast")]
    public void Whoever_taps_a_switch_twice_has_it_as_it_was(string row)
    {
        TestClient.LogIn();
        Open();
        var before = Switch(row).IsOn;
        Switch(row).IsOn = !before;
        Switch(row).IsOn = before;
        TestClient.Settle();
        Assert.Equal(before, Switch(row).IsOn);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UISetting);
        Open();
        Assert.Equal(before, Switch(row).IsOn);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_row_of_the_settings_that_comes_or_goes_moves_the_panels_below_it_and_all_of_them_end_above_the_buttons()
    {
        TestClient.LogIn();
        client.LinkPhone();
        Open();
        Hand.See(UIDataMgr.UISetting, "DeletAccount");
        var (music, before) = (Part("Music"), Heights());
        music.SetActive(false);
        TestApp.Run(0.1);
        Assert.Equal(before.Select(height => height + music.Size.Y), Heights());
        music.SetActive(true);
        TestApp.Run(0.1);
        Assert.Equal(before, Heights());
        var (last, button) = (Part("DeletAccount").Parent!, Part("LogOut"));
        Assert.True(last.LocalToWorld(last.Rect.Min).Y > button.LocalToWorld(button.Rect.Max).Y);

        static Node Part(string name) => Hand.Part(UIDataMgr.UISetting, name)!;
        static float[] Heights() => [.. new[] { "Broadcast", "DeletAccount" }.Select(static row => Part(row).LocalToWorld(default).Y)];
    }

    [Fact]
    public void A_friend_who_hides_where_he_is_switches_nothing_here_when_it_is_told_late()
    {
        TestClient.LogIn();
        var zoe = client.Server.Play((Accounts accounts) => accounts.Create("Zoe", "", 81, 0).Id);
        client.Server.Play((RoomPrivacy privacy) => privacy.Choose(zoe, new Web.ReqSetPrivate { Private = Web.UserRoomPrivate.Off }));
        Open();
        Assert.True(Switch("ShowActiveRoom").IsOn);
        ChatRoom.RoomLogic.RequestGetPrivate(zoe);
        TestClient.Settle();
        Assert.True(Switch("ShowActiveRoom").IsOn);
    }

    [Fact]
    public void What_the_settings_could_not_ask_without_a_line_they_ask_when_it_is_back()
    {
        TestClient.LogIn();
        client.LinkPhone();
        client.StopServer();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISetting);
        TestApp.Run(1);
        client.StartServer();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UISetting, "DeletAccount");
        Hand.See(UIDataMgr.UIDeletAccPanel, "InApp");
    }

    [Theory]
    [InlineData(98, false)]
    [InlineData(99, true)]
    public void Whose_mailbox_is_full_is_asked_at_its_button_to_make_room(int letters, bool isAsked)
    {
        TestClient.LogIn();
        Open();
        var (me, before) = (PlayerData.Inst.id, MailLogic.Inst.Mails.Count);
        client.Server.Play((Mailbox mailbox) =>
        {
            for (var letter = before; letter < letters; letter++)
                mailbox.Send(me, "day winner", letter, []);
        });
        MailLogic.Inst.RequestMailList(true);
        TestClient.Settle();
        Assert.Equal(letters, MailLogic.Inst.Mails.Count);
        Hand.Tap(UIDataMgr.UISetting, "Mail/button");
        if (isAsked)
        {
            Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
            Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMail));
            Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        }
        Hand.See(UIDataMgr.UIMail, "Close");
    }

    [Fact]
    public void Goods_and_kinds_of_rooms_have_their_names_in_the_language_that_was_just_chosen()
    {
        TestClient.LogIn();
        ChatRoom.CRPlazaLogic.Inst.RequestLabel();
        TestClient.Settle();
        var before = Names();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILanguage);
        Hand.Part(UIDataMgr.UILanguage, "Togs/Spanish")!.GetComponent<Toggle>()!.IsOn = true;
        Hand.Tap(UIDataMgr.UILanguage, "Confrim");
        TestClient.Settle();
        Assert.All(Names().Zip(before), static names => Assert.NotEqual(names.Second, names.First));

        static string[] Names() => [StoreLogic.Inst.VIP1!.goods.Name, ChatRoom.CRPlazaLogic.Inst.LogicData.GetLabelStrs()[0]];
    }

    [Fact]
    public void News_that_run_by_end_with_their_language()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowSystemNotice(string.Concat(Enumerable.Repeat("A long day. ", 100)), LanguageManager.Inst.LangID);
        Choose("English");
        // They had made way for the box.
        TestApp.Until(static () => Scene.FindComponent<NoticeController>() != null);
        Choose("Spanish");
        TestApp.Run(7);
        Assert.Null(Scene.FindComponent<NoticeController>());
    }

    /// <summary>The friends' tab lies beside the screen meanwhile.</summary>
    [Theory]
    [InlineData("tabFriends", "m_friendText")]
    [InlineData("tabMessages", "m_friend/m_msg")]
    public void The_friends_tab_speaks_the_language_that_was_just_chosen(string tab, string text)
    {
        TestClient.LogIn();
        EventManager.Invoke(EventEnum.UIMainTabChange, MainType.SOCIAL);
        Hand.Tap(UIDataMgr.UIMain, tab);
        TestClient.Settle();
        var before = Hand.Text(UIDataMgr.UIMain, text);
        EventManager.Invoke(EventEnum.UIMainTabChange, MainType.BATTLE);
        Choose("Spanish");
        EventManager.Invoke(EventEnum.UIMainTabChange, MainType.SOCIAL);
        TestClient.Settle();
        Assert.NotEqual("", before);
        Assert.NotEqual(before, Hand.Text(UIDataMgr.UIMain, text));
    }

    [Fact]
    public void A_login_to_bingo_is_none_to_the_hall()
    {
        TestClient.LogIn();
        Open();
        // A fault of the wiring fails the test.
        EventManager.Invoke(nameof(MessageTypeV2.Login), new BingoGame.LoginResponse(), argType: typeof(BingoGame.LoginResponse));
    }

    [Fact]
    public void Whoever_has_the_page_open_over_night_is_told_of_the_present_that_has_come()
    {
        TestClient.LogIn();
        ServerTime.Follow(client);
        var me = PlayerData.Inst.id;
        client.Server.Play((Database database) => database.Execute($"UPDATE mail SET is_received = 1 WHERE player = {me}"));
        MailLogic.Inst.RequestMailList(true);
        TestClient.Settle();
        Open();
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UISetting, "mailTip"));
        client.Server.Play((Mailbox mailbox) => mailbox.Send(me, "season over", 1, [new Gift { Kind = GoodsKind.Coins, Count = 300 }]));
        client.Server.Advance(TimeSpan.FromDays(1));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UISetting, "mailTip/m_hasReward"));
        Hand.Draw("a present has come");
        client.AssertNothingFailed();
    }
}
