using Vorna.Engine;

namespace Vorna;

/// <summary>A page that is told when it is shown and when another one takes its place.</summary>
public abstract class UIToggleBase : BaseBehaviour
{
    public virtual void OnTogValueChanged(bool isOn)
    {
    }
}

/// <summary>Switches between pages with the tabs of its <see cref="TabGroup"/>: each tab has the page of its number.</summary>
public sealed class UIToggleController : Component
{
    static readonly System.Numerics.Vector2 outside = new(10_000, 10_000);

    [Bind] readonly List<Node> pages = [];
    [Bind] readonly int m_defaultOnIndex;

    /// <summary>Hidden pages lie outside the screen and go on running.</summary>
    [Bind] readonly bool m_isOutMode;

    /// <summary>On this channel there are game friends alone, and no bar.</summary>
    [Bind] readonly bool isHuaWei;

    TabGroup Tabs => field ??= GetComponent<TabGroup>()!;

    public int GetTogIndex { get; private set; }

    public Listeners<int> onIndexChanged { get; } = new();

    bool IsReduced => isHuaWei && GameData.Inst.m_downloadChaneId == DownloadChannel.HUAWEI;

    protected override void OnCreated() => Tabs.OnValueChanged.Add(chosen => OnTogValueChanged(chosen.Tab.index, true));

    protected override void OnStarted()
    {
        if (IsReduced)
        {
            Node.SetActive(false);
            GetTogIndex = 1;
            ShowOnly(1);
            onIndexChanged.Invoke(1);
        }
        else if (Tabs.selectedTab == null)
        {
            ChangeTog(m_defaultOnIndex);
        }
    }

    /// <summary>Chooses a tab; its page hears of it also when it was there already.</summary>
    public void ChangeTog(int togIndex) => Tabs.index = togIndex;

    void OnTogValueChanged(int index, bool isOn)
    {
        if (IsReduced)
            return;
        GetTogIndex = index;
        if (!isOn)
            return;
        ShowOnly(index);
        for (var place = 0; place < pages.Count; place++)
            pages[place].GetComponent<UIToggleBase>()?.OnTogValueChanged(place == index);
        onIndexChanged.Invoke(index);
    }

    void ShowOnly(int index)
    {
        for (var place = 0; place < pages.Count; place++)
        {
            if (m_isOutMode)
                pages[place].AnchoredPosition = place == index ? default : outside;
            else
                pages[place].SetActive(place == index);
        }
    }
}
