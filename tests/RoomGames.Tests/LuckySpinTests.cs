using System.Numerics;
using ChatRoom;
using Vorna.Engine;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>The owner brings out the wheel, people put their names on it, and it picks them.</summary>
public sealed class LuckySpinTests() : EveningInRoom(areSeated: false)
{
    static CRTurntableData Data => CRTurntableLogic.Inst.LogicData;

    [Fact]
    public void Whoever_wants_no_notices_finds_a_mark_until_he_has_seen_the_names()
    {
        using var zoe = Zoe();
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnTurntable");
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_comfirm");
        var id = Hears<TurntableNoticeCreate>(Pck.RoomNoticeTurntableCreate).Turntable.Uuid;
        // What comes later is not there yet, nor on its way out.
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UICRTurntable, "btn_sign_up"), TestApp.Standstill);
        Assert.False(Hand.Shows(UIDataMgr.UICRTurntable, "btn_roll"));
        foreach (var visitor in (LocalServer.Tests.RoomClient[])[ben, zoe])
            Assert.Equal(Code.Succ, (Code)Wait(() => visitor.Ask<TurntableSignUpRes>(Pck.RoomTurntableSignUp, new TurntableSignUpReq { turntableUuid = id })).Code);
        Data.Reminds.Add(room, id);
        client.Server.Advance(TimeSpan.FromSeconds(LuckySpin.SignUp));
        Assert.False(IsMarked(UIDataMgr.UICRTurntable, "btn_winer"));

        // He could just have been about to put his own name on the wheel.
        TestApp.Until(static () => Hand.Part(UIDataMgr.UICRTurntable, "btn_roll") is { } roll && WindowMotion.IsShown(roll));
        Assert.True(Surprise.IsAt(Hand.Part(UIDataMgr.UICRTurntable, "btn_roll")));
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_roll");
        TestApp.Until(static () => IsMarked(UIDataMgr.UICRTurntable, "btn_winer"));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRTurnableNotice));
        Hand.Draw("marked");
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_winer");
        Hand.See(UIDataMgr.UICRTurntableResult, "item");
        Assert.False(IsMarked(UIDataMgr.UICRTurntable, "btn_winer"));

        static bool IsMarked(UIData window, string way) => Hand.Part(window, way)!.GetComponentInChildren<RedDotItem>(true)!.IsShown;
    }

    [Fact]
    public void Whoever_wants_to_bring_out_the_wheel_hears_that_somebody_else_has_done_so()
    {
        // What he asked at the door has been answered.
        TestClient.Settle();
        var now = TimeHelper.ServerSeconds;
        Data.SetTableModel(new TurntableModel { Uuid = "1", roomId = room, ownerId = ben.Id, Owner = new UserTinyModel { Name = "Ben" }, signUpEndAt = now + 60, endAt = now + 600 });
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRJoyCenter);
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnTurntable");
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Run(0.5);
        Hand.Draw("is-out");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Hand.See(UIDataMgr.UICRTurntable, "btn_rule");
    }

    [Fact]
    public void It_also_stops_at_somebody_for_whom_there_was_no_room()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnTurntable");
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_comfirm");
        TestApp.Until(static () => Data.Turntable != null);
        // Whoever of the house puts his name on the wheel would bring its own names back.
        TestApp.Server = null;
        Data.SetNames(Enumerable.Range(0, 150).Select(static place => new TurntableSignUpModel { userId = 900_000 + place, userName = $"Guest {place}" }));
        EventManager.Inst.OnCRTableSignUp.Invoke(Data.Turntable!.signUpUsers);
        Assert.Equal("Guest 30", NameAt(30));
        CRTurntableLogic.Inst.NoticeLotterRes(new NoticeTurntableLottery { serialNum = 1, turntableUuid = Data.Uuid, User = new UserTinyModel { Userid = 900_130, Name = "Guest 130" } });
        TestApp.Until(static () => !Data.IsRolling);
        Assert.Equal("Guest 130", NameAt(30));
        Assert.Equal(-108, Hand.Part(UIDataMgr.UICRTurntable, "table")!.Angle, 0.01);
        Hand.Draw("far");

        static string NameAt(int place) => Hand.Part(UIDataMgr.UICRTurntable, "node_name")!.Children.ElementAt(place).GetComponent<EmojiText.EmojiText>()!.Content;
    }

    /// <summary>A short list stands there twice.</summary>
    [Theory]
    [InlineData(5)]
    [InlineData(12)]
    public void Long_names_run_neither_into_the_next_field_nor_over_the_rim(int people)
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnTurntable");
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_comfirm");
        TestApp.Until(static () => Data.Turntable != null);
        TestApp.Server = null;
        Data.SetNames(Enumerable.Range(0, people).Select(static place => new TurntableSignUpModel { userId = 900_000 + place, userName = "Maximilian Montgomery" }));
        EventManager.Inst.OnCRTableSignUp.Invoke(Data.Turntable!.signUpUsers);
        TestApp.Run(0.1);
        Hand.Draw($"names of {people}");
        var (disc, labels) = (Hand.Part(UIDataMgr.UICRTurntable, "disc")!, Hand.Part(UIDataMgr.UICRTurntable, "node_name")!.Children.Where(static label => label.ActiveSelf).ToArray());
        foreach (var label in labels)
        {
            var (middle, half) = (disc.WorldToLocal(label.Position), label.GetComponent<EmojiText.EmojiText>()!.PreferredWidth / 2);
            foreach (var end in (Vector2[])[new(-half, 0), new(half, 0)])
            {
                var place = disc.WorldToLocal(label.LocalToWorld(end));
                Assert.InRange(place.Length(), 0, disc.Size.X / 2);
                Assert.InRange(Vector2.Dot(Vector2.Normalize(place), Vector2.Normalize(middle)), MathF.Cos(MathF.PI / labels.Length), 1.001f);
            }
        }
    }

    [Fact]
    public void Whoever_opens_the_wheel_while_it_turns_finds_the_drawn_name_on_top()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnTurntable");
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_comfirm");
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_sign_up");
        var id = Hears<TurntableNoticeCreate>(Pck.RoomNoticeTurntableCreate).Turntable.Uuid;
        Assert.Equal(Code.Succ, (Code)Asks<TurntableSignUpRes>(Pck.RoomTurntableSignUp, new TurntableSignUpReq { turntableUuid = id }).Code);
        client.Server.Advance(TimeSpan.FromSeconds(LuckySpin.SignUp));
        for (var draw = 0; draw < 2; draw++)
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UICRTurntable);
            TestApp.Run(1);
            CRTurntableLogic.Inst.RequestLottery();
            TestApp.Until(static () => Data.IsRolling);
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRTurntable);
            TestApp.Until(static () => !Data.IsRolling);
            var names = Data.Turntable!.signUpUsers;
            var place = names.FindIndex(static name => name.userId == Data.LastLotteryUser!.Userid);
            Assert.Equal(-360f * place / names.Count, Hand.Part(UIDataMgr.UICRTurntable, "table")!.Angle, 0.01);
            Hand.Tap(UIDataMgr.UICRTurnableNotice, "btn_ok");
        }
    }

    [Fact]
    public void Whoever_taps_just_when_the_name_has_been_shown_draws_no_other()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRTurnableNotice, new NoticeTurntableLottery { serialNum = 1, More = true, ownerId = PlayerData.Inst.id, User = new UserTinyModel { Userid = ben.Id, Name = "Ben" } });
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UICRTurnableNotice, "btn_next"));
        TestApp.Run(0.4);
        Tap();
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UICRTurnableNotice));
        TestApp.Run(0.4);
        Tap();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRTurnableNotice));

        static void Tap()
        {
            var next = Hand.Part(UIDataMgr.UICRTurnableNotice, "btn_next")!;
            Pointer.Tap(next.LocalToWorld(next.Rect.Centre));
        }
    }

    /// <summary>Everybody can join it.</summary>
    string BensWheel()
    {
        client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!.Role = LocalServer.RoomRole.Admin);
        return Asks<TurntableCreateRes>(Pck.RoomTurntableCreate, new TurntableCreateReq { playType = TurntablePlayerType.All, maxPlayers = LuckySpin.MostNames, Duration = LuckySpin.LongestTime }).Turntable.Uuid;
    }

    /// <summary>She comes before the wheel: on a slow machine its minute would be over.</summary>
    LocalServer.Tests.RoomClient Zoe()
    {
        var zoe = Wait(() => LocalServer.Tests.RoomClient.Open(client.Server, "device of Zoe"));
        Wait(() => zoe.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        return zoe;
    }

    /// <summary>She and Ben are all who take part.</summary>
    void SignUp(string id, LocalServer.Tests.RoomClient zoe)
    {
        foreach (var visitor in (LocalServer.Tests.RoomClient[])[ben, zoe])
            Assert.Equal(Code.Succ, (Code)Wait(() => visitor.Ask<TurntableSignUpRes>(Pck.RoomTurntableSignUp, new TurntableSignUpReq { turntableUuid = id })).Code);
        client.Server.Advance(TimeSpan.FromSeconds(LuckySpin.SignUp));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_brought_out_the_wheel_and_talks_on_finds_it_before_him_when_it_waits_for_him(bool readsElsewhere)
    {
        using var zoe = Zoe();
        CRTurntableLogic.RequestTableNew(TurntablePlayerType.All, LuckySpin.MostNames, LuckySpin.LongestTime);
        var id = Hears<TurntableNoticeCreate>(Pck.RoomNoticeTurntableCreate).Turntable.Uuid;
        if (readsElsewhere)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
        SignUp(id, zoe);
        if (readsElsewhere)
        {
            TestApp.Until(static () => Data.Turntable is { State: TurntableState.Start });
            TestApp.Run(2);
            Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRTurntable));
            UIManager.Inst.CloseUIForms(UIDataMgr.UIAuction);
        }
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_roll");
        TestApp.Until(static () => Data.IsRolling);
    }

    [Fact]
    public void Whoever_only_looks_on_is_told_too_that_the_wheel_is_done()
    {
        using var zoe = Zoe();
        var id = BensWheel();
        SignUp(id, zoe);
        Assert.Equal(Code.Succ, (Code)Asks<TurntableLotteryRes>(Pck.RoomTurntableLottery, new TurntableLotteryReq { turntableUuid = id }).Code);
        Assert.Equal(Code.Succ, (Code)Asks<TurntableEndRes>(Pck.RoomTurntableEnd, new TurntableEndReq { turntableUuid = id }).Code);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Hand.See(UIDataMgr.UICRTurntableResult, "item");
    }

    [Fact]
    public void Whoever_reads_another_page_is_not_disturbed_by_each_name_that_the_wheel_draws()
    {
        using var zoe = Zoe();
        var id = BensWheel();
        SignUp(id, zoe);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        Assert.Equal(Code.Succ, (Code)Asks<TurntableLotteryRes>(Pck.RoomTurntableLottery, new TurntableLotteryReq { turntableUuid = id }).Code);
        TestApp.Until(static () => Data.IsRolling);
        TestApp.Until(static () => !Data.IsRolling);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRTurnableNotice));
        Assert.Equal(Code.Succ, (Code)Asks<TurntableEndRes>(Pck.RoomTurntableEnd, new TurntableEndReq { turntableUuid = id }).Code);
        TestApp.Until(static () => Data.Turntable == null);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
    }

    [Fact]
    public void After_somebody_elses_wheel_everybody_can_join_the_next_one_as_usual()
    {
        var id = BensWheel();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRTurntable);
        Hand.See(UIDataMgr.UICRTurntable, "btn_sign_up");
        TestApp.Run(0.5);
        Assert.Equal(Code.Succ, (Code)Asks<TurntableEndRes>(Pck.RoomTurntableEnd, new TurntableEndReq { turntableUuid = id }).Code);
        Hand.See(UIDataMgr.UICRTurntable, "btn_comfirm");
        var chosen = Assert.Single(Hand.Part(UIDataMgr.UICRTurntable, "identity")!.GetComponentsInChildren<TabButton>(), static tab => tab.IsSelected);
        Assert.Equal((int)TurntablePlayerType.All, chosen.index);
    }

    [Fact]
    public void The_wheel_picks_each_name_once()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnTurntable");
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_comfirm");
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_sign_up");
        var id = Wait(() => ben.Next<TurntableNoticeCreate>(Pck.RoomNoticeTurntableCreate)).Turntable.Uuid;
        var sign = new TurntableSignUpReq { turntableUuid = id };
        Assert.Equal([Code.Succ, Code.TurntableSignupRepeat], [SignUp(), SignUp()]);
        Assert.Equal(Code.TurntableNotOwner, (Code)Wait(() => ben.Ask<TurntableLotteryRes>(Pck.RoomTurntableLottery, new TurntableLotteryReq { turntableUuid = id })).Code);
        Assert.True(Data.IsIn);
        client.Server.Advance(TimeSpan.FromSeconds(LuckySpin.SignUp));
        var seen = new HashSet<long>();
        for (var more = true; more;)
        {
            Hand.Tap(UIDataMgr.UICRTurntable, "btn_roll");
            var drawn = Wait(() => ben.Next<NoticeTurntableLottery>(Pck.RoomNoticeTurntableLottery));
            Assert.True(seen.Add(drawn.User.Userid));
            more = drawn.More;
            Hand.See(UIDataMgr.UICRTurnableNotice, "skip");
            TestApp.Run(1.4);
            Hand.Draw("drawn");
            Hand.Tap(UIDataMgr.UICRTurnableNotice, "btn_ok");
            Hand.Draw("stopped");
        }
        Assert.Subset(seen, new HashSet<long> { PlayerData.Inst.id, ben.Id });
        Assert.False(Hand.Part(UIDataMgr.UICRTurntable, "btn_roll")!.GetComponent<Button>()!.Interactable);
        Hand.Tap(UIDataMgr.UICRTurntable, "btn_winer");
        Hand.See(UIDataMgr.UICRTurntableResult, "item");
        client.AssertNothingFailed();

        Code SignUp() => (Code)Wait(() => ben.Ask<TurntableSignUpRes>(Pck.RoomTurntableSignUp, sign)).Code;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_writes_or_reads_another_page_as_the_wheel_comes_out_is_asked_to_join_when_he_has_done(bool readsElsewhere)
    {
        client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!.Role = LocalServer.RoomRole.Admin);
        if (readsElsewhere)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
        else
            EventManager.Inst.ShowRoomChatInput.Invoke();
        TestApp.Run(0.5);
        Keys.Type("Who sings");
        Asks<TurntableCreateRes>(Pck.RoomTurntableCreate, new TurntableCreateReq { playType = TurntablePlayerType.All, maxPlayers = LuckySpin.MostNames, Duration = LuckySpin.LongestTime });
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRTurntableStartTips));
        if (readsElsewhere)
            UIManager.Inst.CloseUIForms(UIDataMgr.UIAuction);
        else
            Keys.Press("Return");
        Hand.See(UIDataMgr.UICRTurntableStartTips, "btn_confirm");
    }

    [Fact]
    public void Whoever_was_on_another_page_for_two_wheels_is_asked_once()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
        Asks<TurntableEndRes>(Pck.RoomTurntableEnd, new TurntableEndReq { turntableUuid = BensWheel() });
        TestApp.Run(0.5);
        BensWheel();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIAuction);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UICRTurntableStartTips));
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRTurntableStartTips);
        TestApp.Run(2);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRTurntableStartTips));
    }

    [Fact]
    public void Whoever_writes_as_the_wheel_stops_sees_the_name_when_he_has_done()
    {
        using var zoe = Zoe();
        var id = BensWheel();
        SignUp(id, zoe);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRTurntableStartTips);
        EventManager.Inst.ShowRoomChatInput.Invoke();
        TestApp.Run(0.5);
        Keys.Type("Who sings");
        Asks<TurntableLotteryRes>(Pck.RoomTurntableLottery, new TurntableLotteryReq { turntableUuid = id });
        TestApp.Until(static () => Data is { IsRolling: false, LastLotteryUser: not null });
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRTurnableNotice));
        Keys.Press("Return");
        Hand.Tap(UIDataMgr.UICRTurnableNotice, "btn_ok");
        TestApp.Run(0.5);
        EventManager.Inst.ShowRoomChatInput.Invoke();
        Keys.Type("And now");
        Asks<TurntableEndRes>(Pck.RoomTurntableEnd, new TurntableEndReq { turntableUuid = id });
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        Keys.Press("Return");
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
    }
}
