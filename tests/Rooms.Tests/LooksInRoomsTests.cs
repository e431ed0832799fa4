using ChatRoom;
using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

public sealed class LooksInRoomsTests : IDisposable
{
    const long House = 100_001;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static ChatRoom.RoomData Room => RoomLogic.Inst.LogicData;

    [Fact]
    public void Whoever_dresses_in_a_room_is_seen_so_there()
    {
        TestClient.LogIn();
        TestApp.Until(() => ThemeManager.Inst.GetSkinItemList(SkinType.Bubble)!.Count > 0);
        Room.roomId = House;
        UIHelper.LoginChatRoom();
        TestApp.Until(() => Room.roomLogined.Value);
        Assert.Equal(SkinLogic.Inst.GetWearedSkinId(SkinType.Bubble), Room.userModel.Value!.GetSkin().chatStyle);

        var bubble = ThemeManager.Inst.GetSkinItemList(SkinType.Bubble)!.Find(skin => skin is { isUnlock: true, IsWeared: false })!.skinId;
        SkinLogic.Inst.RequestUseSkin(SkinType.Bubble, bubble);
        TestApp.Until(() => Room.userModel.Value!.GetSkin().chatStyle == bubble);
        client.AssertNothingFailed();
    }

    /// <summary>Whoever sits beside him sees it on the seat.</summary>
    [Fact]
    public void A_new_name_and_a_new_frame_are_seen_in_the_room_at_once()
    {
        const int Laurels = 100_005;
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        client.Server.Play((Purse purse) => purse.Give(ben.Id, "a present", Reason.Welcome, new Amount(GoodsKind.Frames, Laurels)));
        TestClient.LogIn();
        Door.Enter(House);
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        var seat = ben.SitDown();
        ben.Hall.Send(new PlayerInfoSetRequest { nickName = "Benjamin" });
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(ben.Id, GoodsKind.Frames, Laurels));
        TestApp.Until(() => Seat(seat).GetHeadSkin() == Laurels && Name(seat) == "Benjamin");

        var own = Seating.SitDown();
        HallNet.Inst.SendMsg(Command.PlayerSet, new PlayerInfoSetRequest { nickName = "Anabel" });
        TestApp.Until(() => Name(own) == "Anabel" && Room.userModel.Value!.GetName() == "Anabel");
        client.AssertNothingFailed();

        static ClientUserMicModel Seat(int mic) => RoomMicLogic.Inst.LogicData.GetUserModelByMic(mic)!;
        static string Name(int mic) => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<SeatPlayer>().First(seat => seat.Mic == mic).Node.Find("names/name")!.GetComponent<Vorna.Engine.Text>()!.Content;
    }

    /// <summary>He plays while the room goes on beside his game.</summary>
    [Fact]
    public void A_level_that_somebody_has_reached_meanwhile_is_seen_in_the_room()
    {
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        TestClient.LogIn();
        Door.Enter(House);
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) != null);
        client.Server.Play((Accounts accounts) => accounts.CountGame(ben.Id, hasWon: true));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id)!.GetLevel() == 2);
    }

    [Fact]
    public void A_new_medal_is_seen_beside_the_own_words_at_once()
    {
        const int Hunter = 3;
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        client.Server.Play((Happenings happenings) => happenings.Tell(new GameEnded(me, new TableRequest(ChessGame.RoomType.Normal, TableMode.Public, 100, []), 1, true, 200) { Captures = 3 }));
        TestApp.Until(static () => MedalLogic.Inst.GetSelfMedalValue(Hunter) is { medalLevel: 1 });
        Door.Enter(House);
        MedalLogic.PutOn(Hunter, 1);
        TestApp.Until(static () => MedalLogic.Inst.IsWearedMyself(Hunter));
        RoomMessageLogic.Inst.RequestChatText("Look at me", []);
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<RoomMessageItem>()
            .Any(static line => line.Node.FindBelow("medal") is { ActiveInHierarchy: true } && line.Node.All().Any(static node => node.GetComponent<Text>()?.Content.Contains("Look at me") == true)));
    }

    static T Wait<T>(Func<System.Threading.Tasks.Task<T>> work) => System.Threading.Tasks.Task.Run(work).GetAwaiter().GetResult();
}
