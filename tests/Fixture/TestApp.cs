using System.Collections.Concurrent;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>A fresh client without a window: the first scene, clocks that only the test moves, files in a folder of its own. With VORNA_LANGUAGE=ar it speaks Arabic.</summary>
public static class TestApp
{
    /// <summary>A frame in each millisecond, so that what travels over the network takes no longer than it would in life.</summary>
    public const int UsualSpeed = 16;

    /// <summary>Frames run, and no time passes.</summary>
    public const int Standstill = 0;

    /// <summary>For whole games, in which much time passes and little is said.</summary>
    public const int GameSpeed = 336;

    const int GameFrames = 20;

    const int LinesTold = 12;

    /// <summary>So many rounds may nothing move. A round takes a millisecond, and longer on a busy machine.</summary>
    const int Patience = 15_000;

    /// <summary>Rounds until a question to the lines is put anew, and until a test no longer believes that they come to rest.</summary>
    const int AskAgain = 500, MostPatience = 10_000;

    /// <summary>So many rounds time stands still for an answer in a game that goes faster than life. Some come only with time.</summary>
    const int ForAnswers = 1_000;

    /// <summary>Most answers are there after so many frames; whoever waits longer leaves the processor to those who answer.</summary>
    const int Quick = 50;

    /// <summary>How many rounds a test still waits once something turned out to be wired wrongly.</summary>
    const int PatienceAfterFault = 500;

    /// <summary>In seconds of the game: where one game follows another, something always moves.</summary>
    const double LongestGame = 3 * 60 * 60;

    /// <summary>Whoever reads longer than this waits for something else, such as the frames.</summary>
    static readonly TimeSpan LongestReading = TimeSpan.FromSeconds(1);

    static TestApp()
    {
        // On a busy machine a good line can be silent for a while.
        WebSocketClient.LongestSilence = SocketThread.LongestSilence = TimeSpan.FromMinutes(1);
        if (Environment.GetEnvironmentVariable("VORNA_LANGUAGE") is { Length: > 0 } language)
            Launch.Language = language;
    }

    /// <summary>The server whose time goes on with the frames of its client: on a busy machine neither waits in vain for the other.</summary>
    public static ServerHost? Server { get; set; }

    /// <summary>The last lines of the log, which tell what had happened when a test waits in vain.</summary>
    static readonly ConcurrentQueue<string> said = [];

    public static void Start()
    {
        App.Restart();
        Remember();
        MoveClocks();
        FirstScene.Build();
        Loom.Initialize();
    }

    /// <summary>From now on no time passes but that of the frames.</summary>
    internal static void MoveClocks()
    {
        Clock.MoveByHand();
        Device.Clock = new FrameTime();
        // On a busy machine a player would read that there are no voices, in place of what his test waits for.
        VoiceLink.Patience = TimeSpan.FromMinutes(1);
        // Films play although nobody looks, and at full size that took much of the time.
        Graphic.ScaleUnseen = Hand.Pictures == null ? 0.1f : 1;
    }

    /// <summary>Lets frames run until the seconds have passed, and what was said on the way has been answered.</summary>
    public static void Run(double seconds, double frame = 1.0 / 60)
    {
        var silence = 0;
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end - 1e-9;)
        {
            Step(Math.Min(frame, end - Clock.RealTime));
            if (!OutrunsHall(silence))
                continue;
            ComesToRest(ForAnswers, out _);
            silence = HallNet.Inst.Silence;
        }
        if (Server != null && !App.IsQuitting)
            Settle();
    }

    /// <summary>
    /// Lets frames run, without time, until no request or message is on its way: each line has answered a last word, and that has led to no further
    /// question. Only then can a test say that something does not happen.
    /// </summary>
    public static void Settle()
    {
        if (!ComesToRest(MostPatience, out var open))
            throw new TimeoutException($"something is on its way for too long: {HttpTransport.Underway} requests, lines [{string.Join(", ", open)}], {Wiring.Asked} asked, {Situation()}{Before()}");
    }

    /// <param name="open">The lines that have not answered yet.</param>
    static bool ComesToRest(int patience, out HashSet<string> open)
    {
        var round = 0;
        open = [];
        for (var isQuiet = false; !isQuiet;)
        {
            var begin = round;
            HashSet<string> lines = open = ["hall", "game", "room", "gateway"];
            HallNet.Inst.WhenAnswered(() => lines.Remove("hall"));
            GameNet.Inst.WhenAnswered(() => lines.Remove("game"));
            RoomNet.Inst.WhenAnswered(() => lines.Remove("room"));
            GatewayNet.Inst.WhenAnswered(() => lines.Remove("gateway"));
            var asked = Wiring.Asked;
            // A line that ends meanwhile may take the question with it.
            while ((open.Count > 0 || !IsIdle) && round < begin + AskAgain && round < patience)
                Wait();
            // What awaited an answer goes on in the next frame, and may ask again.
            Wait();
            Wait();
            isQuiet = open.Count == 0 && IsIdle && Wiring.Asked == asked;
            NoticeUnfilledTexts();
            if (!isQuiet && round >= patience)
                return false;
        }
        return true;

        void Wait()
        {
            Scene.Current.Step(0);
            if (round++ % AskAgain < Quick)
                Thread.Sleep(0);
            else
                Breathe();
        }
    }

    /// <summary>A millisecond, or as long as a word to the other side and back takes just now.</summary>
    static void Breathe()
    {
        Thread.Sleep(1);
        Echo.Await();
    }

    static bool IsIdle => HttpTransport.Underway == 0 && Workers.AreIdle && HttpRequestManager.Inst.IsIdle && RoomHttpRequest.Inst.IsIdle && ChatRoom.UploadTextureS3Manager.Inst.IsIdle;

    static void Step(double seconds)
    {
        // A sound or a picture is read within a frame, however busy the machine is.
        if (seconds > 0 && !Workers.AreIdle)
            Workers.Await(LongestReading);
        // Its clock goes first, since the client's is never ahead of it.
        Server?.Advance(TimeSpan.FromSeconds(seconds));
        Scene.Current.Step(seconds);
        Film.Look();
    }

    /// <summary>Lets frames run until the work has ended; what it awaits on the main thread needs them.</summary>
    public static T Await<T>(Task<T> work)
    {
        Until(() => work.IsCompleted);
        return work.GetAwaiter().GetResult();
    }

    /// <summary>Lets frames run until something holds. It fails when nothing moves any more, or when games go on and on.</summary>
    /// <param name="speed">How much faster than life the frames run.</param>
    /// <param name="meanwhile">What the player does between the frames.</param>
    public static void Until(Func<bool> holds, int speed = UsualSpeed, Action? meanwhile = null)
    {
        var (seen, asked, silence) = ("", Wiring.Asked, 0);
        string? fault = null;
        var passed = 0.0;
        Wiring.Found += Notice;
        try
        {
            for (var round = 1; !holds(); round++)
            {
                // Where nobody looks, fewer frames show the same game.
                var rate = speed == GameSpeed ? GameFrames : 60;
                for (var frame = 0; frame < Math.Max(1, speed * rate / UsualSpeed / 60) && !holds() && !Outruns(); frame++)
                {
                    var time = speed == Standstill || IsOpening() ? 0 : 1.0 / rate;
                    Step(time);
                    passed += time;
                }
                if (passed > LongestGame)
                    throw new TimeoutException($"waited for three hours of game: {Situation()}{Before()}");
                if (Outruns() && !holds())
                {
                    ComesToRest(ForAnswers, out _);
                    (asked, silence) = (Wiring.Asked, HallNet.Inst.Silence);
                }
                if (meanwhile != null && !holds())
                    meanwhile();
                Breathe();
                if (round % PatienceAfterFault == 0 && fault != null)
                    throw new InvalidOperationException(fault);
                if (round % Patience == 0)
                    seen = Situation() is var now && now != seen ? now : throw new TimeoutException($"nothing moves any more: {now}{Before()}");
            }
        }
        finally
        {
            Wiring.Found -= Notice;
            NoticeUnfilledTexts();
        }

        void Notice(string text) => fault ??= text;

        // Else the game could be over before the line to its table is open.
        bool IsOpening() => speed > UsualSpeed && Server != null && !App.IsQuitting && (HallNet.Inst.WebSocket.IsReconnecting || GameNet.Inst.WebSocket.IsReconnecting);

        bool Outruns() => speed > UsualSpeed && Server != null && !App.IsQuitting && (Wiring.Asked != asked || OutrunsHall(silence));
    }

    /// <summary>
    /// Ten seconds can pass here in thirty milliseconds, and then people are told that the line is gone, and what was on its way to them is lost.
    /// A hall that is gone is waited for once a beat.
    /// </summary>
    /// <param name="silence">What it was when the hall was waited for last.</param>
    static bool OutrunsHall(int silence) => Server != null && !App.IsQuitting && HallNet.Inst.Silence is > HallNet.HeartInterval and var now && now != silence;

    /// <summary>Somebody shows a text without what belongs into it: a player reads "for {0} diamonds".</summary>
    static void NoticeUnfilledTexts()
    {
        foreach (var text in Scene.Current.Root.GetComponentsInChildren<Text>())
            if (text.Content.Contains("{0", StringComparison.Ordinal) || text.Content.Contains("{1", StringComparison.Ordinal))
                Wiring.Fault($"{text.Node.Path} shows {text.Content}");
    }

    static string Situation() =>
        $"{Hand.Missing}{string.Join(" + ", UIManager.Inst.OpenNames)}{Asked()}{Toasted()}, {LDGameManager.Inst.GameState}, {LDGameManager.Inst.TurnStatus} of {LDGameManager.Inst.FocusSitId}, showing {GameNet.Inst.HandOut}, the hall {Hall()}, rooms {(RoomNet.Inst.Authed ? "know" : "don't know")} the player";

    static string Hall() => $"{(HallNet.Inst.IsOpen() ? "is there" : HallNet.Inst.WebSocket.IsReconnecting ? "is being called" : "is away")} and {(PlayerData.Inst.IsLogined ? "knows" : "doesn't know")} the player";

    static string Asked() => Hand.Text(UIDataMgr.UIMsgBox, "txt_content") is { Length: > 0 } text ? $" ({text})" : "";

    /// <summary>The last toast, which may have gone long ago.</summary>
    static string Toasted() => Scene.Current.Root.GetComponentInChildren<Toast>(true)?.GetComponentInChildren<Text>(true)?.Content is { } text ? $" (toast: {text})" : "";

    static string Before() => string.Concat(said.Select(static line => $"\n    {line}"));

    static void Remember()
    {
        said.Clear();
        Log.Written += static (text, _, _) =>
        {
            said.Enqueue(text);
            if (said.Count > LinesTold)
                said.TryDequeue(out var _);
        };
    }

    /// <summary>Collects what is logged from now on.</summary>
    public static List<(LogType Type, string Text)> ListenToLog()
    {
        Remember();
        var lines = new List<(LogType, string)>();
        Log.Written += (text, type, stack) =>
        {
            lock (lines)
                lines.Add((type, type == LogType.Exception ? $"{text}\n{stack}" : text));
        };
        return lines;
    }
}

/// <summary>A clock that stands still until a test moves it, in UTC unless it says otherwise.</summary>
public sealed class HandClock(DateTimeOffset start) : MovedTime
{
    public DateTimeOffset Now { get; set; } = start;

    public override DateTimeOffset GetUtcNow() => Now;

    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public override TimeZoneInfo LocalTimeZone => Zone;
}
