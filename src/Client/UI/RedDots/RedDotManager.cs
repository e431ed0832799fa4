using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The marks that show where something new waits. They look by themselves: once in each frame in which something was heard or tapped, and each second,
/// since much begins and ends with time.
/// </summary>
public sealed class RedDotManager : SingletonTemplate<RedDotManager>
{
    readonly List<RedDotItem> marks = [];
    bool hasNews;

    public static RedDotManager Instance => Inst;

    protected override void Init()
    {
        MonoContext.LaterUpdateEvent += Look;
        EventManager.AddEvent(EventEnum.TIMEPASS, this, NoteNews);
    }

    public void RegisterRedDot(RedDotItem item) => marks.Add(item);

    public void UnRegisterRedDot(RedDotItem item) => marks.Remove(item);

    /// <summary>A server has said something.</summary>
    public void NoteNews() => hasNews = true;

    void Look()
    {
        if (!hasNews && !Pointer.HasClicked)
            return;
        hasNews = false;
        NotifyAll();
    }

    /// <summary>All marks look at once, or those of one kind.</summary>
    /// <param name="count">What marks say that show neither their own number nor none.</param>
    public void NotifyAll(RedDotType type = RedDotType.None, int count = 0)
    {
        // A mark can come or go while another one looks.
        for (var place = marks.Count - 1; place >= 0; place--)
        {
            if (place < marks.Count && (type == RedDotType.None || marks[place].IsOf(type)))
                marks[place].OnNotified(count);
        }
    }

    /// <summary>What waits behind a mark of several kinds.</summary>
    /// <param name="tag">What the mark stands for, where a kind has several: a friend, a pack.</param>
    public NewThings Check(IReadOnlyList<RedDotType> types, string tag = "")
    {
        var all = default(NewThings);
        for (var place = 0; place < types.Count; place++)
            all += Check(types[place], tag);
        return all;
    }

    public NewThings Check(RedDotType type, string tag = "") => RedDotConditions.All.TryGetValue(type, out var condition) ? condition(tag) : default;
}

/// <summary>Whether something new waits, and how much of it is counted.</summary>
public readonly record struct NewThings(bool AreThere, int Count = 0)
{
    public static implicit operator NewThings(bool areThere) => new(areThere);

    public static implicit operator NewThings(int count) => new(count > 0, count);

    public static NewThings operator +(NewThings one, NewThings other) => new(one.AreThere || other.AreThere, one.Count + other.Count);
}
