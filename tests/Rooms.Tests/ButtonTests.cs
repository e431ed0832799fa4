using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

#pragma warning disable
namespace Vorna.Tests;

/// <summary>Presses everything that can be pressed, in five situations. See run.</summary>
public sealed class ButtonTests : IDisposable
{
    const long House = 100_001;

    /// <summary>What has a test of its own is only touched, not entered, from the others.</summary>
    const string otherWorlds = "^(UIChatRoom|UIRoomMinify|UILudo|UIMatching|UIChatRoomWaterfall|UIStart|UINavBar|UIMain)$", hall = "^(UIMain|UINavBar|UIStart|UIMatching|UISelectLudoPublic|UISelectGank)$";

    static readonly string language = Environment.GetEnvironmentVariable("BUTTONS_LANG") ?? "en";

    readonly TestClient client = new();
    Visitor? ben, eva;
    int profile;
    long room;
    bool isRich;

    public void Dispose()
    {
        ben?.Dispose();
        eva?.Dispose();
        client.Dispose();
        WiringCheckAttribute.Take();
    }

    static UIManager UI => UIManager.Inst;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static int Me => PlayerData.Inst.id;

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    string Name(string world) => language == "en" ? world : $"{world}-{language}";

    // Who plays

    void Begin(bool rich)
    {
        isRich = rich;
        Speak();
        TestClient.LogIn();
        Desktop.Opener = address => { Finger.Pages.Add($"{address}"); return true; };
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(0.5);
        foreach (var type in Enum.GetValues<GuideType>())
        {
            if (type is not GuideType.None && (int)type < 100)
                GuideManager.Inst.FinishGuide(type);
        }
        GuideManager.Inst.Forget();
        if (rich)
            Enrich();
    }

    void Speak()
    {
        if (language == "ar")
            LanguageManager.Inst.UpdateLanguage(GameLanguageId.Arabic);
        else if (LanguageManager.Inst.Language != GameLanguageId.English)
            LanguageManager.Inst.UpdateLanguage(GameLanguageId.English);
    }

    void Enrich()
    {
        client.LinkPhone();
        Pay();
        client.Server.Play((Purse purse) => purse.Give(Me, $"{Guid.NewGuid()}", Reason.Bought, new Amount(GoodsKind.Vip, 2, For: TimeSpan.FromDays(60)), new Amount(GoodsKind.Riches, Count: 100_000)));
        client.Server.Play((Database database) => database.Execute($"UPDATE players SET games = 40, wins = 20, exp = 90000, level = 55 WHERE id = {Me}"));
        client.Server.Play((Mailbox mailbox) => mailbox.Send(Me, "first win"));
        var others = client.Server.Play((ComputerPlayers computers) => computers.All().Take(12).Select(player => player.Id).ToArray());
        foreach (var friend in others[..7])
        {
            client.Server.Play((Friendships friendships) => friendships.Join(Me, friend));
            client.Server.Play((PrivateMessages messages) => { messages.Say(friend, Me, ChatMessageType.TEXT, new ChatMessageRecord_Text { from = new MessagePlayer { idx = friend, name = "Friend" }, content = new MessageContent_Text { msg = "Shall we play?" } }); return true; });
        }
        foreach (var stranger in others[7..10])
            client.Server.Play((Friendships friendships) => friendships.Ask(stranger, Me));
        foreach (var stake in (int[])[100, 1000, 10_000])
            client.Server.Play((Happenings happenings) => happenings.Tell(new GameEnded(Me, new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, stake, []), 1, true, 0)));
        TestClient.Close();
        client.Open("first");
        Speak();
        TestClient.LogIn();
        PlayerData.Inst.LoginType = (int)LoginType.MOBILE;
        Desktop.Opener = address => { Finger.Pages.Add($"{address}"); return true; };
        SceneLoader.Inst.LoadPlaza();
        TestApp.Run(1);
    }

    void Pay()
    {
        client.Server.Play((Purse purse) => purse.Give(Me, $"{Guid.NewGuid()}", Reason.Welcome, Amount.Coins(50_000_000), Amount.Diamonds(5_000_000)));
    }

    // Back to where everything begins

    void Clear(params string[] ground)
    {
        Pointer.Cancel();
        Pointer.Select(null);
        if (App.IsQuitting || !PlayerData.Inst.IsLogined || UI.ExistUI(UIDataMgr.UIStart))
        {
            TestClient.Close();
            client.Open($"again {++profile}");
            Begin(isRich);
        }
        Speak();
        GuideManager.Inst.Forget();
        if (isRich && (PlayerData.Inst.gold < 1_000_000))
            Pay();
        // As a player leaves, who closes what he has opened; what doesn't go is taken away.
        for (var round = 0; round < 14 && UI.OpenNames.Except(ground).ToArray() is { Length: > 0 } open; round++)
        {
            UI.ClearPopSequence();
            Keys.Press("Escape");
            TestApp.Run(0.3);
            if (UI.OpenNames.Count() < open.Length || UI.OpenNames.Except(open).Any())
                continue;
            foreach (var window in UI.OpenNames.Except(ground).Reverse().Select(UI.GetUI).ToArray())
            {
                if (window?.OwnerUIData is { } data && UI.ExistUI(data))
                    UI.CloseUIForms(data, null, false);
            }
            TestApp.Run(0.1);
        }
    }

    static void Destroy(params string[] kept)
    {
        foreach (var field in typeof(UIDataMgr).GetFields())
        {
            if (field.GetValue(null) is UIData data && UI.ExistUIInScene(data) && !kept.Contains(data.name))
                UI.DestoryUIForms(data, false);
        }
        TestApp.Run(0.1);
    }

    void Hall(bool anew)
    {
        if (Room.roomId != 0)
            UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null);
        Clear("UIMain", "UINavBar");
        if (anew)
            Destroy();
        SceneLoader.SetPlazaName(GameID.LUDO, true);
        UI.ShowUIForms(UIDataMgr.UIMain, MainType.BATTLE);
        TestApp.Run(0.5);
        if (UI.ExistUI(UIDataMgr.UIGuide))
            GuideManager.Inst.FinishGuide(true);
    }

    void InRoom(bool anew)
    {
        Clear("UIChatRoom");
        if (anew)
        {
            UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null);
            Destroy();
        }
        if (Room.roomId != room || !Room.roomLogined.Value || !UI.ExistUI(UIDataMgr.UIChatRoom))
        {
            UIHelper.EnterChatRoom(room);
            if (!IsIn())
            {
                // Another room was left in the middle of something.
                UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null);
                TestClient.Close();
                client.Open("first");
                Speak();
                TestClient.LogIn();
                SceneLoader.Inst.LoadPlaza();
                UIHelper.EnterChatRoom(room);
                IsIn();
            }
            TestApp.Run(1);
        }
        if (ben != null && Room.GetOnlineUserModelByUid(ben.Id) == null)
            Come(ben);
        Clear("UIChatRoom");
    }

    bool IsIn()
    {
        for (var round = 0; round < 100; round++)
        {
            TestApp.Run(0.1);
            Echo.Await();
            Thread.Sleep(1);
            if (Room.roomId == room && Room.roomLogined.Value && Room.webRoomInfo.Value != null && UI.ExistUI(UIDataMgr.UIChatRoom))
                return true;
        }
        return false;
    }

    void Come(Visitor guest)
    {
        try
        {
            Wait(() => guest.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
            Wait(() => guest.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 3 }));
        }
        catch (Exception)
        {
            // He has been sent out for good.
        }
    }

    [Fact]
    public void Rich()
    {
        Begin(true);
        new Finger(client, Name("rich"), Hall, otherWorlds).Visit("UIMain", "UINavBar");
    }

    [Fact]
    public void Newcomer()
    {
        Begin(false);
        new Finger(client, Name("newcomer"), Hall, otherWorlds).Visit("UIMain", "UINavBar");
    }

    [Fact]
    public void OwnRoom()
    {
        Begin(true);
        Web.RoomView? own = null;
        CRPlazaLogic.Inst.RequestCreateMyRoom(found => own = found);
        TestApp.Until(() => own != null);
        room = own!.RoomId;
        ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        new Finger(client, Name("own-room"), InRoom, hall).Visit("UIChatRoom");
    }

    [Fact]
    public void StrangersRoom()
    {
        Begin(true);
        room = House;
        new Finger(client, Name("room"), InRoom, hall).Visit("UIChatRoom");
    }

    [Fact]
    public void Table()
    {
        Begin(true);
        var finger = new Finger(client, Name("table"), AtTable, hall);
        Add(finger, UIDataMgr.UILDEmojiChat, UIDataMgr.UIGameSendGifts, UIDataMgr.UIInviteChatRoom, UIDataMgr.UIGMDice);
        finger.Visit("UILudo");
    }

    // What no tap leads to in these situations, because it needs a moment of its own

    static void Add(Finger finger, params UIData[] windows)
    {
        foreach (var window in windows)
            Add(finger, window, static () => null);
    }

    static void Add(Finger finger, UIData window, Func<object?> with) => finger.Doors[window.name] = () => UI.ShowUIForms((UIOpening)Activator.CreateInstance(typeof(UIOpening), System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance, null, new object?[] { window, @with() }, null)!);

    static MsgBoxInfo Question => new() { TextValue = "ids_toast_reconnectError", MsgValueFrom = MsgValueFrom.Toast, FuncOK = static () => { }, FuncCancel = static () => { } };

    [Fact]
    public void HallMoments()
    {
        Begin(true);
        var finger = new Finger(client, Name("hall-moments"), Hall, ".*");
        Add(finger, UIDataMgr.UIAgreementAuto, UIDataMgr.UIAssessment, UIDataMgr.UIAssessmentStar, UIDataMgr.UICanUnlockTheme, UIDataMgr.UIDeletAccreson, UIDataMgr.UIDeletAccType, UIDataMgr.UIDeletAccResult, UIDataMgr.UIDeletAccSure,
            UIDataMgr.UIForceUpdate, UIDataMgr.UILuckyDraw, UIDataMgr.UIPiggyBank, UIDataMgr.UINewPlayerPack, UIDataMgr.UIQuickBuy, UIDataMgr.UISkinGuideMatch, UIDataMgr.UIWinShare, UIDataMgr.UIRankShare, UIDataMgr.UIGlobalShare,
            UIDataMgr.UIAmusementShare, UIDataMgr.UILeagueShare, UIDataMgr.UILevelUpShare, UIDataMgr.UILoginFeedBack, UIDataMgr.UIFaceBookLogin, UIDataMgr.UILogin, UIDataMgr.UICountry);
        foreach (var box in new[] { UIDataMgr.UIMsgBox, UIDataMgr.UIMsgBoxTopest, UIDataMgr.UIMsgBoxStyle2, UIDataMgr.UITripleMsgBox, UIDataMgr.UITripleMsgBoxWarn, UIDataMgr.UIReconnectBox, UIDataMgr.UIPrivacyAsk })
            Add(finger, box, static () => Question);
        Add(finger, UIDataMgr.UIAdMsgBox, static () => new AdMsgBoxInfo { TextValue = "double_tip3", FuncOK = static () => { } });
        Add(finger, UIDataMgr.UIAssessmentTip, static () => 3);
        Add(finger, UIDataMgr.UIDeletCheck, static () => new MobileInfo("49", "613345"));
        Add(finger, UIDataMgr.UIHallLinkPack, static () => 1L);
        Add(finger, UIDataMgr.UIUpdate, static () => 12);
        Add(finger, UIDataMgr.UIGetObjectOneByOne, static () => new UIGetObjectData { btnNameCancel = "cancel", items = [new GetObjectItem { assetType = LocalAssetType.Coin, num = 2000 }, new GetObjectItem { assetType = LocalAssetType.Diamond, num = 20 }] });
        Add(finger, UIDataMgr.UIGetObject, static () => new UIGetObjectData { btnNameOK = "result_collect", items = [new GetObjectItem { assetType = LocalAssetType.Coin, num = 2000 }] });
        Add(finger, UIDataMgr.UIYesAndNoTips1, static () => new YesAndNoData { title = "Note", content = "Really?", yes = "Yes", no = "No" });
        Add(finger, UIDataMgr.UIYesAndNoTips2, static () => new YesAndNoData { title = "Note", content = "Really?", yes = "Yes", no = "No" });
        Add(finger, UIDataMgr.UISharePullNew, static () => new ShareInfo { shareText = "Come and play: https://vorna.example/i/77" });
        Add(finger, UIDataMgr.UIRelationLvChange, static () => new RelationLvChangeData(RelationChangeEnum.Up, GameData.Inst.friendList.friendHash.Values.First(), 400, 2, false, null));
        foreach (var (end, hasWon) in new[] { (UIDataMgr.UIDominoEndWin, true), (UIDataMgr.UIDominoEndLoss, false) })
        {
            Add(finger, end, () =>
            {
                LDGameManager.Inst.RoomInfo.SetGameMode(0);
                (LDGameManager.Inst.RoomInfo.cost, LDGameManager.Inst.RoomInfo.bet, LDGameManager.Inst.RoomInfo.playerNum) = (1000, 1000, 4);
                return new GameResults
                {
                    gameID = GameID.LUDO,
                    isWin = hasWon,
                    infos = [.. Enumerable.Range(1, 4).Select(place => new GameResultInfo(false, place - 1, place <= 2 ? 700 : 0, new ChessGame.PlayerShowInfo
                    {
                        fPlayerInfo = new ChessGame.FPlayerShowInfo { Idx = place == (hasWon ? 1 : 4) ? Me : place, nikeName = $"player {place}" },
                    }))],
                };
            });
        }
        finger.Visit();
    }

    [Fact]
    public void RoomMoments()
    {
        Begin(true);
        Web.RoomView? own = null;
        CRPlazaLogic.Inst.RequestCreateMyRoom(found => own = found);
        TestApp.Until(() => own != null);
        room = own!.RoomId;
        ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        var finger = new Finger(client, Name("room-moments"), InRoom, ".*");
        ClientUserModel Ben() => Room.GetOnlineUserModelByUid(ben!.Id)!;
        Add(finger, UIDataMgr.UICRLevel, UIDataMgr.UICRMemberTip, UIDataMgr.UIBadgeRule, UIDataMgr.UICreditPointsRule, UIDataMgr.UIRoomMemberTeamImportantRule, UIDataMgr.UIRoomRankRule, UIDataMgr.UIKnightAutoPayRule,
            UIDataMgr.UIRoomUpgradeKnight, UIDataMgr.UIMusicPlayer, UIDataMgr.UIPlayerUpgrade, UIDataMgr.UIReconfirmBarrageTip, UIDataMgr.UIRoomMore, UIDataMgr.UIRoomMiniClose, UIDataMgr.UIShareRoom);
        Add(finger, UIDataMgr.UICRSetRole, () => new object[] { RoomEnum.UserRoleEnum.Member, (int)ben!.Id });
        Add(finger, UIDataMgr.UICRSetRoleInvite, Ben);
        Add(finger, UIDataMgr.UICRSetRoleReport, Ben);
        Add(finger, UIDataMgr.UIInviteSeat, static () => 4);
        Add(finger, UIDataMgr.UIKnightTips, static () => new KnightTipsData { content1 = "Really?", buttonNoName = "No" });
        Add(finger, UIDataMgr.UIMessageReport, () => new MessageReport("Cheap coins, write to me!", Ben(), 1));
        Add(finger, UIDataMgr.UIRoomMessageHandler, () => new MessageReport("Cheap coins, write to me!", Ben(), 1));
        Add(finger, UIDataMgr.UISalaryDetails, static () => Room.roomWageInfo.Value);
        finger.Visit();
    }

    void AtTable(bool anew)
    {
        Clear("UILudo");
        if (anew)
            Destroy("UILudo");
        if (UI.ExistUI(UIDataMgr.UILudo) && LDGameManager.Inst.GameState == GameState.Playing)
            return;
        Hall(false);
        Person.SitDown(4, ChessGame.RoomType.Master);
        TestApp.Until(() => UI.ExistUI(UIDataMgr.UILudo) && LDGameManager.Inst.GameState == GameState.Playing);
        TestApp.Run(1);
        Clear("UILudo");
    }
}
