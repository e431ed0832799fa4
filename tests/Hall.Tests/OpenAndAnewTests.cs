using System.Text;
using System.Text.RegularExpressions;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Medals;
using Web;
using Xclient;
using Friend = Vorna.LocalServer.Tests.RoomClient;
using Pck = Enums.Pck;
using Task = System.Threading.Tasks.Task;

namespace Vorna.Tests;

/// <summary>
/// Whatever happens while a window stands open, it shows what it shows when it is opened anew. New windows of the catalogue are looked at by themselves.
/// One that fails here says what it wants to know in <c>Ask</c>, and hears of what makes that old: <c>Hear(…, AskAgain)</c>.
/// </summary>
public abstract partial class OpenAndAnew : IDisposable
{
    /// <summary>What differs on purpose.</summary>
    static readonly UIData[] apart =
    [
        // Rounds go on there, others come to play, and what is offered is drawn by lot.
        UIDataMgr.UISlotMachine, UIDataMgr.UIPrizeQuiz, UIDataMgr.UIVipRoom, UIDataMgr.UIVipBingoRoom, UIDataMgr.UIGuessedNumber, UIDataMgr.UIRoomBingoLottery, UIDataMgr.UITruthOrDare,
        UIDataMgr.UIQuickChat, UIDataMgr.UIBlockElimination,
        // Celebrates the level with which it was opened.
        UIDataMgr.UIUpdate,
        // Gives way to the box that does.
        UIDataMgr.UIRoomMinify,
    ];

    /// <summary>What is new to him is marked until he has seen it.</summary>
    [GeneratedRegex(@"/(m_)?red(\d|dot|Image)$", RegexOptions.IgnoreCase)]
    private static partial Regex MarksNews { get; }

    const int Rose = 80_001, Dice = 10_004;

    readonly TestClient client = new();
    Friend friend;
    int round;

    protected OpenAndAnew()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        client.LinkPhone();
        using (var other = Come(1))
        {
            friend = Come(0);
            Server.Play((Friendships friendships) => Array.ForEach([friend.Id, other.Id], one => friendships.Join(one, Me)));
        }
        Server.Play((Purse purse) => _ = purse.Give(Me, "before", Reason.Welcome, Amount.Coins(500_000), Amount.Diamonds(100_000)));
        TestApp.Until(static () => RoomNet.Inst.Authed);
    }

    public void Dispose()
    {
        friend.Dispose();
        client.Dispose();
        GC.SuppressFinalize(this);
    }

    ServerHost Server => client.Server;

    static int Me => PlayerData.Inst.id;

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    /// <param name="isInRoom">Those of a room, in his own.</param>
    protected void Compare(IEnumerable<UIOpening> windows, bool isInRoom = false)
    {
        if (isInRoom)
            EnterRoom();
        TestApp.Run(2, 0.1);
        var old = windows.Where(window => window.Data.flag == nameof(UIChatRoom) == isInRoom && !apart.Contains(window.Data)).SelectMany(Old).ToArray();
        Assert.True(old.Length == 0, string.Join("\n", old));
        client.AssertNothingFailed();
    }

    /// <summary>Nobody of the house comes there.</summary>
    void EnterRoom()
    {
        var room = Server.Play((LocalServer.Rooms rooms) => rooms.Open(Me, "Home", "", 1));
        Server.Play((RoomBook book) =>
        {
            foreach (var guest in ComputerPlayers.Everybody)
                book.SendOut(guest, room);
        });
        UIHelper.EnterChatRoom(room.Id);
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
    }

    IEnumerable<string> Old(UIOpening window)
    {
        // Some things are shown only the first time.
        Read(window);
        var stood = Read(window, Live);
        if (stood.Count == 0)
            return [];
        var anew = Read(window);
        string[] old = [.. Differing(stood, anew).Where(static place => !MarksNews.IsMatch(place))];
        if (old.Length == 0)
            return [];
        // What changes by itself does so within a minute.
        TestApp.Run(60, 1);
        old = [.. old.Except(Differing(anew, Read(window)))];
        return old.Where(place => !old.Contains(place[..Math.Max(0, place.LastIndexOf('/'))]))
            .Select(place => $"{window.Data}{place} still shows {stood.GetValueOrDefault(place, "nothing")}, and opened anew {anew.GetValueOrDefault(place, "nothing")}");
    }

    /// <summary>What the window shows when it has been open for a while, in which this has happened.</summary>
    static Dictionary<string, string> Read(UIOpening window, Action? happens = null)
    {
        UIManager.Inst.ShowUIForms(window);
        TestApp.Run(1, 0.1);
        happens?.Invoke();
        TestApp.Run(2, 0.25);
        // By now everything has come, and sums still roll.
        TestApp.Run(2, 0.25);
        var signs = UIManager.Inst.GetUI(window.Data) is { } open ? Signs(open.Node) : [];
        // What has waited until he is done with it would bring presents.
        UIManager.Inst.ClearPopSequence();
        UIManager.Inst.DestoryUIForms(window.Data, anim: false);
        UIManager.Inst.DestroyPopups();
        TestApp.Run(0.1);
        return signs;
    }

    static string[] Differing(Dictionary<string, string> one, Dictionary<string, string> other) =>
        [.. one.Keys.Union(other.Keys).Where(place => one.GetValueOrDefault(place) != other.GetValueOrDefault(place))];

    /// <summary>By their places in the window. The rows of a list have the same.</summary>
    static Dictionary<string, string> Signs(Node window) => window.All().Where(static node => node.ActiveInHierarchy).GroupBy(node => node.Path[window.Path.Length..])
        .ToDictionary(static place => place.Key, static place => string.Join(" | ", place.Select(Look)));

    static string Look(Node node) =>
        $"{node.GetComponent<Text>()?.Content}{NameOf(node.GetComponent<Image>()?.Sprite?.Name)}{NameOf(node.GetComponent<RawImage>()?.Texture?.Name)}{(node.GetComponent<Button>() is { Interactable: false } ? " off" : "")}";

    /// <summary>A picture that has just come is called by its address, and later by its file.</summary>
    static string? NameOf(string? picture) => picture?.Split('/', '-')[^1].Split('.')[0];

    // What happens

    /// <summary>All that can make old what a window shows: one friend goes, the other comes and does what friends do, and so does the player himself.</summary>
    protected virtual void Live()
    {
        round++;
        Leave();
        friend = Come(round % 2);
        Wait(() => friend.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = RoomLogic.Inst.LogicData.roomId is > 0 and var room ? room : 100_001 }));
        Server.Play((Accounts accounts) =>
        {
            accounts.Rename(friend.Id, $"Friend {round}");
            accounts.SetFace(friend.Id, Names.FaceOf(Names.People[round % Names.People.Count].Name));
            accounts.AddExperience(friend.Id, 700);
            accounts.AddExperience(Me, 900);
        });
        Server.Play((Onlookers onlookers) => onlookers.TellProfile(friend.Id));
        Server.Play((Happenings happenings) => happenings.Tell(new DidDeed(Me, Deed.Level)));
        var frame = Server.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.Frames).ToArray() is var all ? all[round % all.Length].Id : 0);
        Server.Play((Purse purse) =>
        {
            _ = purse.Take(Me, Reason.Bought, Amount.Diamonds(321));
            _ = purse.Give(Me, $"{round}", Reason.Shop, Amount.Coins(12_345), new Amount(GoodsKind.SkinParts, Dice), new Amount(GoodsKind.Frames, frame));
        });
        RewardItems.Refresh([new() { assetType = LocalAssetType.Frag }, new() { assetType = LocalAssetType.HeadFrame }]);
        GetGift();
    }

    void Leave()
    {
        var gone = friend.Id;
        friend.Dispose();
        while (Server.Play((OnlinePlayers online) => online.Has(gone)))
            Echo.Await();
    }

    Friend Come(int which) => Wait(() => Friend.Open(Server, $"device of friend {which}"));

    /// <summary>Whoever gives something writes of it.</summary>
    void GetGift()
    {
        Server.Play((Purse purse) => _ = purse.Give(friend.Id, $"{round}", Reason.Shop, Amount.Coins(1_000)));
        Assert.IsType<RespPChatSendGift>(Server.Play((PrivateGifts gifts) => gifts.Give(friend.Id, new ReqPChatSendGift { GiftId = Rose, Amount = 9, ToUid = Me })).Value);
        var letter = new ChatMessageRecord_PrivateSendGift
        {
            msgId = $"{friend.Id}_{round}",
            from = new MessagePlayer { idx = friend.Id },
            to = new MessagePlayer { idx = Me },
            content = new MessageContent_PrivateSendGift { gift_id = Rose, num = 9 },
        };
        Assert.Equal((int)Enums.Code.Succ, Wait(() => friend.AskForCode(Pck.PCHATSendMsg,
            new PrivateChatReq { Target = Me, Head = (int)ChatMessageType.SEND_GIFT, msgId = letter.msgId, Body = Encoding.UTF8.GetBytes(letter.Write()) })));
    }
}

public sealed class OpenBoxTests : OpenAndAnew
{
    [Fact]
    public void A_box_that_stays_open_shows_what_it_shows_anew() => Compare(CoveredPageTests.Openable.ExceptBy(CoveredPageTests.Pages.Select(static page => page.Data), static window => window.Data));
}

public sealed class OpenPageTests : OpenAndAnew
{
    [Fact]
    public void A_page_that_stays_open_shows_what_it_shows_anew() => Compare(CoveredPageTests.Pages);
}

public sealed class OpenInRoomTests : OpenAndAnew
{
    [Fact]
    public void A_window_that_stays_open_in_a_room_shows_what_it_shows_anew() => Compare(CoveredPageTests.Openable, isInRoom: true);
}

/// <summary>The same behind another page.</summary>
public sealed class OpenBehindTests : OpenAndAnew
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_page_that_comes_back_shows_what_it_shows_anew(bool isInRoom) => Compare(CoveredPageTests.Pages, isInRoom);

    protected override void Live()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5, 0.1);
        base.Live();
        TestApp.Run(2, 0.25);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank, anim: false);
    }
}
