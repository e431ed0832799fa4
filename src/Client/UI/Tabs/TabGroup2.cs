using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>A tab that several can share a number with, and that can be held.</summary>
public sealed class TabButton2 : Tab
{
    /// <summary>Who is told that the tab was tapped.</summary>
    public new Action<TabButton2>? OnSelect { get; set; }

    /// <summary>The tab was held; the tap at the end of it chooses nothing.</summary>
    public Action<TabButton2>? OnLongClick
    {
        get;
        set
        {
            field = value;
            EventTriggerListener.Get(Node).onLongClick = value == null ? null : _ => value(this);
        }
    }

    protected override void Choose()
    {
        if (GetComponent<EventTriggerListener>() is not { isLongPress: true })
            OnSelect?.Invoke(this);
    }
}

/// <summary>Tells each of its tabs whether its number is the chosen one.</summary>
public sealed class TabGroup2 : Component
{
    /// <summary>The number that is chosen when the group appears; −1 for none.</summary>
    [Bind] int default_index_is_on;
    [Bind] readonly TabButton2[] tabs = [];

    bool is_set_default;

    public int current_select_index { get; private set; } = -1;

    public Listeners<(TabButton2 Tab, bool IsSelected)> OnValueChanged { get; } = new();

    public Listeners<TabButton2> OnTabButtonClick { get; } = new();

    protected override void OnStarted()
    {
        if (default_index_is_on != -1)
            SelectTabByIndex(default_index_is_on);
        is_set_default = true;
        foreach (var tab in tabs)
            tab.OnSelect = OnTabButtonSelect;
    }

    public void SetDefaultIndex(int index)
    {
        if (is_set_default)
            SelectTabByIndex(index);
        else
            (default_index_is_on, current_select_index) = (index, index);
    }

    public void SelectTabByIndex(int index)
    {
        current_select_index = index;
        foreach (var tab in tabs)
        {
            var isSelected = tab.index == index;
            if (isSelected)
                tab.Select();
            else
                tab.Deselect();
            OnValueChanged.Invoke((tab, isSelected));
        }
    }

    public void OnTabButtonSelect(TabButton2 tab)
    {
        OnTabButtonClick.Invoke(tab);
        SelectTabByIndex(tab.index);
    }

    public void SetActiveTabByIndex(string name, bool active)
    {
        foreach (var tab in tabs.Where(tab => tab.Node.Name == name))
            tab.Node.SetActive(active);
    }

    public void ResetIndexByName(string name, int index)
    {
        foreach (var tab in tabs.Where(tab => tab.Node.Name == name))
            tab.index = index;
    }
}

/// <summary>Gives the label of its toggle another colour while the toggle is on.</summary>
public sealed class ToggleTextColor : Component
{
    [Bind] readonly SKColor toTextColor = SKColors.White;
    [Bind] readonly Text text = null!;

    SKColor formTextColor;

    protected override void OnCreated()
    {
        formTextColor = text.Color;
        if (GetComponent<Toggle>() is not { } toggle)
            return;
        toggle.onChanged.Add(OnToggleChange);
        OnToggleChange(toggle.IsOn);
    }

    public void OnToggleChange(bool on) => text.Color = on ? toTextColor : formTextColor;
}
