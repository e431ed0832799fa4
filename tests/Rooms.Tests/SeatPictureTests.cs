using ChatRoom;
using Xclient;

namespace Vorna.Tests;

/// <summary>While somebody is seen on his seat, the house gets a picture of it now and then, and keeps the last one for a day.</summary>
public sealed class SeatPictureTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    string[] Kept => Directory.Exists(Path.Combine(client.ServerFolder, "uploads")) ? Directory.GetFiles(Path.Combine(client.ServerFolder, "uploads")) : [];

    [Fact]
    public void A_seat_with_a_camera_is_looked_at_as_long_as_it_is_on()
    {
        TestClient.LogIn();
        client.LinkPhone();
        UIHelper.EnterChatRoom(Door.Furnish());
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        RoomLogic.RequestChangeRoomMode(RoomModeType.ModeSixVideo);
        TestApp.Until(RoomLogic.IsVideoMode);
        Seating.SitDown();
        TestApp.Run(1.5);
        Assert.Empty(Kept);

        RoomMicLogic.RequestChangeMicVideo(true);
        TestApp.Until(static () => RoomMicLogic.Inst.LogicData.GetMyUserModel()!.GetMicVideo());
        TestApp.Until(() => Kept.Length == 1);
        var first = File.GetLastWriteTimeUtc(Kept[0]);
        TestApp.Until(() => Kept.Length == 1 && File.GetLastWriteTimeUtc(Kept[0]) > first);

        // The room's screen is made anew, and he is still on his seat.
        UIHelper.MinifyChatRoom();
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIChatRoom);
        TestApp.Run(1);
        UIHelper.RecoverChatRoom();
        var again = File.GetLastWriteTimeUtc(Kept[0]);
        TestApp.Until(() => File.GetLastWriteTimeUtc(Kept[0]) > again);

        Seating.ChangeSeat();
        TestApp.Until(() => Kept.Length == 2);

        RoomMicLogic.RequestChangeMicVideo(false);
        TestApp.Until(static () => !RoomMicLogic.Inst.LogicData.GetMyUserModel()!.GetMicVideo());
        TestClient.Settle();
        var last = Kept.Max(File.GetLastWriteTimeUtc);
        TestApp.Run(25);
        Assert.Equal(last, Kept.Max(File.GetLastWriteTimeUtc));
        client.StayAway(TimeSpan.FromHours(26));
        Assert.Empty(Kept);
        client.AssertNothingFailed();
    }

    bool IsAway => client.Server.Play(static (LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.IsAway);

    /// <summary>When he came back to his window he had no line to the room, or no seat.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_shows_himself_is_not_taken_to_look_elsewhere(bool hasSeat)
    {
        TestClient.LogIn();
        Door.Enter(Door.Furnish());
        RoomLogic.RequestChangeRoomMode(RoomModeType.ModeSixVideo);
        TestApp.Until(RoomLogic.IsVideoMode);
        ShowHimself();
        EventManager.Inst.onApplicationPause.Invoke();
        TestClient.Settle();
        Assert.True(IsAway);
        if (hasSeat)
            RoomNet.Inst.Reconnect();
        else
            RoomMicLogic.RequestMicDown();
        TestApp.Until(() => hasSeat ? !RoomLogic.Inst.LogicData.roomLogined.Value : RoomMicLogic.Inst.LogicData.GetMyUserModel() == null);
        EventManager.Inst.onApplicationResume.Invoke(30);
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        if (!hasSeat)
            ShowHimself();
        TestClient.Settle();
        Assert.False(IsAway);

        static void ShowHimself()
        {
            Seating.SitDown();
            RoomMicLogic.RequestChangeMicVideo(true);
            TestApp.Until(static () => RoomMicLogic.Inst.LogicData.GetMyUserModel()!.GetMicVideo());
        }
    }
}
