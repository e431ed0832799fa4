using Vorna.Engine;

namespace Vorna;

/// <summary>Two nodes take turns.</summary>
public sealed class ActiveLoop : Component
{
    [Bind] readonly Node objectA = null!;
    [Bind] readonly Node objectB = null!;
    [Bind] readonly float time = 1;

    protected override void OnEnabled() => Every(time, time, () =>
    {
        var isA = objectA.ActiveInHierarchy;
        objectA.SetActive(!isA);
        objectB.SetActive(isA);
    });
}

/// <summary>Comes back hidden when what it stands in was hidden.</summary>
public sealed class OnDisableAutoActiveFalse : Component
{
    protected override void OnDisabled() => Node.SetActive(false);
}

/// <summary>Either these nodes are there or those: whoever comes hides the other side, and whoever goes shows it.</summary>
public sealed class ActiveSceneNodeByMutex : Component
{
    [Bind] readonly Node[] objectA = [];
    [Bind] readonly Node[] objectB = [];

    /// <summary>Only the first side decides.</summary>
    [Bind] readonly bool weightA;

    protected override void OnCreated()
    {
        Watch(objectA, objectB);
        if (!weightA)
            Watch(objectB, objectA);
    }

    static void Watch(Node[] nodes, Node[] others)
    {
        foreach (var node in nodes)
            node.AddComponent<Watcher>().Others = others;
    }

    sealed class Watcher : Component
    {
        public Node[] Others { get; set; } = [];

        protected override void OnEnabled() => Show(false);

        protected override void OnDisabled() => Show(true);

        void Show(bool areThere)
        {
            foreach (var node in Others)
                node.SetActive(areThere);
        }
    }
}

/// <summary>Something that a player sees now and then: at most so many times, and never twice within some hours.</summary>
public sealed class ActiveSceneNodeByPlayerPrefs : Component
{
    [Bind] readonly string key = "";

    /// <summary>0 for any number of times.</summary>
    [Bind] readonly int inAppShowCount;

    [Bind] readonly int showTimeHourInterval;

    /// <summary>It goes by itself after so many seconds; 0 for never.</summary>
    [Bind] readonly float autoCloseInSconeds = 5;

    [Bind] readonly bool isOnEnableRefresh;

    protected override void OnEnabled()
    {
        if (isOnEnableRefresh)
            Refresh();
    }

    /// <summary>Shows it when it is time, and says whether it did.</summary>
    public bool Refresh()
    {
        var shown = new Memory(key);
        var before = shown.Value ?? new Showings();
        var isDue = (inAppShowCount <= 0 || before.inAppShowCount < inAppShowCount)
            && (int)(TimeHelper.DateNow - new DateTime(before.ticks)).Duration().TotalHours >= showTimeHourInterval;
        Node.SetActive(isDue);
        if (!isDue)
            return false;
        if (autoCloseInSconeds > 0)
            After(autoCloseInSconeds, () => Node.SetActive(false));
        shown.Value = new Showings { ticks = TimeHelper.DateNow.Ticks, inAppShowCount = before.inAppShowCount + (inAppShowCount > 0 ? 1 : 0) };
        return true;
    }

    sealed class Memory(string key) : CacheWithID<Showings>(key);

    public sealed class Showings
    {
        public long ticks;
        public int inAppShowCount;
    }
}
