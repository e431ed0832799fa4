using System.Globalization;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

public enum RedDotStyle
{
    None = 0,

    /// <summary>How much is new.</summary>
    Number = 1,

    /// <summary>The number that comes with the news.</summary>
    Text = 2,
}

/// <summary>
/// A red mark: &lt;Use template="Blueprints/Widgets/Mark" types="Mail" redDotStyle="Number" at="top-right"/&gt;. It is there as long as something
/// of one of its kinds waits.
/// </summary>
public sealed class RedDotItem : Component
{
    const int Most = 99;
    const float PopTime = 0.3f;

    [Bind] readonly RedDotType[] types = [];
    [Bind] readonly RedDotStyle redDotStyle;

    /// <summary>The key of a word in place of the number.</summary>
    [Bind] readonly string word = "";

    [Bind] readonly Node dot = null!;
    [Bind] readonly Node badge = null!;
    [Bind("badge/text")] readonly Text dot_count = null!;

    /// <summary>Which one of many it stands for. A row that shows something else now sets it, and then refreshes.</summary>
    [Bind] string tag = "";

    /// <summary>What it shows; nothing before its first look.</summary>
    NewThings? seen;

    public string Tag
    {
        get => tag;
        set
        {
            tag = value;
            RefreshRedCount();
        }
    }

    /// <summary>As it is now: a page that has just been made opens where something waits.</summary>
    public bool IsShown
    {
        get
        {
            Look();
            return Go_RedDot.ActiveSelf;
        }
    }

    /// <summary>Hears each number that is shown.</summary>
    public Listeners<int> onRedCountSet { get; } = new();

    Node Go_RedDot => redDotStyle == RedDotStyle.None && word.Length == 0 ? dot : badge;

    protected override void OnCreated() => RedDotManager.Inst.RegisterRedDot(this);

    protected override void OnEnabled()
    {
        if (seen != null)
            RefreshRedCount();
    }

    /// <summary>The first look can take long, since it makes what it asks. So the window is seen a frame earlier than its marks.</summary>
    protected override void OnStarted() => Look();

    internal bool IsOf(RedDotType type) => types.Contains(type);

    void Look()
    {
        if (seen != RedDotManager.Inst.Check(types, tag))
            RefreshRedCount();
    }

    protected override void OnDestroyed() => RedDotManager.Inst.UnRegisterRedDot(this);

    public void RefreshRedCount()
    {
        var waiting = RedDotManager.Inst.Check(types, tag);
        seen = waiting;
        Go_RedDot.SetActive(waiting.AreThere);
        SetCount(waiting.Count);
    }

    /// <summary>What isn't seen looks when it is shown.</summary>
    internal void OnNotified(int count)
    {
        if (seen == null || !Node.ActiveInHierarchy)
            return;
        var wasShown = Go_RedDot.ActiveSelf;
        Look();
        if (redDotStyle == RedDotStyle.Text)
            SetCount(count);
        if (!wasShown && Go_RedDot.ActiveSelf)
            Pop();
    }

    void Pop()
    {
        Go_RedDot.Scale = Vector2.Zero;
        Go_RedDot.ScaleTo(1, PopTime).With(Eases.OutBack);
    }

    /// <summary>Something that is there is at least one thing.</summary>
    void SetCount(int count)
    {
        if (word.Length > 0)
            dot_count.Key = word;
        else
            dot_count.Content = count > Most ? $"{Most}+" : Math.Max(1, count).ToString(CultureInfo.InvariantCulture);
        onRedCountSet.Invoke(count);
    }
}
