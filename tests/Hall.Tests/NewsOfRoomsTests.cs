using ChatRoom;
using Vorna.Engine;
using Xclient;

namespace Vorna.Tests;

/// <summary>What the hall tells of rooms and versions, and the way to the own rooms.</summary>
public sealed class NewsOfRoomsTests : IDisposable
{
    readonly TestClient client = new();

    public NewsOfRoomsTests()
    {
        TestClient.LogIn();
        TestApp.Until(static () => RoomNet.Inst.Authed && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_great_gift_slides_in_over_the_games_and_leads_to_its_room()
    {
        FrameContext.Post(static () => RoomMessageLogic.Inst.LogicData.OnNoticeDiamondGift(new NotifySendDiamondGift
        {
            Gift = new GiftView { Id = 80_001, Num = 1, Name = "Castle" },
            hornType = GiftHornType.GiftHornRegion,
            Room = new Xclient.RoomView { Roomid = 100_001 },
            User = new UserTinyModel { Userid = 900_000_001, Name = "Ana" },
            toUser = new UserTinyModel { Userid = 900_000_002, Name = "Ben" },
        }));
        TestApp.Run(0.4);
        // Whoever chooses a game there just then stays in the hall.
        var way = Hand.Part(UIDataMgr.UIMain, "btnGo")!;
        Pointer.Tap(way.LocalToWorld(way.Rect.Centre));
        Assert.Equal(0, RoomLogic.Inst.LogicData.roomId);
        TestApp.Run(0.6);
        Hand.Tap(UIDataMgr.UIMain, "btnGo");
        TestApp.Until(static () => RoomLogic.Inst.LogicData is { roomLogined.Value: true, roomId: 100_001 });
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_way_to_the_own_rooms_leads_there()
    {
        JumpTool.JumpToCRHall();
        TestApp.Run(1);
        Assert.Equal((MainType.CHAT, HallRoomTab.MINE), (GameHallData.currentMainType, GameHallData.currentRoomTab));
        Hand.See(UIDataMgr.UIMain, "btnCreate");
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData("1.0.0", false)]
    [InlineData("99.0", true)]
    [InlineData("something", true)]
    public void Whoever_is_older_than_the_server_learns_of_its_version(string own, bool isNew)
    {
        GameConfigs.InsideVersion = own;
        VornaSwagger.VersionUpdateModel? told = null;
        TestClient.Settle();
        EventManager.Inst.VersionUpdateInfoTip += model => told = model;
        PlazaHttpRequest.Inst.RequestVersionUpdate();
        TestApp.Until(() => told != null);
        Assert.Equal(!isNew, HallManager.Inst.NeedUpdateVersion);
        Assert.Equal((isNew, isNew), (told!.isNew, string.IsNullOrEmpty(told.popUrl)));
    }
}
