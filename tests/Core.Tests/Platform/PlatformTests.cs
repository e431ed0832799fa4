/*
 * Checks separate pieces of the platform layer: the trail kept for crashes, messages from the
 * system, pictures of rewards, names of records, and the matching of hall answers to requests.
 * PlatformTests needs only a started program. HallRequestTests also initialises GameProtoUtilsMgr,
 * then makes requests through RequestData and plays the server itself, by calling Response or by
 * dispatching encoded messages.
 */
using Game;
using GameHall;
using Vorna.Engine;

namespace Vorna.Tests;

public class PlatformTests
{
    public PlatformTests() => TestApp.Start();

    [Fact]
    public void The_trail_for_a_crash_names_windows_and_what_is_known()
    {
        // The list is read as pairs of name and value. "no value" has no partner and is left out,
        // and the pair stands before the line of the page it belongs to.
        CrashSightUtils.TrackPageOpen(CrashSightScene.UIStore, ["tab", "coins", "no value"]);
        CrashSightUtils.TrackPageClose("UIMain");
        Assert.Equal("tab: coins\nPage opened: UIStore\nPage closed: UIMain", CrashSightUtils.Trail);
    }

    [Fact]
    public void What_the_system_reports_reaches_those_who_wait_for_it()
    {
        var heard = new List<string>();
        EventManager.Inst.PingMoveOn += () => heard.Add("on");
        EventManager.Inst.PingMessageReceived += heard.Add;
        // One ping message raises two events, first the one without a value and then the one with
        // the text.
        AndroidCallReceive.Inst.Receive("PingMessage", "12 ms");
        AndroidCallReceive.Inst.Receive("deviceSilenceDetect", "True");
        AndroidCallReceive.Inst.Receive("szlmDeviceIdSuccess", "");
        // A name that nobody handles must pass without an exception or an event.
        AndroidCallReceive.Inst.Receive("unknown", "x");
        Assert.Equal(["on", "12 ms"], heard);
        Assert.True(MusicManager.Inst.DeviceSilence);
        Assert.Equal("", GameData.Inst.ShuzilmDeviceId);
    }

    /// <summary>
    /// 999 and 1000 lie on both sides of the lowest limit for coins. Diamonds have limits of their
    /// own, and Exp has no heap at all, whatever the amount.
    /// </summary>
    [Theory]
    [InlineData(LocalAssetType.Coin, 999, null)]
    [InlineData(LocalAssetType.Coin, 1000, "coins-2")]
    [InlineData(LocalAssetType.Coin, 100_000, "coins-4")]
    [InlineData(LocalAssetType.Diamond, 100, "gems-3")]
    [InlineData(LocalAssetType.Exp, 5000, null)]
    public void More_coins_are_a_larger_heap(LocalAssetType type, long amount, string? picture) => Assert.Equal(picture, GameRewardsMgr.PictureOf(type, amount));

    [Fact]
    public void Records_are_named_by_their_task_or_by_the_usual_text()
    {
        var message = new ConsumeRecordConfigResponse
        {
            defaultCurrencyRecordConfig = new() { exchangeJson = """[{"LanguageId":1,"Content":"Coins"}]""" },
            defaultDiamondRecordConfig = new(),
        };
        message.currencyRecordConfigs.Add(new() { exchangeType = 7, exchangeJson = """[{"LanguageId":1,"Content":"A game"}]""" });
        DynamicConfigFSMgr.Inst.InitConfigData(DynamicConfigFSMgr.RecordTasks, message);
        // The second argument chooses between currency, 0, and diamonds, 1. Task 7 has its own
        // currency text, task 8 falls back to the default "Coins", and the diamond default holds
        // no text, which gives an empty string instead of null.
        Assert.Equal(("A game", "Coins", ""), (DynamicConfigFSMgr.Inst.GetRecordTaskContent(7, 0), DynamicConfigFSMgr.Inst.GetRecordTaskContent(8, 0), DynamicConfigFSMgr.Inst.GetRecordTaskContent(7, 1)));
    }
}

public class HallRequestTests
{
    /// <summary>
    /// Asking sends nothing and only counts, so asked tells how often a request would have gone
    /// out. An answer that is no string would become null.
    /// </summary>
    static readonly Game.Proto.GameProto.Entry entry = new(77, static _ => asked++, static answer => answer as string);

    static int asked;

    public HallRequestTests()
    {
        TestApp.Start();
        // The counter is static and outlives the instance made for a test, so it starts from 0
        // here.
        asked = 0;
        GameProtoUtilsMgr.Inst.Init();
    }

    [Fact]
    public void An_answer_goes_to_who_waits_for_it_once()
    {
        var heard = new List<(int, object?)>();
        var matcher = GameProtoUtilsMgr.Inst;
        matcher.RequestData(entry, null, (code, value) => heard.Add((code, value)), check: true);
        // The same request is still open, so with check set this one is neither sent nor heard:
        // asked stays at 1 and the answer goes to the first caller alone.
        matcher.RequestData(entry, null, (_, _) => heard.Add((0, "a second caller")), check: true);
        matcher.Response(77, 1, "yes");
        matcher.Response(77, 1, "late");
        Assert.Equal([(1, "yes")], heard);
        Assert.Equal(1, asked);

        var window = new Node("window", Scene.Current.Root);
        // This request belongs to the window, and once the window is destroyed its answer is
        // dropped without a call.
        matcher.RequestData(entry, 1, window, (_, _) => heard.Add((0, "gone")), check: true);
        window.DestroyNow();
        matcher.Response(77, 1, "yes");

        matcher.RequestData(entry, null, (_, _) => heard.Add((0, "lost")), check: true);
        // Losing the net forgets the open requests, so the answer that follows finds nobody
        // waiting.
        EventManager.Inst.lostNet.Invoke();
        matcher.Response(77, 1, "yes");
        Assert.Single(heard);

        matcher.RequestData(entry, null, callback: null, check: true);
        EventManager.Inst.lostNet.Invoke();
        var before = asked;
        // An entry still counted as open would hold this request back. That the counter rises by
        // one proves that lostNet cleared it, even for a request without a callback.
        matcher.RequestData(entry, null, callback: null, check: true);
        Assert.Equal(before + 1, asked);
    }

    [Fact]
    public void A_long_ranking_that_comes_in_pieces_becomes_one_list()
    {
        var ranking = new GameHall.RankItems();
        ranking.rankItems.AddRange(Enumerable.Range(1, 3).Select(place => new GameHall.RankItem { Rank = place, winMoneyNew = 900 / place }));
        using var packed = new MemoryStream();
        // The zip stream has to be closed before ToArray, as it writes its last bytes only then;
        // leaveOpen keeps the memory stream usable.
        using (var zip = new System.IO.Compression.GZipStream(packed, System.IO.Compression.CompressionMode.Compress, leaveOpen: true))
            zip.Write(Messages.Encode(ranking));
        var bytes = packed.ToArray();
        Net.Message.MessageManager.Inst.RegisterHandler(new Net.Message.Handle.Hall.RankHandler());
        List<GameHall.RankItem>? heard = null;
        // Without its Request nothing is sent, but the entry still waits for the answer. The value
        // arrives as a tuple whose fourth item is the list.
        GameProtoUtilsMgr.Inst.RequestData(Game.Proto.GameProto.GET_UI_DATA_GLOBAL with { Request = null }, null,
            (_, value) => heard = (List<GameHall.RankItem>)((System.Runtime.CompilerServices.ITuple)value!)[3]!, check: true);
        // Half the length plus one always makes two pieces here, to match Packnum: 80 bytes, for
        // instance, split into 41 and 39. Packno counts from 0.
        foreach (var (piece, place) in bytes.Chunk(bytes.Length / 2 + 1).Select((piece, place) => (piece, place)))
        {
            // Checked before each piece goes in, so the second round shows that the first piece
            // alone gave the caller nothing.
            Assert.Null(heard);
            var message = Messages.Encode(new GameHall.GlobalRankResponseV3 { zipRankData = piece, Packno = place, Packnum = 2 });
            Net.Message.MessageManager.Inst.DispatchMessage<Net.Message.HallMessageBody>((int)GameHall.Command.GlobalRank, message, out _, 0, 0, "GlobalRank");
        }
        Assert.Equal([1, 2, 3], heard!.Select(item => item.Rank));
    }
}
