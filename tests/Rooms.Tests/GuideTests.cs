using ChatRoom;
using Vorna.Engine;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>What leads somebody into a room, and shows him round there.</summary>
public sealed class GuideTests : IDisposable
{
    readonly TestClient client = new(isNew: true);

    public void Dispose() => client.Dispose();

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static RoomData Room => RoomLogic.Inst.LogicData;

    static TutorialController Tutorials => TutorialController.Inst;

    void GoInWithPresents()
    {
        Hand.Tap(UIDataMgr.UINavBar, "chat");
        Hand.Tap(UIDataMgr.UISeduceEnterRoom, "btn_confirm");
        Hand.See(UIDataMgr.UITutorial, "dialog");
    }

    [Fact]
    public void Whoever_comes_for_presents_from_a_small_room_sees_his_backpack_in_the_new_one()
    {
        TestClient.LogIn();
        Door.Enter(100_001);
        Hand.Tap(UIDataMgr.UIChatRoom, "minify");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIRoomMinify));
        UIHelper.OpenBagIn(100_002, "Guide");
        UIHelper.EnterChatRoom(100_002);
        TestApp.Until(static () => Room.roomLogined.Value && Room.roomId == 100_002);
        TestApp.Run(2);
        // First he looks round.
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIBag));
        Hand.See(UIDataMgr.UIBag, "btn_Help");
        TestApp.Run(1);
        Assert.True(Hand.Shows(UIDataMgr.UIBag, "btn_Help"));
        Assert.Equal((100_002L, false), (Room.roomId, UIManager.Inst.ExistUI(UIDataMgr.UIRoomMinify)));
    }

    [Fact]
    public void The_backpack_stays_closed_for_whoever_has_made_the_room_small_before_it_opens()
    {
        TestClient.LogIn();
        UIHelper.OpenBagIn(100_002, "Guide");
        Door.Enter(100_002);
        Hand.Tap(UIDataMgr.UIChatRoom, "minify");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIRoomMinify));
        TestApp.Run(6);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIBag));
    }

    [Fact]
    public void The_backpack_does_not_open_over_the_auction_but_when_he_is_back_in_the_room()
    {
        TestClient.LogIn();
        UIHelper.OpenBagIn(100_002, "Guide");
        Door.Enter(100_002);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
        TestApp.Run(6);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIBag));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIAuction);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIBag));
    }

    [Fact]
    public void The_backpack_does_not_open_in_the_hall_for_whoever_has_left_the_room_before()
    {
        TestClient.LogIn();
        UIHelper.OpenBagIn(100_002, "Guide");
        Door.Enter(100_002);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMiniClose);
        Hand.Tap(UIDataMgr.UIRoomMiniClose, "ExitBtn");
        TestApp.Until(static () => Room.roomId == 0);
        TestApp.Run(6);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIBag));
    }

    [Fact]
    public void A_free_seat_that_somebody_takes_while_the_line_is_broken_is_offered_no_more()
    {
        const int house = 100_001;
        TestClient.LogIn();
        Door.Enter(house);
        TestApp.Until(static () => MicUpGuide.guideMicIndex >= 0);
        var offered = MicUpGuide.guideMicIndex;
        Intel.Refresh(NetworkReachability.None);
        TestApp.Until(static () => !Room.roomLogined.Value);
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = house }));
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = offered }));
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(() => MicUpGuide.guideMicIndex >= 0 && MicUpGuide.guideMicIndex != offered);
    }

    [Fact]
    public void Presents_lead_to_the_backpack_which_is_explained_once_on_every_device()
    {
        const int unwritten = 699;
        TestClient.LogInAfterFirstGame();
        TutorialConfigManager.Inst.GetItem($"{(int)TutorialEnum.Bag}")!.Steps.Add(unwritten);
        GoInWithPresents();
        var thing = BagLogic.Inst.LogicData.currentSelectItem!;
        Assert.Equal((BagObjectType.Expendable, "guide"), (thing.Kind, Hand.Part(UIDataMgr.UIBag, "guide")!.Name));
        Pointer.Tap(Hand.Part(UIDataMgr.UIBag, "btn_Help")!);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIH5RulePopUp));
        Hand.Tap(UIDataMgr.UIBag, "guide");
        Hand.Tap(UIDataMgr.UIBag, "btn_Use");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIBag));
        Hand.Tap(UIDataMgr.UITutorial, "mask");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UITutorial));
        Assert.False(Tutorials.StartTutorial(TutorialEnum.Bag));

        PlayerPrefs.DeleteKey($"tutorial_{PlayerData.Inst.id}");
        client.Open("first");
        TestClient.LogInAfterFirstGame();
        TestApp.Until(() => Tutorials.HaveInit);
        Assert.True(Tutorials.IsTutorialFinish(TutorialEnum.Bag));
        Assert.False(Tutorials.IsTutorialFinish(TutorialEnum.ChatWaterfallUp));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_vehicle_that_he_is_told_to_use_drives_in_when_he_looks_at_the_room()
    {
        const int Taxi = 84_006;
        var driven = new List<long>();
        TestClient.LogInAfterFirstGame();
        GoInWithPresents();
        Hand.Tap(UIDataMgr.UIBag, "guide");
        EventManager.Inst.NotifyRoomGift += (gift, _, type) =>
        {
            if (type == GiftsEffectType.RoomCars)
                driven.Add(gift.Id);
        };
        Hand.Tap(UIDataMgr.UIBag, "btn_Use");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIBag) && Room.roomTransportations.Value is { CurrentCarId: Taxi });
        Assert.DoesNotContain(Taxi, driven);
        Hand.Tap(UIDataMgr.UITutorial, "mask");
        TestApp.Until(() => driven.Contains(Taxi));
    }

    [Fact]
    public void A_tutorial_that_begins_ends_the_one_that_runs_and_comes_another_time()
    {
        TestClient.LogInAfterFirstGame();
        GoInWithPresents();
        Assert.False(Tutorials.StartTutorial(TutorialEnum.ChatWaterfallUp));
        Assert.True(Tutorials.IsTutorialFinish(TutorialEnum.Bag));
        Assert.False(Tutorials.InTheTutorial || Tutorials.IsTutorialFinish(TutorialEnum.ChatWaterfallUp));
        Assert.False(Tutorials.StartTutorial(TutorialEnum.ChatWaterfallDown));
        Tutorials.FinishTutorialDirectly(TutorialEnum.ChatWaterfallDown);
        Assert.False(Tutorials.IsTutorialFinish(TutorialEnum.ChatWaterfallDown));
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(1_700_000_000)]
    [InlineData(1_700_000_000_000)]
    public void Who_gives_together_with_others_is_listed_with_the_time_of_the_players_clock(long timestamp)
    {
        var row = Templates.Create("Blueprints/UI/Room/Play/CrowdFundingListItem", Scene.Current.Root)!;
        row.GetComponent<UICrowdFundingListItem>()!.Load(new Web.CrowdGiftSender { Timestamp = timestamp, Num = 3, Nickname = "Ana", Avatar = "" });
        Assert.Equal(DateTimeOffset.FromUnixTimeSeconds(1_700_000_000).ToLocalTime().ToString("HH:mm", System.Globalization.CultureInfo.InvariantCulture), row.Find("txtDate")!.GetComponent<Text>()!.Content);
    }

    [Fact]
    public void Whoever_had_his_presents_is_invited_into_a_lively_room()
    {
        TestClient.LogInAfterFirstGame();
        var isGiven = false;
        CRPlazaLogic.RequestRoomGuideEnter(Web.RoomGuideType.GuideTypeGoods, 1, () => isGiven = true);
        TestApp.Until(() => isGiven);
        Hand.Tap(UIDataMgr.UINavBar, "chat");
        Hand.See(UIDataMgr.UIMain, "EnterRoomTips(Clone)/btn_ok");
        Hand.Tap(UIDataMgr.UIMain, "EnterRoomTips(Clone)/btn_ok");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && Room.roomLogined.Value);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_game_of_a_room_into_which_he_only_looks_begins_when_he_is_in()
    {
        TestClient.LogInAfterFirstGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => Room is { roomLogined.Value: true, CurrentPhase: RoomPhaseEnum.Pre });
        UIHelper.ShowInRoom(UIDataMgr.UICRJoyCenter);
        Hand.See(UIDataMgr.UICRJoyCenter, "btnRoll");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        client.AssertNothingFailed();
    }
}
