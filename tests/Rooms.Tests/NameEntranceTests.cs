using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>How the names of those who gave or were given most this week come into the chat.</summary>
public sealed class NameEntranceTests : IDisposable
{
    const long House = 100_001;
    const int Balloon = 80_003;

    readonly TestClient client = new();
    readonly Visitor ben;

    public NameEntranceTests()
    {
        ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        TestClient.LogIn();
        Meet();
    }

    public void Dispose()
    {
        ben.Dispose();
        client.Dispose();
    }

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static RoomData Room => RoomLogic.Inst.LogicData;

    void Meet()
    {
        UIHelper.EnterChatRoom(House);
        TestApp.Until(static () => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) != null);
    }

    /// <summary>Nobody on this server has got or given as much.</summary>
    void GiveToBen()
    {
        var (giver, receiver) = client.Server.Play((LocalServer.Rooms rooms) => (rooms.GuestOf(PlayerData.Inst.id)!, rooms.GuestOf(ben.Id)!));
        var balloon = client.Server.Play((GoodsCatalogue goods) => goods.Find(GoodsKind.RoomGifts, Balloon)!);
        client.Server.Play((RoomGifts gifts) => gifts.Give(giver, receiver, balloon, 150));
        TestApp.Until(static () => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(static line => line.msg is ClientNoticeGift));
    }

    RoomMessageItem? Hear(string words)
    {
        Wait(() => ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = words }));
        TestApp.Until(() => LineWith(words) != null);
        return LineWith(words);
    }

    static RoomMessageItem? LineWith(string words) => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<RoomMessageItem>()
        .FirstOrDefault(line => line.Node.FindBelow("words")!.GetComponent<Text>()!.Content.Contains(words));

    static Node EntranceOf(string words) => LineWith(words)!.Node.FindBelow("entrance")!;

    [Fact]
    public void Whoever_was_given_most_comes_with_a_crown_once_with_each_line()
    {
        Hear("Hello");
        Assert.False(EntranceOf("Hello").ActiveSelf);
        GiveToBen();
        Hear("Thank you");
        Assert.True(EntranceOf("Thank you").ActiveSelf);
        Assert.EndsWith("NameEntrance3", EntranceOf("Thank you").GetComponent<Skeleton>()!.Data);
        TestApp.Run(0.4);
        Hand.Draw("crown");
        TestApp.Until(static () => !EntranceOf("Thank you").ActiveSelf);
        Assert.Equal(1, LineWith("Thank you")!.Node.FindBelow("said")!.GetComponent<AlphaGroup>()!.Alpha);
        UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentInChildren<RoomMessageView>()!.RefreshMessageView(false);
        Assert.False(EntranceOf("Thank you").ActiveSelf);
    }

    [Fact]
    public void Each_of_them_comes_so_though_the_line_of_who_has_come_in_is_the_same()
    {
        foreach (var name in (string[])["Ann", "Cleo"])
        {
            Room.OnNoticeUserLog(new NoticeUserLog { User = new UserModel { Userid = name.Length, Name = name, charmNickEffect = StarsOfTheWeek.Crown }, Online = 9 });
            TestApp.Until(() => LineWith(name) != null);
            Assert.True(EntranceOf(name).ActiveSelf);
            TestApp.Until(() => !EntranceOf(name).ActiveSelf);
        }
    }
}
