using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>One of the server's own players gives a red pack to the room in which the player is.</summary>
public sealed class RedPackTests() : EveningInRoom(areSeated: false, static rooms => rooms.All.First(static room => room.Guests.Count(static guest => guest.Person.IsComputer) > 1))
{
    const int Coins = 800, Expired = 1109, AlreadyOpened = 1111, StillClosed = 1112;

    static readonly TimeSpan wait = TimeSpan.FromSeconds(12);

    long Money => client.Server.Play((Purse purse) => purse.CountOf(PlayerData.Inst.id, GoodsKind.Coins));

    /// <summary>From here on the server's time goes on by steps only: the others are quick, and a slow machine would give them all.</summary>
    string Drop()
    {
        TestApp.Server = null;
        var there = client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!);
        Assert.True(client.Server.Play((RedPacks packs) => packs.Drop(there, Coins)));
        return Wait(() => ben.Next<NotifyRecvRedPack>(Pck.RoomRpNotifyRecv)).M.Uuid;
    }

    int Open(string pack) => Wait(() => ben.Ask<UnpackRedPackRes>(Pck.RoomRpUnpack, new UnpackRedPackReq { Uuid = pack })).Code;

    [Fact]
    public void Whoever_is_quick_gets_a_part_once_and_can_say_thank_you()
    {
        var before = Money;
        var pack = Drop();
        Assert.Equal(StillClosed, Open(pack));
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_mail");
        Hand.See(UIDataMgr.UIRedPack, "timer");
        TestApp.Run(0.5);
        Hand.Draw("waits");
        client.Server.Advance(wait);
        Hand.See(UIDataMgr.UIRedPack, "btn_open");
        TestApp.Run(0.3);
        Hand.Draw("ready");
        Hand.Tap(UIDataMgr.UIRedPack, "btn_open");
        TestApp.Until(() => Money > before);
        TestApp.Server = client.Server;
        TestApp.Run(1.5);
        Hand.Draw("opens");
        Hand.See(UIDataMgr.UIRedPack, "btn_send");
        Assert.Equal($"{Money - before}", Hand.Text(UIDataMgr.UIRedPack, "sum/text_num"));
        Hand.Draw("won");
        Hand.Tap(UIDataMgr.UIRedPack, "btn_send");
        Assert.Equal(PlayerData.Inst.id, Wait(() => ben.Next<NotifyRedPackThanksNote>(Pck.RoomRpNotifySendNotes)).Sender.Userid);
        Hand.Tap(UIDataMgr.UIRedPack, "btn_details");
        Hand.See(UIDataMgr.UIRedPack, "item");
        TestApp.Run(0.3);
        Hand.Draw("who");
        Hand.Tap(UIDataMgr.UIRedPack, "btn_close");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "btn_mail"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_taps_a_moment_too_early_gets_his_part_when_the_pack_opens()
    {
        var before = Money;
        Drop();
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_mail");
        TestApp.Run(wait.TotalSeconds + 2);
        Hand.Tap(UIDataMgr.UIRedPack, "btn_open");
        TestApp.Run(0.5);
        Assert.Equal(before, Money);
        client.Server.Advance(wait);
        TestApp.Until(() => Money > before);
    }

    [Fact]
    public void Whoever_taps_again_just_as_it_opens_sees_what_he_got()
    {
        var before = Money;
        Drop();
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_mail");
        TestApp.Run(wait.TotalSeconds + 2);
        Hand.Tap(UIDataMgr.UIRedPack, "btn_open");
        TestApp.Run(0.5);
        client.Server.Advance(wait);
        Pointer.Tap(Hand.Part(UIDataMgr.UIRedPack, "btn_open")!);
        TestApp.Until(() => Money > before);
        TestClient.Settle();
        Hand.See(UIDataMgr.UIRedPack, "OpenDetails");
        Assert.Equal($"{Money - before}", Hand.Text(UIDataMgr.UIRedPack, "sum/text_num"));
    }

    /// <summary>The way to thank comes to the place of the one that opens it.</summary>
    [Fact]
    public void Whoever_still_taps_to_open_it_says_nothing_before_everybody()
    {
        Drop();
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_mail");
        client.Server.Advance(wait);
        Hand.See(UIDataMgr.UIRedPack, "btn_open");
        var open = Hand.Part(UIDataMgr.UIRedPack, "btn_open")!;
        var place = open.LocalToWorld(open.Rect.Centre - new System.Numerics.Vector2(0, 30));
        Hand.Tap(UIDataMgr.UIRedPack, "btn_open");
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRedPack, "btn_send"));
        TestApp.Run(0.35);
        Pointer.Tap(place);
        Assert.True(Hand.Part(UIDataMgr.UIRedPack, "btn_send")!.GetComponent<Button>()!.Interactable);
        TestApp.Run(1);
        Pointer.Tap(place);
        Assert.False(Hand.Part(UIDataMgr.UIRedPack, "btn_send")!.GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void Whoever_closes_the_window_before_a_slow_answer_is_not_called_to_the_pack_again()
    {
        var before = Money;
        Drop();
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_mail");
        client.Server.Advance(wait);
        Hand.See(UIDataMgr.UIRedPack, "btn_open");
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Room}"));
        Hand.Tap(UIDataMgr.UIRedPack, "btn_open");
        TestApp.Until(() => Money > before);
        Hand.Tap(UIDataMgr.UIRedPack, "btn_close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIRedPack));
        Hand.See(UIDataMgr.UIChatRoom, "btn_mail");
        client.Server.Play(static (LateAnswers late) => late.Release($"{SocketKind.Room}"));
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "btn_mail"));
    }

    [Fact]
    public void A_pack_is_opened_once_by_each_and_not_for_ever()
    {
        var pack = Drop();
        client.Server.Advance(wait);
        Assert.Equal((int)Enums.Code.Succ, Open(pack));
        Assert.Equal(AlreadyOpened, Open(pack));
        client.Server.Advance(TimeSpan.FromSeconds(8));
        var parts = Wait(() => ben.Ask<ShowRedPackDetailsRes>(Pck.RoomRpShowDetails, new UnpackRedPackReq { Uuid = pack })).Records;
        Assert.InRange(parts.Count, 2, 10);
        Assert.All(parts, static part => Assert.True(part.Score > 0));
        client.Server.Advance(TimeSpan.FromMinutes(2));
        Assert.Equal(Expired, Open(pack));
    }

    [Fact]
    public void Whoever_has_opened_ten_today_is_told_so()
    {
        Drop();
        var today = client.Server.Play((ServerClock clock) => clock.Today);
        client.Server.Play((Claims claims) => claims.Add(PlayerData.Inst.id, $"red packs {today}", 10));
        Hand.Tap(UIDataMgr.UIChatRoom, "btn_mail");
        client.Server.Advance(wait);
        Hand.Tap(UIDataMgr.UIRedPack, "btn_open");
        Hand.See(UIDataMgr.UIRedPack, "Empty");
        Assert.Equal(LocalizationManager.GetLocalizationData("red_pack_enough"), Hand.Text(UIDataMgr.UIRedPack, "why"));
        TestApp.Run(0.3);
        Hand.Draw("enough");
        TestApp.Server = client.Server;
        Hand.Tap(UIDataMgr.UIRedPack, "btn_close");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoom, "btn_mail"));
    }

    [Fact]
    public void A_pack_that_is_half_empty_when_the_server_dies_is_opened_anew_and_gives_nobody_two_parts()
    {
        var pack = Drop();
        client.Server.Advance(wait);
        Assert.Equal((int)Enums.Code.Succ, Open(pack));
        var state = client.Server.Play((KeptPlay kept) => kept.Left<LocalServer.RedPack.Kept>().Single(left => left.Id == pack).State);
        var left = state.Parts.Length - state.Opened.Length;
        TestApp.Server = client.Server;
        client.KillServer();
        client.StartServer();
        ServerTime.Follow(client);
        // The player comes back by himself, and is told of it before its time comes again: on a slow machine that takes the server's time along.
        TestApp.Server = null;
        TestApp.Until(() => RedPackLogic.Inst.LogicData.Get() is { State: RedPackState.Waiting } again && (again.Uuid, again.leftNum) == (pack, left));
        TestApp.Server = client.Server;
        using var back = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => back.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        client.Server.Advance(wait + TimeSpan.FromSeconds(8));
        Assert.Equal(AlreadyOpened, Wait(() => back.Ask<UnpackRedPackRes>(Pck.RoomRpUnpack, new UnpackRedPackReq { Uuid = pack })).Code);
        var parts = Wait(() => back.Ask<ShowRedPackDetailsRes>(Pck.RoomRpShowDetails, new UnpackRedPackReq { Uuid = pack })).Records;
        var opened = client.Server.Play((KeptPlay kept) => kept.Left<LocalServer.RedPack.Kept>().Single(left => left.Id == pack).State.Opened);
        Assert.Equal((parts.Count, parts.Count), (opened.Length, opened.Distinct().Count()));
        Assert.Equal(state.Parts[..parts.Count], parts.Select(static part => part.Score));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_is_called_to_a_great_one_who_has_had_enough_of_them_today(bool hasEnough)
    {
        if (hasEnough)
        {
            var today = client.Server.Play((ServerClock clock) => clock.Today);
            client.Server.Play((Claims claims) => claims.Add(ben.Id, $"red packs {today}", 10));
        }
        var there = client.Server.Play((LocalServer.Rooms rooms) => rooms.All.First(other => other.Id != room && other.Guests.Any(static guest => guest.Person.IsComputer)));
        Assert.True(client.Server.Play((RedPacks packs) => packs.Drop(there, 10_000)));
        Wait(() => ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "?" }));
        Assert.Equal(!hasEnough, ben.Heard.Contains(Pck.RoomRpNotifyAttractBarrage));
    }

    [Fact]
    public void A_great_one_is_told_to_all_rooms()
    {
        // No banner comes before the room knows its gifts.
        TestApp.Until(static () => RoomGiftLogic.Inst.LogicData.roomGifts.Value != null);
        var there = client.Server.Play((LocalServer.Rooms rooms) => rooms.All.First(other => other.Id != room && other.Guests.Any(static guest => guest.Person.IsComputer)));
        Assert.True(client.Server.Play((RedPacks packs) => packs.Drop(there, 10_000)));
        Assert.Equal(there.Id, Wait(() => ben.Next<NotifyRedPackAttractBarrage>(Pck.RoomRpNotifyAttractBarrage)).roomId);
        var words = LocalizationManager.GetLocalizationData("sharing_st").Replace("{0}", "", StringComparison.Ordinal).Trim();
        TestApp.Until(() => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<Text>().Any(text => text.Content.Contains(words, StringComparison.Ordinal)));
        TestApp.Run(1.5);
        Hand.Draw("great");
        client.AssertNothingFailed();
    }
}
