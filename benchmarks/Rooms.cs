/*
 * Measures chat rooms: entering, listening, busy chats, scrolling through rooms, lines and people,
 * swiping through the feed, and a full backpack. Moving benchmarks prepare a scene and leave a
 * callback in EachFrame; measured ones make their own stage, drive the frames themselves and
 * reckon figures from them. Enter and Say are the common ground, used by the other room benchmarks
 * too: the first returns when the room is ready, the second puts one line into the chat. What is
 * said goes straight into the client's data, while the crowd is put into the local server.
 */
using System.Diagnostics;
using System.Numerics;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer.Ludo;
using Xclient;

namespace Vorna.Benchmarks;

/// <summary>A chat room in which people come and go, sit down and talk, much faster than in life.</summary>
static class Rooms
{
    /// <summary>
    /// The client enters by this id, and Crowd finds the same room on the server by it.
    /// </summary>
    const long House = 100_001;

    /// <summary>Twenty lines a second.</summary>
    internal const int FramesForLine = 3;

    [Moving("a busy room", HasNews = true)]
    static void Busy(Stage stage)
    {
        Enter(stage);
        var frames = 0;
        stage.EachFrame = () =>
        {
            if (frames++ % FramesForLine == 0)
                Say();
        };
    }

    /// <summary>Without the films of great gifts, which cover the whole room for a while and are measured by themselves.</summary>
    [LeftOpen("a room in which one only listens", 10)]
    static void Listen(Stage stage)
    {
        Enter(stage);
        Stage.Root.GetComponentInChildren<GiftsEffectMananger>()!.Node.SetActive(false);
    }

    /// <summary>So many as never fly at once in life, and everybody gives something.</summary>
    [Moving("twenty flying lines and two banners over a busy chat", HasNews = true, IsLong = true)]
    static void Flying(Stage stage)
    {
        const int Layers = 2, Echoes = 16;
        Enter(stage);
        // The gifts come some time after the room, and the callback below divides by their count,
        // so it needs at least one that passes the filter.
        stage.Until(static () => RoomGiftLogic.Inst.LogicData.roomGifts.Value is { HasData: true });
        var gifts = RoomGiftLogic.Inst.LogicData.roomGifts.Value!.GetGifts(GiftTabType.All)!.FindAll(static gift => gift.FxCnt == 0);
        var talk = RoomMessageLogic.Inst.LogicData;
        // The view for flying lines is looked for only after a first line has been sent, since it
        // need not be there before.
        Fly(0);
        stage.Until(static () => Stage.Root.GetComponentInChildren<RoomBarrageView>() != null);
        var layer = Stage.Root.GetComponentInChildren<RoomBarrageView>()!.Node;
        // Starts at 1 because the view that is there already counts as the first layer.
        for (var more = 1; more < Layers; more++)
            layer.Copy(layer.Parent!).SetActive(true);
        var frames = 0;
        stage.EachFrame = () =>
        {
            if (frames % FramesForLine == 0)
                Say();
            // The count goes up here, so the number is already one ahead inside: frame 60 gives
            // gift 61 / 60 = 1, and after the last gift it starts again with the first.
            if (frames++ % 60 == 0)
                Gifts.Give(gifts[frames / 60 % gifts.Count], frames / 60);
            // A new line only when none is waiting, so the queue does not grow.
            if (talk.roomBarrageQueue.Count == 0)
                Fly(frames);
            // Every line now on screen gets an echo as long as fewer than sixteen wait. This is
            // asked before the loop, so one round can go beyond sixteen. The frame in the text
            // tells the echoes apart.
            if (talk.roomFollowBarrageQueue.Count < Echoes && Stage.Root.GetComponentsInChildren<RoomMessageBarrageItem>() is { } main)
            {
                foreach (var words in main)
                    talk.OnFollowBarrage(new NotifyFollowBarrage { Id = words.Barrage!.Id, Message = $"{words.Barrage.Message} {frames}" });
            }
        };

        void Fly(int number) => talk.OnBarrage(new BarrageInfo { Id = $"{number}", Message = "Who wants to play with us tonight?", Sender = new UserTinyModel { Userid = 1_000_000 + number % 40, Name = $"Guest {number % 40}" } });
    }

    /// <summary>Everybody on the eight seats speaks.</summary>
    [Moving("a new wall fades in behind eight speakers and a busy chat", HasNews = true, IsLong = true)]
    static void Walls(Stage stage)
    {
        const int FramesForWall = 120, FramesForWord = 30;
        long[] walls = [1, 3];
        Enter(stage);
        // Found once and with the inactive ones, whose parents are switched on only when they
        // speak.
        var speakers = Stage.Root.GetComponentsInChildren<MicRippleSkin>(true);
        var frames = 0;
        stage.EachFrame = () =>
        {
            if (frames % FramesForLine == 0)
                Say();
            // The walls take turns: 1 at frame 0, 3 at frame 120, 1 again at frame 240.
            if (frames % FramesForWall == 0)
                EventManager.Inst.OnBackgroundSkinChanged.Invoke(walls[frames / FramesForWall % walls.Length]);
            // The count may go up only in this last check, since those above must see the same
            // number.
            if (frames++ % FramesForWord != 0)
                return;
            foreach (var speaker in speakers)
            {
                speaker.Node.Parent!.SetActive(true);
                speaker.Show();
            }
        };
    }

    [Moving("1,000 rooms scroll", HasNews = true)]
    static void Choosing(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        stage.Until(static () => RoomNet.Inst.Authed);
        JumpTool.JumpToCRHall();
        var hall = CRPlazaLogic.Inst.LogicData;
        Stage.Root.GetComponentInChildren<UIChatHall>()!.OpenTab(HallRoomTab.ALL, RoomTab.Popular);
        stage.Until(() => hall.GetRoomCount(RoomTab.Popular) > 0);
        stage.Wait(2);
        var rooms = hall.GetRooms(RoomTab.Popular)!;
        // The list is filled up from itself: with 30 rooms, the 31st is the first again, and later
        // ones copy copies. It needs one room to begin with, hence the wait above.
        for (var i = 0; rooms.Count < 1000; i++)
            rooms.Add(rooms[i]);
        hall.BannerLists.Value = [];
        stage.Wait(1);
        // The list of rooms is known by its length, so this works only after it has been filled
        // and a second has passed to show it.
        var view = UIManager.Inst.GetUI(UIDataMgr.UIMain)!.Node.GetComponentsInChildren<List>().First(static list => list.Count > 100).View;
        var speed = -2500;
        stage.EachFrame = () =>
        {
            // Turns shortly before either end and keeps its direction in between: from 0.97 it
            // goes by 2500 until the position is 0.05 or less, then by -2500.
            if (view.VerticalPosition is <= 0.05f or >= 0.95f)
                speed = view.VerticalPosition >= 0.95f ? 2500 : -2500;
            view.Velocity = new Vector2(0, speed);
        };
    }

    /// <summary>Somebody reads back through a long evening, while the others talk on.</summary>
    [Moving("25,000 lines of chat scroll", HasNews = true)]
    static void Reading(Stage stage)
    {
        const int Lines = 24_900, Speed = -2500;
        Enter(stage);
        // All lines are said without a frame between them, so the page has to take them in during
        // the second that follows.
        for (var i = 0; i < Lines; i++)
            Say();
        stage.Wait(1);
        var lines = Stage.Root.FindBelow("lines")!.GetComponent<ScrollView>()!;
        var end = lines.Offset.Y;
        // What is said while he begins to swipe takes him back to the end once more.
        stage.Until(() =>
        {
            lines.Velocity = new Vector2(0, Speed);
            // Speed is negative, so this asks whether he is more than 2500 above the end: with an
            // end at 9000, whether the offset is below 6500.
            return lines.Offset.Y < end + Speed;
        });
        stage.EachFrame = () => lines.Velocity = new Vector2(0, Speed);
    }

    /// <summary>Some thirty templates are there at once, with all who sit and what was said.</summary>
    [Measured("a room opens")]
    static IEnumerable<Figure> Entering()
    {
        using var stage = new Stage();
        stage.EnterGame("hall").Node.Destroy();
        // What the hall still does after it has opened should not count as the room's.
        stage.Wait(10);
        UIHelper.EnterChatRoom(House);
        var slowest = 0.0;
        // Lasts three seconds, and longer if the login is late, so the frames up to the login are
        // always among those measured. The sleep lies between frames and is not in their
        // milliseconds.
        for (var end = Clock.Time + 3; Clock.Time < end || !RoomLogic.Inst.LogicData.roomLogined.Value; Thread.Sleep(1))
            slowest = Math.Max(slowest, stage.Frame().Milliseconds);
        return [new Figure("slowest frame", Math.Round(slowest, 1), 50)];
    }

    /// <summary>He swipes and swipes. Each room is there soon after its page.</summary>
    [Measured("the feed, fifty rooms long", IsLong = true)]
    static IEnumerable<Figure> Swiping()
    {
        const int Few = 5, Many = 50;
        using var stage = new Stage();
        stage.EnterGame("hall").Node.Destroy();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        // No room has been left yet, so 0 stands for none.
        stage.Until(static () => LooksInto(0));
        stage.Wait(2);
        var (frames, waits, memory) = (new List<double>(), new List<double>(), 0L);
        var feed = Stage.Root.FindBelow("loopView")!.GetComponent<List>()!;
        for (var swipe = 1; swipe <= Many; swipe++)
        {
            // Down to the last room, and up again.
            var (last, before, begun) = (feed.Count - 1, RoomLogic.Inst.LogicData.roomId, Stopwatch.GetTimestamp());
            // With last = 20, swipe 1 goes to page 1, swipe 20 to page 20, swipe 21 to page 19 and
            // swipe 40 to page 0. The feed needs two rooms at least, or the remainder would be by
            // zero.
            var page = last - Math.Abs(last - swipe % (2 * last));
            feed.SnapTo(page);
            // The page alone is not enough: the room looked into must also be another than before
            // the swipe.
            while (!LooksInto(before) || RoomWaterfallLogic.Inst.LogicData.CurrentPageIdx != page)
                frames.Add(stage.Frame().Milliseconds);
            waits.Add(Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
            // What the first five rooms load and keep is not growth. Collecting before both
            // readings leaves only what is still held.
            if (swipe == Few)
                memory = GC.GetTotalMemory(true);
        }
        var grown = (GC.GetTotalMemory(true) - memory) / 1024.0 / 1024;
        frames.Sort();
        waits.Sort();
        // The lists are sorted, so the index gives the percentile: of 50 waits, 50 * 95 / 100 = 47
        // is the third longest.
        return [new Figure("a frame at p95", Math.Round(frames[frames.Count * 95 / 100], 1), 8), new Figure("the next room at p95", Math.Round(waits[waits.Count * 95 / 100]), 600),
            new Figure("memory from the 5th to the 50th room", Math.Round(grown, 1), 10, "MB")];
    }

    /// <summary>
    /// True when a room other than the given one is logged into and still in the phase Pre, which
    /// is how the feed shows it.
    /// </summary>
    static bool LooksInto(long not) => RoomLogic.Inst.LogicData is { roomLogined.Value: true, CurrentPhase: RoomPhaseEnum.Pre } room && room.roomId != not;

    /// <summary>He scrolls through everybody who is in a great crowd, and each page comes when he is at the end of the one before.</summary>
    [Measured("1,000 people in one room", IsLong = true)]
    static IEnumerable<Figure> Crowd()
    {
        const int People = 1000, Speed = 6000, Patience = 20;
        using var stage = new Stage();
        stage.EnterGame("hall").Node.Destroy();
        // The crowd is there before the player enters. Its ids start at 2,000,000, apart from
        // those of the guests who talk in Say.
        stage.Play((LocalServer.Rooms rooms) =>
        {
            for (var number = 0; number < People; number++)
                rooms.Enter(rooms.Find(House)!, new TablePlayer(2_000_000 + number, $"Guest {number}", "", number % 60, IsComputer: true), null);
            return People;
        });
        UIHelper.EnterChatRoom(House);
        var room = RoomLogic.Inst.LogicData;
        // More than People, because the player himself counts too.
        stage.Until(() => room.roomLogined.Value && room.onlineCnt.Value > People && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        stage.Wait(5);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
        stage.Wait(1);
        var list = Stage.Root.FindBelow("onlineContent")!.GetComponent<ScrollView>()!;
        // The first page is there already, so it is not among the waits.
        var (frames, waits, known) = (new List<double>(), new List<double>(), room.userOnlineList.Value!.Count);
        // Some of the house's guests leave meanwhile.
        for (var since = Stopwatch.GetTimestamp(); known < room.onlineCnt.Value;)
        {
            list.Velocity = new Vector2(0, Speed);
            frames.Add(stage.Frame().Milliseconds);
            // Names the count and compares it at once. While it is the same he keeps swiping, for
            // twenty seconds at most; the TimeoutException then lets the program's Measure try
            // again, up to three times in all.
            if (room.userOnlineList.Value!.Count is var now && now == known)
            {
                if (Stopwatch.GetElapsedTime(since).TotalSeconds > Patience)
                    throw new TimeoutException($"no page comes after {known} of {room.onlineCnt.Value} people");
                continue;
            }
            // Counted from the page before, so the way down to its end is part of the wait.
            waits.Add(Stopwatch.GetElapsedTime(since).TotalMilliseconds);
            (known, since) = (now, Stopwatch.GetTimestamp());
        }
        frames.Sort();
        waits.Sort();
        return [new Figure("a frame at p95", Math.Round(frames[frames.Count * 95 / 100], 1), 8), new Figure("slowest frame", Math.Round(frames[^1], 1), 50), new Figure("a page at p95", Math.Round(waits[waits.Count * 95 / 100]), 1500)];
    }

    /// <summary>Somebody has collected for years.</summary>
    [Measured("a backpack with 1,000 things opens")]
    static IEnumerable<Figure> Opening()
    {
        using var stage = new Stage();
        Enter(stage);
        // Opened and closed once beforehand, so that what only a first opening does is not
        // measured, and the list set below is not replaced by a late first answer.
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        stage.Wait(3);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBag);
        stage.Wait(1);
        BagLogic.Inst.LogicData.datas = [.. Enumerable.Range(0, 1000).Select(static number => new Web.GoodsItem { GoodsId = number, GoodsType = 1000, Num = 1, Name = $"Thing {number}", ImgUrl = "" })];
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        // Tells the page that has just been shown to take up the new list.
        EventManager.Inst.OnBagGoodsRefresh.Invoke();
        var slowest = 0.0;
        for (var end = Clock.Time + 1; Clock.Time < end; Thread.Sleep(1))
            slowest = Math.Max(slowest, stage.Frame().Milliseconds);
        return [new Figure("slowest frame", Math.Round(slowest, 1), 50)];
    }

    /// <summary>
    /// Waits for both the login and the page, since callers use the room's data and look for its
    /// nodes right away. The seconds after that let the entering die down.
    /// </summary>
    internal static void Enter(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        UIHelper.EnterChatRoom(House);
        stage.Until(() => RoomLogic.Inst.LogicData.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        stage.Wait(5);
    }

    /// <summary>Every eighth name comes in a way of its own.</summary>
    internal static void Say()
    {
        const int Entrances = 3, Plain = 8;
        // The number comes from the lines already there, so callers need no count of their own.
        var count = RoomMessageLogic.Inst.LogicData.roomMessages.Count;
        var line = new NotifySayText { User = new UserTinyModel { Userid = 1_000_000 + count % 40, Name = $"Guest {count % 40}", Level = count % 60, charmNickEffect = count % Plain == 0 ? 1 + count / Plain % Entrances : 0 }, Text = $"Line {count}: who plays after this song? 🎉" };
        RoomMessageLogic.Inst.LogicData.OnNoticeChatText(line);
    }
}
