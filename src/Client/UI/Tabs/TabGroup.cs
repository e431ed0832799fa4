using Vorna.Engine;

namespace Vorna;

/// <summary>A tab whose group shows the page of its number.</summary>
public sealed class TabButton : Tab
{
    [Bind] readonly bool isOn = false;
    [Bind] TabGroup? tabGroup = null;
    [Bind] Image? background = null;
    [Bind] readonly bool isSetNativeSize = false;

    protected override void OnCreated()
    {
        base.OnCreated();
        background ??= GetComponent<Image>();
        tabGroup ??= GetComponentInParent<TabGroup>();
        tabGroup?.Subscribe(this);
    }

    protected override void OnStarted()
    {
        if (isOn)
            tabGroup?.OnTabSelected(this);
    }

    protected override void Choose() => tabGroup?.OnTabSelected(this);

    internal void ShowBackground(Sprite? sprite)
    {
        if (sprite == null || background == null)
            return;
        background.Sprite = sprite;
        if (isSetNativeSize)
            background.SetNativeSize();
    }
}

/// <summary>Shows one page for the chosen tab and hides the others.</summary>
public sealed class TabGroup : Component
{
    [Bind] readonly Sprite? tabIdle = null;
    [Bind] readonly Sprite? tabActive = null;
    [Bind] readonly List<Node> objectsToSwap = [];

    readonly List<TabButton> tabButtons = [];

    /// <summary>Chosen before its tab was there: tabs come with the first look at them.</summary>
    int? awaited;

    public TabButton? selectedTab { get; private set; }

    /// <summary>The chosen tab and its page, if it has one.</summary>
    public Listeners<(TabButton Tab, Node? Page)> OnValueChanged { get; } = new();

    /// <summary>Number of the chosen tab; setting it chooses the first tab of that number.</summary>
    public int index
    {
        get => selectedTab?.index ?? awaited ?? 0;
        set
        {
            if (tabButtons.Find(tab => tab.index == value) is { } wanted)
                OnTabSelected(wanted);
            else if (selectedTab == null)
                awaited = value;
        }
    }

    public void Subscribe(TabButton tab)
    {
        if (!tabButtons.Contains(tab))
            tabButtons.Add(tab);
        if (tab.index == awaited)
            OnTabSelected(tab);
    }

    public void OnTabSelected(TabButton tab)
    {
        awaited = null;
        selectedTab?.Deselect();
        selectedTab = tab;
        tab.Select();
        foreach (var other in tabButtons)
            other.ShowBackground(other == tab ? tabActive : tabIdle);
        for (var i = 0; i < objectsToSwap.Count; i++)
            objectsToSwap[i].SetActive(i == tab.index);
        OnValueChanged.Invoke((tab, objectsToSwap.ElementAtOrDefault(tab.index)));
    }
}
