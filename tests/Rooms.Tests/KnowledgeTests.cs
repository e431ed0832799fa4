using GameHall;
using Vorna.LocalServer;
using VornaSwagger;
using Xclient;
using Pck = Enums.Pck;
using Task = System.Threading.Tasks.Task;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>Whatever happens, the player sees what he would see after a broken line that has come back, and after he has closed the game and opened it again.</summary>
public sealed class KnowledgeTests : IDisposable
{
    /// <param name="Happens">To a player who is there, or, when it begins with "Meanwhile", while his line is broken.</param>
    /// <param name="Before">What was before he came.</param>
    sealed record Happening(Action<KnowledgeTests> Happens, Action<KnowledgeTests>? Before = null, bool IsInRoom = false);

    const string Meanwhile = "Meanwhile ";

    static readonly Dictionary<string, Happening> happenings = new()
    {
        ["Diamonds are bought and bring a royal level"] = new(static test =>
        {
            test.Give(Amount.Diamonds(1000), new Amount(GoodsKind.Riches, Count: 100_000));
            StoreLogic.Inst.RequestRoyalInfo(true);
        }),
        ["VIP is won"] = new(static test => test.Win(ShortVip, LocalAssetType.Vip)),
        ["A frame is won"] = new(static test => test.Win(new Amount(GoodsKind.Frames, Frame), LocalAssetType.HeadFrame)),
        ["VIP ends"] = new(static test => test.Server.Advance(TimeSpan.FromMinutes(61)), static test =>
        {
            test.Give(ShortVip);
            PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        }),
        ["A day begins"] = new(static test => test.Server.Advance(TimeSpan.FromDays(1))),
        ["Somebody asks to be his friend"] = new(static test => test.Say(new AddFriendMsgRequest { Fromidx = test.ben.Id, Toidx = Me })),
        ["A friend leaves him"] = new(static test => test.Say(new DelFriendRequest { Idx = Me }), BecomeFriends),
        ["The room has another notice and order of seats"] = new(ChangeRoom, IsInRoom: true),
        ["The room rises to a new level"] = new(static test => test.Server.Play((RoomDeeds deeds) => deeds.Add(test.room, test.ben.Id, RoomDeed.RoomCards, 60)), IsInRoom: true),
        ["He becomes an admin of the room"] = new(static test => test.Order(Pck.RoomMemberUp, new RoomMemberUpReq { userId = Me }), BecomeMember, IsInRoom: true),
        ["He is no member of the room any more"] = new(static test => test.Order(Pck.RoomMemberRemove, new RoomMemberRemoveReq { userId = Me }), BecomeMember, IsInRoom: true),
        [Meanwhile + "he plays and buys on another device"] = new(static test =>
        {
            test.Server.Play((Accounts accounts) => accounts.Rename(Me, "Clara"));
            test.Server.Play((Accounts accounts) => accounts.AddExperience(Me, 5000));
            test.Give(Amount.Coins(500), ShortVip, new Amount(GoodsKind.Riches, Count: 100_000), new Amount(GoodsKind.Frames, Frame), new Amount(GoodsKind.Dice, Dice));
        }),
        [Meanwhile + "somebody becomes his friend, and a day begins"] = new(static test =>
        {
            BecomeFriends(test);
            test.Server.Advance(TimeSpan.FromDays(1));
        }),
        [Meanwhile + "the room has another notice and order of seats, and he is no member any more"] = new(static test =>
        {
            ChangeRoom(test);
            test.Order(Pck.RoomMemberRemove, new RoomMemberRemoveReq { userId = Me });
        }, BecomeMember, IsInRoom: true),
    };

    const int Frame = 100_002, Dice = 10_004;

    readonly TestClient client = new();
    readonly Visitor ben;
    readonly LocalServer.Room room;

    /// <summary>Ben has a room into which nobody of the house comes.</summary>
    public KnowledgeTests()
    {
        ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        room = Server.Play((LocalServer.Rooms rooms) => rooms.Open(ben.Id, "Ben's room", "", 1));
        Server.Play((RoomBook book) =>
        {
            foreach (var guest in ComputerPlayers.Everybody)
                book.SendOut(guest, room);
        });
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room.Id }));
    }

    public void Dispose()
    {
        client.Dispose();
        ben.Dispose();
    }

    static int Me => PlayerData.Inst.id;

    ServerHost Server => client.Server;

    static Amount ShortVip => new(GoodsKind.Vip, 3, For: TimeSpan.FromHours(1));

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    void Give(params Amount[] goods) => Assert.True(Server.Play((Purse purse) => purse.Give(Me, $"{Guid.NewGuid()}", Reason.Bought, goods)));

    void Win(Amount prize, LocalAssetType kind)
    {
        Give(prize);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData([new RewardResultModel { rewardType = (int)kind, rewardId = prize.Id, rewardCount = 1 }]));
    }

    /// <summary>Ben changes something in his room, and the server has dealt with it.</summary>
    void Order(Pck command, object request) => Assert.Equal((int)Enums.Code.Succ, Wait(() => ben.AskForCode(command, request)));

    /// <summary>The same in the hall.</summary>
    void Say(object message)
    {
        ben.Hall.Send(message);
        ben.Hall.Send(new HeartRequestAndResponse());
        Wait(ben.Hall.Next<HeartRequestAndResponse>);
    }

    static void BecomeFriends(KnowledgeTests test) => test.Server.Play((Friendships friends) => friends.Join(test.ben.Id, Me));

    static void BecomeMember(KnowledgeTests test) => test.Server.Play((RoomBook book) => book.SetRole(Me, test.room, LocalServer.RoomRole.Member));

    static void ChangeRoom(KnowledgeTests test)
    {
        test.Order(Pck.RoomRoomNotice, new ChangeRoomNoticeReq { Context = "Be kind" });
        test.Order(Pck.RoomChangeMode, new ChangeRoomModeReq { Mode = RoomModeType.ModeEightAudio });
        test.Order(Pck.RoomMicLock, new MicLockReq { micOrder = 3 });
    }

    public static TheoryData<string> All => [.. happenings.Keys];

    [Theory, MemberData(nameof(All))]
    public void What_the_player_knows_is_true_after(string what)
    {
        var happening = happenings[what];
        Begin(happening.IsInRoom, () => happening.Before?.Invoke(this));
        if (what.StartsWith(Meanwhile, StringComparison.Ordinal))
            BreakLine(() => happening.Happens(this));
        else
            happening.Happens(this);
        Rest();
        var known = Knowledge.Now();
        BreakLine(static () => { });
        Rest();
        var afterLine = Knowledge.Now();
        client.Open("first");
        Begin(happening.IsInRoom, static () => { });
        var afterStart = Knowledge.Now();
        string[] faults = [.. Knowledge.Differences(known, "after a broken line", afterLine), .. Knowledge.Differences(known, "after a new start", afterStart)];
        if (faults.Length > 0)
            Assert.Fail(string.Join('\n', faults));
    }

    void Begin(bool isInRoom, Action before)
    {
        TestClient.LogIn();
        ServerTime.Follow(client);
        TestApp.Until(static () => RoomNet.Inst.Authed);
        before();
        if (isInRoom)
            Door.Enter(room.Id);
        Rest();
    }

    static void BreakLine(Action meanwhile)
    {
        Intel.Refresh(NetworkReachability.None);
        TestApp.Run(0.2);
        meanwhile();
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(static () => HallNet.Inst.IsOpen() && RoomNet.Inst.Authed);
    }

    /// <summary>So long that the client has looked whether a new day has begun.</summary>
    static void Rest() => TestApp.Run(11, 0.25);
}
