using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using AllRooms = Vorna.LocalServer.Rooms;

namespace Vorna.Tests;

/// <summary>What has happened in one room is told in the others, and how much of it a player wants to see.</summary>
public sealed class NewsTests : IDisposable
{
    const long House = 100_001, Other = 100_002;
    const int Castle = 80_008;

    readonly TestClient client = new();

    public NewsTests()
    {
        TestClient.LogIn();
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && RoomGiftLogic.Inst.LogicData.roomGifts.Value != null);
    }

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;

    void GiveElsewhere(int count)
    {
        var guests = client.Server.Play((AllRooms rooms) => rooms.Find(Other)!.Guests.ToArray());
        var castle = client.Server.Play((GoodsCatalogue goods) => goods.Find(GoodsKind.RoomGifts, Castle)!);
        client.Server.Play((RoomGifts gifts) => gifts.Give(guests[0], guests[1], castle, count));
    }

    [Fact]
    public void A_great_gift_runs_as_a_banner_through_the_other_rooms_and_a_tap_leads_there()
    {
        var seats = Hand.Part(UIDataMgr.UIChatRoom, "seats")!.AnchoredPosition;
        GiveElsewhere(10);
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIChatRoom, "end/go"));
        TestApp.Run(1.2);
        Hand.Tap(UIDataMgr.UIChatRoom, "end/go");
        Assert.Equal("×10", Hand.Text(UIDataMgr.UIChatRoom, "end/number"));
        Assert.Equal(seats, Hand.Part(UIDataMgr.UIChatRoom, "seats")!.AnchoredPosition);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => Room.roomId == Other && Room.roomLogined.Value && !Hand.Shows(UIDataMgr.UIChatRoom, "news"));

        // Whoever comes into a room reads there what all rooms have heard before.
        TestApp.Until(static () => RoomMessageLogic.Inst.LogicData.worldMessages.Exists(static line => line is { chatType: RoomEnum.ChatType.GiftDiamond, msg: ClientNoticeGift }));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_name_runs_through_the_news_as_it_was_written()
    {
        RoomMessageLogic.Inst.LogicData.AddBroadCastMessage(RoomEnum.BroadcastType.GuessedNumberBroadcast, new Xclient.GuessRewardUser { roomId = House, Name = "Ana <3", Diamond = 700 });
        RoomViewHelper.GetRoomDataView()!.RefreshMessageView();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIChatRoom, "news/words").Contains("Ana"));
        var words = Hand.Part(UIDataMgr.UIChatRoom, "news/words")!.GetComponent<Text>()!;
        Hand.Draw("news");
        var letters = words.CharacterBoxes.Count;
        words.Content = words.Content.Replace(Text.Literal("<"), "1");
        Assert.Equal(words.CharacterBoxes.Count, letters);
    }

    [Fact]
    public void Who_has_a_long_name_is_named_in_full_in_the_news_of_his_gift()
    {
        const string Name = "Conejo Sonriente";
        var guest = new Xclient.UserTinyModel { Userid = ComputerPlayers.FirstId, Name = Name };
        RoomMessageLogic.Inst.LogicData.AddBroadCastMessage(RoomEnum.BroadcastType.RoomBroadcast, new ClientNoticeGift(new() { Id = Castle, Num = 1 }, new() { Roomid = Other }, guest, guest,
            Xclient.GiftHornType.GiftHornRegion, Xclient.BatchType.NotBatch, RoomEnum.GiftCurrencyType.Diamond, null, 0, -1, 0));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIChatRoom, "news/receiver") == Name);
        Assert.Equal(Name, Hand.Text(UIDataMgr.UIChatRoom, "news/sender"));
        Assert.All(["sender", "receiver"], static part => Assert.True(Hand.Part(UIDataMgr.UIChatRoom, $"news/{part}")!.GetComponent<ScrollName>()!.IsRunning));
    }

    [Fact]
    public void He_decides_what_he_sees_and_it_lasts()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "tools");
        Hand.Tap(UIDataMgr.UIRoomMiscEntra, "btnDisplayOptimization");
        Hand.Tap(UIDataMgr.UIActiveTips, "ShowGiftEffects/Toggle");
        Hand.Tap(UIDataMgr.UIActiveTips, "ReduceGiftNotice/Toggle");
        Assert.False(Hand.Part(UIDataMgr.UIActiveTips, "ReduceGiftNotice/Toggle")!.GetComponent<Toggle>()!.IsOn);
        Hand.Tap(UIDataMgr.UIActiveTips, "Close");
        TestApp.Until(() => PlayerPrefs.GetString(nameof(ClientRoomLocalSetting), "").Contains("\"hideGiftEffects\":true"));
        client.AssertNothingFailed();
    }
}
