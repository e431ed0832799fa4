using ChatRoom;
using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>Somebody taps quickly, and something else comes under his finger.</summary>
public sealed class BusyFingerTests : IDisposable
{
    readonly TestClient client = new();
    bool isAnswered;

    public BusyFingerTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    public enum Comes
    {
        ByItself,
        OfHisTap,
        OfOneTapOfMany,
        OfTheAnswerToHisTap,
        OfAnAnswerWhileHeTapsOn,
    }

    [Theory]
    [InlineData(Comes.ByItself, false)]
    [InlineData(Comes.OfHisTap, true)]
    [InlineData(Comes.OfOneTapOfMany, false)]
    [InlineData(Comes.OfTheAnswerToHisTap, true)]
    [InlineData(Comes.OfAnAnswerWhileHeTapsOn, false)]
    public void What_he_has_not_asked_for_takes_no_tap_before_he_can_have_seen_it(Comes way, bool takesTap)
    {
        Open(way);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        TestApp.Run(0.3);
        TapPlaceOf(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.Equal(takesTap, isAnswered);
        if (takesTap)
            return;
        Keys.Press("Escape");
        TestApp.Run(0.1);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        TestApp.Run(0.3);
        TapPlaceOf(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.True(isAnswered);
    }

    /// <summary>The answer only says that there is one; who sits there is told beside it, and brings the page.</summary>
    [Fact]
    public void Whoever_opens_a_private_table_can_invite_at_once()
    {
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)ChessGame.RoomType.Master, 1, 1));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIPrivateMatching, "1/btnInvite"), TestApp.Standstill);
        TestApp.Run(0.3);
        TapPlaceOf(UIDataMgr.UIPrivateMatching, "1/btnInvite");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIFriendList));
    }

    /// <summary>The page asks for them only once it is there.</summary>
    [Fact]
    public void Whoever_opens_the_page_of_invitations_can_choose_his_prize_as_soon_as_he_sees_them()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPullNewUsers);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIPullNewUsersSelect), TestApp.Standstill);
        TestApp.Run(0.3);
        TapPlaceOf(UIDataMgr.UIPullNewUsersSelect, "btn_cancel");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIPullNewUsersSelect));
    }

    /// <summary>Between his tap and the hall lie an answer and a new line.</summary>
    [Fact]
    public void Whoever_has_tapped_his_way_into_the_hall_can_choose_a_game_at_once()
    {
        client.Open("another", withStart: true);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIPrivacyAsk, "btn_ok"));
        TestApp.Run(0.7);
        TapPlaceOf(UIDataMgr.UIPrivacyAsk, "btn_ok");
        TestApp.Until(static () => Scene.Find("m_2and4") != null, TestApp.Standstill);
        TestApp.Run(0.3);
        Pointer.Tap(Scene.Find("m_2and4")!);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UISelectLudoPublic));
    }

    void Open(Comes way)
    {
        switch (way)
        {
            case Comes.ByItself:
                FrameContext.Post(Ask);
                break;
            case Comes.OfHisTap:
                Ask();
                break;
            case Comes.OfOneTapOfMany:
                var chips = new Node("chips", UIManager.UIRoot).AddComponent<Button>();
                chips.Repeats = true;
                chips.onClick.Add(Ask);
                chips.OnPointerClick(new PointerEvent());
                break;
            default:
                VornaSwaggerApi.MailList(new MailListV2ParamModel { version = "1.0.0.0", limitNum = 1, languageId = 1 }).Then(_ => Ask());
                if (way == Comes.OfAnAnswerWhileHeTapsOn)
                    Pointer.Tap(default(System.Numerics.Vector2));
                break;
        }
    }

    void Ask() => UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "ids_ui_note", FuncOK = () => isAnswered = true });

    /// <summary>As a finger does that has been there all the time.</summary>
    static void TapPlaceOf(UIData window, string part)
    {
        var place = Hand.Part(window, part)!;
        Pointer.Tap(place.LocalToWorld(place.Rect.Centre));
    }

    /// <summary>What costs, leads elsewhere or gives something up, and comes by itself.</summary>
    static readonly Dictionary<string, UIOpening> places = new()
    {
        ["a call to a table"] = UIDataMgr.UIInvite.With(new InviteData(1, new PlayerShowInfo { nikeName = "Omar" }, null, GameID.LUDO, GameType.Normal, InviteType.NORMAL, "", null, 0)),
        ["a call to a game of the room"] = UIDataMgr.UIRoomBingoRemindSignUp.With(new BingoCall(false, "")),
        ["a call to the journey"] = UIDataMgr.UITravelInvite.With(new UITravelInviteData([], [], null)),
        ["a question of the room"] = UIDataMgr.UIYesAndNoTips2.With(new YesAndNoData { title = "Omar", content = "asks", yes = "yes", no = "no" }),
        ["a question over everything"] = UIDataMgr.UIMsgBoxTopest.With(new MsgBoxInfo { TextValue = "ids_ui_note" }),
        ["an offer"] = UIDataMgr.UINewPlayerPack.With(null),
        ["a new level"] = UIDataMgr.UIUpdate.With(5),
    };

    public static TheoryData<string> Places => [.. places.Keys];

    [Theory]
    [MemberData(nameof(Places))]
    public void No_button_of_what_comes_by_itself_takes_a_tap_at_once(string place)
    {
        var (opening, taps) = (places[place], 0);
        Button.Tapped.Add(_ => taps++);
        FrameContext.Post(() => UIManager.Inst.ShowUIForms(opening));
        TestApp.Until(() => UIManager.Inst.ExistUI(opening.Data), TestApp.Standstill);
        TestApp.Run(0.4);
        TapAll();
        Assert.Equal((0, true), (taps, UIManager.Inst.ExistUI(opening.Data)));
        TestApp.Run(0.4);
        TapAll();
        Assert.NotEqual(0, taps);

        void TapAll()
        {
            foreach (var button in UIManager.Inst.GetUI(opening.Data)!.Node.GetComponentsInChildren<Button>().ToArray())
                Pointer.Tap(button.Node.LocalToWorld(button.Node.Rect.Centre));
        }
    }

    /// <summary>The newest stands first, and moves the others down.</summary>
    [Fact]
    public void Whoever_asks_for_friendship_just_now_gets_no_answer_that_was_meant_for_another()
    {
        var (me, people) = (PlayerData.Inst.id, client.Server.Play((ComputerPlayers computers) => computers.All().Take(2).Select(static one => one.Id).ToArray()));
        AskedBy(people[0]);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendRequest);
        Hand.See(UIDataMgr.UIFriendRequest, "m_no");
        client.Server.Advance(TimeSpan.FromSeconds(2));
        AskedBy(people[1]);
        TapPlaceOf(UIDataMgr.UIFriendRequest, "m_no");
        TestClient.Settle();
        Assert.True(GameData.Inst.IsFriendRequest(people[1]));
        TestApp.Run(1);
        TapPlaceOf(UIDataMgr.UIFriendRequest, "m_no");
        TestClient.Settle();
        Assert.Equal((true, false), (GameData.Inst.IsFriendRequest(people[0]), GameData.Inst.IsFriendRequest(people[1])));

        void AskedBy(int person)
        {
            client.Server.Play((Friendships friendships) => friendships.Ask(person, me));
            FrameContext.Post(HallNet.Inst.SendFriendAdds);
            TestApp.Until(() => GameData.Inst.IsFriendRequest(person), TestApp.Standstill);
        }
    }

    [Fact]
    public void Whoever_taps_somebody_who_just_leaves_a_hosted_table_doesnt_sit_down_there_for_its_stake()
    {
        var table = new VipRoomData { Roomid = 1 };
        var seat = Templates.Create("Blueprints/UI/Plaza/VipRooms/Seat", UIManager.UIRoot)!.GetComponent<UIVipRoomPlayerItem>()!;
        seat.SetInfo(table, new VipRoomPlayerData { Player = new SelfPlayerInfo { playerShowInfo = new PlayerShowInfo { Idx = 5, nikeName = "Omar" } } }, 1, isOwn: false);
        FrameContext.Post(() => seat.SetInfo(table, null, 1, isOwn: false));
        var free = seat.Node.FindBelow("add")!;
        TestApp.Until(() => free.ActiveInHierarchy, TestApp.Standstill);
        Assert.True(Surprise.IsAt(free));
        TestApp.Run(1);
        Assert.False(Surprise.IsAt(free));
    }

    [Fact]
    public void Whoever_takes_a_pack_from_the_shelf_just_when_another_comes_to_its_place_takes_none()
    {
        var pack = Templates.Create("Blueprints/UI/Store/Packs/Normal", UIManager.UIRoot)!.GetComponent<PelmarStore.BasePackItem>()!;
        pack.UpdateInfo(new AccountShopGiftPackModel { packId = 1 });
        foreach (var (next, isOther) in ((long, bool)[])[(1, false), (2, true)])
        {
            FrameContext.Post(() => pack.UpdateInfo(new AccountShopGiftPackModel { packId = next }));
            TestApp.Run(0.1);
            Assert.Equal(isOther, Surprise.IsAt(pack.Node.FindBelow("buy")));
        }
    }

    /// <summary>The game that his room watches has ended under his finger.</summary>
    [Fact]
    public void Whoever_taps_a_player_of_a_watched_game_that_just_ends_calls_for_no_other_game()
    {
        var result = Templates.Create(AssetDefine.SimpleSettle, UIManager.UIRoot)!.GetComponent<LudoSimpleSettle>()!;
        FrameContext.Post(() => result.StartSimpleSettle(new GameResults()));
        TestApp.Run(0.1);
        Assert.True(Surprise.IsAt(result.Node.FindBelow("btnConinue")));
    }

    [Fact]
    public void Whoever_begins_a_round_of_bingo_just_when_its_stake_changes_doesnt_pay_what_he_has_not_read()
    {
        var bingo = BingoLogic.Inst.LogicData;
        TestApp.Until(() => bingo.DegreeLockConfig != null, TestApp.Standstill);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        TestApp.Run(1);
        FrameContext.Post(() =>
        {
            bingo.BingoMatchConfig!.bingoMatchConfigs.ForEach(static stake => stake.gamePay *= 2);
            EventManager.Inst.BingoMatchConfigRes.Invoke(bingo.BingoMatchConfig);
        });
        TestApp.Run(0.3);
        Assert.True(Surprise.IsAt(Hand.Part(UIDataMgr.UIBingoMatching, "_startBtn")));
        TestApp.Run(0.4);
        Assert.False(Surprise.IsAt(Hand.Part(UIDataMgr.UIBingoMatching, "_startBtn")));
    }

    [Fact]
    public void Whoever_wants_to_send_a_gift_before_there_are_any_doesnt_send_the_first_that_comes()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateGift);
        Keys.Press("Right");
        TestApp.Until(static () => PrivateChatGiftManager.Inst.cur_select_prop != null, TestApp.Standstill);
        TestApp.Run(0.4);
        TapPlaceOf(UIDataMgr.UIPrivateGift, "btn_send");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIPrivateGift));
    }

    [Fact]
    public void What_lies_behind_a_box_that_closes_by_itself_takes_no_tap_that_was_meant_for_the_box()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMail);
        Ask();
        TestApp.Run(1);
        FrameContext.Post(static () => UIManager.Inst.CloseUIForms(UIDataMgr.UIMsgBox));
        TestApp.Run(0.3);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        TapPlaceOf(UIDataMgr.UIMail, "Close");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMail));
        TestApp.Run(0.4);
        TapPlaceOf(UIDataMgr.UIMail, "Close");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMail));
    }

    /// <summary>On a slow line he looks for the way out of a box before the answer closes it.</summary>
    [Fact]
    public void What_lies_behind_a_box_that_closes_with_an_answer_takes_no_tap_that_was_on_its_way_to_the_box()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMail);
        Ask();
        TestApp.Run(1);
        VornaSwaggerApi.MailList(new MailListV2ParamModel { version = "1.0.0.0", limitNum = 1, languageId = 1 }).Then(static _ => UIManager.Inst.CloseUIForms(UIDataMgr.UIMsgBox));
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox), TestApp.Standstill);
        TestApp.Run(0.1);
        TapPlaceOf(UIDataMgr.UIMail, "Close");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMail));
        TestApp.Run(0.2);
        TapPlaceOf(UIDataMgr.UIMail, "Close");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMail));
    }
}
