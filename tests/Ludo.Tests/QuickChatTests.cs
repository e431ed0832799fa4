using System.Numerics;
using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

public sealed class QuickChatTests : IDisposable
{
    readonly TestClient client = new();
    readonly List<string> lines = [];

    public QuickChatTests()
    {
        TestClient.LogIn();
        Person.SitDown(2, RoomType.Master);
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing);
        EventManager.AddEvent<GameRoomPlayerChatToAllRequestAndResponse>(EventEnum.PelmarChatRes, this, line => lines.Add(line.Msg));
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_tapped_phrase_and_a_tapped_face_reach_the_table_and_so_does_what_is_written()
    {
        Say(window => window.GetComponentInChildren<ChatItem>()!.Node);
        TestApp.Until(() => lines.Contains("Hello"));
        Say(window => window.GetComponentInChildren<EmojiItem>()!.Node);
        TestApp.Until(() => lines.Contains("icon_emoji_laugh"));
        Write("  Good luck!  ");
        TestApp.Until(() => lines.Contains("Good luck!"));

        Pointer.Tap(Scene.Find("toggleMsg")!);
        TestApp.Until(() => Scene.Current.Root.GetComponentsInChildren<ChatMsgItem>().Count() == 3);
    }

    [Fact]
    public void What_is_said_just_as_the_line_breaks_reaches_the_table_when_it_is_back()
    {
        GameNet.Inst.SendGameChatMsg("Back soon", true, false);
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(() => lines.Contains("Back soon"), TestApp.Standstill);
    }

    [Fact]
    public void What_the_others_have_heard_is_not_said_again_though_the_line_broke_before_he_heard_it_himself()
    {
        var (me, spoken) = (PlayerData.Inst.id, 0);
        client.Server.Play((LudoTables tables) => tables.RunningTableOf(me)!.Spoke += _ => spoken++);
        GameNet.Inst.SendGameChatMsg("Good luck!", true, false);
        // No frame passes in which he could hear it.
        while (client.Server.Play((LudoTables _) => spoken) == 0)
            Thread.Yield();
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(() => lines.Contains("Good luck!"), TestApp.Standstill);
        Assert.Equal(1, spoken);
    }

    /// <summary>The table lets nobody say thirty things at once.</summary>
    [Fact]
    public void What_was_too_much_at_once_is_not_said_later_when_the_line_breaks()
    {
        for (var face = 0; face < 30; face++)
            GameNet.Inst.SendGameChatMsg($"icon_emoji_{face}", false, false);
        TestClient.Settle();
        Assert.InRange(Faces(), 1, 29);
        TestApp.Run(60);
        lines.Clear();
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(static () => GameNet.Inst.IsOpen() && !GameNet.Inst.IsRevertGame, TestApp.Standstill);
        TestClient.Settle();
        Assert.Equal(0, Faces());

        int Faces() => lines.Count(static line => line.StartsWith("icon_emoji_") && char.IsAsciiDigit(line[^1]));
    }

    [Fact]
    public void Whoever_turns_to_the_dice_in_the_middle_of_a_line_goes_on_with_it_until_it_is_said()
    {
        Open();
        Keys.Type("Good");
        Hand.Tap(UIDataMgr.UILDMsg, "Panel/Close");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UILDMsg));
        Open();
        Assert.Equal(("Good", "4 / 200"), (Written, Hand.Text(UIDataMgr.UILDMsg, "m_txtSendCount")));
        Keys.Type(" luck!");
        Keys.Press("Return");
        TestApp.Until(() => lines.Contains("Good luck!"));
        Open();
        Assert.Equal(("", "0 / 200"), (Written, Hand.Text(UIDataMgr.UILDMsg, "m_txtSendCount")));
    }

    [Fact]
    public void The_space_bar_throws_the_dice_unless_he_writes()
    {
        var dice = DiceManager.Inst!.GetDice(0)!.GetComponentInChildren<Button>()!;
        TestApp.Until(() => dice.Interactable);
        Open();
        Keys.Press("Space");
        Hand.Tap(UIDataMgr.UILDMsg, "Panel/Close");
        TestApp.Run(0.6);
        var die = DiceManager.Inst.GetDice(0)!.GetComponentInChildren<SpineCtrl>()!;
        Assert.False(die.IsRotate);
        Keys.Press("Space");
        Assert.True(die.IsRotate);
    }

    [Fact]
    public void Whoever_puts_a_note_away_with_two_quick_presses_throws_no_dice()
    {
        var dice = DiceManager.Inst!.GetDice(0)!;
        TestApp.Until(() => dice.GetComponentInChildren<Button>()!.Interactable);
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "tip", MsgBoxType = MsgBoxType.OK });
        TestApp.Run(1);
        Keys.Press("Return");
        TestApp.Run(0.25);
        Keys.Press("Return");
        Assert.Equal((false, false), (UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox), dice.GetComponentInChildren<SpineCtrl>()!.IsRotate));
        TestApp.Run(0.5);
        Keys.Press("Return");
        Assert.True(dice.GetComponentInChildren<SpineCtrl>()!.IsRotate);
    }

    /// <summary>The own ones have been away for a moment, as when things are laid on the board.</summary>
    [Fact]
    public void The_space_bar_throws_the_dice_while_those_of_another_player_still_fade()
    {
        var (own, other) = (DiceManager.Inst!.GetDice(0)!, DiceManager.Inst.GetDice(2)!);
        TestApp.Until(() => own.GetComponentInChildren<Button>()!.Interactable);
        other.ActiveDice();
        own.HideDice();
        own.ShowOwn();
        TestApp.Run(0.6);
        Keys.Press("Space");
        Assert.True(own.GetComponentInChildren<SpineCtrl>()!.IsRotate);
    }

    [Fact]
    public void A_line_that_the_table_could_not_hear_can_be_said_again()
    {
        Open();
        Keys.Type("Good luck!");
        Intel.Refresh(NetworkReachability.None);
        TestApp.Until(() => !GameNet.Inst.IsOpen());
        Keys.Press("Return");
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(() => GameNet.Inst.IsOpen() && !UIManager.Inst.ExistUI(UIDataMgr.UILDMsg));
        TestClient.Settle();
        Assert.Empty(lines);
        Open();
        Assert.Equal("Good luck!", Written);
    }

    [Fact]
    public void A_long_line_is_folded_beside_the_head_and_a_tap_shows_it_whole()
    {
        TestClient.Settle();
        Write("That was a very good throw, and now I am going to capture two of your pieces in a row");
        Node? bubble = null;
        TestApp.Until(() => (bubble = Scene.FindComponent<MoreTextClick>()?.Node)?.Find("btn") is { ActiveInHierarchy: true });
        TestApp.Run(0.4);
        var folded = bubble!.Size.Y;
        var colour = bubble.Find("btn/more")!.GetComponent<Text>()!.Color;
        Pointer.Tap(bubble.Find("btn")!);
        Assert.False(bubble.Find("btn")!.ActiveSelf);
        TestApp.Run(0.3);
        Assert.True(bubble.Size.Y > folded * 2);
        Assert.Equal(bubble.Find("m_txtMsg")!.GetComponent<Text>()!.Color, colour);
        TestApp.Run(LDConfig.MsgDelayTime + 1);
        Assert.True(bubble.ActiveSelf);
    }

    [Fact]
    public void A_face_that_comes_late_is_not_seen_on_the_one_that_has_taken_its_place()
    {
        Pointer.Tap(Scene.Find("toggleEmoji")!);
        TestApp.Until(static () => VornaEmojiLogic.Inst.LogicData.ServerEmojiConfigs.Count > 0);
        TestApp.Run(0.5);
        var cell = Scene.FindComponent<EmojiItem>()!;
        cell.SetBasicInfo(VornaEmojiLogic.Inst.LogicData.ServerEmojiConfigs[^1]);
        cell.SetBasicInfo(VornaEmojiLogic.Inst.LogicData.LocalEmojiConfigs[0]);
        var icon = cell.Node.FindBelow("icon")!.GetComponent<Image>()!;
        var face = icon.Sprite;
        TestClient.Settle();
        Assert.Same(face, icon.Sprite);
    }

    [Fact]
    public void After_a_capture_something_to_say_is_offered_once()
    {
        var offer = Scene.FindComponent<QuickPhrasesTip>()!.Node.Find("nodeBody")!;

        LDGameManager.Inst.FocusPlayerId = PlayerData.Inst.id;
        EventManager.Inst.ShowQuickPhrasesEvent.Invoke(PlayerData.Inst.id, 1);
        TestApp.Run(0.5);
        Assert.False(offer.ActiveSelf);
        FrameContext.Post(static () => EventManager.Inst.OnPlayerThrowStart.Invoke(LDGameManager.Inst.GamePlayers.First(static player => player.Idx != PlayerData.Inst.id).Idx));
        TestApp.Run(0.5);
        Assert.True(offer.FindBelow("face")!.ActiveInHierarchy);
        var word = offer.Find("words/word1")!;
        Pointer.Tap(word.LocalToWorld(word.Rect.Centre));
        TestClient.Settle();
        Assert.Empty(lines);
        Pointer.Tap(word);
        TestApp.Until(() => lines.Contains("Sorry mate!"));
        TestApp.Run(0.5);
        Assert.False(offer.ActiveSelf);
        EventManager.Inst.ShowQuickPhrasesEvent.Invoke(PlayerData.Inst.id, 1);
        Assert.False(offer.ActiveSelf);
    }

    [Fact]
    public void Whoever_turns_the_wheel_to_older_lines_keeps_his_place_until_he_wants_the_newest()
    {
        const int before = 12;
        for (var line = 0; line < before; line++)
            Hear($"Line {line}");
        Open();
        var list = Hand.Part(UIDataMgr.UILDMsg, "m_all")!;
        var rows = list.GetComponent<List>()!;
        Pointer.Wheel(list.LocalToWorld(list.Rect.Centre), new Vector2(0, 4));
        TestApp.Run(0.5);
        Hear("The newest");
        Hand.Tap(UIDataMgr.UILDMsg, "btnNewMessage");
        Assert.NotNull(rows.ShownItem(before));
        TestApp.Until(() => !Hand.Shows(UIDataMgr.UILDMsg, "btnNewMessage"));

        Hear("And one more");
        TestApp.Run(0.5);
        Assert.NotNull(rows.ShownItem(before + 1));
    }

    [Fact]
    public void Whoever_reads_older_lines_keeps_them_before_him_also_when_the_oldest_go()
    {
        const int most = 100;
        for (var line = 0; line < most; line++)
            Hear($"Line {line}");
        Open();
        var list = Hand.Part(UIDataMgr.UILDMsg, "m_all")!;
        Pointer.Wheel(list.LocalToWorld(list.Rect.Centre), new Vector2(0, 4));
        TestApp.Run(2);
        var (read, place) = (Read().Content, Read().Node.Position);
        for (var line = 0; line < 3; line++)
            Hear("And one more");
        TestApp.Run(0.5);
        Assert.Equal((read, place), (Read().Content, Read().Node.Position));

        Text Read() => list.GetComponentsInChildren<Text>().Where(static text => text.Content.StartsWith("Line ", StringComparison.Ordinal)).MinBy(text => Math.Abs(text.Node.Position.Y - list.Position.Y))!;
    }

    /// <summary>The other player says something.</summary>
    static void Hear(string text) => LDGameManager.Inst.OnPlayerChatAll(new GameRoomPlayerChatToAllRequestAndResponse
    {
        Idx = LDGameManager.Inst.GamePlayers.First(static player => player.Idx != PlayerData.Inst.id).Idx,
        Roomid = LDGameManager.Inst.RoomInfo.roomId,
        Msg = text,
    });

    static string Written => Hand.Part(UIDataMgr.UILDMsg, "m_input")!.GetComponent<InputField>()!.Content;

    static void Open()
    {
        Pointer.Tap(Scene.Find("toggleMsg")!);
        TestApp.Run(0.5);
    }

    static void Write(string text)
    {
        Open();
        Keys.Type(text);
        Pointer.Tap(Scene.Find("m_btnSend")!);
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UILDMsg));
    }

    static void Say(Func<Node, Node> what)
    {
        var toggle = Scene.Find("toggleEmoji")!;
        Pointer.Tap(toggle);
        TestApp.Run(0.5);
        Pointer.Tap(what(UIManager.Inst.GetUI(UIDataMgr.UILDQuickChat)!.Node));
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UILDQuickChat));
        Assert.False(toggle.GetComponent<Toggle>()!.IsOn);
    }
}
