using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>
/// Somebody who goes a way through the game. He sees, taps and types what a person would, and waits for it as long as it takes. What opens
/// over the screen by itself, he puts away. On a busy machine a second person can need a minute for what takes a second here: wait for what somebody has done (his seat,
/// a line that he writes), never for a number that others can fill, and give up with <c>Tap(what, isTooLate)</c> what others can take first.
/// </summary>
public sealed class Walker : Component
{
    /// <summary>How long he looks at something new.</summary>
    const float Look = 1.2f;

    const float Glance = 0.1f;

    /// <summary>Whoever pauses for longer than this looks at something.</summary>
    const float Blink = 0.3f;

    const int MostUnseen = 5;

    readonly HashSet<string> known = [];
    readonly List<string> seen = [];
    (string What, Func<bool> Holds, TaskCompletionSource Done, double Since)? wait;
    Newcomer? newcomer;
    double seenAt, looksUntil;
    string? noticed;

    /// <summary>He has looked at a screen long enough for its entrance to be over.</summary>
    public Listeners<string> onSeen { get; } = new();

    public IReadOnlyList<string> Seen => seen;

    /// <summary>What he was told by whoever brought him along.</summary>
    public IReadOnlyList<string> Words { get; set; } = [];

    /// <summary>The server of his own; null when he is a guest on another one.</summary>
    public ServerHost? Server { get; set; }

    /// <summary>How much faster than in life the server's tables are.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>
    /// How much faster than in life the time of his own server goes on a way in real time, while nobody has anything to do there in time. Where frames take long, it goes more slowly.
    /// </summary>
    public float Pace { get; set; } = 1;

    /// <summary>Somebody comes along on a way of this name, with these words, and speaks this language or the walker's own.</summary>
    internal Listeners<(string Way, string[] Words, string? Language)> onBrought { get; } = new();

    /// <summary>At a table he takes his turns while he waits for something else. Whoever lets his turns pass is played for, and then has no gifts.</summary>
    public bool PlaysMeanwhile { get; set; }

    /// <summary>What he waits for, and how long in the game's own time, which goes more slowly where frames take long.</summary>
    public (string What, double Seconds) Waiting => wait is { } now ? (now.What, Clock.UnscaledTime - now.Since) : ("", 0);

    protected override void OnStarted() => Every(0, Glance, LookRound);

    protected override void OnUpdate()
    {
        // A board that falls behind would miss the end of its game.
        if (Pace > 1 && GameNet.Inst.Backlog < MostUnseen)
            Server!.Advance(TimeSpan.FromSeconds(Clock.UnscaledFrameTime * (Pace - 1)));
    }

    /// <summary>Waits until something holds; <paramref name="what"/> says it when he waits in vain.</summary>
    public Task Until(string what, Func<bool> holds)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        wait = (what, holds, done, Clock.UnscaledTime);
        return done.Task;
    }

    public Task Pause(float seconds)
    {
        var end = Clock.Time + seconds;
        looksUntil = seconds > Blink ? end : 0;
        return Until("a moment", () => Clock.Time >= end);
    }

    /// <summary>While he waits for a round of a table of his own server, which goes by the clock of life, its time goes on quickly.</summary>
    public void Hurry()
    {
        Server!.Advance(TimeSpan.FromSeconds(0.5));
        HallNet.Inst.SendTimeSync();
    }

    /// <summary>Waits for a window and looks at it.</summary>
    public Task See(UIData window) => See(window, window.name, static () => true);

    /// <summary>Waits for a window and for what it shows, and looks at it. However late that comes, he doesn't put the window away.</summary>
    public async Task See(UIData window, string what, Func<bool> holds)
    {
        known.Add(window.name);
        await Until(what, () => UIManager.Inst.ExistUI(window) && holds());
        await See(window.name);
    }

    /// <summary>Looks at what is there now, until entrances are over.</summary>
    public async Task See(string name)
    {
        await Pause(Look);
        Keep(name);
    }

    /// <summary>Taps a node as soon as it can be used and nothing lies over it.</summary>
    public Task Tap(string name) => Tap(name, static () => false);

    public Task<bool> Tap(string name, Func<bool> isTooLate) => Tap(name, () => Scene.Current.Root.All().FirstOrDefault(node => node.Name == name && CanTap(node)), isTooLate);

    /// <summary>The same for a node that is known by more than its name.</summary>
    public Task Tap(string what, Func<Node?> find) => Tap(what, find, static () => false);

    /// <summary>The same, unless something happens first. Says whether he has tapped.</summary>
    public async Task<bool> Tap(string what, Func<Node?> find, Func<bool> isTooLate)
    {
        while (true)
        {
            await Until($"{what} to tap", () => isTooLate() || find() is { } found && CanTap(found));
            if (isTooLate())
                return false;
            // A frame lies between, in which something can come over it.
            if (find() is { } node && CanTap(node))
            {
                Pointer.Tap(node);
                return true;
            }
        }
    }

    /// <summary>Taps a field and writes into it.</summary>
    public async Task Type(string field, string text)
    {
        await Tap(field);
        await Pause(Glance);
        Keys.Type(text);
    }

    /// <summary>Finds his way from the first start to a screen of <see cref="Newcomer.Way"/>: "hall" for most features, "home" after a game.</summary>
    public async Task Go(string to)
    {
        if (newcomer == null || newcomer.Seen.Contains(to))
            newcomer = StartNewcomer();
        newcomer.Goal = to;
        await Until($"the {to}", () => newcomer.IsThere);
        // A result is no news to put away: what follows from it can take a while.
        if (to == "result")
            known.UnionWith([UIDataMgr.UIDominoEndWin.name, UIDataMgr.UIDominoEndLoss.name]);
    }

    Newcomer StartNewcomer()
    {
        newcomer?.Destroy();
        var next = Node.AddComponent<Newcomer>();
        next.onSeen.Add(screen =>
        {
            // The table is as fast as its server; everything else is looked at in its own time.
            Clock.Scale = screen == "table" ? Speed : 1;
            Keep(screen);
        });
        return next;
    }

    /// <summary>Keeps a picture of this moment.</summary>
    public void Keep(string screen)
    {
        seen.Add(screen);
        onSeen.Invoke(screen);
    }

    /// <summary>Brings somebody along, who goes a way of his own. Theirs ends when both have arrived.</summary>
    public void Bring(Func<Walker, Task> way, params string[] words) => onBrought.Invoke((Ways.NameOf(way.Method), words, null));

    /// <summary>The same for somebody who speaks another language, so that both can be seen side by side.</summary>
    public void BringSpeaker(string language, Func<Walker, Task> way, params string[] words) => onBrought.Invoke((Ways.NameOf(way.Method), words, language));

    void LookRound()
    {
        if (wait is not { } now)
            return;
        if (now.Holds())
        {
            wait = null;
            now.Done.SetResult();
            return;
        }
        if (PlaysMeanwhile)
            TakeTurn();
        // What opens while he looks can be what he is going to look at next.
        if (newcomer is null or { IsThere: true } && Clock.Time > looksUntil && Clock.Time - seenAt > Look)
        {
            seenAt = Clock.Time;
            PutAwayNews();
        }
    }

    /// <summary>Unless something lies over the table.</summary>
    static void TakeTurn()
    {
        if (LDGameManager.Inst?.GameState != GameState.Playing || UIManager.Inst.GetUI(UIDataMgr.UILudo) is not { } table || !Pointer.Reaches(table.Node))
            return;
        if (Scene.Find("Auto") is { ActiveInHierarchy: true } back)
            Pointer.Tap(back);
        else
            Newcomer.Play();
    }

    /// <summary>Only what has come in to its place: earlier his tap would reach what lies behind it.</summary>
    void PutAwayNews()
    {
        var (top, box) = UIManager.Inst.TopestPop;
        var window = top?.OwnerUIData == UIDataMgr.UIGuide ? top : box;
        var news = window?.OwnerUIData?.name;
        // The key would come a frame later: when the box has just closed by itself, it would send him out of the room behind it.
        if (news != null && news == noticed && !known.Contains(news))
            window!.GoBack();
        noticed = news;
    }

    static bool CanTap(Node node) => node.ActiveInHierarchy && node.GetComponent<Selectable>() is not { CanUse: false } && Pointer.Reaches(node);
}
