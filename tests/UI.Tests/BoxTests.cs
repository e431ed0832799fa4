using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna.Tests;

public class BoxTests
{
    public BoxTests() => TestApp.Start();

    static UIManager Windows => UIManager.Inst;

    static Node Node(UIData window, string name) => Windows.GetUI(window)!.Node.FindBelow(name)!;

    static string Text(UIData window, string name) => Node(window, name).GetComponentInChildren<Text>(true)!.Content;

    static void Tap(UIData window, string name)
    {
        TestApp.Run(0.5);
        Pointer.Tap(Node(window, name));
        TestApp.Run(0.5);
    }

    [Theory]
    [InlineData(MsgBoxType.OK_CANCEL, 340, 340)]
    [InlineData(MsgBoxType.OK, 440, 0)]
    [InlineData(MsgBoxType.CANCEL, 0, 440)]
    [InlineData(MsgBoxType.NEVER_CLOSE, 440, 0)]
    [InlineData(MsgBoxType.NONE, 0, 0)]
    public void The_kind_of_question_decides_about_the_buttons(MsgBoxType type, float ok, float cancel)
    {
        Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "tip", MsgBoxType = type });
        TestApp.Run(0.5);
        foreach (var (name, width) in new[] { ("btn_ok", ok), ("btn_cancel", cancel) })
        {
            var button = Node(UIDataMgr.UIMsgBox, name);
            Assert.Equal(width, button.ActiveInHierarchy ? button.Size.X : 0);
        }
    }

    /// <summary>What has two answers may cost something.</summary>
    [Theory]
    [InlineData(MsgBoxType.OK, 0.1, false)]
    [InlineData(MsgBoxType.OK, 1, true)]
    [InlineData(MsgBoxType.OK_CANCEL, 1, false)]
    public void Enter_puts_a_note_away_once_it_has_been_seen(MsgBoxType type, double seen, bool isGone)
    {
        Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "tip", MsgBoxType = type });
        TestApp.Run(seen);
        Keys.Press("Return");
        Assert.Equal(!isGone, Windows.ExistUI(UIDataMgr.UIMsgBox));
    }

    [Theory]
    [InlineData("gotit", "", true)]
    [InlineData("gotit", "cancel", false)]
    [InlineData("save", "", false)]
    public void Enter_puts_a_note_away_in_the_other_box_too(string yes, string no, bool isGone)
    {
        Windows.ShowUIForms(UIDataMgr.UIYesAndNoTips2, new YesAndNoData { title = "Note", content = "It is over", yes = Say(yes), no = no.Length > 0 ? Say(no) : "" });
        TestApp.Run(1);
        Keys.Press("Return");
        Assert.Equal(!isGone, Windows.ExistUI(UIDataMgr.UIYesAndNoTips2));

        static string Say(string key) => LocalizationManager.GetLocalizationData(key);
    }

    /// <summary>The box is used again, and keeps nothing of the last question.</summary>
    [Fact]
    public void Whatever_is_left_or_deleted_is_red_in_each_box()
    {
        foreach (var (word, style) in new[] { ("delete", "btn red"), ("confirm", "btn green"), ("table_leave", "btn red") })
        {
            Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "tip", TextOK = word });
            Windows.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.None, "pcmsg3", null, null, word, "cancel", "gotit");
            Assert.Equal((style, style), (Node(UIDataMgr.UIMsgBox, "btn_ok").GetComponent<Image>()!.Style, Node(UIDataMgr.UISelect, "Confrim").GetComponent<Image>()!.Style));
        }
    }

    [Fact]
    public void Enter_puts_a_note_away_and_sends_no_half_line_below_it()
    {
        List<string> sent = [];
        Windows.ShowUIForms(UIDataMgr.UIFeedBack);
        var place = new Node("line", Windows.GetUI(UIDataMgr.UIFeedBack)!.Node) { Size = new Vector2(600, 100) };
        place.AddComponent<Image>();
        var line = place.AddComponent<InputField>();
        line.onSubmit.Add(sent.Add);
        line.Focus();
        Keys.Type("Half a ");
        FrameContext.Post(static () => Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "tip", MsgBoxType = MsgBoxType.OK }));
        TestApp.Run(1);
        Keys.Press("Return");
        Assert.Equal((false, 0), (Windows.ExistUI(UIDataMgr.UIMsgBox), sent.Count));
        TestApp.Run(0.5);
        Keys.Type("line");
        Keys.Press("Return");
        Assert.Equal(["Half a line"], sent);
    }

    [Fact]
    public void Enter_puts_no_note_away_that_has_just_come_into_the_place_of_another()
    {
        Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "tip", MsgBoxType = MsgBoxType.OK });
        TestApp.Run(1);
        FrameContext.Post(static () => Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "ids_ui_note", MsgBoxType = MsgBoxType.OK }));
        TestApp.Run(0.2);
        Keys.Press("Return");
        Assert.True(Windows.ExistUI(UIDataMgr.UIMsgBox));
    }

    [Fact]
    public void Texts_are_found_filled_or_shown_as_they_stand()
    {
        Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            TextValue = "{0} left",
            Params = [3],
            MsgValueFrom = MsgValueFrom.None,
            TextOK = "confirm",
            OKValueFrom = MsgValueFrom.None,
        });
        Assert.Equal("Note", Text(UIDataMgr.UIMsgBox, "txt_title"));
        Assert.Equal("3 left", Text(UIDataMgr.UIMsgBox, "txt_content"));
        Assert.Equal("confirm", Text(UIDataMgr.UIMsgBox, "btn_ok"));
        Assert.Equal("Cancel", Text(UIDataMgr.UIMsgBox, "btn_cancel"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_toast_leaves_the_name_of_the_box_beneath_free(bool isBoxFirst)
    {
        if (!isBoxFirst)
            Windows.MakeToast("Saved");
        Windows.ShowUIForms(UIDataMgr.UILeaveReson, new UserLostPushModel());
        TestApp.Run(0.5);
        if (isBoxFirst)
            Windows.MakeToast("Saved");
        TestApp.Run(0.5);
        var (toast, name) = (Scene.FindComponent<Toast>()!.Node.FindBelow("bubble")!.WorldCorners(), Node(UIDataMgr.UILeaveReson, "Title").WorldCorners());
        Assert.True(toast[0].Y > name[2].Y || toast[2].Y < name[0].Y, $"{toast[0].Y} to {toast[2].Y} lies over {name[0].Y} to {name[2].Y}");
    }

    [Fact]
    public void An_answer_may_ask_the_next_question_in_the_same_box()
    {
        var told = new List<string>();
        Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo
        {
            TextValue = "tip",
            FunckBeforeOK = () => told.Add($"before {Windows.ExistUI(UIDataMgr.UIMsgBox)}"),
            FuncOK = () =>
            {
                told.Add($"ok {Windows.ExistUI(UIDataMgr.UIMsgBox)}");
                Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "second", MsgValueFrom = MsgValueFrom.None, FuncCancel = () => told.Add("no") });
            },
            FunckNotPromp = dontAsk => told.Add($"first {dontAsk}"),
        });
        Tap(UIDataMgr.UIMsgBox, "Toggle");
        Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.Equal("second", Text(UIDataMgr.UIMsgBox, "txt_content"));
        Assert.False(Node(UIDataMgr.UIMsgBox, "DontPromptAgain").ActiveSelf);
        Tap(UIDataMgr.UIMsgBox, "btn_cancel");
        Assert.Equal(["before True", "ok False", "first True", "no"], told);
        Assert.False(Windows.ExistUI(UIDataMgr.UIMsgBox));
    }

    [Fact]
    public void A_wait_is_over_also_when_another_one_ends_or_begins_just_then()
    {
        Windows.AwaitLine(static () => { });
        TestApp.Run(1);
        // The line is back, and what was said meanwhile is there at once.
        Windows.EndAwaitingLine();
        Windows.ShowBigLoading();
        var wait = Windows.GetUI(UIDataMgr.UILoading)!;
        TestApp.Run(0.05);
        Windows.HideBigLoading();
        TestApp.Run(1);
        Assert.False(wait.Node.ActiveInHierarchy);

        Windows.ShowBigLoading();
        TestApp.Run(1);
        Windows.HideBigLoading();
        TestApp.Run(0.05);
        Windows.AwaitLine(static () => { });
        TestApp.Run(1);
        Assert.False(wait.Node.ActiveInHierarchy);
    }

    [Fact]
    public void A_players_card_that_is_closed_before_it_can_be_seen_doesnt_open_after_all()
    {
        Windows.ShowUIForms(UIDataMgr.UIGamePlayerInfo, new BasicPlayerInfoData { PlayerId = 5 });
        var card = Windows.GetUI(UIDataMgr.UIGamePlayerInfo)!;
        TestApp.Run(0.2);
        card.GoBack();
        TestApp.Run(1);
        Assert.True(card.IsDestroyed);
    }

    [Fact]
    public void A_question_that_never_closes_stays()
    {
        var answers = 0;
        Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "tip", MsgBoxType = MsgBoxType.NEVER_CLOSE, FuncOK = () => answers++ });
        Tap(UIDataMgr.UIMsgBox, "btn_exit");
        Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.Equal(1, answers);
        Assert.True(Windows.ExistUI(UIDataMgr.UIMsgBox));
    }

    [Fact]
    public void A_note_leads_on_also_when_it_is_closed()
    {
        var answers = 0;
        Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "tip", MsgBoxType = MsgBoxType.OK, FuncOK = () => answers++ });
        Tap(UIDataMgr.UIMsgBox, "btn_exit");
        Assert.Equal((1, false), (answers, Windows.ExistUI(UIDataMgr.UIMsgBox)));
        Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "tip", FuncOK = () => answers++ });
        Tap(UIDataMgr.UIMsgBox, "btn_exit");
        Assert.Equal(1, answers);

        // Whoever closes an offer doesn't want it.
        Windows.ShowUIForms(UIDataMgr.UIMsgBox, new MsgBoxInfo { TextValue = "tip", MsgBoxType = MsgBoxType.OK, TextOK = "get_more_golds", FuncOK = () => answers++ });
        Tap(UIDataMgr.UIMsgBox, "btn_exit");
        Assert.Equal((1, false), (answers, Windows.ExistUI(UIDataMgr.UIMsgBox)));
    }

    [Fact]
    public void Yes_can_keep_the_dialog_open_or_come_by_itself()
    {
        var asked = 0;
        Windows.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData { title = "a", content = "b", yes = "c", OnYes = () => ++asked > 1 });
        Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        Assert.True(Windows.ExistUI(UIDataMgr.UIYesAndNoTips1));
        Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        Assert.False(Windows.ExistUI(UIDataMgr.UIYesAndNoTips1));

        Windows.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData { countdown_yes = "ok_time", countdown = 5, tag = "game", OnYes = () => ++asked > 1 });
        Assert.Equal("OK (5)", Text(UIDataMgr.UIYesAndNoTips1, "btn_countdown_yes"));
        EventManager.Inst.CloseYesAndNoUI.Invoke("");
        TestApp.Run(4.9);
        Assert.Equal((2, true), (asked, Windows.ExistUI(UIDataMgr.UIYesAndNoTips1)));
        TestApp.Run(0.2);
        Assert.Equal((3, false), (asked, Windows.ExistUI(UIDataMgr.UIYesAndNoTips1)));
    }

    [Fact]
    public void A_question_that_takes_the_place_of_another_shows_nothing_of_it_and_can_be_answered()
    {
        var isTaken = false;
        Windows.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData { title = "name", yes = "save", setActiveName = "ClubName_InputField" });
        Node(UIDataMgr.UIYesAndNoTips1, "btn_yes").GetComponent<Button>()!.Interactable = false;
        Assert.True(Node(UIDataMgr.UIYesAndNoTips1, "ClubName_InputField").ActiveInHierarchy);
        Windows.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData { title = "game", yes = "take part", OnYes = () => isTaken = true });
        Assert.False(Node(UIDataMgr.UIYesAndNoTips1, "ClubName_InputField").ActiveInHierarchy);
        Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        Assert.True(isTaken);
    }

    [Fact]
    public void A_question_is_asked_on_when_what_came_over_it_has_been_read()
    {
        var said = "";
        Windows.ShowMsgBox(new MsgBoxInfo { TextValue = "tip", FuncOK = () => said += "yes" });
        ComesByItself("first");
        ComesByItself("second");
        ComesByItself("second");
        Read("second");
        Read("first");
        Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.Equal("second first yes", said);
        TestApp.Run(1);
        Assert.False(Windows.ExistUI(UIDataMgr.UIMsgBox));

        // His answer can lead to the next question, which takes the place of the first.
        Windows.ShowMsgBox(new MsgBoxInfo { MsgBoxType = MsgBoxType.NEVER_CLOSE, TextValue = "tip", FuncOK = () => Windows.ShowMsgBox(new MsgBoxInfo { MsgValueFrom = MsgValueFrom.None, TextValue = "then" }) });
        Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Run(1);
        Assert.False(Windows.ExistUI(UIDataMgr.UIMsgBox));

        void ComesByItself(string note) => Surprise.Follow(0, () => Windows.ShowMsgBox(new MsgBoxInfo
        {
            MsgBoxType = MsgBoxType.OK,
            MsgValueFrom = MsgValueFrom.None,
            TextValue = note,
            FuncOK = () => said += note + " ",
        }));

        void Read(string note)
        {
            TestApp.Run(1);
            Assert.Equal(note, Text(UIDataMgr.UIMsgBox, "txt_content"));
            Tap(UIDataMgr.UIMsgBox, "btn_ok");
            TestApp.Run(1);
        }
    }

    [Fact]
    public void The_choice_dialog_shows_a_price_and_answers()
    {
        var answer = "";
        Windows.ShowUISpecifySelect(SelectType.NORMAL, ReturnType.Confirm, "reconnecterror", () => answer = "yes", () => answer = "no", "confirm", "cancel", "gotit", SelectMoneyType.DIAMOND, "50");
        Assert.StartsWith("We could not reach", Windows.GetUI(UIDataMgr.UISelect)!.Node.FindBelow("Content")!.GetComponent<Text>()!.Content);
        Assert.True(Node(UIDataMgr.UISelect, "Money").ActiveInHierarchy);
        Tap(UIDataMgr.UISelect, "Cancel");
        Assert.Equal("no", answer);
        Assert.False(Windows.ExistUI(UIDataMgr.UISelect));
    }

    [Fact]
    public void A_toast_replaces_the_one_before_and_stays_its_own_time()
    {
        Windows.MakeToast("");
        Assert.Null(Scene.FindComponent<Toast>());
        Windows.MakeToast("first", ToastDelayType.LongDelay);
        TestApp.Run(0.5);
        Windows.MakeToast("second 🎁", ToastDelayType.ShortDelay);
        Assert.Equal("second 🎁", Scene.FindComponent<Toast>()!.GetComponentInChildren<Text>()!.Content);
        TestApp.Run(1.2);
        Assert.NotNull(Scene.FindComponent<Toast>());
        TestApp.Run(0.4);
        Assert.Null(Scene.FindComponent<Toast>());
    }

    [Fact]
    public void A_toast_of_two_lines_is_as_wide_as_the_longer_one()
    {
        Windows.MakeToast("Sunset Lounge waits for you: after the game you are back");
        TestApp.Run(0.5);
        var words = Scene.FindComponent<Toast>()!.GetComponentInChildren<Text>()!;
        var letters = words.CharacterBoxes;
        Assert.Equal(2, letters.Select(static letter => letter.Y).Distinct().Count());
        Assert.Equal(letters.Max(static letter => letter.Max.X) - letters.Min(static letter => letter.X), words.Node.Size.X, 20f);
        Assert.Equal(letters.Max(static letter => letter.Max.Y) - letters.Min(static letter => letter.Y), words.Node.Size.Y, 20f);
    }

    [Theory]
    [InlineData(AnchoredToast.AnchoredType.Bottom, 1)]
    [InlineData(AnchoredToast.AnchoredType.Top, -1)]
    public void A_bubble_at_the_edge_stays_inside_and_points_at_its_thing(AnchoredToast.AnchoredType type, int side)
    {
        for (var time = 0; time < 2; time++)
        {
            Windows.ShowUIForms(UIDataMgr.UIAnchoredToast, new AnchoredToast { text = "Opens at level five", anchored = new Vector2(-460, 300), size = new Vector2(100, 100), anchoredType = type });
            TestApp.Run(0.7);
            var body = Node(UIDataMgr.UIAnchoredToast, "body");
            var arrow = Node(UIDataMgr.UIAnchoredToast, "arrow");
            Assert.Equal(-540 + 20 + body.Size.X / 2, body.Position.X, 0.5f);
            Assert.Equal(-460, arrow.Position.X, 0.5f);
            Assert.Equal(300 + side * 50, arrow.Position.Y, 1f);
            Assert.Equal(side, Math.Sign(body.Position.Y - arrow.Position.Y));
            TestApp.Run(1.5);
            Assert.False(Windows.ExistUI(UIDataMgr.UIAnchoredToast));
        }
    }

    [Fact]
    public void Who_asks_for_a_window_that_is_missing_is_told()
    {
        var log = TestApp.ListenToLog();
        Windows.ShowUIForms(new UIData("Missing", "Blueprints/Missing"));
        Assert.False(Windows.ExistUIInScene("Missing"));
        Assert.Equal(LocalizationManager.GetLocalizationToastData("not_open_yet"), Scene.FindComponent<Toast>()!.GetComponentInChildren<Text>()!.Content);
        Assert.Contains(log, line => line.Text.Contains("Missing"));
    }

    [Fact]
    public void Who_asks_for_a_window_whose_file_is_damaged_is_told_what_helps()
    {
        Windows.NotOpenYet();
        var text = LocalizationManager.GetLocalizationToastData("damaged_file");
        using var folder = new TemporaryFolder();
        folder.Write("Blueprints/Half.blueprint", """<Window class="UIMsgBox" at="str""");
        Templates.Root = folder.Path;
        Windows.ShowUIForms(new UIData("Half", "Blueprints/Half"));
        TestApp.Until(() => Scene.FindComponent<Toast>()!.GetComponentInChildren<Text>()!.Content == text);
        Assert.Single(WiringCheckAttribute.Take());
    }

    [Fact]
    public void Some_codes_are_no_news()
    {
        Windows.ToastErrorByID(0);
        Windows.ToastErrorByID(416);
        Windows.ToastSocketError(512);
        Windows.ToastRoomError(Common.ErrorCode.NoneErroe - 1);
        Assert.Null(Scene.FindComponent<Toast>());
        Windows.ToastRoomError(512);
        Assert.Equal("Something went wrong (512)", Scene.FindComponent<Toast>()!.GetComponentInChildren<Text>()!.Content);
    }

    [Fact]
    public void Waiting_ends_after_its_time_and_its_answer_may_wait_again()
    {
        var timeouts = 0;
        Windows.ShowBigLoading(3, timeout: () =>
        {
            if (++timeouts == 1)
                Windows.ShowUIForms(UIDataMgr.UILoading, new ReconnectData(ReconenctMode.LoadingMode, 2, null, false, () => timeouts++));
        });
        Windows.ShowBigLoading(1, timeout: () => timeouts = 100);
        TestApp.Run(3.1);
        Assert.Equal((1, true), (timeouts, Windows.ExistUI(UIDataMgr.UILoading)));
        TestApp.Run(2.1);
        Assert.Equal((2, false), (timeouts, Windows.ExistUI(UIDataMgr.UILoading)));

        Windows.ShowBigLoading(3, timeout: () => timeouts++);
        Windows.HideBigLoading();
        TestApp.Run(5);
        Assert.Equal(2, timeouts);
    }

    [Fact]
    public void Reconnecting_counts_down_and_covers_other_waiting()
    {
        var timeouts = 0;
        Windows.ShowBigLoading();
        Windows.ShowUIForms(UIDataMgr.UIReconnect, new ReconnectData(ReconenctMode.ReconnectMode, 30, null, false, () => timeouts++));
        Assert.Equal("(29)", Text(UIDataMgr.UIReconnect, "txtTime"));
        Assert.Equal(0, Panel(UIDataMgr.UILoading).Alpha);
        TestApp.Run(1.1);
        Assert.Equal("(28)", Text(UIDataMgr.UIReconnect, "txtTime"));
        EventManager.Inst.onApplicationResume.Invoke(40);
        TestApp.Run(0.5);
        Assert.Equal((1, false), (timeouts, Windows.ExistUI(UIDataMgr.UIReconnect)));
        Assert.Equal(1, Panel(UIDataMgr.UILoading).Alpha);
    }

    static AlphaGroup Panel(UIData window) => Node(window, "Panel").GetComponent<AlphaGroup>()!;

    [Fact]
    public void Waiting_that_takes_long_can_be_closed()
    {
        var given = false;
        Windows.ShowUIForms(UIDataMgr.UILoadingClose, new UILoadingCloseData(2, () => given = true));
        Assert.False(Node(UIDataMgr.UILoadingClose, "btnClose").ActiveSelf);
        TestApp.Run(2.1);
        Tap(UIDataMgr.UILoadingClose, "btnClose");
        Assert.True(given);
        Assert.False(Windows.ExistUIInScene(UIDataMgr.UILoadingClose));
    }
}
