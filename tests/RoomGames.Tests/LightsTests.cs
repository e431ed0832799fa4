using ChatRoom;
using Vorna.Engine;
using Xclient;
using Action = Xclient.LightingGameActionType;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>The player has a card for the lights: the seats shine, and stars fly to them.</summary>
public sealed class LightsTests : EveningInRoom
{
    const int Card = 89010, CardType = 2010;

    string TurnOn(int cards = 3)
    {
        TestApp.Until(() => BagLogic.Inst.LogicData.Get(Card)?.Num == cards);
        BagLogic.Inst.UseItem(Card, 1, CardType, BagLogic.Inst.LogicData.Get(Card)!.Protocol);
        var game = Hears<NoticeLightingGame>(Pck.RoomNoticeLightingGame);
        Assert.True(game.Alert);
        Hand.See(UIDataMgr.UIChatRoom, "m_panel");
        return game.Game.Uuid;
    }

    Code Do(string game, Action type, int colour = 0, uint stars = 0) => (Code)Asks<LightingGameUserActionRes>(Pck.RoomLightingGameAction, new LightingGameUserActionReq
    {
        gameUuid = game,
        Type = type,
        Mic = type == Action.Mic ? new LightingGameMicAction { Pos = 1, Color = colour } : null,
        Audience = type == Action.Audience ? new LightingGameAudienceAction { Pos = 0, targetId = PlayerData.Inst.id, Count = stars } : null,
    }).Code;

    static bool IsLit(int seat) => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<SeatLightingGame>(true).ElementAt(seat).Node.Find("lightingGame")!.ActiveSelf;

    [Fact]
    public void Seats_shine_in_colours_and_stars_count_as_often_as_a_finger_can_tap()
    {
        var game = TurnOn();
        Assert.Equal([Code.Succ, Code.ParamErrorFail, Code.ParamErrorFail], [Do(game, Action.Mic, 3), Do(game, Action.Mic, 9), Do(game, Action.Audience, stars: 5)]);
        TestApp.Until(static () => IsLit(1));
        var colour = Hand.Part(UIDataMgr.UIChatRoom, "colours")![1];
        Pointer.Down(Hand.Still(() => colour.LocalToWorld(colour.Rect.Centre)));
        TestApp.Until(static () => IsLit(0));
        TestApp.Run(0.5);
        Hand.Draw("shines");
        Pointer.Up(Pointer.Position);
        TestApp.Until(static () => !IsLit(0));

        // A forged client sends ten thousand.
        Asks<MicDownRes>(Pck.RoomMicDown, new MicDownReq());
        for (var time = 0; time < 20; time++)
            Assert.Equal(Code.Succ, Do(game, Action.Audience, stars: 10_000));
        TestApp.Run(0.4);
        Hand.Draw("stars");
        client.Server.Advance(TimeSpan.FromSeconds(61));
        Hand.See(UIDataMgr.UILightingGameTips, "btn_OK");
        Hand.Draw("end");
        Assert.InRange(int.Parse(Hand.Text(UIDataMgr.UILightingGameTips, "count")), 10, 100);
        Hand.Tap(UIDataMgr.UILightingGameTips, "btn_OK");
        Assert.False(IsLit(1));
        var sum = Asks<LightingGameSummaryRes>(Pck.RoomLightingGameSupport, new LightingGameSummaryReq { gameUuid = game });
        Assert.Equal((1u, PlayerData.Inst.id), (sum.Round, sum.Ranks.Find(static user => user.Uid == PlayerData.Inst.id)!.Uid));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStarGiftTips, sum);
        Hand.See(UIDataMgr.UIStarGiftTips, "btn_details");
        Hand.Draw("rank");
        Hand.Tap(UIDataMgr.UIStarGiftTips, "btn_details");
        Hand.See(UIDataMgr.UIStarGiftTips, "item");
        Hand.Draw("senders");
        Hand.Tap(UIDataMgr.UIStarGiftTips, "sendPlayerView/item/btn_head");
        Hand.See(UIDataMgr.UIRoomPlayerCard, "Panel");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_taps_in_a_window_over_the_colours_does_not_shine()
    {
        TurnOn();
        var colour = Hand.Part(UIDataMgr.UIChatRoom, "colours")![1];
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, null, 0));
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        Pointer.Down(colour.LocalToWorld(colour.Rect.Centre));
        TestApp.Run(0.2);
        Assert.False(IsLit(0));
    }

    [Fact]
    public void Escape_folds_the_colours_and_leaves_the_room_open()
    {
        TurnOn();
        Hand.See(UIDataMgr.UIChatRoom, "colours");
        Keys.Press("Escape");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "colours"));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
    }

    /// <summary>Where he sits is told after they have begun to shine.</summary>
    [Fact]
    public void Whoever_opens_the_game_anew_still_holds_the_colours_of_his_seat()
    {
        TurnOn();
        client.Open("first");
        TestClient.LogIn();
        ServerTime.Follow(client);
        TestApp.Until(static () => RoomNet.Inst.Authed);
        UIHelper.EnterChatRoom(room);
        Hand.See(UIDataMgr.UIChatRoom, "m_panel");
        TestClient.Settle();
        Assert.True(Hand.Shows(UIDataMgr.UIChatRoom, "colours"));
    }

    [Fact]
    public void Whoever_stands_up_gets_the_stars_of_his_last_second()
    {
        RoomMicLogic.RequestMicDown();
        var game = TurnOn();
        // The last ones have just been sent.
        TestApp.Run(1);
        Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "micPlayers")![1].Find("face")!);
        Asks<MicDownRes>(Pck.RoomMicDown, new MicDownReq());
        TestApp.Run(1.5);
        TestClient.Settle();
        Assert.Equal(1u, Asks<LightingGameSummaryRes>(Pck.RoomLightingGameSupport, new LightingGameSummaryReq { gameUuid = game }).Support);
    }

    [Fact]
    public void Whoever_sends_stars_just_when_another_sits_down_there_sends_him_none()
    {
        RoomMicLogic.RequestMicDown();
        TurnOn();
        var face = Hand.Part(UIDataMgr.UIChatRoom, "micPlayers")![1].Find("face")!;
        TestClient.Settle();
        TestApp.Run(1);
        Assert.False(Surprise.IsAt(face));
        Asks<MicDownRes>(Pck.RoomMicDown, new MicDownReq());
        TestApp.Until(() => !face.ActiveSelf);
        client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!.CalledTo = 1);
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 1 }));
        TestApp.Until(() => face.ActiveSelf);
        Assert.True(Surprise.IsAt(face));
    }

    [Fact]
    public void Both_watches_leave_room_for_their_clock_and_for_who_has_turned_them_on()
    {
        foreach (var watch in (ReadOnlySpan<string>)["btn_countdownTimer", "btn_meterTimer"])
        {
            Hand.Tap(UIDataMgr.UIChatRoom, "games");
            Hand.Tap(UIDataMgr.UICRJoyCenter, watch);
        }
        TurnOn();
        Hand.Tap(UIDataMgr.UIChatRoom, "m_tipPanel");
        Hand.Tap(UIDataMgr.UIChatRoom, "m_controlBtn");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "m_panel"));
    }

    /// <summary>Ben has the card, and sends the player some stars.</summary>
    void LetBenPlay()
    {
        var guest = client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!);
        client.Server.Play((LocalServer.Purse purse) => purse.Give(ben.Id, "card", LocalServer.Reason.Welcome, new LocalServer.Amount(GoodsKind.RoomCards, Card)));
        Assert.Equal(Code.Succ, client.Server.Play((LocalServer.SeatLights lights) => lights.Use(guest)));
        var game = Hears<NoticeLightingGame>(Pck.RoomNoticeLightingGame).Game.Uuid;
        Asks<MicDownRes>(Pck.RoomMicDown, new MicDownReq());
        Assert.Equal(Code.Succ, Do(game, Action.Audience, stars: 5));
        TestClient.Settle();
    }

    [Fact]
    public void Whoever_has_made_the_room_small_hears_what_he_got_when_he_is_back()
    {
        UIHelper.MinifyChatRoom();
        LetBenPlay();
        client.Server.Advance(TimeSpan.FromSeconds(63));
        TestClient.Settle();
        UIHelper.RecoverChatRoom();
        Hand.Tap(UIDataMgr.UILightingGameTips, "btn_OK");
        UIHelper.MinifyChatRoom();
        UIHelper.RecoverChatRoom();
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILightingGameTips));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_loses_his_line_while_they_shine_hears_what_he_got_on_the_next_one()
    {
        LetBenPlay();
        Hand.See(UIDataMgr.UIChatRoom, "m_panel");
        RoomNet.Inst.Disconnet();
        TestApp.Until(static () => !RoomLogic.Inst.LogicData.roomLogined.Value);
        client.Server.Advance(TimeSpan.FromSeconds(63));
        RoomNet.Inst.StartConnect();
        Hand.See(UIDataMgr.UILightingGameTips, "btn_OK");
    }

    [Fact]
    public void The_next_card_turns_them_on_again()
    {
        var first = TurnOn();
        client.Server.Advance(TimeSpan.FromSeconds(61));
        Assert.NotEqual(first, TurnOn(cards: 2));
        TestApp.Run(0.5);
        // What stands beside the talk makes room for the new panel, too.
        Assert.False(Hand.Shows(UIDataMgr.UIChatRoom, "side"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Each_tap_is_a_star_however_quickly_they_follow()
    {
        const int taps = 6;
        RoomMicLogic.RequestMicDown();
        var game = TurnOn();
        for (var tap = 0; tap < taps; tap++)
        {
            Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "micPlayers")![1].Find("face")!);
            TestApp.Run(0.1);
        }
        TestApp.Run(1.5);
        int? sent = null;
        RoomLogic.Inst.RequestLightingGameDetail(ben.Id, game, (_, reply) => sent = reply!.Ranks.Find(static sender => sender.User.UserId == PlayerData.Inst.id)?.Stars ?? 0);
        TestApp.Until(() => sent != null);
        Assert.Equal(taps, sent);
    }

    [Fact]
    public void Whoever_stands_taps_faces()
    {
        RoomMicLogic.RequestMicDown();
        var game = TurnOn();
        Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "micPlayers")![1].Find("face")!);
        var stars = Hears<NoticeLightingGameUserAction>(Pck.RoomNoticeLightingGameAction);
        while (stars.Audience?.targetId != ben.Id)
            stars = Hears<NoticeLightingGameUserAction>(Pck.RoomNoticeLightingGameAction);
        Assert.Equal(game, stars.gameUuid);
        Hand.Draw("taps");
        client.AssertNothingFailed();
    }
}
