using System.Numerics;
using ChatRoom;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>What somebody is shown who has been in a room for a while.</summary>
public sealed class LessonsInRoomTests : IDisposable
{
    readonly TestClient client = new(isNew: true);

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static TutorialController Lessons => TutorialController.Inst;

    static string Words => Hand.Text(UIDataMgr.UITutorial, "txtContent");

    static long FindRoom()
    {
        long room = 0;
        CRPlazaLogic.RequestEnterRecommend(reply => room = reply.RoomLists[0].RoomId, null);
        TestApp.Until(() => room != 0);
        return room;
    }

    void GoIn(bool isLinked)
    {
        TestClient.LogInAfterFirstGame();
        if (isLinked)
            client.LinkPhone();
        UIHelper.EnterChatRoom(FindRoom());
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && Room.roomLogined.Value);
    }

    static void See(string step) => TestApp.Until(() => Words == LocalizationManager.GetTutorialsString(step));

    void OpenClub()
    {
        GoIn(isLinked: true);
        foreach (var known in (TutorialEnum[])[TutorialEnum.RoomMessageChannel, TutorialEnum.SendGift, TutorialEnum.ChatInputText])
            TestClient.Learn(known);
        TestApp.Until(static () => !Lessons.InTheTutorial);
        var guest = client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!);
        client.Server.Play((LocalServer.RoomBook book) => book.SetRole(PlayerData.Inst.id, guest.Room, guest.Role = LocalServer.RoomRole.Member));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMemberTeam, null);
        See("301");
    }

    [Fact]
    public void Whoever_closes_a_window_in_the_middle_of_its_lesson_is_out_of_both()
    {
        OpenClub();
        Pointer.Tap(Hand.Part(UIDataMgr.UIMemberTeam, "Close")!);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIMemberTeam) && !UIManager.Inst.ExistUI(UIDataMgr.UITutorial));
        Assert.True(Lessons.IsTutorialFinish(TutorialEnum.MemberCulb));
    }

    [Fact]
    public void A_new_member_learns_of_his_club_and_collects_his_first_prize()
    {
        OpenClub();
        Hand.Tap(UIDataMgr.UITutorial, "mask");
        See("302");
        TestApp.Run(0.5);
        Hand.Draw("tasks");
        Hand.Tap(UIDataMgr.UITutorial, "mask");
        See("10206");
        Hand.Tap(UIDataMgr.UIMemberTeam, "collectTemp");
        TestApp.Until(static () => Lessons.IsTutorialFinish(TutorialEnum.MemberCulb) && Hand.Shows(UIDataMgr.UIMemberTeam, "img_completed"));
        Assert.False(Hand.Shows(UIDataMgr.UIMemberTeam, "collectTemp"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void First_come_the_channels_then_the_gifts_then_writing()
    {
        GoIn(isLinked: true);
        See("2001");
        Hand.Tap(UIDataMgr.UITutorial, "mask");
        See("2002");
        Hand.Tap(UIDataMgr.UITutorial, "btnSkip");
        Assert.True(Lessons.IsTutorialFinish(TutorialEnum.RoomMessageChannel));

        // One after the other would be too much for an evening among friends.
        TestApp.Run(60, frame: 0.1);
        Assert.False(Lessons.InTheTutorial);
        See("501");
        Hand.Tap(UIDataMgr.UIChatRoom, "bar/gifts");
        See("10402");
        TestApp.Run(1);
        // The list stands at the gift that is proposed, and the first ones lie above what is seen.
        Hand.Tap(static () => UIManager.Inst.GetUI(UIDataMgr.UICRGifts)!.Node.GetComponentsInChildren<CRGfitItem>().Select(static gift => gift.Node).FirstOrDefault(Pointer.Reaches));
        See("10404");
        Hand.Tap(UIDataMgr.UITutorial, "btnSkip");
        Keys.Press("Escape");

        See("801");
        Hand.Tap(UIDataMgr.UITutorial, "mask");
        See("10602");
        TestApp.Run(1);
        Hand.Tap(UIDataMgr.UIQuickChat, "phrases/phrase");
        TestApp.Until(static () => !Lessons.InTheTutorial && Lessons.IsTutorialFinish(TutorialEnum.ChatInputText));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_reads_a_lesson_slowly_sees_it_to_its_end_and_misses_none()
    {
        GoIn(isLinked: true);
        See("2001");
        TestApp.Run(40, frame: 0.1);
        See("2001");
        Hand.Tap(UIDataMgr.UITutorial, "btnSkip");
        TestApp.Run(60, frame: 0.1);
        See("501");
    }

    [Fact]
    public void No_lesson_begins_while_he_writes()
    {
        GoIn(isLinked: true);
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "Hel");
        TestApp.Run(15);
        Assert.False(Lessons.InTheTutorial);
        Keys.Type("lo");
        var field = Hand.Part(UIDataMgr.UIChatRoom, "bar/say")!.GetComponent<InputField>()!;
        Assert.Equal("Hello", field.Content);
        field.Unfocus();
        See("2001");
    }

    [Fact]
    public void A_lesson_waits_for_his_line_and_not_for_the_keyboard_that_stays_there_after_it()
    {
        GoIn(isLinked: true);
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "Hello");
        Keys.Press("Return");
        Assert.False(Lessons.InTheTutorial);
        See("2001");
        Hand.Tap(UIDataMgr.UITutorial, "mask");
        See("2002");
        Hand.Tap(UIDataMgr.UITutorial, "btnSkip");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITutorial));
        Keys.Type("again");
        Assert.Equal("again", Hand.Part(UIDataMgr.UIChatRoom, "bar/say")!.GetComponent<InputField>()!.Content);
    }

    [Fact]
    public void Whoever_writes_by_himself_while_phrases_are_offered_loses_no_letter()
    {
        GoIn(isLinked: true);
        TestClient.Learn(TutorialEnum.RoomMessageChannel);
        TestClient.Learn(TutorialEnum.SendGift);
        See("801");
        Hand.Tap(UIDataMgr.UITutorial, "mask");
        See("10602");
        Keys.Type("H");
        Keys.Type("ello");
        TestApp.Until(static () => !Lessons.InTheTutorial && !UIManager.Inst.ExistUI(UIDataMgr.UIQuickChat));
        Assert.True(Lessons.IsTutorialFinish(TutorialEnum.ChatInputText));
        Assert.Equal("Hello", Hand.Part(UIDataMgr.UIChatRoom, "bar/say")!.GetComponent<InputField>()!.Content);
    }

    [Fact]
    public void That_there_are_more_gifts_below_is_shown_when_no_lesson_is_on()
    {
        GoIn(isLinked: true);
        foreach (var known in (TutorialEnum[])[TutorialEnum.RoomMessageChannel, TutorialEnum.SendGift, TutorialEnum.ChatInputText])
            TestClient.Learn(known);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        TestApp.Until(static () => Lessons.InTheTutorial);
        TestApp.Run(1.5);
        Assert.False(Hand.Shows(UIDataMgr.UICRGifts, "newGiftGuide/hand"));
        TestClient.Learn(TutorialEnum.SendGift2);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UICRGifts, "newGiftGuide/hand"));
    }

    void SeeThatThereAreMoreGifts()
    {
        GoIn(isLinked: true);
        foreach (var known in Enum.GetValues<TutorialEnum>())
            TestClient.Learn(known);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UICRGifts, "newGiftGuide/hand"));
    }

    [Fact]
    public void Whoever_taps_a_gift_while_he_is_shown_that_there_are_more_has_chosen_it()
    {
        SeeThatThereAreMoreGifts();
        TestApp.Run(0.7);
        var castle = UIManager.Inst.GetUI(UIDataMgr.UICRGifts)!.Node.GetComponentsInChildren<CRGfitItem>().First(static gift => gift is { m_prop.Id: 80_008, Node.ActiveInHierarchy: true });
        Pointer.Tap(castle.Node.LocalToWorld(castle.Node.Rect.Centre with { Y = castle.Node.Rect.Max.Y - 40 }));
        Assert.Equal(80_008, RoomGiftLogic.Inst.LogicData.GetCurTabSelProp()?.Id);
    }

    [Fact]
    public void Whoever_turns_the_wheel_while_he_is_shown_that_there_are_more_gifts_scrolls_on()
    {
        SeeThatThereAreMoreGifts();
        var gifts = Hand.Part(UIDataMgr.UICRGifts, "page_all/all")!;
        for (var turn = 0; turn < 4; turn++)
        {
            Pointer.Wheel(gifts.LocalToWorld(gifts.Rect.Centre), new(0, -1));
            TestApp.Run(0.1);
        }
        TestApp.Run(4);
        Assert.True(gifts.GetComponent<ScrollView>()!.Offset.Y > 500);
    }

    [Fact]
    public void His_head_waits_on_a_free_seat_until_he_sits_down()
    {
        GoIn(isLinked: false);
        TestClient.Learn(TutorialEnum.RoomMessageChannel);
        TestApp.Until(static () => MicUpGuide.guideMicIndex >= 0);
        // A guest can be quicker to the seat; then it waits on another one.
        while (!Seats.isMeInMic.Value)
        {
            Hand.See(UIDataMgr.UIChatRoom, "guideNode");
            if (MicUpGuide.guideMicIndex < 0)
                continue;
            Assert.Contains(MicUpGuide.guideMicIndex, Seats.GetAvailableMic());
            Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "guideNode")!);
            TestApp.Run(0.5);
        }
        TestApp.Run(8);
        Assert.False(Hand.Shows(UIDataMgr.UIChatRoom, "guideNode"));
        Assert.True(new MicUpGuideCache().CheckRoomId(Room.roomId));
        client.AssertNothingFailed();
    }

    [Fact]
    public void His_head_stays_on_the_seat_when_the_window_is_pulled_higher()
    {
        GoIn(isLinked: false);
        TestClient.Learn(TutorialEnum.RoomMessageChannel);
        TestApp.Until(static () => MicUpGuide.guideMicIndex >= 0);
        var seat = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<SeatPlayer>().First(static seat => seat.Mic == MicUpGuide.guideMicIndex);
        Scene.Current.Root.SizeDelta += new Vector2(0, 400);
        // It would look for its seat by itself after a second.
        Scene.Current.Step(0.01);
        Assert.True(Vector2.Distance(seat.HeadPosition, Hand.Part(UIDataMgr.UIChatRoom, "guideNode")!.Position) < 1);
    }

    [Fact]
    public void Whoever_is_let_in_late_is_shown_a_free_seat_too()
    {
        TestClient.LogInAfterFirstGame();
        var room = FindRoom();
        using var isHeld = new ManualResetEventSlim();
        using var goesOn = new ManualResetEventSlim();
        var server = Task.Run(() => client.Server.Play((LocalServer.Rooms _) =>
        {
            isHeld.Set();
            return goesOn.Wait(TimeSpan.FromMinutes(1));
        }));
        while (!isHeld.IsSet)
            Thread.Sleep(1);
        UIHelper.EnterChatRoom(room);
        for (var second = 0.0; second < 8; second += 0.1)
            Scene.Current.Step(0.1);
        Assert.False(Room.roomLogined.Value);
        goesOn.Set();
        Assert.True(TestApp.Await(server));
        TestApp.Until(static () => MicUpGuide.guideMicIndex >= 0);
    }

    [Fact]
    public void Whoever_comes_to_the_draw_is_shown_where_he_buys()
    {
        GoIn(isLinked: false);
        ServerTime.Follow(client);
        foreach (var other in Enum.GetValues<TutorialEnum>().Except([TutorialEnum.ChatBingoLottery]))
            TestClient.Learn(other);
        TestApp.Until(static () => !Lessons.InTheTutorial);
        var now = client.Server.Play((LocalServer.ServerClock clock) => clock.Milliseconds);
        client.Server.Advance(TimeSpan.FromMilliseconds(BingoDraw.BeginOf(BingoDraw.RoundAt(now) + 1) + 12 * BingoDraw.Second - now));
        UIHelper.ShowInRoom(UIDataMgr.UIRoomBingoLottery);
        See("1401");
        Hand.Draw("lesson-of-the-draw");
        Hand.Tap(UIDataMgr.UITutorial, "mask");
        TestApp.Until(static () => Lessons.IsTutorialFinish(TutorialEnum.ChatBingoLottery));
        client.AssertNothingFailed();
    }
}
